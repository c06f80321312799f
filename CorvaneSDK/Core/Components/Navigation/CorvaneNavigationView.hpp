#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A screen below the bar that all screens share. What isn't given is left out:
//
//     CorvaneNavigationView{.leading = NavBackButton{.action = [=] { stack->pop(); }},
//                           .title = NavText{.text = "Wallet"},
//                           .content = ...}
struct CorvaneNavigationView : Component<CorvaneNavigationView> {
    View leading = {};
    View title = {};
    View trailing = {};
    View content;

    View body(Context& context) const;
};

struct CorvaneNavigationBarView : Component<CorvaneNavigationBarView> {
    View leading = {};
    View title = {};
    View trailing = {};

    View body(Context& context) const;
};

// --- For all bars within a view ---

// A host that closes the flow itself wants no buttons for it. What stands in front of the flow keeps its own:
// there is no other way back.
View corvaneNavigationBarHideCloseButton(const View& view, bool hide);
bool hidesCloseButton(Context& context);
View corvaneNavigationBarBackground(const View& view, const Paint& background);

// --- What stands at the ends ---

struct NavBackButton : Component<NavBackButton> {
    Action action;

    View body(Context& context) const;
};

struct NavCloseButton : Component<NavCloseButton> {
    Action action;

    View body(Context& context) const;
};

struct NavShareButton : Component<NavShareButton> {
    Action action;

    View body(Context& context) const;
};

// Any picture or symbol.
struct LeadingTrailingNavImage : Component<LeadingTrailingNavImage> {
    std::string name;
    Action action = {};

    View body(Context& context) const;
};

// --- What stands in the middle ---

struct NavText : Component<NavText> {
    std::string text;

    View body(Context& context) const;
};

struct NavLogo : Component<NavLogo> {
    View body(Context& context) const;
};

struct NavImage : Component<NavImage> {
    std::string name;
    Action action = {};
    std::optional<Binding<Rect>> toolTipRect = {};  // learns where on the screen the image is

    View body(Context& context) const;
};

}  // namespace corvane
