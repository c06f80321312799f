#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Models/GYPCategory.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "CorvaneSDK/Core/Services/CustomerSupportService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// A game between two teams until both say the same about its result. Who wins is told from the player's side: a win is
// theirs, a loss the other team's win.
class GYPContestDetailsViewModel : public ObservableObject {
 public:
    explicit GYPContestDetailsViewModel(GamesMatchup contest) : matchup(this, std::move(contest)) {}
    void init();

    Published<GamesMatchup> matchup;
    Loaded<std::vector<GYPCategory>> categories{this, [this] { return loadCategories(); }};
    Published<std::optional<WinState>> selectedOutcome{this};  // about to be sent
    Published<bool> changeOutcome{this, false};                // what was sent is taken back
    Published<bool> showOutcomeSubmitted{this, false};
    Published<bool> showCancelConfirmation{this, false};
    Published<bool> showInvitation{this, false};
    Submission action{this};
    Published<std::string> loadingMessage{this};

    void submitResults();
    void cancelMatchup();
    // Opens a conversation about this matchup.
    void showSupport(bool isDispute, const std::shared_ptr<NavigationStack>& stack);

    // --- The outcome, and what there is to do about it ---

    bool canEnterResults() const;
    bool canCancel() const;
    bool hasReported() const { return reported(matchup().currentUserTeam()).has_value(); }
    bool outcomesConflict() const;
    std::string outcomePrompt() const;
    std::string submitButtonTitle() const;
    bool isSubmitDisabled() const { return !choice(); }
    Color outcomeColor(bool isWinnerSide) const;
    Color tieOutcomeColor() const;

    // --- What came of it ---

    bool isOver() const;
    std::optional<std::string> categoryName() const;
    std::optional<std::string> resultIconName() const;
    std::optional<std::string> resultTitle() const;  // "You won!"
    Color resultColor() const;
    std::optional<std::string> payoutText() const;  // "-$5"; nothing when no money moves

    // Whoever is only invited stands in the team already, but paler.
    double avatarOpacity(const CorvaneUser& user) const;

 private:
    using Team = Found<GamesMatchupTeam>;

    static std::optional<WinState> reported(const Team& team) { return team ? team->outcome : std::nullopt; }
    std::optional<WinState> choice() const;      // what the player says, or has said
    std::optional<WinState> considered() const;  // else what follows from the other team's word

    Async<std::vector<GYPCategory>> loadCategories() const;
    void perform(const std::string& message, std::function<Async<>()> work);

    Injected<GraphQLAPI> api;
    Injected<CustomerSupportService> support;
    Injected<EventService> events;
};

}  // namespace corvane
