#pragma once

#include <exception>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Platform/Async/Async.hpp"
#include "app/JoinedTournaments.hpp"
#include "app/ScoreBook.hpp"

namespace diamondel {

// The way of one player's scores from the book to their tournaments.
class ScoreSubmission : public platform::Object {
 public:
    ScoreSubmission(std::shared_ptr<JoinedTournaments> tournaments, std::shared_ptr<ScoreBook> book);

    // Tells the tournaments what they don't know yet. What fails now goes out with the next call, and one is made every
    // minute while there is something to tell.
    void syncScores();
    // In a tournament's last moments no score waits for others, nor for a list.
    bool isUrgent() const;
    // The player has left: whoever comes now can't mend what has failed.
    void end();

 private:
    platform::Async<> submitScores();
    std::vector<platform::Task<bool>> submitTo(const JoinedTournaments::List& joined);
    platform::Async<bool> submitBest(std::string tournamentID);
    platform::Async<bool> submitScoreToTournament(corvane::TournamentsMatchup tournament,
                                                  ScoreBook::Score score);
    void submissionFailed(const std::string& message, std::exception_ptr failure);

    const std::shared_ptr<JoinedTournaments> tournaments;
    const std::shared_ptr<ScoreBook> book;
    std::map<std::string, platform::Task<bool>> underway;  // by tournament; whether all has arrived there
    bool hasEnded = false;
    std::string failureNotice;  // on the screen until the scores have arrived
    std::string lastShownAPIError;
};

}  // namespace diamondel
