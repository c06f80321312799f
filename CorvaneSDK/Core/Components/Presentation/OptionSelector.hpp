#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// One thing that a player can do here.
struct OverlayOptionWithAction {
    int id;
    std::string name;  // shown in capitals
    Action action;

    bool operator==(const OverlayOptionWithAction& other) const { return id == other.id; }
};

// Asks what to do, in front of the screen, while the flag is set. Every answer closes it:
//
//     auto open = context.state(false);
//     text("You").apply(OverlayOptionSelector{.title = "Your picture",
//                                             .options = {{1, "Take one", [] { std::puts("Smile!"); }}},
//                                             .isPresented = open});
struct OverlayOptionSelector {
    std::optional<std::string> title = {};
    std::vector<OverlayOptionWithAction> options;
    Binding<bool> isPresented;
    View additionalView = {};  // above the title
    Site site = {};

    View operator()(const View& screen) const;
};

}  // namespace corvane
