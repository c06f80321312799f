#pragma once

#include <optional>
#include <string>

#include "Platform/UI/View.hpp"
#include "Platform/Values/JSON.hpp"

namespace corvane {

using namespace platform;

// For controls that need a player who is signed in. As long as nobody is, a tap opens the sign-in instead:
//
//     button("Join", join).apply(AuthenticateOnTap{.analyticName = "JoinPressed"})
struct AuthenticateOnTap {
    std::optional<std::string> analyticName = {};  // of the event for such a tap
    std::vector<JSON::Field> analyticProperties = {};
    Action completion = {};  // after the sign-in

    View operator()(const View& control) const;
};

}  // namespace corvane
