#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>

#include "Platform/Values/Encoding.hpp"

namespace platform {

struct CryptographyError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

Bytes randomBytes(size_t count);  // fit for keys and secrets, also under a test's clock and seed
Bytes sha256(std::span<const uint8_t> data);

// What the payment gateway's envelope asks for; nothing else should use it, since nobody notices a changed
// text. The key has 16, 24 or 32 bytes, the starting vector 16; both must be new each time.
Bytes encryptedWithAESCBC(std::span<const uint8_t> data, std::span<const uint8_t> key,
                          std::span<const uint8_t> vector);

// The public key of a certificate, for PKCS#1 v1.5 encryption of short secrets.
class RSAPublicKey {
 public:
    static RSAPublicKey fromCertificate(std::span<const uint8_t> der);  // throws when it holds no RSA key
    Bytes encrypted(std::span<const uint8_t> data) const;

 private:
    explicit RSAPublicKey(std::shared_ptr<void> key) : key(std::move(key)) {}

    std::shared_ptr<void> key;
};

// Overwrites a secret, so that it doesn't stay behind in memory, and empties it.
void wipe(std::string& secret);
void wipe(Bytes& secret);

}  // namespace platform
