#pragma once

#include <unicode/unistr.h>

#include <string>
#include <string_view>

// Only for source files that work with ICU.
namespace platform {

inline icu::UnicodeString icuText(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
}

inline std::string utf8(const icu::UnicodeString& text) {
    std::string result;
    return text.toUTF8String(result);
}

}  // namespace platform
