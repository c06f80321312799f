/*
 * Holds what the answer buttons and their popups share: buttons set the fields, and the sheet,
 * popups and loading cover of GYPContestAnswers are bound to them.
 */
#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/UI/Closure.hpp"

namespace corvane {

class GYPContestAnswersViewModel : public ObservableObject {
 public:
    void init();

    // Holds the contest itself, not a flag, so the sheet knows what it is about.
    Published<std::optional<MatchupType>> showContestToAccept{this};
    Published<bool> showMatchupAccepted{this, false};
    Published<bool> showDeclinePopup{this, false};
    // Both the loading state and the error message of a decline are read from here.
    Submission declining{this};

    void declineMatchup(const GamesMatchup& contest, const Action& declined);
    void trackEvent(const std::string& name, const GamesMatchup& contest) const;

    static std::string acceptButtonTitle(const GamesMatchup& contest);

 private:
    Injected<AnalyticsService> analytics;
    Injected<GraphQLAPI> api;
};

}  // namespace corvane
