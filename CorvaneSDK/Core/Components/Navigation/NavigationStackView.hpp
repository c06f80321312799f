#pragma once

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Shows a screen and all that is opened from it. A swipe from the leading edge goes back.
//
//     auto stack = context.owned<NavigationStack>();
//     return NavigationStackView{.stack = stack, .root = FundsView{}};
struct NavigationStackView : Component<NavigationStackView> {
    std::shared_ptr<NavigationStack> stack;
    View root;

    View body(Context& context) const;
};

}  // namespace corvane
