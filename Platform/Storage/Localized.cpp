#include "Platform/Storage/Localized.hpp"

#include <algorithm>

#include "Platform/Async/Process.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace platform {

LocalizedTexts::LocalizedTexts() {
    if (auto file = mainBundle().file("Localizable.strings")) byEnglish = readPropertyList(*file);
}

std::string localized(std::string_view english) {
    return process().part<LocalizedTexts>().byEnglish[english].string().value_or(std::string(english));
}

std::string localized(std::string_view english, std::initializer_list<std::string_view> arguments) {
    std::string text = localized(english);
    size_t place = 0;
    for (std::string_view argument : arguments) {
        const size_t word = text.find("%@", place), number = text.find("%lld", place);
        place = std::min(word, number);
        if (place == std::string::npos) break;
        text.replace(place, place == word ? 2 : 4, argument);
        place += argument.size();
    }
    return text;
}

}  // namespace platform
