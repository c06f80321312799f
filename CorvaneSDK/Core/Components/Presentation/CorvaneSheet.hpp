#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// What a sheet is made of. Any colour will do, too.
struct CorvaneSheetBackgroundStyle {
    static Paint glassyGradient();
};

// Rises from the lower edge of the screen and is as high as its content:
//
//     auto open = context.state(false);
//     text("Darts").apply(CorvaneSheet{.isPresented = open, .contentView = [] { return text("Ann, Bob"); }});
struct CorvaneSheet {
    Binding<bool> isPresented;
    std::optional<Paint> style = {};  // else the colour of the screen
    bool showGradientOverlay = true;  // a line of light along its upper edge
    bool interactiveDismissDisabled = false;
    Closure<View()> contentView;
    Site site = {};

    View operator()(const View& screen) const;
};

// A plain sheet for small questions. A fixed one is 400 points high, whatever it shows.
struct CorvanePartialSheet {
    Binding<bool> isPresented;
    bool interactiveDismissDisabled = false;
    bool fixedSize = false;
    Closure<View()> contentView;
    Site site = {};

    View operator()(const View& screen) const;
};

// What rises from the lower edge without being a sheet, such as a panel on a cover, has the same ground:
// panel.apply(sheetGround, 32)
View sheetGround(const View& panel, double cornerRadius);

}  // namespace corvane
