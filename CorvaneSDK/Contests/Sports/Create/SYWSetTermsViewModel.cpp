/*
 * Holds the terms of a sports matchup and makes the matchup from them. createMatchup() checks what
 * can be checked at once, then hands the rest to startOnce() as work that follows the first steps.
 * That work may stop for the permissions popup, makes sure that no game has begun unnoticed, and
 * only then creates. Failures end up in alertOverlay, success in createdMatchupId, and the screen
 * follows both.
 */
#include "CorvaneSDK/Contests/Sports/Create/SYWSetTermsViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/TakingPart.hpp"
#include "CorvaneSDK/Core/Components/Messages/StartOnce.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionPrimer.hpp"
#include "CorvaneSDK/Core/Services/AnswerInTime.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/TeamVTeamMetricsQuery.hpp"

namespace corvane {

void SYWSetTermsViewModel::init() {
    rewards.onFailure(LoggedFailure{.log = "Failed to load rewards: ",
                                    .player = "The rewards couldn't be loaded. Please try again."});
    // A single reward is selected without asking. With several or none the selection is cleared,
    // so loading again also drops an earlier choice.
    rewards.onSet([this](const auto&) {
        selectedReward = rewards().size() == 1 ? std::optional(rewards().front()) : std::nullopt;
    });
    creating.onFailure([this](const std::exception& error) {
        if (dynamic_cast<const NotKnownYet*>(&error)) rewards.load();  // the chosen one may have been put up
        alertOverlay = creationFailure(error);
        return std::string(error.what());
    });
    rewards.refresh();
    if (teams()) teamMetric.refresh();
}

Async<std::vector<CorvaneReward>> SYWSetTermsViewModel::fetchRewards() {
    // Without a provider the list is empty, which keeps the button on the screen disabled, and the
    // log tells the host what to register.
    const auto provider = rewardsService->provider;
    if (!provider) {
        container().resolve<LoggingService>()->error(
            "Sports matchups are played for rewards: CorvaneClient registerRewardProvider must be set.");
        co_return {};
    }
    co_return co_await answerInTime([provider] { return provider->availableRewards(); });
}

Async<std::optional<std::string>> SYWSetTermsViewModel::fetchTeamMetric() const {
    // Only for teams, as init() sees to: teams() is null for players. The first metric offered for
    // the sport decides the game.
    const auto metrics =
        teamMetrics(co_await api->fetch(GraphSchema::TeamVTeamMetricsQuery{teams()->ownerTeam.sport.id}));
    if (metrics.empty()) throw APIError("These teams aren't available at the moment.");
    co_return metrics.front();
}

DecimalRange SYWSetTermsViewModel::limits() const {
    constexpr int64_t usual = 10;
    // A metric with a maximum of 25 allows -25 to 25. Teams, and metrics whose maximum is zero or
    // less, get -10 to 10.
    const Decimal most = players() && players()->metric.maxValue > 0 ? players()->metric.maxValue : usual;
    return {-most, most};
}

std::string SYWSetTermsViewModel::statement() const {
    if (const auto* teams = this->teams())
        return TheStatement::teamStatement(teams->ownerTeam, teams->opponentTeam, spread(), true);
    return TheStatement{.perspective = CorvaneUser::current(),
                        .player1 = players()->ownerPlayer,
                        .player1Metric = players()->metric,
                        .player2 = players()->opponentPlayer,
                        .player2Metric = players()->metric,
                        .spread = spread()}
        .create();
}

void SYWSetTermsViewModel::createMatchup() {
    if (statement().empty() || createdMatchupId()) return;
    if (!selectedReward()) {
        alertOverlay =
            AlertOverlay{.message = "Please select your reward before continuing", .actionTitle = "OK"};
        return;
    }
    // Reward and spread are copied when the button is pressed, so the matchup is made on the terms
    // agreed to then, even if they change while the work waits.
    const auto work = [this, reward = *selectedReward(), agreed = spread()]() -> Async<> {
        showPermissionsPopup = isPermissionPrimerDue();
        if (showPermissionsPopup()) co_return;
        co_await requireNoneHasBegunUnseen();
        if (const auto* players = this->players())
            co_return co_await create(
                CreatePlayerVsPlayer{.sides = *players, .spread = agreed, .reward = reward});
        co_await create(CreateTeamVsTeam{
            .sides = *teams(), .metricId = teamMetric().value(), .spread = agreed, .reward = reward});
    };
    const MoneyTerms terms{.context = LocationCheckContext::freeToPlay};
    startOnce(creating, alertOverlay, [=, this] { return afterFirstSteps(firstStep, terms, work); });
}

// The pointers lead into the given sides and hold only as long as those live and aren't replaced.
// A player without a game adds none.
static std::vector<Schedule*> gamesOf(SportsSides& sides) {
    if (auto* teams = std::get_if<TeamVsTeamDTO>(&sides)) return {&teams->schedule};
    auto& players = std::get<PlayerVsPlayerDTO>(sides);
    std::vector<Schedule*> games;
    for (Player* player : {&players.ownerPlayer, &players.opponentPlayer})
        if (player->schedule) games.push_back(&*player->schedule);
    return games;
}

// The sides were chosen from a list that may be old by now. Whoever has read that they play may still want the matchup.
Async<> SYWSetTermsViewModel::requireNoneHasBegunUnseen() {
    const auto sports = co_await fetchActiveSports(api, auth->tenantId.value().value_or(""));
    // Works on a copy, so the published sides change once and only if a game has begun. Games
    // already shown as in progress are passed over, because the player knows of them.
    SportsSides now = sides();
    bool hasBegun = false;
    for (Schedule* game : gamesOf(now)) {
        if (game->isInProgress()) continue;
        for (const Sport& sport : sports) {
            const auto latest =
                firstWhere(*sport.schedules, [&](const auto& one) { return one.id == game->id; });
            if (!latest || !latest->isInProgress()) continue;
            *game = *latest;
            hasBegun = true;
        }
    }
    if (!hasBegun) co_return;
    // The new state is published before the throw. This attempt ends, but the next one finds the
    // game in progress and goes through.
    sides = std::move(now);
    throw ChangedMeanwhile("The game has");
}

template <class Operation>
Async<> SYWSetTermsViewModel::create(Operation matchup) {
    return createAndGoOn(money->confirm(matchup), listener, Event::Kind::sportsMatchupCreated,
                         createdMatchupId);
}

}  // namespace corvane
