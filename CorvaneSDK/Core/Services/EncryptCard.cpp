/*
 * Checks the gateway's key text once, when the object is made, and keeps the key's name and the
 * RSA key from the certificate. Each card is then written out as a post string and sealed under a
 * fresh AES key, which itself travels sealed with the RSA key.
 */
#include "CorvaneSDK/Core/Services/EncryptCard.hpp"

namespace corvane {

namespace {

constexpr std::string_view frame = "***", separators = "|\\";

}  // namespace

EncryptCard::EncryptCard(std::string_view key) {
    if (!key.starts_with(frame) || !key.ends_with(frame))
        throw Error("Key is not valid. Should start and end with '***'");
    const std::size_t begin = key.find_first_not_of('*');
    // The stars are trimmed from both ends: ***k1|x|QUJD*** leaves k1|x|QUJD, so the name is k1
    // and the certificate text QUJD. A text of stars alone leaves nothing and fails below.
    const std::string_view fields =
        begin == key.npos ? std::string_view() : key.substr(begin, key.find_last_not_of('*') + 1 - begin);
    const auto certificate = base64Decoded(fields.substr(fields.find_last_of(separators) + 1));
    if (!certificate || certificate->empty()) throw Error("Key is not valid. Should be Base64 encoded");
    keyId = fields.substr(0, fields.find_first_of(separators));
    try {
        publicKey = RSAPublicKey::fromCertificate(*certificate);
    } catch (const CryptographyError& error) {
        throw Error(std::string("The gateway's certificate is no good: ") + error.what());
    }
}

std::string EncryptCard::encrypt(const CreditCard& card, bool includeCVV) const {
    const SecretText post = card.directPostString(includeCVV);
    return base64Encoded(bytesOf(envelope(bytesOf(post.reveal()))));
}

std::string EncryptCard::envelope(std::span<const uint8_t> data) const {
    Bytes key = randomBytes(32);
    const Bytes vector = randomBytes(16);
    std::string text = "GWSC|1|" + keyId + "|" + base64Encoded(publicKey->encrypted(key)) + "|" +
                       base64Encoded(vector) + "|" + base64Encoded(encryptedWithAESCBC(data, key, vector));
    wipe(key);
    return text;
}

}  // namespace corvane
