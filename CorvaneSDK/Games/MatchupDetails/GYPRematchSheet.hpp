#pragma once

#include "CorvaneSDK/Games/MatchupDetails/GYPRematchSheetViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Asks once more, with the stake, before a player challenges the same people to the same game again.
struct GYPRematchSheet : Component<GYPRematchSheet> {
    CorvaneMatchup former;
    std::shared_ptr<GYPRematchSheetViewModel> viewModel = {};  // else its own
    Closure<void(const std::string& matchupId)> done;

    View body(Context& context) const;
};

}  // namespace corvane
