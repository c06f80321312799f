#pragma once

#include <memory>
#include <string>

namespace standin {

// Certificate and private key, both in PEM form.
struct Identity {
    std::string certificate;
    std::string key;
};

// Issues server certificates that nobody trusts who wasn't given its root. Made anew for each run, never
// stored.
class CertificateAuthority {
 public:
    CertificateAuthority();
    ~CertificateAuthority();

    std::string rootCertificate() const;
    Identity identityFor(const std::string& host) const;

 private:
    struct Root;
    std::unique_ptr<Root> root;
};

}  // namespace standin
