#pragma once

#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsViewModel.hpp"
#include "Platform/UI/View.hpp"

namespace corvane {

// What becomes of a check, in front of the form with the details, and the ways on from there.
struct IDDetailsPopups {
    std::shared_ptr<IDDetailsViewModel> viewModel;
    Action scan, contact, exit;

    View operator()(const View& form) const;
};

}  // namespace corvane
