// The game itself, and what it counts for in the tournaments.
#include <algorithm>
#include <array>
#include <optional>

#include "Platform/Values/Enumeration.hpp"
#include "Programs/Neighbourhood/QuickHands.hpp"
#include "Programs/Simulation/Deeds.hpp"
#include "Programs/Simulation/ScoreKeeper.hpp"
#include "Src/Engine.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/Leaderboard.hpp"

namespace simulation {

namespace {

using diamondel::Stat;

constexpr std::int32_t enter = 13, escape = 27;
constexpr std::int32_t setup = 3, field = 4;  // rooms

// With the menu open it doesn't count as playing, even on the field.
bool isPlaying() {
    return engine().currentRoom == field && !IsMobileMenuOpen();
}

// Plays by pressing keys and keeps a second count of what happens, to hold against the scores that
// the app sends and shows. The scoreboard is read ten times a second and each rise is passed to
// the score keeper, under the player who has the phone. Scores on their way to the backend and
// scores on the screen are judged as they come, and the full comparison follows at the end, once a
// new game has begun.
struct Game : Deeds {
    explicit Game(Evening& evening) : Deeds(evening) {
        // One key at a time: the last has to be a quarter of a second old and taken from the
        // queue. The deeds below hold copies of this, as the constructor's own is gone by the time
        // they ask.
        auto handsAreFree = [this] { return now() - lastKey >= 0.25 && engine().keys.empty(); };
        may("play on", 60, &Game::playOn).when(handsAreFree);
        may("leave the game", 1, &Game::leave).when([=] { return handsAreFree() && isPlaying(); });
        may("switch tee-ball", 1, &Game::switchTeeBall).when([=] {
            return handsAreFree() && engine().currentRoom == setup;
        });
    }

    // --- How it is played: everything that knows the keys stands here ---

    // On the field quick hands do the rest.
    void playOn() {
        if (isPlaying() && !QuobbVariables()[QuickHands::stopped]) return;
        press(enter);
    }

    // The game asks first.
    void leave() {
        // Presses a single key, the one that fits how far the leaving has come. It takes several
        // calls to get out: escape while the game runs, enter when it is paused, and a letter when
        // it has asked.
        const std::int32_t stopped = QuobbVariables()[QuickHands::stopped];
        if (stopped == QuickHands::asked) return press(chance.happens(0.3) ? 's' : 'l');
        press(stopped == QuickHands::paused ? enter : escape);
    }

    void switchTeeBall() { press('t'); }

    // The app looks at the tournaments anew when a game begins.
    Async<> beginAnew() {
        // The round that finds the setup room still presses enter, and that key is what begins the
        // game. The wait of two seconds comes before the condition is looked at, so the key has
        // time to work.
        for (bool isNew = false; !isNew; co_await sleepFor(2)) {
            isNew = engine().currentRoom == setup && !IsMobileMenuOpen();
            if (isPlaying())
                leave();
            else
                press(enter);
        }
    }

    // Every key of this struct goes through here, or the pause between two of them couldn't be
    // kept.
    void press(std::int32_t key) {
        story().detail("key " + std::to_string(key));
        PK_QueueKey(key);
        lastKey = now();
    }

    // What the scoreboard says has happened since the last look. A touch may begin a game as well as a key.
    void readScoreboard() {
        const bool isOnField = engine().currentRoom == field;
        // Only the step onto the field begins a game, not each look while on it. It comes before
        // the counting, so that the first points fall into the new game.
        if (isOnField && !wasOnField) score.gameStarted();
        wasOnField = isOnField;
        const ScriptVariables& board = QuobbVariables();
        // The order has to be that of the values of Stat, because the place in the array is turned
        // into one below.
        const std::array<std::int32_t, 3> now{board[QuickHands::homeRuns], board[QuickHands::strikeouts],
                                              board[QuickHands::home]};
        // From 2 to 4 something has happened twice. If a number has fallen, as when the board
        // starts again at 0, nothing is counted and the lower number becomes the new start.
        // Tee-ball isn't counted, but is remembered as seen, so it can't be added later.
        for (std::size_t stat = 0; stat < now.size(); ++stat)
            for (std::int32_t one = seen[stat]; one < now[stat] && !board[QuickHands::teeBall]; ++one)
                score.happened(Stat(stat));
        seen = now;
        if (engine().currentRoom < setup) score.gameEnded();  // some games end by themselves
    }

    // --- What it counts ---

    void programStarts() override {
        score.programEnded();
        // A program that starts on the field has begun a new game, too.
        wasOnField = false;
        setPace();
        if (!isCalm) batter.emplace();
        reading = mainQueue().repeating(0.1, [this] { readScoreboard(); });
    }
    // Five frames a second are enough for a game that nobody sees, and one where nobody plays.
    void setPace() const { QuobbVariables()[QuickHands::pace] = isCalm ? 60 : 12; }
    void calmDown() override {
        // Nothing sets this back, so a program that starts later gets no batter either.
        isCalm = true;
        batter.reset();
        setPace();
    }
    void playerChanged() override {
        // What has happened up to now belongs to the player who is leaving, and has to be counted
        // before the name changes.
        readScoreboard();
        score.playerIs(player() ? player()->id : "");
    }

