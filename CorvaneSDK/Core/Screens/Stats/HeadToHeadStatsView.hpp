#pragma once

#include "CorvaneSDK/Core/Models/UserStats.hpp"
#include "CorvaneSDK/Core/Screens/Stats/PeriodStats.hpp"
#include "CorvaneSDK/Core/Services/ContestService.hpp"

namespace corvane {

// How the player who is signed in does against another one.
class HeadToHeadStatsViewModel : public PeriodStats<std::optional<HeadToHeadStatsV3>> {
 public:
    explicit HeadToHeadStatsViewModel(CorvaneUser vsUser) : vsUser(std::move(vsUser)) {}
    void init();

    const CorvaneUser vsUser;
    // The games that they play against each other now.
    Loaded<std::vector<MatchupType>> liveContests{this, [this] { return contestsBetweenThem(); }};

 private:
    // Without a game between them there is nothing but zeros.
    Async<std::optional<HeadToHeadStatsV3>> fetch(GraphSchema::AllowedTimePeriods period) override;
    std::string explain(const std::exception&) const override {
        return "There was an error fetching stats data, please try again later.";
    }
    Publisher<std::vector<MatchupType>> contestsBetweenThem();
    bool isAgainstThem(const MatchupType& contest) const;

    Injected<ContestService> contests;
};

enum class HeadToHeadCellStyle : uint8_t { winLossTie, earnings, winPercentage };

// One line of the comparison: what it says, and whether it speaks for the player. Nothing does without a game.
struct HeadToHeadLine {
    std::string value = "0";
    std::optional<bool> isAhead = {};

    static HeadToHeadLine of(const HeadToHeadStatsV3& stats, HeadToHeadCellStyle style);
};

struct HeadToHeadStatsView : Component<HeadToHeadStatsView> {
    CorvaneUser vsUser;
    std::shared_ptr<HeadToHeadStatsViewModel> viewModel = {};  // its own if there is none

    View body(Context& context) const;
};

}  // namespace corvane
