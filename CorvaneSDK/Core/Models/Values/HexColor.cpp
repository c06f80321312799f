/*
 * Reads a colour from six or eight hexadecimal digits, ignoring blanks and # signs around them.
 */
#include "CorvaneSDK/Core/Models/Values/HexColor.hpp"

#include <charconv>

namespace corvane {

std::optional<platform::Color> hexColor(std::string_view text) {
    constexpr std::string_view around = " \t\r\n#";
    // When nothing else is in the text, both searches give npos; the minimum and the + 1, which
    // wraps to 0, leave an empty text.
    text.remove_prefix(std::min(text.find_first_not_of(around), text.size()));
    text = text.substr(0, text.find_last_not_of(around) + 1);
    if (text.size() != 6 && text.size() != 8) return {};

    std::uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    // from_chars stops at the first letter that is no digit, so "FF88ZZ" is caught by the end.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // "80FF8800" has 0x80 in the top byte: 128 / 255, about half opaque.
    return platform::Color(value & 0xFFFFFF, text.size() == 8 ? (value >> 24) / 255.0 : 1);
}

}  // namespace corvane
