/*
 * Keeps one matchup live while its details are open and runs what its creator decides. Values set
 * on the matchup go through matchupChanged, which compares them with the previous one, closes what
 * no longer applies and announces changes of status. Sharing, starting, cancelling and entering
 * results run through perform, one at a time, and those that change the matchup hand a mutation to
 * the decision object. Screen and event tracking draw on the same matchup for their names.
 */
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetailsViewModel.hpp"

#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupTexts.hpp"
#include "CorvaneSDK/Games/MatchupDetails/SamePlayers.hpp"
#include "Platform/UI/Animation.hpp"

namespace corvane {

namespace {

constexpr auto category = "Corvane";
constexpr double lengthOfSplash = 1;

// Without a matchup this gives "VS", so an event name can be built before anything has loaded.
std::string playStyle(const std::optional<CorvaneMatchup>& matchup) {
    return matchup && matchup->isFreeForAll() ? "FFA" : "VS";
}

}  // namespace

void GYPMatchupDetailsViewModel::init() {
    // Both handlers are attached before the refresh, so that the first result already meets them.
    matchup.onFailure(LoggedFailure{.log = "Failed to load matchup: "});
    matchup.onSet([this](const auto& before) { matchupChanged(before); });
    matchup.refresh();
}

// --- Live ---

AsyncStream<Update<MatchupByIdFiringQuery>> GYPMatchupDetailsViewModel::updates() const {
    return api->subscriptionFiringQuery(
        MatchupByIdFiringQuery{.id = matchupId, .currentUserId = user->userId()});
}

void GYPMatchupDetailsViewModel::matchupChanged(const std::optional<CorvaneMatchup>& before) {
    using enum CorvaneMatchupStatus;
    // Everything below reads the matchup, so its absence has to be dealt with first.
    if (!matchup()) {
        overlayState = std::nullopt;
        showPayoutDetails = showTeamParticipants = showRematchSheet = showShareSheet =
            false;  // they tell of it
        return;
    }
    if (!GYPMatchupTexts{*matchup()}.canInviteTeammate()) showShareSheet = false;
    if (!canManageMatchup()) {  // it has begun, perhaps on another device
        showManageMatchupSheet = false;
        overlayState = std::nullopt;
    }
    // On the first load there is no earlier value and the old status counts as unknown. Opening a
    // matchup that already stands at pendingOutcomes therefore shows no splash and announces no
    // start.
    const auto was = before ? before->status : unknown, is = matchup()->status;
    if (before && was != canceledDispute && is == canceledDispute)
        announce(Event::Kind::gamesMatchupCanceled);
    decision.matchupChanged();
    if (was == open && is == pendingOutcomes) {
        withAnimation(Animation::standard(), [this] { showLetsPlay = true; });
        // The timer is kept in a member because it has to outlast this call; a local would be gone
        // before the splash is hidden.
        splash = mainQueue().timer(lengthOfSplash, [this] {
            withAnimation(Animation::standard(), [this] { showLetsPlay = false; });
        });
        // The creator is left out here, since startMatchup hands the decision an event of its own
        // for the same step.
        if (!matchup()->isCurrentUserCreator()) announce(Event::Kind::gamesActiveMatchupStarted);
    }
    if (before && was != is) user->refresh();  // stakes may have come back, or a pot
    trackScreenViewed();
}

bool GYPMatchupDetailsViewModel::canManageMatchup() const {
    return matchup() && GYPMatchupTexts{*matchup()}.canManageMatchup();
}

void GYPMatchupDetailsViewModel::announce(Event::Kind kind) const {
    Event event{.kind = kind, .id = matchupId};
    if (kind == Event::Kind::gamesActiveMatchupStarted) event.matchup = matchup();
    events->event.send(event);
}

void GYPMatchupDetailsViewModel::trackScreenViewed() {
    // The exchange returns the old flag while setting it, so the first loaded matchup is tracked
    // and later updates are not. A creator who opens a running match of two sides sends
    // "GYP_VSCreatorDetails"; if it closes while open on screen, no "Results" follows.
    if (std::exchange(isScreenTracked, true)) return;
    analytics->trackScreen("GYP_" + playStyle(matchup()) +
                           (matchup()->isCurrentUserCreator() ? "Creator" : "Joiner") +
                           (matchup()->isClosed() ? "Results" : "Details"));
}

void GYPMatchupDetailsViewModel::trackEvent(std::string name) const {
    constexpr std::string_view place = "{PlayStyle}";
    // The name is a copy, so it can be changed in place: "GYP_{PlayStyle}StartMatchup" becomes
    // "GYP_FFAStartMatchup" in a free-for-all. One placeholder is replaced; a second would stay as
    // it is.
    if (const auto at = name.find(place); at != std::string::npos)
        name.replace(at, place.size(), playStyle(matchup()));
    analytics->trackEvent(name);
}

// --- What its creator does ---

void GYPMatchupDetailsViewModel::perform(const std::string& message, std::function<Async<>()> work) {
    // A request made while another runs is dropped, not queued.
    if (action.isLoading()) return;
    overlayState = std::nullopt;
    loadingMessage = message;
    action.start([this, work = std::move(work)]() -> Async<> {
        // Clears the message when the coroutine ends, whether the work returns or throws.
        const AnyCancellable end([this] { loadingMessage = std::nullopt; });
        co_await work();
    });
}

// The state names the overlay to open once the link exists; perform closes the present one first.
void GYPMatchupDetailsViewModel::loadShareUrl(OverlayState state) {
    trackEvent("GYP_InvitePlayers");
    perform("Loading...", [this, state]() -> Async<> {
        const CorvaneUser player = user->currentUser.value();
        try {
            shareUrl = co_await deeplinks->makeDeeplink(ReferralDeeplink{
                .code = player.id, .referredByDisplayName = player.username, .gamesMatchupId = matchupId});
        } catch (const DeeplinkProviderError& error) {
            // The log gets the provider's own error and the player a readable one. Other
            // exceptions pass through unchanged.
            log->error(error.what(), category);
            throw std::runtime_error("Failed to create share link. Please Try again.");
        }
        if (canManageMatchup()) overlayState = state;  // else it has begun meanwhile
    });
}

void GYPMatchupDetailsViewModel::startMatchup() {
    if (!matchup()) return;
    trackEvent("GYP_{PlayStyle}StartMatchup");
    perform("Starting Matchup...", [this, seen = *matchup()]() -> Async<> {
        // Compares against the copy taken when the start was asked for, as the live matchup may
        // change during the wait. If this throws, the mutation is never made.
        co_await requireSamePlayers(seen, matchup, api);  // nobody can change them once it has begun
        constexpr auto begun = CorvaneMatchupStatus::pendingOutcomes;
        co_await decision.carryOut(
            api->mutation(UpdateRecreationalMatchupStatus{matchupId, seen.isPublic, begun}),
            {{begun, Event::Kind::gamesMatchupStarted}},
            {.log = "failed to start matchup: ",
             .player = "Failed to start matchup, please try again later."});
    });
}

Async<> GYPMatchupDetailsViewModel::sendResult(bool isTie, std::optional<std::string> winnerGroupId) {
    const std::string refusal = "Failed to submit results, please try again later.";
    // Reached, for example, when a loss is entered and there is no opponent group to name as
    // winner.
    if (!isTie && !winnerGroupId) throw std::runtime_error(refusal);
    co_await decision.carryOut(
        api->mutation(EnterRecreationalMatchupOutcome{matchupId, isTie, std::move(winnerGroupId)}), {},
        {.log = "failed to submit outcome: ", .player = refusal});
}

void GYPMatchupDetailsViewModel::sendOutcome(WinState ofCurrentUser) {
    if (!matchup()) return;
    const bool isTie = ofCurrentUser == WinState::tie, isWin = ofCurrentUser == WinState::win;
    std::optional<std::string> winner;
    // The outcome is told from the current user's side, but the request names the winner: a loss
    // sends the opponent group's id, a win the joined group's, and a tie none.
    if (const auto group = isWin ? matchup()->joinedGroup() : matchup()->opponentGroup(); group && !isTie)
        winner = group->id;
    perform("Updating...", [=, this]() -> Async<> {
        co_await sendResult(isTie, winner);
        // Tracked after the wait, so a submission that throws is not counted.
        analytics->trackEvent("GYPSubmitResults", JSON::object({{"result", isTie   ? "tied"
                                                                           : isWin ? "won"
                                                                                   : "lost"}}));
    });
}

void GYPMatchupDetailsViewModel::ffaSubmitWinningGroup() {
    if (!ffaSelectedWinningTeam()) return;
    // The selection is copied now, so picking another team during the request does not alter what
    // is sent.
    perform("Updating...", [this, winner = ffaSelectedWinningTeam()] { return sendResult(false, winner); });
}

void GYPMatchupDetailsViewModel::cancelMatchup() {
    perform("Cancelling Matchup...", [this]() -> Async<> {
        co_await decision.carryOut(
            api->mutation(GYPCancelMatchup{matchupId}),
            {{CorvaneMatchupStatus::canceledByOwner, Event::Kind::gamesMatchupCanceled}},
            {.log = "Failed to cancel matchup: ",
             .player = "Failed to cancel matchup, please try again later."});
        analytics->trackEvent("GYPCanceled", JSON::object({{"role", "owner"}}));
    });
}

void GYPMatchupDetailsViewModel::redeemReward() {
    const auto reward = matchup() ? matchup()->creatorTenantReward() : Found<CorvaneReward>();
    if (!rewards->provider || !reward) return;
    claims = claims() + 1;
    rewards->provider->claimReward(*reward);
}

}  // namespace corvane
