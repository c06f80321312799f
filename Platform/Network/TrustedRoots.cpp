#include "Platform/Network/TrustedRoots.hpp"

#include <openssl/pem.h>
#include <openssl/ssl.h>

#include <mutex>
#include <stdexcept>
#include <vector>

#include "Platform/Async/Process.hpp"

namespace platform {

namespace {
struct Release {
    void operator()(BIO* text) const { BIO_free(text); }
    void operator()(X509* certificate) const { X509_free(certificate); }
};
}  // namespace

struct TrustedRoots::Store {
    mutable std::mutex mutex;
    std::vector<std::unique_ptr<X509, Release>> certificates;
};

TrustedRoots::TrustedRoots() : store(std::make_unique<Store>()) {}
TrustedRoots::~TrustedRoots() = default;

void TrustedRoots::add(const std::string& certificate) {
    std::unique_ptr<BIO, Release> text(
        BIO_new_mem_buf(certificate.data(), static_cast<int>(certificate.size())));
    std::unique_ptr<X509, Release> root(PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr));
    if (!root) throw std::invalid_argument("A trusted root must be a certificate in PEM form");
    std::lock_guard lock(store->mutex);
    store->certificates.push_back(std::move(root));
}

void TrustedRoots::prepare(SSL_CTX* context) const {
    // The folder is searched only for the certificate that is needed. Reading the file with all of them takes
    // longer than the rest of a handshake.
    SSL_CTX_load_verify_dir(context, X509_get_default_cert_dir());
    std::lock_guard lock(store->mutex);
    for (auto& root : store->certificates) X509_STORE_add_cert(SSL_CTX_get_cert_store(context), root.get());
}

TrustedRoots& trustedRoots() {
    return process().part<TrustedRoots>();
}

}  // namespace platform
