/*
 * Plays the receiving side of a card form: keyText() hands out a certificate with the public key,
 * and open() turns what was sealed with it back into text. A sealed card is an envelope of six
 * fields, with a random AES key wrapped by RSA, a vector and the encrypted card at its end.
 * Whatever can't be read ends in std::invalid_argument.
 */
#include "StandIn/CardGateway.hpp"

#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include <stdexcept>
#include <vector>

#include "Platform/Values/Encoding.hpp"

namespace standin {

using platform::Bytes;

// Making them takes long, and one pair is as good as another. They guard nothing, so short ones do.
struct CardGateway::Keys {
    Keys();

    struct Release {
        void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
        void operator()(X509* certificate) const { X509_free(certificate); }
    };
    std::unique_ptr<EVP_PKEY, Release> key{EVP_RSA_gen(1024)};
    std::unique_ptr<X509, Release> certificate{X509_new()};
};

CardGateway::Keys::Keys() {
    X509* certificate = this->certificate.get();
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 365L * 24 * 60 * 60);
    X509_set_pubkey(certificate, key.get());
    // Comes last, because the signature covers the fields set above.
    X509_sign(certificate, key.get(), EVP_sha256());
}

CardGateway::CardGateway() {
    // Made on first use and shared by the gateways of this process, so a card sealed with the key
    // text of one opens in another.
    static const auto made = std::make_shared<const Keys>();
    keys = made;
}
CardGateway::~CardGateway() = default;

std::string CardGateway::keyText() const {
    // Starting from null makes i2d_X509 allocate the buffer itself, so it is freed here once its
    // bytes are copied.
    unsigned char* der = nullptr;
    const int size = i2d_X509(keys->certificate.get(), &der);
    const Bytes certificate(der, der + size);
    OPENSSL_free(der);
    return "***standin|" + platform::base64Encoded(certificate) + "***";
}

static Bytes decoded(std::string_view text) {
    auto bytes = platform::base64Decoded(text);
    if (!bytes) throw std::invalid_argument("The card isn't in Base64");
    return *bytes;
}

std::string CardGateway::open(std::string_view providerToken) const {
    const Bytes envelope = decoded(providerToken);
    // It starts with one empty field, so five bars make six fields. No bar can occur inside the
    // last three, which are in Base64 themselves.
    std::vector<std::string> fields(1);
    for (const char c : envelope)
        if (c == '|')
            fields.emplace_back();
        else
            fields.back() += c;
    if (fields.size() != 6 || fields[0] != "GWSC" || fields[1] != "1" || fields[2] != "standin")
        throw std::invalid_argument("The card's envelope can't be read");

    const Bytes sealedKey = decoded(fields[3]), vector = decoded(fields[4]), sealed = decoded(fields[5]);
    Bytes key(256);
    std::size_t keySize = key.size();
    const std::unique_ptr<EVP_PKEY_CTX, void (*)(EVP_PKEY_CTX*)> unwrap(
        EVP_PKEY_CTX_new(keys->key.get(), nullptr), EVP_PKEY_CTX_free);
    // keySize goes in as the room in the buffer and comes out as the length of the key. AES-256
    // needs 32 bytes and the vector 16; EVP_DecryptInit_ex is told no lengths, so they are checked
    // here.
    if (EVP_PKEY_decrypt_init(unwrap.get()) <= 0 ||
        EVP_PKEY_CTX_set_rsa_padding(unwrap.get(), RSA_PKCS1_PADDING) <= 0 ||
        EVP_PKEY_decrypt(unwrap.get(), key.data(), &keySize, sealedKey.data(), sealedKey.size()) <= 0 ||
        keySize != 32 || vector.size() != 16)
        throw std::invalid_argument("The card was sealed for somebody else");

    std::string card(sealed.size() + 16, '\0');
    int size = 0, rest = 0;
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(),
                                                                            EVP_CIPHER_CTX_free);
    auto* out = reinterpret_cast<unsigned char*>(card.data());
    EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, key.data(), vector.data());
    EVP_DecryptUpdate(cipher.get(), out, &size, sealed.data(), int(sealed.size()));
    // Takes the padding of 1 to 16 bytes off, so 48 sealed bytes give a card of 32 to 47. The
    // resize below cuts the spare room away.
    if (EVP_DecryptFinal_ex(cipher.get(), out + size, &rest) <= 0)
        throw std::invalid_argument("The card's envelope is damaged");
    card.resize(std::size_t(size + rest));
    return card;
}

}  // namespace standin
