/*
 * Turns the backend's schema fragments into the app's sports records and answers questions about
 * them, such as who is ahead, what kind of event a schedule is and how a spread reads. The
 * conversions call one another: a player brings its sport, team and schedule, and a schedule
 * brings its teams, players and sport. Small helpers in the unnamed namespace hold what several
 * conversions share. The file also defines the constant sports and metrics that are known without
 * asking the backend.
 */
#include "CorvaneSDK/Core/Models/Sports.hpp"

#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "GeneratedAPI/MetricFragment.hpp"
#include "GeneratedAPI/MinPlayerFragment.hpp"
#include "GeneratedAPI/PlayerFragment.hpp"
#include "GeneratedAPI/ScheduleFragment.hpp"
#include "GeneratedAPI/SportFragment.hpp"
#include "GeneratedAPI/TeamFragment.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

// The name doubles as the icon. The leagues are set to a present but empty list, whereas
// Sport::from leaves them unset.
Sport sample(const char* id, const char* name, int64_t priority) {
    return {.id = id, .name = name, .iconUrl = name, .priority = priority, .leagues = std::vector<League>()};
}

Metric sample(const char* id, const char* name, const char* plural, const char* shortName,
              Metric::ComparisonType comparison) {
    return {
        .id = id,
        .displayName = name,
        .pluralDisplayName = plural,
        .shortName = shortName,
        .maxValue = 50,
        .active = true,
        .comparisonType = comparison,
    };
}

// Seen from the side whose score comes first. The scores arrive as texts and are compared as
// numbers, so "10" beats "9", which a text comparison would turn round. If either one can't be
// parsed there is no outcome, not a tie.
std::optional<WinState> outcome(const std::optional<std::string>& ownScore,
                                const std::optional<std::string>& otherScore) {
    const auto own = Decimal::parse(ownScore.value_or(""));
    const auto other = Decimal::parse(otherScore.value_or(""));
    if (!own || !other) return std::nullopt;
    return *own > *other ? WinState::win : *own < *other ? WinState::loss : WinState::tie;
}

// The schema has another word for events that are over than the feed that they come from.
Schedule::Status progress(
    const GraphSchema::SchemaEnumValue<GraphSchema::Schedule_status_types_enum>& status) {
    if (status == GraphSchema::Schedule_status_types_enum::completed) return Schedule::Status::completed;
    return known<Schedule::Status>(status);
}

// Serves projected and live statistics, whose entries carry a metric id themselves. Season
// averages hold a metric that may be absent and are therefore handled in Player::from.
template <class Stats>
std::vector<PlayerStat> stats(const Stats& stats) {
    return mapped(stats, [](const auto& stat) { return PlayerStat{stat.metricId(), stat.value()}; });
}

// What every player fragment selects.
template <class Fragment>
Player player(const Fragment& fragment) {
    // The position may be absent; both its name and its abbreviation then become empty texts.
    const auto position = fragment.playerPosition();
    return {
        .id = fragment.id(),
        .firstName = fragment.firstName(),
        .lastName = fragment.lastName(),
        .headshotUrl = fragment.headshotUrl(),
        .corvanePosition = fragment.corvanePosition(),
        .position = position ? position->displayName() : "",
        .positionAbbreviation = position ? position->position() : "",
        .status = fragment.currentStatus(),
        .isAvailable = fragment.isAvailable(),
        .sport = Sport::from(fragment.sport()),
        .team = model<Team>(fragment.team()),
        .availableCorvane = fragment.availableCorvane(),
    };
}

}  // namespace

// These constants are built at program start, before main. Initializers of globals in other source
// files must not read them, since the order between files isn't fixed.
const Sport Sport::basketball = sample("basketball", "basketball", 2);
const Sport Sport::football = sample("football", "football", 1);
const Sport Sport::hockey = sample("hockey", "hockey", 3);
const Sport Sport::golf = sample("GOLF", "golf", 4);
const Sport Sport::nascar = sample("nascar", "nascar", 5);
const Sport Sport::soccer = sample("soccer", "soccer", 6);
const Sport Sport::baseball = sample("baseball", "baseball", 7);

// Leagues and schedules stay unset here. That also keeps the conversion finite, as sports are
// converted from within teams, players and schedules.
Sport Sport::from(const GraphSchema::SportFragment& sport) {
    return {
        .id = sport.id(),
        .name = sport.name(),
        .iconUrl = sport.iconUrl(),
        .priority = sport.priority(),
        .intervals = mapped(
            sport.intervals(),
            [](const auto& interval) { return SportsInterval{interval.interval(), interval.displayName()}; }),
        .iconOutlineUrl = sport.iconOutlineUrl(),
        .acronym = sport.acronym(),
    };
}

Team Team::from(const GraphSchema::TeamFragment& team) {
    // A missing override and an empty one are treated alike: both fall back to the team's regular
    // abbreviation.
    const std::string abbreviationOverride = team.abbreviationOverride().value_or("");
    return {
        .id = team.id(),
        .logoUrl = team.logoUrl(),
        .fullName = team.fullName(),
        .name = team.name(),
        .sport = Sport::from(team.sport()),
        .abbreviation = abbreviationOverride.empty() ? team.abbreviation() : abbreviationOverride,
    };
}

std::optional<std::string> Team::spreadText(const std::optional<Decimal>& spread) const {
    if (!spread) return std::nullopt;
    // Zero has to be handled first, or it would reach the line below and get a plus sign.
    if (spread->isZero()) return abbreviation + " EVEN";
    // A negative number brings its own minus sign, so it needs only the space: -7 gives "ABC -7".
    // For 3.5 the plus is added here, giving "ABC +3.5".
    return abbreviation + (spread->isNegative() ? " " : " +") + spread->toString();
}

