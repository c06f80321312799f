#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A player's contests in four rows of cards, each with a way to the full list.
struct MyContests : Component<MyContests> {
    bool isFullScreen = false;  // then they can be searched

    View body(Context& context) const;
};

// The same as a page of its own.
struct MyContestsNavigationStackView : Component<MyContestsNavigationStackView> {
    View body(Context& context) const;
};

}  // namespace corvane
