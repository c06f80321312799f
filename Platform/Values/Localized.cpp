#include "Platform/Values/Localized.hpp"

#include "Platform/Async/Process.hpp"

namespace platform {

std::string localized(std::string_view english) {
    const auto& texts = process().part<LocalizedTexts>().byEnglish;
    std::string key(english);
    auto found = texts.find(key);
    return found == texts.end() ? key : found->second;
}

std::string localized(std::string_view english, std::initializer_list<std::string_view> arguments) {
    std::string text = localized(english);
    size_t place = 0;
    for (std::string_view argument : arguments) {
        place = text.find("%@", place);
        if (place == std::string::npos) break;
        text.replace(place, 2, argument);
        place += argument.size();
    }
    return text;
}

}  // namespace platform
