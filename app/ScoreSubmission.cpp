// The way of a score from the game to the tournaments.
#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Services/Container.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Corvane.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/Leaderboard.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace ::corvane;

// One after another, so that no score overtakes a better one. Whoever asks meanwhile is served by the next round.
void GameStatsViewModel::syncScores() {
    session->syncWanted = true;
    if (session->syncing && !session->syncing.ended()) return;
    session->syncing = Task(this, [this, begunIn = session]() -> Async<> {
        while (session == begunIn && std::exchange(session->syncWanted, false)) co_await submitScores();
    });
}

Async<> GameStatsViewModel::submitScores() {
    const auto begunIn = session;
    const auto& userID = begunIn->userID;
    if (!userID || !book.hasCardsOf(*userID)) co_return;
    QelmLogger::shared()->log("Start Sync Scores");

    // A game that is over counts for all that its player had joined by then.
    const bool isOutdated = session->lastFetch && book.hasCardsClosedAfter(*session->lastFetch, *userID);
    const auto tournaments = co_await fetchTournaments(isOutdated);
    if (session != begunIn || !session->lastFetch) co_return;
    book.settle(*userID, *session->lastFetch, tournaments);
    std::vector<Task<bool>> submissions;
    for (const auto& tournament : tournaments) {
        const auto card = book.best(*userID, tournament);
        if (!card) continue;
        const auto score = currentUserScore(tournament), value = card->count(statKey(tournament));
        QelmLogger::shared()->log("Comparing previous score " + std::to_string(score) + " to current score " +
                                  std::to_string(value) + " for " + statKey(tournament));
        if (score < value)
            submissions.push_back(
                Task(this, [=, this] { return submitScoreToTournament(tournament, *card); }));
    }
    bool allArrived = true;
    for (const auto& submission : submissions) allArrived &= co_await submission.value();

    if (session == begunIn && allArrived) BannerPresenter::shared()->withdraw(session->failureNotice);
}

Async<bool> GameStatsViewModel::submitScoreToTournament(TournamentsMatchup tournament, Scorecard card) {
    const auto begunIn = session;
    auto& logger = *QelmLogger::shared();
    const std::string stat = statKey(tournament);
    const std::int64_t value = card.count(stat);
    const std::string about =
        "Score " + stat + " " + std::to_string(value) + " submitted to tournament " + tournament.id;
    logger.log("Start score submit to tournament " + tournament.id, "Score");
    try {
        if (begunIn->userID != card.userID) co_return false;
        const auto api = diamondel::corvane().client->api();
        const auto answer =
            co_await api->submitUserScore(value, tournament.id, {{"baseball_game_id", card.gameID}}, false);
        if (!answer) {
            logger.log(about + " no matchup ID", "Score");
            throw APIError("Failed to submit score to tournament with missing ID");
        }
        logger.log(about, "Score");
        book.heard(card.gameID, tournament.id);
        if (session != begunIn) co_return true;
        session->acceptedScores++;
        activeTournaments.modify([&](Tournaments& all) {
            std::ranges::replace_if(all, [&](auto& known) { return known.id == answer->id; }, *answer);
        });
        showLeaderboard(answer->id);
        co_return true;
    } catch (const std::exception& error) {
        const std::string message =
            "Failed to submit score to tournament " + tournament.id + ": " + error.what();
        logger.log(message, "Score");
        // Whoever has come meanwhile can't mend it.
        if (session == begunIn) submissionFailed(message, std::current_exception());
        co_return false;
    }
}

// What the player can mend, they are told.
void GameStatsViewModel::submissionFailed(const std::string& message, std::exception_ptr failure) {
    auto tell = [this](const std::string& notice) {
        session->failureNotice = notice;
        BannerPresenter::shared()->show({BannerState::error, notice}, std::nullopt);
    };
    try {
        std::rethrow_exception(failure);
    } catch (const LocationError&) {
        const auto location = container().resolveIfRegistered<LocationManager>();
        const std::string remedy = location ? location->remedy() : "";
        tell(remedy.empty() ? "Scores can't be submitted: there are no location services on this system."
                            : "Please enable location services to submit scores: " + remedy + ".");
    } catch (const APIError& error) {
        const std::string& text = error.errorDescription();
        if (text == session->lastShownAPIError || text == "Something went wrong, please try again.") return;
        session->lastShownAPIError = text;
        tell("Tournament score submission failed.\n" + text);
        QelmLogger::shared()->recordError(message, "submitScoreToTournament");
    } catch (const std::exception&) {
        QelmLogger::shared()->recordError(message, "submitScoreToTournament");
    }
}

}  // namespace diamondel
