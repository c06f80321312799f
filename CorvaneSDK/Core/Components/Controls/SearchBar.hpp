#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

struct SearchBar : Component<SearchBar> {
    std::string placeholder;
    Binding<std::string> searchText;
    Closure<void(bool editing)> onEditingChanged = {};
    Action onClearButtonTapped = {};  // while the text can still be read

    View body(Context& context) const;
};

}  // namespace corvane
