#pragma once

#include <memory>
#include <string>

struct ssl_ctx_st;

namespace platform {

// Servers are always checked: certificate and host name, TLS 1.2 or newer. The system's root certificates
// count, and those that are added here, which only lower environments do to reach a server on this machine.
class TrustedRoots {
 public:
    TrustedRoots();
    ~TrustedRoots();

    void add(const std::string& certificate);  // in PEM form

    // For a connection in the making, on any thread.
    void prepare(ssl_ctx_st* context) const;

 private:
    struct Store;
    std::unique_ptr<Store> store;
};

TrustedRoots& trustedRoots();

}  // namespace platform
