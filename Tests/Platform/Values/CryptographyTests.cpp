/*
 * Compares encodings, SHA-256 and AES-256-CBC with known results, and checks RSA encryption by
 * decrypting with OpenSSL directly. For RSA, certificateFor wraps a fresh key in a DER
 * certificate, RSAPublicKey reads the public half from it, and the private half must recover the
 * secret. Unsuitable keys, vectors, lengths and certificates have to throw CryptographyError.
 */
#include "Platform/Values/Cryptography.hpp"

#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include "Platform/Values/Encoding.hpp"

using namespace platform;

TEST(EncodingTest, RoundTripsAndRefusesBadText) {
    // The last case reaches the two characters in which the alphabets differ: fb ff begins with
    // the six-bit groups 62 and 63, "+/" in one and "-_" in the other. The URL form also drops the
    // padding.
    struct {
        const char *bytes, *base64, *url, *hex;
    } cases[] = {
        {"", "", "", ""},
        {"f", "Zg==", "Zg", "66"},
        {"fo", "Zm8=", "Zm8", "666f"},
        {"foo", "Zm9v", "Zm9v", "666f6f"},
        {"\xfb\xff", "+/8=", "-_8", "fbff"},
    };
    for (const auto& c : cases) {
        auto bytes = bytesOf(c.bytes);
        Bytes copy(bytes.begin(), bytes.end());
        EXPECT_EQ(base64Encoded(bytes), c.base64);
        EXPECT_EQ(base64URLEncoded(bytes), c.url);
        EXPECT_EQ(hexEncoded(bytes), c.hex);
        EXPECT_EQ(base64Decoded(c.base64), copy);
        EXPECT_EQ(base64URLDecoded(c.url), copy);
        EXPECT_EQ(hexDecoded(c.hex), copy);
    }
    // Missing, short or misplaced padding, text after the padding, a line break and the URL
    // alphabet are all refused.
    for (const char* text : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9v\n", "-_8="})
        EXPECT_FALSE(base64Decoded(text)) << text;
    EXPECT_FALSE(base64URLDecoded("+/8"));
    // Two digits make a byte, so an odd count can't be read.
    EXPECT_FALSE(hexDecoded("abc"));
    EXPECT_FALSE(hexDecoded("0g"));
}

TEST(CryptographyTest, MatchesPublishedVectors) {
    EXPECT_EQ(hexEncoded(sha256(bytesOf("abc"))),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // From NIST's examples for AES-256 in CBC mode; the padding block follows.
    auto key = hexDecoded("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4").value();
    auto vector = hexDecoded("000102030405060708090a0b0c0d0e0f").value();
    auto plain = hexDecoded("6bc1bee22e409f96e93d7e117393172a").value();
    auto encrypted = encryptedWithAESCBC(plain, key, vector);
    // The plain text fills one block of 16 bytes and padding adds a second, so only the first 32
    // hex digits are compared.
    EXPECT_EQ(hexEncoded(encrypted).substr(0, 32), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    // Padding adds 1 to 16 bytes: 15 grows to 16, but 16 is already full and grows to 32.
    for (auto [size, expected] : {std::pair(0, 16), {15, 16}, {16, 32}, {47, 48}, {48, 64}}) {
        EXPECT_EQ(encryptedWithAESCBC(Bytes(static_cast<size_t>(size)), key, vector).size(),
                  static_cast<size_t>(expected));
    }
    // The key must have 32 bytes and the vector 16; each is one short here.
    EXPECT_THROW(encryptedWithAESCBC(plain, Bytes(31), vector), CryptographyError);
    EXPECT_THROW(encryptedWithAESCBC(plain, key, Bytes(15)), CryptographyError);
}

namespace {

// Returns a self-signed certificate that is valid for an hour. The caller still owns the key and
// must free it.
Bytes certificateFor(EVP_PKEY* key) {
    X509* certificate = X509_new();
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_sign(certificate, key, EVP_sha256());
    // The first call, without a buffer, only reports the length needed.
    Bytes der(static_cast<size_t>(i2d_X509(certificate, nullptr)));
    // i2d_X509 moves the pointer it is given past the written bytes, so it gets a copy.
    uint8_t* place = der.data();
    i2d_X509(certificate, &place);
    X509_free(certificate);
    return der;
}

}  // namespace

TEST(CryptographyTest, OnlyTheKeysOwnerReadsWhatRSAEncrypted) {
    EVP_PKEY* key = EVP_RSA_gen(2048);
    auto publicKey = RSAPublicKey::fromCertificate(certificateFor(key));
    Bytes secret = randomBytes(32);
    Bytes encrypted = publicKey.encrypted(secret);
    // The result is as long as the modulus: 2048 / 8 = 256 bytes.
    EXPECT_EQ(encrypted.size(), 256u);
    // PKCS #1 v1.5 padding contains random bytes, so equal secrets give different results.
    EXPECT_NE(publicKey.encrypted(secret), encrypted);

    EVP_PKEY_CTX* context = EVP_PKEY_CTX_new(key, nullptr);
    EVP_PKEY_decrypt_init(context);
    EVP_PKEY_CTX_set_rsa_padding(context, RSA_PKCS1_PADDING);
    Bytes decrypted(256);
    // Goes in as the room available and comes out as the length of the secret, to which the buffer
    // is then cut.
    size_t size = decrypted.size();
    EXPECT_EQ(EVP_PKEY_decrypt(context, decrypted.data(), &size, encrypted.data(), encrypted.size()), 1);
    decrypted.resize(size);
    EXPECT_EQ(decrypted, secret);
    EVP_PKEY_CTX_free(context);
    EVP_PKEY_free(key);

    // This padding takes at least 11 bytes, leaving 256 - 11 = 245. The call also comes after the
    // key was freed, so publicKey must not depend on it.
    EXPECT_THROW(publicKey.encrypted(Bytes(246)), CryptographyError);
    // A well-formed certificate whose key is of another kind must be refused too.
    EVP_PKEY* elliptic = EVP_EC_gen("P-256");
    EXPECT_THROW(RSAPublicKey::fromCertificate(certificateFor(elliptic)), CryptographyError);
    EVP_PKEY_free(elliptic);
    EXPECT_THROW(RSAPublicKey::fromCertificate(bytesOf("no certificate")), CryptographyError);
}
