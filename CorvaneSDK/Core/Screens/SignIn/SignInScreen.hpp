#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The frame that the steps of a sign-in share: a question, and below it the button that goes on.
struct SignInScreen : Component<SignInScreen> {
    View leading;  // of the bar
    std::string title;
    std::string explanation;
    std::optional<std::string> problem;
    View answer;
    View smallPrint = {};  // above the button
    bool isLoading;
    bool isInFront = true;  // else the next step is
    Action onContinue;

    View body(Context& context) const;
};

}  // namespace corvane
