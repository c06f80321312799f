/*
 * Draws random bytes, hashes, encrypts and wipes secrets with OpenSSL. A failing OpenSSL call ends
 * in a CryptographyError instead of a partial result. Its objects sit in smart pointers with their
 * own free functions, so an exception halfway releases them too. Both kinds of encryption make
 * room for the longest result first and then shrink it to what was written.
 */
#include "Platform/Values/Cryptography.hpp"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

#include <algorithm>

namespace platform {

namespace {

constexpr size_t blockSize = 16;

void check(bool succeeded, const char* what) {
    if (!succeeded) throw CryptographyError(std::string(what) + " failed");
}

// OpenSSL takes lengths as int. Leaving one block free keeps the encrypted length, padding
// included, within int as well.
int sizeOf(std::span<const uint8_t> data) {
    if (data.size() > INT32_MAX - blockSize) throw CryptographyError("too much data to encrypt at once");
    return static_cast<int>(data.size());
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;
Cipher newCipher() {
    return {EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free};
}

}  // namespace

Bytes randomBytes(size_t count) {
    Bytes bytes(count);
    // RAND_bytes answers 0 or -1 on failure, so only 1 counts as success.
    check(RAND_bytes(bytes.data(), static_cast<int>(count)) == 1, "drawing random bytes");
    return bytes;
}

Bytes sha256(std::span<const uint8_t> data) {
    Bytes digest(32);
    check(EVP_Digest(data.data(), data.size(), digest.data(), nullptr, EVP_sha256(), nullptr) == 1,
          "SHA-256");
    return digest;
}

Bytes encryptedWithAESCBC(std::span<const uint8_t> data, std::span<const uint8_t> key,
                          std::span<const uint8_t> vector) {
    const EVP_CIPHER* method = key.size() == 16   ? EVP_aes_128_cbc()
                               : key.size() == 24 ? EVP_aes_192_cbc()
                               : key.size() == 32 ? EVP_aes_256_cbc()
                                                  : nullptr;
    if (!method) throw CryptographyError("an AES key has 16, 24 or 32 bytes");
    // OpenSSL gets the key and vector as bare pointers and would read past the end of a short one,
    // so both lengths are checked before.
    if (vector.size() != blockSize) throw CryptographyError("a starting vector has 16 bytes");
    // Padding adds 1 to 16 bytes: 20 become 32, and 16 become 32 as well, so one more block is
    // always enough.
    Bytes result(data.size() + blockSize);
    int written = 0, last = 0;
    auto cipher = newCipher();
    // The steps must run in this order, as && makes them: the final block goes right behind what
    // the update has written.
    check(EVP_EncryptInit_ex(cipher.get(), method, nullptr, key.data(), vector.data()) == 1 &&
              EVP_EncryptUpdate(cipher.get(), result.data(), &written, data.data(), sizeOf(data)) == 1 &&
              EVP_EncryptFinal_ex(cipher.get(), result.data() + written, &last) == 1,
          "AES encryption");
    result.resize(static_cast<size_t>(written + last));
    return result;
}

RSAPublicKey RSAPublicKey::fromCertificate(std::span<const uint8_t> der) {
    // d2i_X509 moves the pointer it is given, hence a variable of its own.
    const uint8_t* data = der.data();
    std::unique_ptr<X509, decltype(&X509_free)> certificate(d2i_X509(nullptr, &data, sizeOf(der)), X509_free);
    // X509_get_pubkey returns a reference of its own, so the key outlives the certificate. The
    // shared pointer remembers EVP_PKEY_free even when it is stored as void.
    std::shared_ptr<EVP_PKEY> key(certificate ? X509_get_pubkey(certificate.get()) : nullptr, EVP_PKEY_free);
    if (!key || EVP_PKEY_get_base_id(key.get()) != EVP_PKEY_RSA) {
        throw CryptographyError("the certificate holds no RSA key");
    }
    return RSAPublicKey(std::move(key));
}

Bytes RSAPublicKey::encrypted(std::span<const uint8_t> data) const {
    std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> context(
        EVP_PKEY_CTX_new(static_cast<EVP_PKEY*>(key.get()), nullptr), EVP_PKEY_CTX_free);
    size_t size = 0;
    // Without an output buffer EVP_PKEY_encrypt only tells the greatest size, 256 bytes for a
    // 2048-bit key; the second call encrypts. With this padding the data must be at least 11 bytes
    // shorter than the key's modulus.
    check(context && EVP_PKEY_encrypt_init(context.get()) == 1 &&
              EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) == 1 &&
              EVP_PKEY_encrypt(context.get(), nullptr, &size, data.data(), data.size()) == 1,
          "RSA encryption");
    Bytes result(size);
    check(EVP_PKEY_encrypt(context.get(), result.data(), &size, data.data(), data.size()) == 1,
          "RSA encryption");
    result.resize(size);
    return result;
}

void wipe(std::string& secret) {
    secret.resize(secret.capacity());  // an earlier, longer secret may stand behind the end
    // Unlike a plain memset before clear(), this isn't optimized away. Growing to the capacity
    // didn't reallocate, so it is still the old buffer.
    OPENSSL_cleanse(secret.data(), secret.size());
    secret.clear();
}

void wipe(Bytes& secret) {
    // Must come before clear(), after which the size is 0 and nothing would be overwritten.
    OPENSSL_cleanse(secret.data(), secret.size());
    secret.clear();
}

}  // namespace platform
