#pragma once

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Shows a screen and all that is opened from it: NavigationStackView{.root = FundsView{}}
// A swipe from the leading edge goes back.
struct NavigationStackView : Component<NavigationStackView> {
    std::shared_ptr<NavigationStack> stack = {};  // else its own
    View root;

    View body(Context& context) const;
};

}  // namespace corvane
