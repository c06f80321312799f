#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// What a cover lets through of the screen below it. Any colour will do; these have names.
struct FullScreenCoverBackgroundStyle {
    static constexpr Color blur = Color::of(Color(0xFFFFFF, 0.97), Color(0x05040A, 0.97));
    static constexpr Color glassy = Color::of(Color(0xFFFFFF, 0.8), Color(0x05040A, 0.75));
    static constexpr Color clear = Color::clear;
};

// Shows something in front of the whole screen while the flag is set:
//
//     view.apply(CorvaneFullScreenCover{.isPresented = open, .content = [=] { return Details{...}; }})
//
// A tap beside the content closes it.
struct CorvaneFullScreenCover {
    Binding<bool> isPresented;
    Color backgroundStyle = FullScreenCoverBackgroundStyle::blur;
    Action onDismiss = {};
    bool allowTapToDismiss = true;
    Closure<View()> content;
    Site site = {};

    View operator()(const View& screen) const;
};

}  // namespace corvane