const Metric Metric::points = sample("points", "point", "points", "pts", Metric::ComparisonType::greaterThan);
const Metric Metric::rebounds =
    sample("rebounds", "rebound", "rebounds", "reb", Metric::ComparisonType::greaterThan);
const Metric Metric::assists =
    sample("assists", "assist", "assists", "ast", Metric::ComparisonType::greaterThan);
// In golf the lower score wins, hence the less-than comparison here and for the finish position
// below.
const Metric Metric::strokes =
    sample("STROKES", "Round Score", "strokes", "st", Metric::ComparisonType::lessThanAgainstItself);
const Metric Metric::finishPosition = sample("FINISH_POSITION", "finish position", "Finish Position", "fp",
                                             Metric::ComparisonType::lessThanAgainstItself);

// Without a plural from the backend the display name is used for both forms.
Metric Metric::from(const GraphSchema::MetricFragment& metric) {
    return {
        .id = metric.id(),
        .displayName = metric.displayName(),
        .pluralDisplayName = metric.pluralName().value_or(metric.displayName()),
        .shortName = metric.shortName(),
        .maxValue = metric.maxValue(),
        .active = metric.active(),
        .comparisonType = known<ComparisonType>(metric.comparisonType()),
    };
}

Schedule Schedule::from(const GraphSchema::ScheduleFragment& schedule) {
    const auto venue = schedule.venue();
    return {
        .id = schedule.id(),
        .date = schedule.date(),
        .channel = schedule.channel(),
        .status = progress(schedule.status()),
        .homeTeam = model<Team>(schedule.homeTeam()),
        .awayTeam = model<Team>(schedule.awayTeam()),
        .players = models<Player>(schedule.players()),
        .venue = venue ? venue->name() : "",
        .roundName = schedule.roundName(),
        .statusDescription = schedule.statusDescription(),
        .homeScore = schedule.homeScore(),
        .awayScore = schedule.awayScore(),
        .sport = Sport::from(schedule.sport()),
        .projectionsPending = schedule.projectionsPending(),
        .projectedSpread = schedule.projectedSpread(),
    };
}

// The order of the checks decides. Two teams make a game even if a round name is set; exactly two
// players make a match; only then does the round name count. A schedule with 30 players and the
// name "Round 1" is a round, and without that name it has no type. The results hold copies, so
// they stay valid when the schedule is gone.
std::variant<std::monostate, ScheduleGame, ScheduleMatch, ScheduleRound> Schedule::type() const {
    if (awayTeam && homeTeam) return ScheduleGame{*awayTeam, *homeTeam};
    if (players && players->size() == 2) return ScheduleMatch{players->front(), players->back()};
    if (roundName) return ScheduleRound{*roundName};
    return {};
}

bool Schedule::isInProgress() const {
    return status == Status::inProgress || status == Status::completed;
}

// The same comparison as for the away side with the arguments swapped: at 3 to 1 home has a win
// and away a loss, and at 2 to 2 both have a tie.
std::optional<WinState> Schedule::homeScoreValue() const {
    return outcome(homeScore, awayScore);
}

std::optional<WinState> Schedule::awayScoreValue() const {
    return outcome(awayScore, homeScore);
}

// Any status but notStarted, canceled and unknown included, shows the backend's description, or
// nothing if there is none. Before the start the home team is added only if there is one, so an
// event without teams shows just the time.
std::string Schedule::statusOrStartText() const {
    if (status != Status::notStarted) return statusDescription.value_or("");
    return startTimeText() + (homeTeam ? " @ " + homeTeam->abbreviation : "");
}

std::string Schedule::startTimeText() const {
    return isToday(date) ? DateFormatter::hourMinuteMeridian(date) : DateFormatter::monthDay(date);
}

// Statistics, metrics, league, ranking and schedule stay at their defaults, as this smaller
// fragment is only read for the shared fields.
Player Player::from(const GraphSchema::MinPlayerFragment& fragment) {
    return player(fragment);
}

Player Player::from(const GraphSchema::PlayerFragment& fragment) {
    // The qualified name is needed because the variable being declared already hides the helper
    // function of the same name.
    Player player = corvane::player(fragment);
    // Inactive metrics are dropped, so positionMetrics may end up empty even if the backend sent
    // some.
    for (const auto& offered : fragment.playerMetrics())
        if (offered.metric().active()) player.positionMetrics.push_back(Metric::from(offered.metric()));
    player.projectedStats = stats(fragment.playerProjectedGameStats());
    // Creates the list before the loop writes into it. With no averages it is present and empty,
    // unlike after the conversion from the smaller fragment, where it is unset.
    player.seasonAvgStats.emplace();
    // An average without a metric is skipped, since it would have no id to be looked up by.
    for (const auto& average : fragment.playerStats())
        if (const auto metric = average.metric())
            player.seasonAvgStats->push_back({metric->id(), average.value()});
    player.liveGameStats = stats(fragment.playerGameStats());
    if (const auto league = fragment.league()) {
        player.league = {
            .id = league->id(),
            .name = league->name(),
            .logoUrl = league->logoUrl(),
            .priority = league->priority(),
        };
    }
    player.ranking = fragment.ranking();
    player.schedule = Schedule::from(fragment.schedule());
    return player;
}

std::string Player::nameWithSpread(const Decimal& spread) const {
    // When nonZeroText yields nothing, the bare short name is returned without brackets. Trimming
    // matters if the short name is empty: it removes the space that would otherwise lead the text.
    const std::string name = shortName(*this);
    const auto spreadText = nonZeroText(spread);
    return spreadText ? std::string(trimmed(name + " (" + *spreadText + ")")) : name;
}

}  // namespace corvane
