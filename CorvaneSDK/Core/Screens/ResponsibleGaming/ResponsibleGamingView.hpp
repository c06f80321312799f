#pragma once

#include <memory>

#include "CorvaneSDK/Core/Screens/ResponsibleGaming/ResponsibleGamingViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Time away from the app, from the question how long to the last confirmation.
struct ResponsibleGamingNavigationStackView : Component<ResponsibleGamingNavigationStackView> {
    View body(Context& context) const;
};

// The request, or until when there is one in force.
struct ResponsibleGamingRoot : Component<ResponsibleGamingRoot> {
    std::shared_ptr<ResponsibleGamingViewModel> viewModel = {};  // else one of its own

    View body(Context& context) const;
};

struct ResponsibleGaming : Component<ResponsibleGaming> {
    std::shared_ptr<ResponsibleGamingViewModel> viewModel;

    View body(Context& context) const;
};

struct ResponsibleGamingConfirmationView : Component<ResponsibleGamingConfirmationView> {
    std::shared_ptr<ResponsibleGamingViewModel> viewModel;

    View body(Context& context) const;
};

struct SelfExclusionSetView : Component<SelfExclusionSetView> {
    std::shared_ptr<ResponsibleGamingViewModel> viewModel;

    View body(Context& context) const;
};

}  // namespace corvane
