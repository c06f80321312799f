#pragma once

#include "Platform/UI/Component.hpp"
#include "Platform/Values/URL.hpp"

namespace corvane {

using namespace platform;

// The payment processor's own page, in the player's browser. What stands in front of the funds meanwhile goes by
// itself once the payment has ended there.
//
//     screen.apply(NuveiPage{model->page.nuveiURL})
struct NuveiPage {
    Binding<std::optional<URL>> url;  // none closes it
    Site site = {};

    View operator()(const View& screen) const;
};

struct NuveiWebView : Component<NuveiWebView> {
    Binding<std::optional<URL>> url;

    View body(Context& context) const;
};

}  // namespace corvane
