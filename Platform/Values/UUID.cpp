/*
 * Makes, reads and writes identifiers of 16 bytes. Both random and parse fill the bytes in the
 * order in which toString writes them, so a parsed text comes back the same except for its
 * capitals.
 */
#include "Platform/Values/UUID.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Values/Cryptography.hpp"
#include "Platform/Values/Encoding.hpp"

namespace platform {

UUID UUID::random() {
    UUID uuid;
    if (mainQueue().hasTestClock()) {
        // A test that is run again sees the same identifiers.
        for (uint8_t& byte : uuid.bytes) byte = static_cast<uint8_t>(randomSource().next());
    } else {
        std::ranges::copy(randomBytes(uuid.bytes.size()), uuid.bytes.begin());
    }
    // The upper bits mark version 4 and its variant, as the standard for UUIDs asks: 0xAB becomes
    // 0x4B here, and 0xFF becomes 0xBF below.
    uuid.bytes[6] = (uuid.bytes[6] & 0x0F) | 0x40;
    uuid.bytes[8] = (uuid.bytes[8] & 0x3F) | 0x80;
    return uuid;
}

std::optional<UUID> UUID::parse(std::string_view text) {
    if (text.size() != 36) return std::nullopt;
    std::string digits;
    for (size_t i = 0; i < text.size(); ++i) {
        bool hyphenHere = i == 8 || i == 13 || i == 18 || i == 23;
        // Hyphens must stand at these four places and nowhere else, which leaves 32 digits for 16
        // bytes.
        if (hyphenHere != (text[i] == '-')) return std::nullopt;
        if (!hyphenHere) digits += text[i];
    }
    auto bytes = hexDecoded(digits);
    if (!bytes) return std::nullopt;
    UUID uuid;
    std::ranges::copy(*bytes, uuid.bytes.begin());
    return uuid;
}

std::string UUID::toString() const {
    std::string text = hexEncoded(bytes);
    for (char& c : text) {
        if (c >= 'a') c = static_cast<char>(c - 'a' + 'A');
    }
    // The places count in the finished text, so they have to be filled in ascending order.
    for (size_t place : {8, 13, 18, 23}) text.insert(place, 1, '-');
    return text;
}

}  // namespace platform
