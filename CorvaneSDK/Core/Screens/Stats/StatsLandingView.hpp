#pragma once

#include "CorvaneSDK/Core/Models/UserStats.hpp"
#include "CorvaneSDK/Core/Screens/Stats/PeriodStats.hpp"

namespace corvane {

class StatsViewModel : public PeriodStats<std::optional<UserStatsV4>> {
    Async<std::optional<UserStatsV4>> fetch(GraphSchema::AllowedTimePeriods period) override;
    std::string explain(const std::exception& error) const override;
};

// How the player has done, and against whom. It is one column as high as it needs to be: whoever shows it scrolls.
struct StatsLandingView : Component<StatsLandingView> {
    std::shared_ptr<StatsViewModel> viewModel = {};  // its own if there is none

    View body(Context& context) const;
};

}  // namespace corvane
