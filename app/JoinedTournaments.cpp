// Who plays, and which tournaments they have joined.
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Corvane.hpp"
#include "app/GameAnalytics.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace ::corvane;

namespace {

constexpr double freshFor = 30;  // seconds
constexpr std::int64_t mostTournaments = 50;

bool hasJoined(const TournamentsMatchup& tournament, const std::string& userID) {
    return std::ranges::count(tournament.participants, userID, &TournamentsMatchup::Participant::id) > 0;
}

}  // namespace

// --- The player ---

void GameStatsViewModel::playerChanged(const std::optional<std::string>& userID) {
    BannerPresenter::shared()->withdraw(session->failureNotice);
    const auto before = std::exchange(session, std::make_shared<Session>(userID))->userID;
    activeTournaments = {};
    if (activeGame()) {
        if (before) {
            book.close(activeGame()->id);
            const BaseballGame& game = *activeGame();
            activeGame = BaseballGame{.gameMode = game.gameMode, .field = game.field, .config = game.config};
        }
        if (userID) book.write(*activeGame(), *userID);
    }
    if (!userID) return;
    if (!before) logUserSignedIn();
    Task(this, [this]() -> Async<> {
        co_await fetchTournaments(false);
        syncScores();
    });
}

// A player appears with their tournaments.
Async<> GameStatsViewModel::showUser() {
    if (session->fetch.isRunning()) co_await fetchTournaments(true);
    corvaneUser = diamondel::corvane().client->user();
}

bool GameStatsViewModel::canSubmitScores() const {
    return activeGame() && diamondel::corvane().userID() && !activeTournaments().empty() && !isPaused();
}

// --- The tournaments ---

void GameStatsViewModel::turnLeaderboards(int pages) {
    const int last = int(activeTournaments().size()) - 1;
    shownTournament = std::clamp(shownTournament() + pages, 0, std::max(0, last));
}

// What has just changed is what the player wants to see.
void GameStatsViewModel::showLeaderboard(const std::string& tournamentID) {
    const auto& all = activeTournaments();
    const auto found = std::ranges::find(all, tournamentID, &TournamentsMatchup::id);
    if (found != all.end()) shownTournament = int(found - all.begin());
}

Async<GameStatsViewModel::Tournaments> GameStatsViewModel::fetchTournaments(bool force) {
    QelmLogger::shared()->log(std::string("Start Tournaments Fetch Force:") + (force ? "true" : "false"));
    if (!force && session->lastFetch && mainQueue().now() - *session->lastFetch < freshFor)
        co_return activeTournaments();
    co_return co_await session->fetch.run(
        [self = weakly(this).lock()] { return self->requestTournaments(); });
}

Async<GameStatsViewModel::Tournaments> GameStatsViewModel::requestTournaments() {
    const auto begunIn = session;
    auto& logger = *QelmLogger::shared();
    try {
        Tournaments joined;
        double began = 0;
        int acceptedScores = 0;
        // An answer that a score has overtaken is older than what is known already.
        do {
            began = mainQueue().now();
            acceptedScores = session->acceptedScores;
            if (begunIn->userID) {
                const auto api = diamondel::corvane().client->api();
                joined = co_await api->getRecommendedTournaments(false, mostTournaments);
                std::erase_if(joined,
                              [&](auto& tournament) { return !hasJoined(tournament, *begunIn->userID); });
            }
            if (session != begunIn) co_return Tournaments();
        } while (acceptedScores != session->acceptedScores);
        activeTournaments = joined;
        session->lastFetch = began;
        logger.log("Tournaments " + std::to_string(joined.size()) + " Fetched " +
                   DateFormatter::dateAndTime(Date::now()));
        co_return joined;
    } catch (const std::exception& error) {
        if (session != begunIn) co_return Tournaments();
        const std::string message = std::string("Tournaments Fetch failed ") + error.what();
        logger.log(message);
        logger.recordError(message, "fetchTournaments");
    }
    if (activeTournaments().empty())
        BannerPresenter::shared()->show(
            {BannerState::error,
             "Failed to fetch tournaments. Check your network connection and try again.",
             {{"Retry", [this] { Task(this, [this]() -> Async<> { co_await fetchTournaments(false); }); }}}});
    co_return activeTournaments();
}

}  // namespace diamondel
