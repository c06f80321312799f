#pragma once

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What the player has, with raised cents. With an action it is a link.
struct CorvaneBalanceView : Component<CorvaneBalanceView> {
    struct CorvaneBalanceViewStyle {
        CorvaneFont dollars, cents;

        static const CorvaneBalanceViewStyle small, medium, big;
    };

    bool includeCorvaneBucks = true;  // else only what can be withdrawn
    CorvaneBalanceViewStyle style = CorvaneBalanceViewStyle::medium;
    Action onTapAction = {};

    View body(Context& context) const;
};

}  // namespace corvane
