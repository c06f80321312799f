#include "Platform/Values/PhoneNumber.hpp"

#include <unicode/uchar.h>

#include "Platform/Values/ICUText.hpp"

namespace platform {

namespace {

// Digits of any script, as a keyboard may type them.
icu::UnicodeString digitsOf(const icu::UnicodeString& text) {
    icu::UnicodeString digits;
    for (int32_t i = 0; i < text.length(); i = text.moveIndex32(i, 1)) {
        if (u_isdigit(text.char32At(i))) digits.append(text.char32At(i));
    }
    return digits;
}

}  // namespace

bool isPhoneNumber(std::string_view text) {
    icu::UnicodeString letters = icuText(text);
    for (int32_t i = 0; i < letters.length(); i = letters.moveIndex32(i, 1)) {
        if (u_isalpha(letters.char32At(i))) return false;
    }
    return digitsOf(letters).countChar32() >= 2;
}

std::string formatPhoneNumber(std::string_view text) {
    icu::UnicodeString digits = digitsOf(icuText(text));
    int32_t next = 0;
    while (next < digits.length() && digits[next] == '1') ++next;

    icu::UnicodeString formatted;
    for (char place : std::string_view("(XXX) XXX-XXXX")) {
        if (next >= digits.length()) break;
        if (place == 'X') {
            formatted.append(digits.char32At(next));
            next = digits.moveIndex32(next, 1);
        } else {
            formatted.append(static_cast<char16_t>(place));
        }
    }
    return utf8(formatted);
}

}  // namespace platform
