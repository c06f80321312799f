#pragma once

#include <memory>

#include "CorvaneSDK/Core/Screens/Profile/YourProfileViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Who the player is and what they have.
struct UserProfileHeader : Component<UserProfileHeader> {
    std::shared_ptr<YourProfileViewModel> viewModel;
    Action viewRewards;

    View body(Context& context) const;
};

}  // namespace corvane
