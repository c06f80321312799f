#pragma once

#include <memory>

#include "CorvaneSDK/Core/Screens/Profile/YourProfileViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What belongs to the player who is signed in, and the ways to all of it. What it opens stands in front of it.
struct ProfileNavigationStackView : Component<ProfileNavigationStackView> {
    View body(Context& context) const;
};

struct YourProfileView : Component<YourProfileView> {
    Action viewRewards;  // the host's own, once nothing stands in front of them
    std::shared_ptr<YourProfileViewModel> viewModel = {};  // else one of its own

    View body(Context& context) const;
};

}  // namespace corvane
