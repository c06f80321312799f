#include "CorvaneSDK/Core/Components/Matchups/AcceptContestViewModel.hpp"

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/CorvaneIDVerificationProcedure.hpp"
#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

static bool isOnSports(const CorvaneMatchup& matchup) {
    using enum CorvaneMatchupType;
    return matchup.type == professionalSportsPlayerStat || matchup.type == professionalSportsTeamStat;
}

// Friends come until they play; a matchup on sports is for two.
bool AcceptContestViewModel::isTooLateFor(const CorvaneMatchup& matchup) {
    using enum CorvaneMatchupStatus;
    if (matchup.status == open || matchup.status == unknown) return false;
    return matchup.status != confirmed || isOnSports(matchup);
}

static std::string explain(const std::exception& error, bool isSports) {
    if (!isSports)
        return LoggedFailure{.log = "error accepting matchup ", .category = "IRLCreateContest"}(error);
    const bool isLost = dynamic_cast<const LocationError*>(&error);
    const std::string log = isLost ? "Failed to retrieve location: " : "Failed to accept matchup: ";
    return LoggedFailure{.log = log}(error);
}

void AcceptContestViewModel::accept(const AcceptGame& game) {
    const bool isSports = isOnSports(game.matchup);
    accepting.onFailure([=](const std::exception& error) { return explain(error, isSports); });
    accepting.start([=, this]() -> Async<> {
        isDoubtful = false;
        const auto known = user->currentUser.value().private_;
        if (isSports && game.terms().costs.isZero() && !game.matchup.creatorTenantReward())
            throw std::runtime_error("Please select your reward before continuing");
        if (game.terms().costs.isZero() && known && !known->hasEmailAndZip()) {
            accountVerificationPresented = true;
            co_return;
        }
        try {
            if (!co_await isIn(game)) {
                const auto outcome = co_await money->confirm(game).send();
                isDoubtful = outcome.ending() == MoneyEnding::notKnownYet;
                outcome.answer();
            }
        } catch (const UserStateError& error) {
            if (error.kind == UserStateError::Kind::insufficientFunds)
                showInsufficientFundsPopup = true;
            else if (error.kind == UserStateError::Kind::unverified)
                kycPresented = true;
            else
                throw;
            co_return;
        }
        events->event.send(
            Event{.kind = isSports ? Event::Kind::sportsMatchupAccepted : Event::Kind::gamesMatchupAccepted,
                  .id = game.matchup.id});
        contestAccepted = true;
    });
}

// The backend would refuse whoever is in already, perhaps since an attempt whose answer was lost.
Async<bool> AcceptContestViewModel::isIn(AcceptGame agreed) {
    const PlayersVisit visit;
    const std::string player = user->currentUser.value().id;
    const auto latest = co_await fetchMatchup(api, agreed.matchup.id, player);
    visit.requireStillHere();
    if (!latest) co_return false;
    if (latest->isParticipant(player)) co_return true;
    const bool isTooLate = isTooLateFor(*latest);
    if (!isTooLate && agreed.isStillOffered(*latest)) co_return false;
    changedOffer = latest;
    if (isTooLate) throw APIError("It's too late to join this matchup.");
    throw ChangedMeanwhile("The terms have");
}

View AcceptContestFlow::operator()(const View& screen) const {
    const bool isAccepting = model->accepting.isLoading();
    const auto setUpAccount = [] { return Screen::accountVerification().view; };
    const auto verify = [] {
        return Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification).view;
    };
    return screen.apply(loadingOverlayWhile, isAccepting, "Accepting Matchup...")
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Low Funds",
                             .message = "Looks like you don’t have enough funds to accept this matchup.",
                             .primaryActionTitle = "ADD FUNDS",
                             .primaryAction = [model = model] { model->showAddFundsScreen = true; },
                             .secondaryActionTitle = "CANCEL",
                             .secondaryAction = [] {},
                             .isPresented = model->showInsufficientFundsPopup}})
        .apply(OverlayPopup{
            {.style = OverlayPopupStyle::legacy,
             .title = model->isDoubtful() ? "Matchup Not Confirmed Yet" : "Error Accepting Matchup",
             .message = model->accepting.errorMessage().value_or(""),
             .primaryActionTitle = "Done",
             .primaryAction = [] {},
             .isPresented = isPresent(model->accepting.errorMessage)}})
        .fullScreenCover(
            model->showAddFundsScreen, [] { return Screen::missingFunds().view; }, {}, site)
        .fullScreenCover(model->accountVerificationPresented, setUpAccount, {}, site)
        .fullScreenCover(model->kycPresented, verify, {}, site);
}

}  // namespace corvane
