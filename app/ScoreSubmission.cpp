/*
 * Sends the best scores in the book to the player's tournaments. syncScores() starts
 * submitScores(), which asks for the list of tournaments and has submitTo() pick those that know
 * less than the book. For these, submitBest() runs as a task kept in underway and calls
 * submitScoreToTournament() until nothing better is left. Answers go back to the joined
 * tournaments, whose list the next comparison reads. Failures end in submissionFailed(), and once
 * hasEnded is set no further score is sent.
 */
#include "app/ScoreSubmission.hpp"

#include <algorithm>
#include <cmath>

#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Services/Container.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Corvane.hpp"
#include "app/Leaderboard.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace ::corvane;

ScoreSubmission::ScoreSubmission(std::shared_ptr<JoinedTournaments> tournaments,
                                 std::shared_ptr<ScoreBook> book)
    : tournaments(std::move(tournaments)), book(std::move(book)) {}

void ScoreSubmission::end() {
    hasEnded = true;
}

void ScoreSubmission::syncScores() {
    Task(this, [this] { return submitScores(); });
}

// The distance counts on both sides of the end: if that is at 100, the backend's time 96 or 103 is
// urgent, 95 isn't.
bool ScoreSubmission::isUrgent() const {
    constexpr double lastMoments = 5;
    return std::ranges::any_of(tournaments->list(), [](const TournamentsMatchup& tournament) {
        const Date now = diamondel::corvane().client->api()->backendsTime();
        return tournament.expiresAt && std::abs(*tournament.expiresAt - now) < lastMoments;
    });
}

Async<> ScoreSubmission::submitScores() {
    const auto& userID = tournaments->userID;
    if (hasEnded || !userID) co_return;
    // A list has told that all of them have arrived.
    if (!book->hasCardsOf(*userID)) co_return BannerPresenter::shared()->withdraw(failureNotice);
    QelmLogger::shared()->log("Start Sync Scores");

    // No score waits for a list that takes long: then the tournaments that are known must do.
    AnyCancellable patience =
        mainQueue().timer(isUrgent() ? 0 : 10, [this] { submitTo(tournaments->list()); });
    // What the timer has started and is still running isn't started again: submitTo() finds it in
    // underway and returns it, so it is waited for here as well.
    const auto submissions = submitTo(co_await tournaments->fetch(false));
    patience.cancel();
    bool allArrived = true;
    // The &= has no short cut, so the others are awaited even after one has failed.
    for (const auto& submission : submissions) allArrived &= co_await submission.value();

    if (!hasEnded && allArrived) BannerPresenter::shared()->withdraw(failureNotice);
}

// To all of them at once.
std::vector<Task<bool>> ScoreSubmission::submitTo(const JoinedTournaments::List& joined) {
    std::vector<Task<bool>> submissions;
    for (const auto& tournament : joined) {
        const auto score = book->best(*tournaments->userID, tournament);
        const auto known = currentUserScore(tournament);
        if (score.value == 0 || hasEnded) continue;
        QelmLogger::shared()->log("Comparing previous score " + std::to_string(known) + " to current score " +
                                  std::to_string(score.value) + " for " + statKey(tournament));
        if (known >= score.value) continue;
        Task<bool>& submission = underway[tournament.id];
        // A running task takes up a better score by itself; a second one for the same tournament
        // could overtake it.
        if (!submission || submission.ended())
            submission = Task(this, [this, id = tournament.id] { return submitBest(id); });
        submissions.push_back(submission);
    }
    return submissions;
}

// One after another, so that no score overtakes a better one. What is scored meanwhile follows at once.
Async<bool> ScoreSubmission::submitBest(std::string tournamentID) {
    // Tells how the last sending went, and stays true when there was nothing to send.
    bool hasArrived = true;
    for (std::int64_t sent = 0; !hasEnded;) {
        // An answer that was lost may have been told of by a list.
        const auto& known = tournaments->list();
        const auto tournament = std::ranges::find(known, tournamentID, &TournamentsMatchup::id);
        if (tournament == known.end()) break;
        // Comparing with sent keeps a failed score from being repeated without end. Say the
        // tournament knows 2 and the book has 3: 3 goes out, and if it fails, 3 equals sent and
        // the loop stops. A 4 scored meanwhile goes out next.
        const auto score = book->best(*tournaments->userID, *tournament);
        if (score.value <= currentUserScore(*tournament) || score.value == sent) break;
        sent = score.value;
        hasArrived = co_await submitScoreToTournament(*tournament, score);
    }
    co_return hasArrived;
}

// Takes copies, since the list that held the tournament may change while the answer is awaited.
Async<bool> ScoreSubmission::submitScoreToTournament(TournamentsMatchup tournament, ScoreBook::Score score) {
    auto& logger = *QelmLogger::shared();
    const std::string about = "Score " + statKey(tournament) + " " + std::to_string(score.value) +
                              " submitted to tournament " + tournament.id;
    logger.log("Start score submit to tournament " + tournament.id, "Score");
    try {
        const auto api = diamondel::corvane().client->api();
        const auto answer = co_await api->submitUserScore(score.value, tournament.id,
                                                          {{"baseball_game_id", score.gameID}}, false);
        // No answer counts as a failure too; thrown here, it takes the same way through the
        // handler below.
        if (!answer) {
            logger.log(about + " no matchup ID", "Score");
            throw APIError("Failed to submit score to tournament with missing ID");
        }
        logger.log(about, "Score");
        tournaments->changed(*answer);
        co_return true;
    } catch (const std::exception& error) {
        const std::string message =
            "Failed to submit score to tournament " + tournament.id + ": " + error.what();
        logger.log(message, "Score");
        if (!hasEnded) submissionFailed(message, std::current_exception());
        co_return false;
    }
}

// What the player can mend, they are told.
void ScoreSubmission::submissionFailed(const std::string& message, std::exception_ptr failure) {
    auto tell = [this](const std::string& notice) {
        // The old notice goes before the new one comes, and failureNotice remembers which one to
        // withdraw later.
        BannerPresenter::shared()->withdraw(std::exchange(failureNotice, notice));
        BannerPresenter::shared()->show({BannerState::error, notice}, std::nullopt);
    };
    try {
        // Thrown again only to sort it by type. The handlers are tried in order, so the general
        // one has to come last.
        std::rethrow_exception(failure);
    } catch (const LocationError&) {
        const auto location = container().resolveIfRegistered<LocationManager>();
        const std::string remedy = location ? location->remedy() : "";
        tell(remedy.empty() ? "Scores can't be submitted: there are no location services on this system."
                            : "Please enable location services to submit scores: " + remedy + ".");
    } catch (const APIError& error) {
        const std::string& text = error.errorDescription();
        // The text shown last isn't shown or recorded again with each retry. If another was shown
        // in between, it counts as new.
        if (text == lastShownAPIError || text == "Something went wrong, please try again.") return;
        lastShownAPIError = text;
        tell("Tournament score submission failed.\n" + text);
        QelmLogger::shared()->recordError(message, "submitScoreToTournament");
    } catch (const std::exception&) {
        QelmLogger::shared()->recordError(message, "submitScoreToTournament");
    }
}

}  // namespace diamondel
