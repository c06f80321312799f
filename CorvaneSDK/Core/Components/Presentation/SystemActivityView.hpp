#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Hands a text on to others. Here that means the pasteboard: from there it goes wherever the player likes.
struct SystemActivityView : Component<SystemActivityView> {
    std::string text;
    Action completion = {};  // on a later turn, whether the text was taken or not

    View body(Context& context) const;
};

}  // namespace corvane
