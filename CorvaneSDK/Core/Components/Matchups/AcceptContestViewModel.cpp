/*
 * Takes a player into a contest and keeps apart what was accepted, what was refused and what isn't
 * known yet. accept() runs one submission: afterFirstSteps may turn it into a step to do first,
 * isIn reads the latest matchup, the money service confirms, and after a refusal isInAllTheSame
 * reads the matchup again. Both checks publish changedOffer when the contest has closed or its
 * terms differ. AcceptContestFlow draws its overlay and popups from the state that this leaves in
 * the model.
 */
#include "CorvaneSDK/Core/Components/Matchups/AcceptContestViewModel.hpp"

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Matchups/TakingPart.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

// Decides more than a label: when a matchup closes, how its places are counted, and how an
// acceptance is announced and its failure logged.
static bool isOnSports(const CorvaneMatchup& matchup) {
    using enum CorvaneMatchupType;
    return matchup.type == professionalSportsPlayerStat || matchup.type == professionalSportsTeamStat;
}

// Friends come until they play; a matchup on sports is for two.
bool AcceptContestViewModel::isTooLateFor(const CorvaneMatchup& matchup) {
    using enum CorvaneMatchupStatus;
    // An unknown status shuts nobody out here.
    if (matchup.status == open || matchup.status == unknown) return false;
    // A confirmed game can still be joined, a confirmed sports matchup can't, and whatever other
    // status is left is too late for both.
    return matchup.status != confirmed || isOnSports(matchup);
}

bool AcceptContestViewModel::isFull(const CorvaneMatchupGroup& team) {
    // A team of 19 has a place left, one of 20 hasn't.
    constexpr std::size_t room = 20;
    return team.participants.size() >= room;
}

bool AcceptContestViewModel::hasRoom(const CorvaneMatchup& matchup) {
    constexpr std::ptrdiff_t mostPlayers = 20;
    const auto& sides = matchup.participantGroups;
    const auto isTaken = [](const CorvaneMatchupGroup& side) { return !side.participants.empty(); };
    // One empty side is enough for a sports matchup to have room. Without any sides all_of is
    // true, so there is none.
    if (isOnSports(matchup)) return !std::ranges::all_of(sides, isTaken);
    // Here each side with somebody in it counts as one player: 19 such sides leave room, 20 don't.
    if (matchup.isFreeForAll()) return std::ranges::count_if(sides, isTaken) < mostPlayers;
    return !std::ranges::all_of(sides, isFull);
}

// The order picks the message: a matchup that is both full and too late says that somebody was
// faster. Callers take an empty string to mean that it can be joined.
std::string AcceptContestViewModel::closedReason(const CorvaneMatchup& matchup) {
    if (matchup.userActionState() == MatchupUserActionState::canceled) return "This matchup was cancelled.";
    if (!hasRoom(matchup)) return "Somebody else was faster: there is no place left.";
    return isTooLateFor(matchup) ? "It's too late to join this matchup." : "";
}

void AcceptContestViewModel::follow(const std::string& matchupId) {
    // Has to be set before the refresh, as updates() builds its query from it.
    followedId = matchupId;
    changedOffer.refresh();
}

