/*
 * Turns moments of play into named events with JSON parameters. Each public function reads what it
 * needs from the game it is given and passes it to logEvent, which hands it to the analytics
 * client if one is registered and otherwise drops it.
 */
#include "app/GameAnalytics.hpp"

#include "CorvaneSDK/Core/Providers/Analytics.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Values/Enumeration.hpp"

namespace diamondel {

using namespace platform;

namespace {

// The client is looked up for every event, so one registered later gets the events from then on.
void logEvent(const std::string& name, const JSON& parameters = JSON::object({})) {
    if (auto analytics = container().resolveIfRegistered<::corvane::AnalyticsClient>())
        analytics->track(name, parameters);
}

template <class Enum>
std::string_view nameOf(std::optional<Enum> value) {
    return value ? rawValue(*value) : "unknown";
}

}  // namespace

void logGameStarted(const BaseballGame& game) {
    // Throws when the game has no config. GameStatsViewModel::roomChanged fills it in before it
    // calls this.
    const GameConfig& config = game.config.value();
    logEvent("game_started", JSON::object({
                                 {"game_mode", nameOf(game.gameMode)},
                                 {"field", nameOf(game.field)},
                                 {"difficulty", rawValue(config.difficulty)},
                                 {"game_type", rawValue(config.gameMode)},
                                 {"innings", config.innings},
                                 {"errors_enabled", config.errorsEnabled},
                                 {"pitch_locator_enabled", config.pitchLocator},
                                 {"swing_spot_enabled", config.swingSpot},
                             }));
}

void logGameEnded(const BaseballGame& game) {
    // A game without an end lasts 0 seconds, because createdAt stands in for endedAt. Missing
    // scores are sent as 0, so completed_full_game is what tells an abandoned game from one that
    // ended 0 to 0.
    logEvent("game_ended",
             JSON::object({
                 {"duration_seconds", std::int64_t(game.endedAt.value_or(game.createdAt) - game.createdAt)},
                 {"completed_full_game", game.completedFullGame},
                 {"my_score", game.myScore.value_or(0)},
                 {"their_score", game.theirScore.value_or(0)},
                 {"total_home_runs", game.statCount(Stat::homeRuns)},
                 {"total_strikeouts", game.statCount(Stat::strikeouts)},
                 {"total_runs", game.statCount(Stat::runs)},
             }));
}

void logStatRecorded(Stat stat) {
    logEvent("stat_recorded", JSON::object({{"stat_type", rawValue(stat)}}));
}
void logUserSignedIn() {
    logEvent("corvane_user_signed_in");
}
void logWinPrizesTapped() {
    logEvent("win_prizes_button_tapped");
}

}  // namespace diamondel
