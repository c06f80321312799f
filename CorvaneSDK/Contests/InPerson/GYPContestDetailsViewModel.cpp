/*
 * Keeps one matchup current, sends what its player decides, and works out the words, colours and
 * permissions the screen shows. init starts the category load and a live stream, and each usable
 * update replaces the whole matchup. Sending a result, cancelling and asking for support all go
 * through perform, which runs one action at a time. The display methods store nothing: they read
 * the matchup together with selectedOutcome and changeOutcome, through choice and considered.
 */
#include "CorvaneSDK/Contests/InPerson/GYPContestDetailsViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Contests/InPerson/ContestRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CreatorsDecision.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/OpponentResults.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/IRLCategoriesQuery.hpp"

namespace corvane {

namespace {

using Role = CorvaneColor;
using Status = GamesMatchup::Status;

// Each team reports from its own side, so the other word is turned round before comparing: win
// against loss agrees, win against win conflicts. While either word is missing there is no
// conflict.
bool contradict(std::optional<WinState> own, std::optional<WinState> other) {
    return own && other && *own != outcomeMatchingOpponentResults(*other);
}

// "ann", or "the other team" when there are several.
std::string nameOf(const Found<GamesMatchupTeam>& team, const char* several) {
    // A team that is not found or has no users gets the fallback too, so users[0] is read only
    // when exactly one user is there.
    return team && team->users.size() == 1 ? team->users[0].user.username : several;
}

}  // namespace

void GYPContestDetailsViewModel::init() {
    categories.onFailure(LoggedFailure{.log = "Failed to load categories: "});
    categories.load();

    using Latest = GraphSchema::GYPContestByIdSubscription;
    // The API pointer and the id are captured by value, so opening the stream does not reach back
    // into the view model, and it stays on the id the matchup had at init.
    publisherOf<Result<Latest::Data, APIError>>([api = std::shared_ptr<GraphQLAPI>(api), id = matchup().id] {
        return api->subscriptionStream(Latest{.id = id});
    })
        .sink([this](const auto& update) {
            // A failed update, or one without a matchup, leaves the last known state standing.
            const auto latest = update ? update.value().gamesMatchupByPk() : std::nullopt;
            if (latest) matchup = gamesMatchup(*latest);
        })
        .store(cancellables);
}

Async<std::vector<GYPCategory>> GYPContestDetailsViewModel::loadCategories() const {
    co_return GYPCategory::list(co_await api->fetch(GraphSchema::IRLCategoriesQuery{}));
}

// --- What its players do ---

void GYPContestDetailsViewModel::perform(const std::string& message, std::function<Async<>()> work) {
    // A second action during a running one is dropped, not queued, and the running one keeps its
    // loading message.
    if (action.isLoading()) return;
    loadingMessage = message;
    action.start([work = std::move(work)]() -> Async<> {
        try {
            co_await work();
        } catch (const APIError& error) {
            // A lost answer gets its own message; other API errors go on unchanged to the
            // submission.
            if (answerWasLost(error)) throw std::runtime_error(lostDecision);
            throw;
        }
    });
}

// Sends whatever choice() yields, and returns before any loading begins when that is empty.
void GYPContestDetailsViewModel::submitResults() {
    const auto outcome = choice();
    if (!outcome) return;
    perform("Sending results...", [this, outcome = *outcome]() -> Async<> {
        const std::string id = matchup().id;
        // A refusal throws before any local change, so the player's selection is still there for
        // another try.
        if (!co_await api->mutation(EnterGamesMatchupOutcome{.matchupId = id, .outcome = outcome}))
            throw APIError("Your results weren't taken. Please try again.");
        // Changes the matchup as it is after the wait, so updates streamed in meanwhile are kept.
        // The team is found by id; if the current user is in none, nothing is written.
        matchup.modify([=](GamesMatchup& latest) {
            const auto own = latest.teamWithCurrentUser();
            for (auto& team : latest.teams)
                if (own && team.id == own->id) team.outcome = outcome;
        });
        // The outcome is already in the matchup here, so once these are reset choice() falls back
        // to the same value.
        selectedOutcome = std::nullopt;
        changeOutcome = false;
        showOutcomeSubmitted = true;
    });
}

void GYPContestDetailsViewModel::cancelMatchup() {
    perform("Cancelling matchup...", [this]() -> Async<> {
        // Copied before the wait, so the request and the event name the same matchup even if the
        // stream replaces it in between.
        const std::string id = matchup().id;
        if (!co_await api->mutation(GYPCancelMatchup{id}))
            throw APIError("The matchup couldn't be cancelled. Please try again.");
        // Set at once, so the screen need not wait for the stream to tell of the cancellation.
        matchup.modify([](GamesMatchup& latest) { latest.status = Status::canceledByOwner; });
        events->event.send(Event{.kind = Event::Kind::gamesMatchupCanceled, .id = id});
    });
}

void GYPContestDetailsViewModel::showSupport(bool isDispute, const std::shared_ptr<NavigationStack>& stack) {
    // The closure shares ownership of the stack, which keeps it alive until the ticket can be
    // presented.
    perform("Loading...", [this, isDispute, stack]() -> Async<> {
        const std::string subject = isDispute ? "Disputed results" : "Question about a matchup";
        const auto request = co_await support->createSupportRequest(
            subject, matchup().game.name + ", matchup " + matchup().id, {"matchup"});
        stack->present(Screen::customerSupportTicket(request));
    });
}

// --- The outcome, and what there is to do about it ---

std::optional<WinState> GYPContestDetailsViewModel::choice() const {
    // A reported result outranks a new selection until changeOutcome is set. From then on only the
    // selection counts, and while that is empty submitting stays disabled.
    const auto own = reported(matchup().currentUserTeam());
    return own && !changeOutcome() ? own : selectedOutcome();
}

// Used for colouring only. Unlike choice(), a new selection comes first here whatever
// changeOutcome says. If only the other team has spoken, say with a loss, this gives a win and the
// player's side lights up.
std::optional<WinState> GYPContestDetailsViewModel::considered() const {
    if (const auto said = selectedOutcome() ? selectedOutcome() : reported(matchup().currentUserTeam()))
        return said;
    const auto other = reported(matchup().opponentTeam());
    return other ? std::optional(outcomeMatchingOpponentResults(*other)) : std::nullopt;
}

// A team can exist before anyone has joined it, so both must be found and have users.
bool GYPContestDetailsViewModel::canEnterResults() const {
    const Team own = matchup().currentUserTeam(), other = matchup().opponentTeam();
    return matchup().currentUserState() == GamesMatchupUserState::inProgress && own && !own->users.empty() &&
           other && !other->users.empty();
}

// Only the creator may cancel, and only until either team has reported.
bool GYPContestDetailsViewModel::canCancel() const {
    return matchup().isCreatedByCurrentUser() && !isOver() && !hasReported() &&
           !reported(matchup().opponentTeam());
}

// Compares the two reported results; a selection not yet sent does not count.
bool GYPContestDetailsViewModel::outcomesConflict() const {
    return contradict(reported(matchup().currentUserTeam()), reported(matchup().opponentTeam()));
}

std::string GYPContestDetailsViewModel::outcomePrompt() const {
    const Team own = matchup().currentUserTeam(), other = matchup().opponentTeam();
    // Once the player starts changing the answer, the dispute text gives way to the prompts for
    // the new choice.
    if (outcomesConflict() && !changeOutcome())
        return "the other team has disputed the results and the matchup will be cancelled if not resolved.";
    if (const auto said = choice()) {
        // A loss names the other team as winner. For a tie this name is worked out but not used.
        const std::string winner = *said == WinState::loss        ? nameOf(other, "the other team")
                                   : own && own->users.size() > 1 ? "your team"
                                                                  : "yourself";
        return *said == WinState::tie ? "You have selected \"tie\" as the result."
                                      : "You have selected " + winner + " as the winner.";
    }
    // Reached only without a choice of the player's own. The word is the other team's view, so
    // their loss means they named this player's side the winner.
    if (const auto word = reported(other)) {
        const std::string who = nameOf(other, "The other team");
        if (*word == WinState::tie) return who + " selected a \"tie\".";
        if (*word == WinState::loss) return who + " selected you as the winner.";
        return who + " selected " + (other->users.size() == 1 ? "themself" : "themselves") +
               " as the winner.";
    }
    return matchup().isTeamMatchup() ? "Tap the winning team." : "Tap the winner.";
}

std::string GYPContestDetailsViewModel::submitButtonTitle() const {
    const auto other = reported(matchup().opponentTeam());
    if (!other) return "SEND RESULTS";
    // Judged by the selection alone: if the other team reported a win, selecting a win challenges
    // it and selecting a loss confirms it. With nothing selected it reads as a confirmation.
    return contradict(selectedOutcome(), other) ? "CHALLENGE RESULTS" : "CONFIRM RESULTS";
}

Color GYPContestDetailsViewModel::outcomeColor(bool isWinnerSide) const {
    // An empty considered() equals neither value, so both sides stay clear until someone has
    // spoken.
    if (matchup().isCanceled() || considered() != (isWinnerSide ? WinState::win : WinState::loss))
        return Color::clear;
    return isWinnerSide ? Role::liveGameGreen : Role::error;
}

Color GYPContestDetailsViewModel::tieOutcomeColor() const {
    return !matchup().isCanceled() && considered() == WinState::tie ? Color(Role::corvaneTertiary)
                                                                    : Color::clear;
}

// --- What came of it ---

bool GYPContestDetailsViewModel::isOver() const {
    // Only the status decides; two reported results do not end the matchup by themselves.
    const Status status = matchup().status;
    return matchup().isCanceled() || status == Status::closed || status == Status::closedTie;
}

std::optional<std::string> GYPContestDetailsViewModel::categoryName() const {
    const auto& ids = matchup().game.categoryIds;
    // With several matching ids, the order of the loaded categories decides, not the order of the
    // game's ids.
    const auto category = firstWhere(categories(), [&](const GYPCategory& category) {
        return std::ranges::find(ids, category.id) != ids.end();
    });
    return category ? std::optional(capitalized(category->name)) : std::nullopt;
}

std::optional<std::string> GYPContestDetailsViewModel::resultIconName() const {
    if (matchup().isCanceled()) return "cancelled_icon";
    const auto outcome = reported(matchup().currentUserTeam());
    // The icon name is built from the raw value, so changing a raw value changes which image is
    // asked for.
    return outcome ? std::optional("icon_" + std::string(rawValue(*outcome))) : std::nullopt;
}

std::optional<std::string> GYPContestDetailsViewModel::resultTitle() const {
    if (matchup().isCanceled()) return "Matchup Cancelled";
    const Team team = matchup().currentUserTeam();
    const auto outcome = reported(team);
    if (!outcome) return std::nullopt;
    const std::string first = team->users.empty() ? "User" : team->users[0].user.username;
    // Someone looking on reads "ann's team won!", while a player with a teammate reads "Your team
    // won!".
    const std::string name = !matchup().isCurrentUserInMatchup() ? first + "'s team"
                             : team->users.size() > 1            ? "Your team"
                                                                 : team->users[0].user.displayName("You");
    return name + (*outcome == WinState::win ? " won!" : *outcome == WinState::loss ? " lost" : " tied");
}

Color GYPContestDetailsViewModel::resultColor() const {
    const auto outcome = reported(matchup().currentUserTeam());
    if (outcome == WinState::win) return Role::liveGameGreen;
    // A tie and a missing result share the neutral colour.
    return outcome == WinState::loss ? Role::error : Role::onBackground;
}

std::optional<std::string> GYPContestDetailsViewModel::payoutText() const {
    const Team team = matchup().currentUserTeam();
    const auto outcome = reported(team);
    if (!outcome || *outcome == WinState::tie || matchup().isCanceled()) return std::nullopt;
    // The amount is the whole team's wager, not one player's share. A win carries no plus sign.
    return (*outcome == WinState::loss ? "-" : "") + formattedMoney(team->wagerAmount);
}

double GYPContestDetailsViewModel::avatarOpacity(const CorvaneUser& user) const {
    const bool isInvited = std::ranges::any_of(
        matchup().shares, [](const Share& share) { return share.isFor(CorvaneUser::current()); });
    // Pales only the current user's own avatar, and only while a share is addressed to them and
    // they have not joined.
    return !matchup().isCurrentUserInMatchup() && isInvited && user == CorvaneUser::current() ? 0.6 : 1;
}

}  // namespace corvane
