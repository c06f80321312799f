#pragma once

#include "CorvaneSDK/Core/Models/PaymentMethods.hpp"
#include "Platform/Values/Cryptography.hpp"

namespace corvane {

// Seals a card so that only the payment gateway can read it. The gateway's own certificate comes with its key text:
// ***, the key's name, |, whatever, |, the certificate in Base64, ***.
class EncryptCard {
 public:
    struct Error : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    explicit EncryptCard(std::string_view key);  // throws Error

    // The token that stands for the card from then on. Another one each time.
    std::string encrypt(const CreditCard& card, bool includeCVV) const;

 private:
    std::string envelope(std::span<const uint8_t> data) const;

    std::string keyId;
    std::optional<RSAPublicKey> publicKey;
};

}  // namespace corvane
