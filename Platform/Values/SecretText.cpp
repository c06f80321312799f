/*
 * Gathers the parts of a secret in one string, which its deleter wipes when the last SecretText
 * that shares it goes.
 */
#include "Platform/Values/SecretText.hpp"

#include "Platform/Values/Cryptography.hpp"

namespace platform {

SecretText SecretText::joined(const std::vector<std::string_view>& parts) {
    std::size_t size = 0;
    for (std::string_view part : parts) size += part.size();
    // Without letters the pointer stays null, and that is what empty() tests.
    if (size == 0) return {};
    std::shared_ptr<std::string> all(new std::string, [](std::string* text) {
        wipe(*text);
        delete text;
    });
    all->reserve(size);  // growing would leave a copy where it stood before
    for (std::string_view part : parts) all->append(part);
    SecretText secret;
    secret.letters = std::move(all);
    return secret;
}

}  // namespace platform
