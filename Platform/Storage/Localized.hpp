#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "Platform/Values/JSON.hpp"

namespace platform {

// The host's own wording, by the English text that stands in the program: "Localizable.strings" in the main bundle, with
// lines like "Close" = "Zu"; or a property list. Names, and whatever else players and the backend say, aren't looked up.
struct LocalizedTexts {
    LocalizedTexts();

    JSON byEnglish;
};

std::string localized(std::string_view english);
// Fills one place after the other, "%@" for words and "%lld" for numbers: localized("%@ ago", {"5m"}). See "%2$@", too.
std::string localized(std::string_view english, std::initializer_list<std::string_view> arguments);

}  // namespace platform
