/*
 * Declares two tappable rows for choosing a way to pay: one with its own picture and title, one
 * whose logo follows from an enumerator. Both run their action when tapped.
 */
#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// One of several ways to go on.
struct AddOptionCellView : Component<AddOptionCellView> {
    std::string imageName = {};
    std::string title;
    std::string subtext = {};
    Action action;

    View body(Context& context) const;
};

struct AddBraintreeOptionCellView : Component<AddBraintreeOptionCellView> {
    enum class BraintreeOption { paypal, venmo };

    BraintreeOption option;
    std::string subtext;
    Action action;

    View body(Context& context) const;
};

}  // namespace corvane
