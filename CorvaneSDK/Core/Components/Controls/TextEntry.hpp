#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// Words for screens on which people type: form.apply(dismissKeyboardOnTap)

// A tap that nothing inside wants puts the keyboard away; the other word does so with every tap.
View dismissKeyboardOnTap(const View& view);
View dismissKeyboardOnTapSimultaneously(const View& view);

// Says whether the keyboard is there.
View keyboardShowing(const View& view, const Binding<bool>& showing);
// Stays above the keyboard.
View followKeyboard(const View& view);
// Another look for as long as the keyboard is there.
View ifKeyboardShowing(const View& view, const Closure<View(const View&)>& transform);
// A row on top of the keyboard: at its left the button that puts it away, at its right the screen's own.
View corvaneKeyboardToolbar(const View& view, const Closure<View()>& trailingButtonContent);

}  // namespace corvane
