#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The sign for work in progress. Alone it stands still; the two below make it rock.
struct LoadingIcon : Component<LoadingIcon> {
    static constexpr double size = 36;

    View body(Context& context) const;
};

struct AnimatedLoadingIcon : Component<AnimatedLoadingIcon> {
    View body(Context& context) const;
};

// In a screen's layout. It can wait a moment, so that short work doesn't flicker.
struct LoadingPlus : Component<LoadingPlus> {
    std::optional<std::string> text = {};
    double delayShowing = 0;

    View body(Context& context) const;
};

}  // namespace corvane
