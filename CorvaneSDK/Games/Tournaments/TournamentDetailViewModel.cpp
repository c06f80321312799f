/*
 * Keeps one tournament up to date for the player who is signed in and takes them through joining
 * it. init() sets up the handlers and asks for the tournament; its arrival asks for the player's
 * attempt, and that arrival decides whether a result is shown and whether a wish to join is
 * carried out. Joining asks for the tournament again, so the new state comes in by the same path.
 * When a different player signs in, startOver() clears what belonged to the last one and the chain
 * begins again.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentDetailViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/TakingPart.hpp"
#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Animation.hpp"

namespace corvane {

using State = TournamentsMatchup::TournamentState;

static constexpr auto category = "IRLCreateContest";

TournamentDetailViewModel::TournamentDetailViewModel(std::string tournamentId,
                                                     std::optional<TournamentsMatchup> known,
                                                     bool launchedFromButtonAction,
                                                     Screen::TournamentUpdated tournamentUpdatedAction)
    : tournamentId(std::move(tournamentId)),
      known(std::move(known)),
      launchedFromButtonAction(launchedFromButtonAction),
      tournamentUpdatedAction(std::move(tournamentUpdatedAction)) {}

// The constructor just stores its arguments; loading starts here. The handlers are in place before
// refresh() at the end, so that the first answer or failure finds them.
void TournamentDetailViewModel::init() {
    tournament = known;
    // A wish to join ends with whatever went wrong on the way: nobody wants it any more when it is mended.
    tournament.onFailure([this](const std::exception& error) {
        launchedFromButtonAction = false;
        return "Unable to load tournament. " +
               LoggedFailure{.log = "Failed fetchTournament ", .category = category}(error);
    });
    tournamentAttempt.onFailure([this](const std::exception& error) {
        launchedFromButtonAction = false;
        return LoggedFailure{.log = "Failed fetchResults ", .category = category}(error);
    });
    joining.onFailure([this](const std::exception& error) {
        const bool isDoubtful = dynamic_cast<const NotKnownYet*>(&error);
        // Abandoned brings no alert, since startOver() abandons a join when the player changes,
        // and neither does a cancelled payment. NotKnownYet does bring one, under a title that
        // doesn't claim the join has failed.
        if (!dynamic_cast<const Abandoned*>(&error) && !dynamic_cast<const PaymentCancelled*>(&error))
            alertOverlay = AlertOverlay{
                .message = isDoubtful ? "Not confirmed yet" : "Could not join tournament.",
                .subtitle = error.what(),
                .actionTitle = "OK",
                .action = [] {},
            };
        return error.what();
    });

    cancellables.push_back(assign(user->currentUser.publisher(), player));
    player.onSet([this](const CorvaneUser& before) {
        // The same user can arrive again with other data, such as a new balance. That must not
        // throw away an open question or a join under way.
        if (before.id == player().id) return;
        // Whoever has tapped "Join" may not be known yet, but nobody joins for somebody else.
        const bool wantsToJoin = launchedFromButtonAction && before.id.empty();
        // resultsArrived() clears the flag, so the wish is read before startOver() touches the
        // attempt and put back after it. Going from no id to "u1" keeps the wish; going from "u1"
        // to "u2" drops it.
        startOver();
        launchedFromButtonAction = wantsToJoin;
    });
    tournament.onSet([this](const auto& before) {
        // Nobody agrees to terms that have changed under their finger, or to what is over or full.
        const bool isSameOffer = !before || !tournament() || before->offer() == tournament()->offer();
        // If either state is missing the offers count as the same, but without a tournament
        // canBuyIn() is false and closes the question anyway.
        if (!isSameOffer || !canBuyIn()) confirmJoinTournament = false;
        tournamentArrived();
    });
    tournamentAttempt.onSet([this](const auto&) { resultsArrived(); });
    tournament.refresh();
}

// Nothing of the last player is for the next one.
void TournamentDetailViewModel::startOver() {
    // A join under way is given up first, so that it isn't carried on once somebody else is signed
    // in.
    joining.abandon();
    confirmJoinTournament = shouldShowResultSheet = false;
    firstStep = std::nullopt;
    // Otherwise a result of the same round would count as already shown to the next player.
    shownResult.reset();
    tournamentAttempt.stop() = std::nullopt;
    tournament.refresh();
}

// --- What is known ---

Publisher<Update<TournamentByIdFiringQuery>> TournamentDetailViewModel::updates() const {
    // The user's id is read when the publisher is made, so a change of player needs a new
    // refresh() to reach the query.
    return corvane::updates(api, TournamentByIdFiringQuery{{tournamentId, user->userId()}});
}

Async<std::optional<TournamentAttempt>> TournamentDetailViewModel::fetchResults() const {
    co_return corvane::tournamentAttempt(
        co_await api->fetch(GraphSchema::GetTournamentAttemptCompletedDataQuery{.matchupId = tournamentId}));
}

void TournamentDetailViewModel::tournamentArrived() {
    if (!tournament()) return;
    lastUpdated = Date::now();
    tournamentUpdatedAction(*tournament());
    // The attempt is asked for after the tournament is there, because resultsArrived() needs both.
    tournamentAttempt.refresh();
    // With the turn at 1000 and the backend's clock at 940 the delay is 61: one more than the gap,
    // so that the refresh falls after the turn and not right on it.
    if (const auto turn = tournament()->nextTurn())
        nextTurn = mainQueue().timer(*turn - backendsTime() + 1, [this] { tournament.refresh(); });
}

void TournamentDetailViewModel::resultsArrived() {
    // Taken and cleared before the checks below can return: a wish counts for one arrival, even
    // one that brings no attempt.
    const bool wantsToJoin = std::exchange(launchedFromButtonAction, false);
    const auto& attempt = tournamentAttempt();
    if (!attempt || !tournament()) return;
    if (attempt->presentToUser == true) {
        // A result is known by its round and by whether the tournament was over. (2, false) coming
        // twice opens the sheet once; when the tournament then ends, (2, true) differs and opens
        // it again. Without an entry the round is 0.
        const std::pair round(ownEntry() ? ownEntry()->attempt.value_or(0) : 0, isTournamentComplete());
        // Until the backend knows that it was seen, it comes again with each change.
        if (shownResult != round) shouldShowResultSheet = true;
        shownResult = round;
    }
    // canJoinTournament has to be exactly true and isUserPresent exactly false; otherwise the wish
    // is dropped.
    if (!wantsToJoin || attempt->canJoinTournament != true || attempt->isUserPresent != false) return;
    // What costs nothing is joined without a question. With a price, the player confirms first, or
    // is sent to add funds if the balance falls short.
    if (tournament()->buyInAmount.isZero())
        joinTournament();
    else if (hasEnoughFunds())
        confirmJoinTournament = true;
    else
        firstStep = FirstStep::addFunds;
}

// --- How it stands ---

bool TournamentDetailViewModel::isIn(State state) const {
    return tournament() && tournament()->state(player()) == state;
}

bool TournamentDetailViewModel::isTournamentComplete() const {
    return isIn(State::tournamentComplete);
}

Found<TournamentsMatchup::Participant> TournamentDetailViewModel::ownEntry() const {
    if (!tournament()) return {};
    return firstWhere(tournament()->participants, [&](const auto& entry) { return entry.id == player().id; });
}

// A full tournament still shows the button, although canJoin() is false for it.
bool TournamentDetailViewModel::showsJoinButton() const {
    return canJoin() || isIn(State::notJoinedMaxParticipants);
}

bool TournamentDetailViewModel::canJoin() const {
    return isIn(State::notJoinedStarted) || isIn(State::notJoinedNotStarted);
}

// False until the attempt has arrived, even for somebody who is already playing.
bool TournamentDetailViewModel::canPlayAgain() const {
    return isIn(State::joinedInProgress) && tournamentAttempt() && tournamentAttempt()->canPlayAgain();
}

bool TournamentDetailViewModel::hasEnoughFunds() const {
    if (!tournament()) return false;
    const Decimal& buyIn = tournament()->buyInAmount;
    // A balance equal to the buy-in is enough. While the private part of the user is missing, only
    // a free tournament passes.
    return buyIn.isZero() || (player().private_ && player().private_->balance >= buyIn);
}

bool TournamentDetailViewModel::showsPayout() const {
    return tournament() && tournament()->rewardType != TournamentsMatchup::RewardType::noReward &&
           !tournament()->rewardStructure.empty() && !isTournamentComplete();
}

bool TournamentDetailViewModel::allowsMultipleAttempts() const {
    // Without a stated maximum there is one attempt.
    return tournament() && tournament()->maxAttempts.value_or(1) > 1;
}

// --- Texts ---

std::string TournamentDetailViewModel::buyInText() const {
    if (!tournament()) return "";
    const Decimal& buyIn = tournament()->buyInAmount;
    return buyIn.isZero() ? localized("Free") : moneyText(buyIn);
}

std::string TournamentDetailViewModel::playersText() const {
    return tournament() ? localized("%lld Players", {std::to_string(tournament()->playerCount())}) : "";
}

std::string TournamentDetailViewModel::joinButtonTitle() const {
    if (!tournament()) return "";
    const bool isFree = tournament()->buyInAmount.isZero();
    if (isIn(State::notJoinedNotStarted)) return isFree ? "Early Join" : "Early Buy In";
    return isFree ? "Join" : "Buy in";
}

std::string TournamentDetailViewModel::replaysRemainingText() const {
    const auto& attempt = tournamentAttempt();
    if (!attempt || !attempt->details || !attempt->details->attemptsRemaining) return "";
    return std::to_string(*attempt->details->attemptsRemaining) + " Replays remaining.";
}

std::string TournamentDetailViewModel::faqURL() {
    return "https://" + settings().webHost + "/faqs/resources-info/tournaments.html";
}

// --- Joining ---

void TournamentDetailViewModel::joinTournament() {
    if (!tournament()) return;
    // The round asked for is the one after those begun: 1 without an entry, 3 with an entry at
    // attempt 2. An entry that names no attempt counts as one round begun, which gives 2.
    const int64_t roundsBegun = ownEntry() ? ownEntry()->attempt.value_or(1) : 0;
    const JoinTournament wish{.id = tournament()->id,
                              .buyIn = tournament()->buyInAmount,
                              .round = roundsBegun + 1,
                              .offer = tournament()->offer()};
    // The wish is captured by value, so price, round and offer stay as they were at the tap, even
    // if a newer tournament arrives meanwhile. Should answer() throw, the refresh has already been
    // asked for and the animation is left out.
    const auto join = [this, wish]() -> Async<> {
        const auto outcome =
            co_await sendAndAnnounce(money->confirm(wish), listener, Event::Kind::tournamentJoined);
        tournament.refresh();  // also when nobody knows what has come of it
        outcome.answer();
        playLetsPlayAnimation();
    };
    joining.start([=, this] { return afterFirstSteps(firstStep, wish.terms(), join); });
}

void TournamentDetailViewModel::playLetsPlayAnimation() {
    const auto set = [this](bool shown) {
        withAnimation(Animation::standard(), [=, this] { animateLetsPlay = shown; });
    };
    set(true);
    // The timer takes its own copy of set, as the local one is gone by the time it fires.
    letsPlay = mainQueue().timer(1, [=] { set(false); });
}

// --- The result of a round ---

void TournamentDetailViewModel::markTournamentResultViewed() {
    const auto entry = ownEntry();
    if (!entry || !entry->attempt) return;
    // The task holds its own copies and not the model, so it doesn't depend on the page staying
    // open. An APIError ends in the log, without an alert.
    Task([api = api, viewed = MarkScoreAsViewed{*entry->attempt, tournamentId}]() -> Async<> {
        try {
            co_await api->mutation(viewed);
        } catch (const APIError& error) {
            LoggedFailure{.log = "failed markTournamentResultViewed ", .category = category}(error);
        }
    });
}

}  // namespace corvane
