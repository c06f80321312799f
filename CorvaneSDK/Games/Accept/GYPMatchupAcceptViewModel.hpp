#pragma once

#include "CorvaneSDK/Core/Components/Matchups/AcceptContestViewModel.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Games/Accept/GYPGameTerms.hpp"

namespace corvane {

class GYPMatchupAcceptViewModel : public AcceptContestViewModel {
 public:
    Published<std::optional<std::string>> selectedTeamId{this};
    Published<std::optional<GYPGameTerms::Category>> modalCategory{this};

    // The matchup as it is shown at this moment.
    void screenViewed(const CorvaneMatchup& matchup) const;
    void select(const CorvaneMatchup& matchup, const std::string& teamId);
    void acceptTapped(const CorvaneMatchup& matchup);
    void declineTapped(const CorvaneMatchup& matchup) const;
    void showMoreInfo(GYPGameTerms::Category category);

    bool canAccept(const CorvaneMatchup& matchup) const;

    // Where everybody plays for themselves, the next place is as good as any other.
    void takePlace(const CorvaneMatchup& matchup) { selectedTeamId = freePlace(matchup); }
    bool hasTakenPlace(const CorvaneMatchup& matchup) const {
        return selectedTeamId() && selectedTeamId() == freePlace(matchup);
    }

 private:
    static std::string freePlace(const CorvaneMatchup& matchup);
    std::optional<std::string> groupIdToJoin(const CorvaneMatchup& matchup) const;

    Injected<AnalyticsService> analytics;
};

}  // namespace corvane
