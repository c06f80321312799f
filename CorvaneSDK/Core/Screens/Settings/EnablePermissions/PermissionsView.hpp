#pragma once

#include <memory>

#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What paid play and news of matchups need from the device, in a sheet over any screen:
//
//     view.apply(PermissionsViewModifier{.isPresented = open})
struct PermissionsViewModifier {
    Binding<bool> isPresented;
    Action dismiss = [] {};  // the player is done; not when they push the sheet away
    Site site = {};

    View operator()(const View& screen) const;
};

struct PermissionsView : Component<PermissionsView> {
    std::shared_ptr<PermissionsViewModel> viewModel = {};  // else one of its own
    Action dismiss;

    View body(Context& context) const;
};

}  // namespace corvane