AsyncStream<Update<MatchupByIdFiringQuery>> AcceptContestViewModel::updates() const {
    return api->subscriptionFiringQuery(
        MatchupByIdFiringQuery{.id = followedId, .currentUserId = user->userId()});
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
    const auto kind = isSports ? Event::Kind::sportsMatchupAccepted : Event::Kind::gamesMatchupAccepted;
    // Set anew for each call, because the log words depend on the kind of this game.
    accepting.onFailure([=](const std::exception& error) { return explain(error, isSports); });
    const auto take = [=, this]() -> Async<> {
        // Whoever is in already skips the payment and goes straight on to contestAccepted.
        if (!co_await isIn(game)) {
            const auto outcome = co_await sendAndAnnounce(money->confirm(game), listener, kind);
            // Set before answer() is called, so that the mark stands even if an exception leaves
            // from there.
            isDoubtful = outcome.ending() == MoneyEnding::notKnownYet;
            // The matchup is read again only after a refusal. If the player turns out to be in,
            // answer() is skipped and the refusal counts as an acceptance.
            if (outcome.ending() != MoneyEnding::refused || !co_await isInAllTheSame(game)) outcome.answer();
        }
        contestAccepted = true;
    };
    accepting.start([=, this]() -> Async<> {
        // Clears the mark of an earlier attempt, which would otherwise give the next error the
        // wrong title.
        isDoubtful = false;
        if (isSports && game.terms().costs.isZero() && !game.matchup.creatorTenantReward())
            throw std::runtime_error("Please select your reward before continuing");
        try {
            co_await afterFirstSteps(firstStep, game.terms(), take);
        } catch (const PaymentCancelled&) {
            // Cancelling ends the submission without an error message, and contestAccepted isn't
            // set.
            co_return;
        }
        // Missing funds are asked about first: the step is taken back and the popup shown, whose
        // ADD FUNDS button sets it again. Other steps stay set, for ComesFirst to open.
        if (firstStep() != FirstStep::addFunds) co_return;
        firstStep = std::nullopt;
        showInsufficientFundsPopup = true;
    });
}

// The backend would refuse whoever is in already, perhaps since an attempt whose answer was lost.
Async<bool> AcceptContestViewModel::isIn(AcceptGame agreed) {
    const PlayersVisit visit;
    const std::string player = user->userId();
    const auto latest = co_await fetchMatchup(api, agreed.matchup.id, player);
    visit.requireStillHere();
    if (!latest) co_return false;
    // Comes before closedReason: a player who is in a matchup that has since filled up is in, not
    // too late.
    if (latest->isParticipant(player)) co_return true;
    const std::string reason = closedReason(*latest);
    if (reason.empty() && agreed.isStillOffered(*latest)) co_return false;
    // Published before either exception, so that the sheet can show the latest state along with
    // the error.
    changedOffer = latest;
    if (!reason.empty()) throw APIError(reason);
    throw ChangedMeanwhile("The terms have");
}

// A refusal may only mean that an earlier request, whose answer was lost, has got through meanwhile. Whoever was a moment
// too slow can't do better by trying again: throws when that is the reason.
Async<bool> AcceptContestViewModel::isInAllTheSame(AcceptGame agreed) {
    const std::string player = user->userId();
    std::optional<CorvaneMatchup> latest;
    try {
        latest = co_await fetchMatchup(api, agreed.matchup.id, player);
    } catch (const APIError&) {
        co_return false;  // what the backend has said will do
    }
    if (latest && latest->isParticipant(player)) co_return true;
    const std::string reason = latest ? closedReason(*latest) : "";
    // Changed terms alone are published but don't throw: the result is false, and the backend's
    // refusal stands.
    if (latest && (!reason.empty() || !agreed.isStillOffered(*latest))) changedOffer = latest;
    if (reason.empty()) co_return false;
    throw APIError(reason);
}

View AcceptContestFlow::operator()(const View& screen) const {
    const bool isAccepting = model->accepting.isLoading();
    // The two popups have separate triggers: a flag for low funds, and the presence of a message
    // for errors. isDoubtful changes only the title.
    return screen.apply(moneyOverlayWhile, isAccepting, "Accepting Matchup...")
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Low Funds",
                             .message = "Looks like you don’t have enough funds to accept this matchup.",
                             .primaryActionTitle = "ADD FUNDS",
                             .primaryAction = [model = model] { model->firstStep = FirstStep::addFunds; },
                             .secondaryActionTitle = "CANCEL",
                             .secondaryAction = [] {},
                             .isPresented = model->showInsufficientFundsPopup}})
        .apply(OverlayPopup{
            {.style = OverlayPopupStyle::legacy,
             .title = model->isDoubtful() ? "Matchup Not Confirmed Yet" : "Error Accepting Matchup",
             .message = model->accepting.errorMessage().value_or(""),
             .primaryActionTitle = "Done",
             .primaryAction = [] {},
             .isPresented = isPresent(model->accepting.errorMessage)}});
}

}  // namespace corvane
