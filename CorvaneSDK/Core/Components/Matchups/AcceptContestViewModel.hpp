#pragma once

#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/UI/View.hpp"

namespace corvane {

// Takes a player into a contest for the stake that they were shown, or to what has to come first: more funds, or a
// proof of who they are. An AcceptContestFlow shows it all.
class AcceptContestViewModel : public ObservableObject {
 public:
    void accept(const AcceptGame& game);
    static bool isTooLateFor(const CorvaneMatchup& matchup);

    Submission accepting{this};
    Published<bool> isDoubtful{this, false};  // whether what went wrong may have gone through all the same
    Published<bool> contestAccepted{this, false};
    Published<std::optional<CorvaneMatchup>> changedOffer{this};  // not what the player had read

    Published<bool> showInsufficientFundsPopup{this, false};
    Published<bool> showAddFundsScreen{this, false};
    Published<bool> accountVerificationPresented{this, false};
    Published<bool> kycPresented{this, false};

 private:
    Async<bool> isIn(AcceptGame agreed);  // throws when the terms aren't those any more

    Injected<EventService> events;
    Injected<GraphQLAPI> api;
    Injected<MoneyService> money;
    Injected<UserService> user;
};

// view.apply(AcceptContestFlow{model})
struct AcceptContestFlow {
    std::shared_ptr<AcceptContestViewModel> model;
    Site site = {};

    View operator()(const View& screen) const;
};

}  // namespace corvane
