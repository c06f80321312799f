#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// What a cover lets through of the screen below it. Any colour will do, too. The soft ones are dark in both schemes,
// so what stands on them is white, or brings its own ground.
struct FullScreenCoverBackgroundStyle {
    constexpr FullScreenCoverBackgroundStyle(const std::convertible_to<Color> auto& color) : color(color) {}

    static const FullScreenCoverBackgroundStyle blur, glassy, clear;

    Color color;
    bool softens = false;

 private:
    constexpr FullScreenCoverBackgroundStyle(const Color& color, bool softens)
        : color(color), softens(softens) {}
};

// Shows something in front of the whole screen while the flag is set:
//
//     auto open = context.state(false);
//     text("Darts").apply(CorvaneFullScreenCover{.isPresented = open, .content = [] { return text("Rules"); }});
//
// A tap beside the content closes it.
struct CorvaneFullScreenCover {
    Binding<bool> isPresented;
    FullScreenCoverBackgroundStyle backgroundStyle = FullScreenCoverBackgroundStyle::blur;
    Action onDismiss = {};
    bool allowTapToDismiss = true;
    Closure<View()> content;
    Site site = {};

    View operator()(const View& screen) const;
};

}  // namespace corvane
