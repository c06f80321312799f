#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// The looks of buttons: button("Play", play).buttonStyle(CorvaneButtonStyle::primary)
//
// The small ones hug their text, the others stretch over the width that they are offered.
struct CorvaneButtonStyle {
    static View primary(const ButtonFace& face);
    static View primaryBold(const ButtonFace& face);
    static View primaryBoldInverse(const ButtonFace& face);
    static View primarySmall(const ButtonFace& face);
    static View primarySmallExtended(const ButtonFace& face);
    static View secondary(const ButtonFace& face);
    static View secondaryNoBorder(const ButtonFace& face);
    static View secondaryBold(const ButtonFace& face);
    static View secondaryBoldInverse(const ButtonFace& face);
    static View secondarySmall(const ButtonFace& face);
    static View surfaceBold(const ButtonFace& face);
    static View money(const ButtonFace& face);  // a chip of fixed size for an amount
    // Underlined text in a colour of its own: .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::error))
    static ButtonStyle tertiary(const Color& color);
};

}  // namespace corvane
