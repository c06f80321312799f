#pragma once

#include "CorvaneSDK/Core/Components/Matchups/ComesFirst.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// Takes a player into a contest for the stake that they were shown, or to what has to come first: more funds, or a
// proof of who they are. An AcceptContestFlow and what has to ComeFirst show it all.
class AcceptContestViewModel : public ObservableObject {
 public:
    void accept(const AcceptGame& game);

    // --- Whether anybody can still join ---

    static bool isTooLateFor(const CorvaneMatchup& matchup);  // it has begun, or never will
    static bool hasRoom(const CorvaneMatchup& matchup);
    static bool isFull(const CorvaneMatchupGroup& team);
    static std::string closedReason(const CorvaneMatchup& matchup);  // empty as long as they can

    // --- What comes of it ---

    Submission accepting{this};
    MoneyListener listener;
    Published<bool> isDoubtful{this, false};  // whether what went wrong may have gone through all the same
    Published<bool> contestAccepted{this, false};
    // Not what the player had read. It comes by itself where somebody follows it.
    Loaded<std::optional<CorvaneMatchup>> changedOffer{this, [this] { return updates(); }};
    void follow(const std::string& matchupId);

    Published<bool> showInsufficientFundsPopup{this, false};
    Published<std::optional<FirstStep>> firstStep{this};

 private:
    AsyncStream<Update<MatchupByIdFiringQuery>> updates() const;
    Async<bool> isIn(AcceptGame agreed);            // throws when the terms aren't those any more
    Async<bool> isInAllTheSame(AcceptGame agreed);  // after a refusal

    Injected<GraphQLAPI> api;
    Injected<MoneyService> money;
    Injected<UserService> user;

    std::string followedId;
};

// view.apply(AcceptContestFlow{model}).apply(ComesFirst{model->firstStep})
struct AcceptContestFlow {
    std::shared_ptr<AcceptContestViewModel> model;

    View operator()(const View& screen) const;
};

}  // namespace corvane
