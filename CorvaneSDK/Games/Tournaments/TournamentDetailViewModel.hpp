#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ComesFirst.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/TournamentAttempt.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// One tournament as the player who is signed in sees it, and their way into it.
class TournamentDetailViewModel : public ObservableObject {
 public:
    // What is known of the tournament is shown at once. Whoever has tapped a button that says "Join" needn't say it
    // again.
    TournamentDetailViewModel(std::string tournamentId, std::optional<TournamentsMatchup> known,
                              bool launchedFromButtonAction,
                              Screen::TournamentUpdated tournamentUpdatedAction);
    void init();

    Loaded<std::optional<TournamentsMatchup>> tournament{this, [this] { return updates(); }};
    Loaded<std::optional<TournamentAttempt>> tournamentAttempt{this, [this] { return fetchResults(); }};
    Published<Date> lastUpdated{this, Date::now()};
    Published<CorvaneUser> player{this};

    Published<bool> confirmJoinTournament{this, false};
    Published<std::optional<FirstStep>> firstStep{this};
    Published<bool> showPayoutSheet{this, false};
    Published<bool> shouldShowResultSheet{this, false};
    Published<bool> animateLetsPlay{this, false};
    Published<std::optional<AlertOverlay>> alertOverlay{this};
    Submission joining{this};
    MoneyListener listener;

    // --- How it stands; all of it is false while no tournament is there ---

    bool isIn(TournamentsMatchup::TournamentState state) const;
    bool isTournamentComplete() const;
    Found<TournamentsMatchup::Participant> ownEntry() const;
    bool hasJoined() const { return ownEntry().has_value(); }
    bool showsJoinButton() const;
    bool canJoin() const;
    bool canPlayAgain() const;
    bool canBuyIn() const { return canJoin() || canPlayAgain(); }
    bool hasEnoughFunds() const;
    bool showsPayout() const;
    bool allowsMultipleAttempts() const;

    // --- Texts ---

    std::string buyInText() const;  // "$5.00"
    std::string playersText() const;
    std::string joinButtonTitle() const;
    std::string replaysRemainingText() const;
    static std::string faqURL();
    static std::string replayURL() { return faqURL() + "#tournament-replay"; }

    // --- What the player does ---

    void joinTournament();
    void markTournamentResultViewed();
    void track(const std::string& event) { analytics->trackEvent(event); }

 private:
    Publisher<Update<TournamentByIdFiringQuery>> updates() const;
    Async<std::optional<TournamentAttempt>> fetchResults() const;
    void startOver();
    void tournamentArrived();
    void resultsArrived();
    void playLetsPlayAnimation();

    const std::string tournamentId;
    const std::optional<TournamentsMatchup> known;
    bool launchedFromButtonAction;
    const Screen::TournamentUpdated tournamentUpdatedAction;
    std::optional<std::pair<int64_t, bool>> shownResult;  // of which round, and whether it was the end
    AnyCancellable letsPlay;
    AnyCancellable nextTurn;  // a beginning or an end that isn't news to the backend

    Injected<AnalyticsService> analytics;
    Injected<GraphQLAPI> api;
    Injected<MoneyService> money;
    Injected<UserService> user;
};

}  // namespace corvane
