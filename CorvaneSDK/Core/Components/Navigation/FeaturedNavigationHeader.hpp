#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The bar of the games page and of what is opened from there. Its items drop in one after another:
//
//     FeaturedNavigationHeader{.headers = {{.icon = Icon::close, .action = close},
//                                          {.icon = Icon::spacer},
//                                          {.icon = Icon::title, .text = "SEARCH GAMES"},
//                                          {.icon = Icon::spacer},
//                                          {.icon = Icon::spacer}}}
struct FeaturedNavigationHeader : Component<FeaturedNavigationHeader> {
    enum class Icon { title, profile, close, back, spacer, search, addMoney };

    struct Header {
        Icon icon;
        Action action = {};
        std::string text = {};      // a title
        CorvaneUser player = {};    // whose profile it is
        Picture::Ref picture = {};  // theirs, if it is at hand
    };

    std::vector<Header> headers;
    bool animate = true;

    View body(Context& context) const;
};

}  // namespace corvane
