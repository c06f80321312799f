/*
 * Makes a root certificate and, signed by it, a certificate with a key of its own for any host
 * asked for. begin() fills in what both kinds have in common, add() puts in the extensions, and
 * the signature comes last because it covers all the rest. The results leave as PEM text, while
 * the root's key stays inside the authority.
 */
#include "StandIn/Certificates.hpp"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

#include <stdexcept>

namespace standin {

namespace {

struct Release {
    void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
    void operator()(X509* certificate) const { X509_free(certificate); }
    void operator()(BIO* text) const { BIO_free(text); }
};
using Key = std::unique_ptr<EVP_PKEY, Release>;
using Certificate = std::unique_ptr<X509, Release>;

constexpr long oneDay = 24 * 60 * 60;

void add(X509* certificate, X509* issuer, int extension, const std::string& value) {
    X509V3_CTX context;
    X509V3_set_ctx(&context, issuer, certificate, nullptr, nullptr, 0);
    X509_EXTENSION* made = X509V3_EXT_conf_nid(nullptr, &context, extension, value.c_str());
    if (!made) throw std::invalid_argument("No certificate can be made for " + value);
    // X509_add_ext puts in a copy, at the end, so the original still has to be freed.
    X509_add_ext(certificate, made, -1);
    X509_EXTENSION_free(made);
}

Certificate begin(EVP_PKEY* key, const std::string& name) {
    Certificate certificate(X509_new());
    X509_set_version(certificate.get(), X509_VERSION_3);
    std::uint32_t serial = 0;
    // Random, so that certificates from the same issuer can be told apart.
    RAND_bytes(reinterpret_cast<unsigned char*>(&serial), sizeof serial);
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(certificate.get()), serial);
    // Valid since yesterday, so a client whose clock is a little behind accepts it too.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -oneDay);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 30 * oneDay);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate.get()), "CN", MBSTRING_UTF8,
                               reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
    // The certificate takes its own reference to the key, so the caller's Key can be freed
    // independently.
    X509_set_pubkey(certificate.get(), key);
    return certificate;
}

template <class Write>
std::string text(Write write) {
    std::unique_ptr<BIO, Release> out(BIO_new(BIO_s_mem()));
    write(out.get());
    // content points into the BIO's own memory, so the text is copied into the result before out
    // goes.
    char* content = nullptr;
    long size = BIO_get_mem_data(out.get(), &content);
    return {content, static_cast<std::size_t>(size)};
}

// For a plain X509* this overload wins over the template; a lambda goes to the template.
std::string text(X509* certificate) {
    return text([&](BIO* out) { PEM_write_bio_X509(out, certificate); });
}

bool isAddress(const std::string& host) {
    return host.find_first_not_of("0123456789.") == host.npos;
}

}  // namespace

// The order of the members matters: the certificate is begun with the key, which must exist by
// then.
struct CertificateAuthority::Root {
    Key key{EVP_EC_gen("P-256")};
    Certificate certificate = begin(key.get(), "Stand-in root");
};

CertificateAuthority::CertificateAuthority() : root(std::make_unique<Root>()) {
    X509* self = root->certificate.get();
    // Issuer and subject are the same, which makes this a root.
    X509_set_issuer_name(self, X509_get_subject_name(self));
    add(self, self, NID_basic_constraints, "critical,CA:TRUE");
    add(self, self, NID_key_usage, "critical,keyCertSign");
    // The hash is taken from the public key, which begin() has already set.
    add(self, self, NID_subject_key_identifier, "hash");
    X509_sign(self, root->key.get(), EVP_sha256());
}
// Defined here because the unique_ptr can delete a Root only where its full type is known.
CertificateAuthority::~CertificateAuthority() = default;

std::string CertificateAuthority::rootCertificate() const {
    return text(root->certificate.get());
}

Identity CertificateAuthority::identityFor(const std::string& host) const {
    Key key(EVP_EC_gen("P-256"));
    Certificate certificate = begin(key.get(), host);
    X509* issuer = root->certificate.get();
    X509_set_issuer_name(certificate.get(), X509_get_subject_name(issuer));
    add(certificate.get(), issuer, NID_subject_alt_name, (isAddress(host) ? "IP:" : "DNS:") + host);
    add(certificate.get(), issuer, NID_ext_key_usage, "serverAuth");
    // Signed with the root's key, not with the new one, so whoever accepts the root accepts this
    // too.
    X509_sign(certificate.get(), root->key.get(), EVP_sha256());
    return {text(certificate.get()), text([&](BIO* out) {
                PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
            })};
}

}  // namespace standin