    void look() override {
        readScoreboard();
        for (const auto& tournament : shownTournaments()) judgeShown(tournament);
    }

    void heard(const standin::Call& call) override {
        if (call.name() != "UpdateUserScore") return;

        const JSON& params = call["params"];
        auto& tournament = *world.backend.findTournament(std::string(params["matchup_id"].text()));
        const auto* entry = tournament.entryOf(call.userId);
        // A player without an entry passes, and so does a first score, since an empty optional is
        // less than any number.
        must(!entry || params["score"].integer() >= entry->score, "A score fell in " + tournament.title);
        const std::string game(JSON::parse(params["metadataString"].text())["baseball_game_id"].text());
        // The first call with a game's id enters its player, and later ones find that entry
        // unchanged and are compared with it.
        must(playerOfGame.try_emplace(game, call.userId).first->second == call.userId,
             "One game counts for two players");
    }

    Async<> afterwards(standin::Player& player) override {
        co_await beginAnew();
        co_await sleepFor(5);
        for (auto& tournament : world.backend.tournaments)
            if (tournament.entryOf(player.id)) judgeScore(player, tournament);
    }

 private:
    using Matchup = corvane::TournamentsMatchup;

    const std::vector<Matchup>& shownTournaments() const {
        return diamondel::GameStatsViewModel::shared()->activeTournaments();
    }

    void judgeShown(const Matchup& tournament) {
        const auto entry = diamondel::currentUserEntry(tournament);
        if (!entry || !player()) return must(false, "The app shows another player's tournaments");
        // Starts at 0 for a tournament that hasn't been shown to this player before.
        auto& last = shown[tournament.id + player()->id];
        must(entry->score >= last, "The score that is shown fell in " + tournament.title);
        last = entry->score;
        const auto* counted = world.backend.findTournament(tournament.id)->entryOf(player()->id);
        // The app may lag behind the backend but not run ahead: 3 is fine where 5 count, 6 isn't.
        must(entry->score <= counted->score.value_or(0),
             "A score is shown that doesn't count in " + tournament.title);
    }

    void judgeScore(const standin::Player& player, standin::Tournament& tournament) {
        const std::string name = player.username + " in " + tournament.title;
        const Stat stat = fromRawValue<Stat>(tournament.gameId).value();
        const auto& entry = *tournament.entryOf(player.id);
        // The tournament's times are on the backend's clock, the score keeper's on this one. If
        // the backend has 1000, the player joined at 900 and it is 300 here, points count from
        // 200. Of start and joining, the later one decides.
        const auto [least, most] = score.scoreOf(
            player.id, stat, now() + (std::max(tournament.startsAt, entry.joinedAt) - world.backend.now()));
        const std::int64_t counted = entry.score.value_or(0);
        const bool isOpen = tournament.status == "OPEN";
        story().detail(name + " has " + std::to_string(counted) + ", should have " + std::to_string(least) +
                       " to " + std::to_string(most) + (isOpen ? "" : ", and is over"));
        must(counted <= most, name + " has a score that doesn't count");
        // Once it is over, only too high a score is an error, as late points may have missed the
        // end.
        if (!isOpen) return;
        must(counted >= least, name + " lost a score");

        const auto seen = std::ranges::find(shownTournaments(), tournament.id, &Matchup::id);
        if (seen == shownTournaments().end()) return must(false, name + " doesn't see the tournament");
        must(isLeaderboardOf(tournament, *seen), name + " sees another leaderboard");
    }

    bool isLeaderboardOf(const standin::Tournament& tournament, const Matchup& shown) const {
        // Compared by name, so the order of the rows plays no part, but a missing player, one too
        // many or a different score does. Who has no score yet counts as 0.
        std::map<std::string, std::int64_t> counted, visible;
        for (const auto& entry : tournament.entries)
            counted[world.backend.findPlayer(entry.playerId)->username] = entry.score.value_or(0);
        for (const auto& entry : diamondel::leaderboardEntries(shown)) visible[entry.username] = entry.score;
        return counted == visible;
    }

    bool isCalm = false, wasOnField = false;
    double lastKey = 0;
    ScoreKeeper score;
    std::array<std::int32_t, 3> seen{};  // by statistic
    std::optional<QuickHands> batter;
    AnyCancellable reading;
    std::map<std::string, std::string> playerOfGame;  // by the id that the app gave the game
    std::map<std::string, std::int64_t> shown;        // the last score, by tournament and player
};

const Registered<Game> game;

}  // namespace

}  // namespace simulation
