/*
 * Converts bytes to and from hexadecimal and two kinds of Base64, and decodes percent escapes.
 * Both kinds of Base64 share encode() and decode() and differ in alphabet and padding, which only
 * the standard one adds and strips. Decoders return nothing on malformed input, never a partial
 * result.
 */
#include "Platform/Values/Encoding.hpp"

#include <array>
#include <charconv>

namespace platform {

namespace {

constexpr std::string_view standardAlphabet =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view urlAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

std::string encode(std::span<const uint8_t> bytes, std::string_view alphabet) {
    std::string text;
    // Rounds up to whole groups of four, so the padding added later fits too.
    text.reserve((bytes.size() + 2) / 3 * 4);
    uint32_t bits = 0;
    int count = 0;
    for (uint8_t byte : bytes) {
        // Bits pushed out at the top have been written already; only the lowest `count` still
        // matter.
        bits = bits << 8 | byte;
        for (count += 8; count >= 6; count -= 6) text += alphabet[bits >> (count - 6) & 63];
    }
    // Fills the last 2 or 4 bits with zeros to make six. The byte 0x4D gives 19, "T", and leaves
    // 01, which becomes 16, "Q".
    if (count > 0) text += alphabet[bits << (6 - count) & 63];
    return text;
}

constexpr std::array<int8_t, 256> valuesOf(std::string_view alphabet) {
    std::array<int8_t, 256> values;
    // -1 marks characters outside the alphabet, "=" among them.
    values.fill(-1);
    for (size_t i = 0; i < alphabet.size(); ++i)
        values[static_cast<uint8_t>(alphabet[i])] = static_cast<int8_t>(i);
    return values;
}

std::optional<Bytes> decode(std::string_view text, const std::array<int8_t, 256>& values) {
    // One character over a group of four carries six bits, too few for a byte.
    if (text.size() % 4 == 1) return std::nullopt;
    Bytes bytes;
    bytes.reserve(text.size() * 3 / 4);
    uint32_t bits = 0;
    int count = 0;
    for (char c : text) {
        int value = values[static_cast<uint8_t>(c)];
        if (value < 0) return std::nullopt;
        bits = bits << 6 | static_cast<uint32_t>(value);
        count += 6;
        if (count >= 8) {
            count -= 8;
            // The cast keeps the lowest eight bits and so drops those of earlier bytes. For "TQ",
            // 12 bits give 0x4D, and the 4 left over make no byte.
            bytes.push_back(static_cast<uint8_t>(bits >> count));
        }
    }
    return bytes;
}

int hexValue(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

}  // namespace

std::string hexEncoded(std::span<const uint8_t> bytes) {
    std::string text;
    text.reserve(bytes.size() * 2);
    for (uint8_t byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::optional<Bytes> hexDecoded(std::string_view text) {
    if (text.size() % 2 != 0) return std::nullopt;
    Bytes bytes;
    bytes.reserve(text.size() / 2);
    for (size_t i = 0; i < text.size(); i += 2) {
        int high = hexValue(text[i]), low = hexValue(text[i + 1]);
        if (high < 0 || low < 0) return std::nullopt;
        bytes.push_back(static_cast<uint8_t>(high << 4 | low));
    }
    return bytes;
}

std::string base64Encoded(std::span<const uint8_t> bytes) {
    std::string text = encode(bytes, standardAlphabet);
    // The outer remainder turns 4 into 0, so a text of whole groups gets no padding.
    text.append((4 - text.size() % 4) % 4, '=');
    return text;
}

std::optional<Bytes> base64Decoded(std::string_view text) {
    static constexpr auto values = valuesOf(standardAlphabet);
    if (text.size() % 4 != 0) return std::nullopt;
    // At most two are removed; a third stays and makes decode() fail.
    for (int padding = 0; padding < 2 && text.ends_with('='); ++padding) text.remove_suffix(1);
    return decode(text, values);
}

std::string base64URLEncoded(std::span<const uint8_t> bytes) {
    return encode(bytes, urlAlphabet);
}

// Padding isn't stripped here, so text that ends in "=" is refused.
std::optional<Bytes> base64URLDecoded(std::string_view text) {
    static constexpr auto values = valuesOf(urlAlphabet);
    return decode(text, values);
}

std::optional<std::string> percentDecoded(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned char byte = static_cast<unsigned char>(text[i]);
        if (text[i] == '%') {
            // At the very end of the text this gives an empty piece, which the length test
            // refuses.
            auto digits = text.substr(i + 1, 2);
            auto end = digits.data() + digits.size();
            // Both characters must be hexadecimal digits: "%2F" gives "/", while "%2" and "%2x"
            // give nothing.
            if (digits.size() < 2 || std::from_chars(digits.data(), end, byte, 16).ptr != end)
                return std::nullopt;
            i += 2;
        }
        // Other characters pass through unchanged, "+" included, which doesn't become a blank.
        result += static_cast<char>(byte);
    }
    return result;
}

}  // namespace platform
