/*
 * Shows a player's statistics in one of two forms. With a metric, body() takes rowsOf(), which
 * sets the live figure beside the projection and the season's average; without one,
 * rowsOfAllMetrics() gives a row to each metric of the position that has a value. The player may
 * be missing too: the picture's place, a title and the button are still drawn, but no rows.
 */
#include "CorvaneSDK/Core/Components/Sports/PlayerStatsQuickView.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/WayBack.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

using Stats = std::optional<std::vector<PlayerStat>>;

// Gives nullptr both when there is no list and when the list lacks the metric. The pointer leads
// into the list passed in and holds only as long as that list is there and unchanged. Of several
// entries for one metric the first counts.
const PlayerStat* statFor(const Metric& metric, const Stats& stats) {
    if (!stats) return nullptr;
    const auto found = std::ranges::find(*stats, metric.id, &PlayerStat::metricId);
    return found == stats->end() ? nullptr : &*found;
}

bool isPlaying(const Player& player) {
    return player.schedule && player.schedule->status == Schedule::Status::inProgress;
}

View row(const std::string& label, const std::string& value) {
    return hstack({text(label), spacer(), text(value)})
        .font(CorvaneFont::h14)
        .lineLimit(1)
        .padding(Edge::vertical, 8)
        .padding(Edge::horizontal, 30)
        .background(CorvaneColor::surface);
}

Views rowsOf(const Player& player, const Metric& metric, const SportsInterval& interval) {
    // A missing figure becomes "--", so the two rows below stand there in any case.
    const auto valueIn = [&](const Stats& stats) {
        return perInterval(stats, metric, interval).value_or("--");
    };
    Views rows;
    // Old live figures are passed over once the game is no longer in progress.
    if (isPlaying(player) && player.liveGameStats) {
        const PlayerStat* live = statFor(metric, player.liveGameStats);
        // Three cases: no entry for the metric means nothing has been counted yet and shows "0";
        // an entry without a value leaves the row out; a value is rounded to one decimal, 12.34 to
        // 12.3. Unlike the other two rows, this one isn't converted to the interval.
        if (!live || live->value)
            rows.push_back(row("LIVE:", live ? live->value->rounded(1).toString() : "0")
                               .foregroundColor(CorvaneColor::liveGameGreen));
    }
    rows.push_back(row("PROJECTED:", valueIn(player.projectedStats)));
    rows.push_back(row("SEASON AVG:", valueIn(player.seasonAvgStats)));
    return rows;
}

Views rowsOfAllMetrics(const Player& player, const SportsInterval& interval) {
    Views rows;
    // The source is chosen for each metric by whether a projected entry exists, not by whether it
    // has a value. If only points are projected, rebounds come from the season's average.
    for (const Metric& metric : player.positionMetrics) {
        const Stats& stats =
            statFor(metric, player.projectedStats) ? player.projectedStats : player.seasonAvgStats;
        // Here a metric without a figure drops out, where rowsOf() would show "--".
        if (const auto value = perInterval(stats, metric, interval))
            rows.push_back(row(uppercased(metric.pluralDisplayName) + ":", *value));
    }
    return rows;
}

// Goes by the lists as a whole and treats an empty list like a missing one. One projected entry is
// enough for the projected title, even if single rows fall back to the average.
std::string sectionOf(const std::optional<Player>& player) {
    const auto has = [](const Stats& stats) { return stats && !stats->empty(); };
    if (player && has(player->projectedStats)) return "PROJECTED STATS";
    if (player && has(player->seasonAvgStats)) return "SEASON AVERAGE";
    return "NO STATS AVAILABLE";
}

View header(const std::optional<Player>& player) {
    const Color ground = CorvaneColor::corvaneSecondary;
    // The green is adjusted against the header's ground, so both have to use the same colour.
    View live = image("live").resizable().frame(20, 15).foregroundColor(
        readable(CorvaneColor::liveGameGreen, ground));
    return zstack(Alignment::topLeading,
                  {
                      PlayerHeadshotImage{.headshotUrl = player ? player->headshotUrl : std::nullopt}
                          .frame({.maxWidth = infinity})
                          .frame({.height = 120}),
                      player && isPlaying(*player) ? live.padding(Edge::top, 5) : View(),
                  })
        .padding(Edge::horizontal | Edge::top, 20)
        .background(ground);
}

}  // namespace

View PlayerStatsQuickView::body(Context& context) const {
    const auto dismiss = context.environment<DismissAction>();
    // A metric called "Points" with the short name "Pts" gives "POINTS (PTS)". The other titles
    // are looked up as localized texts, so the words in sectionOf() also serve as keys.
    const std::string title =
        metric ? uppercased(metric->pluralDisplayName) + " (" + uppercased(metric->shortName) + ")"
               : localized(sectionOf(player));
    Views rows;
    if (player) rows = metric ? rowsOf(*player, *metric, interval) : rowsOfAllMetrics(*player, interval);
    // The rows stand 1 apart, and the background showing through between their own grounds makes
    // the dividing lines.
    return vstack({.spacing = 0},
                  {
                      header(player),
                      text(player ? uppercased(player->firstName + " " + player->lastName) : "")
                          .font(CorvaneFont::h2)
                          .lineLimit(2)
                          .minimumScale(0.6)
                          .textAlignment(TextAlignment::center)
                          .padding(Edge::vertical, 10)
                          .padding(Edge::horizontal, 10),
                      text(title).font(CorvaneFont::h14).padding(Edge::bottom, 10),
                      vstack({.spacing = 1}, rows).foregroundColor(CorvaneColor::onSurface),
                      button("GOT IT!", dismiss)
                          .buttonStyle(CorvaneButtonStyle::primary)
                          .apply(wayOn)
                          .padding(Edge::top, 30)
                          .padding(Edge::bottom, 40)
                          .padding(Edge::horizontal, corvaneHorizontal),
                  })
        .foregroundColor(CorvaneColor::onBackground)
        .background(CorvaneColor::background)
        .clipShape(roundedRectangle(8))
        .padding(Edge::horizontal, corvaneHorizontal);
}

// --- Previews ---

static Player example(Schedule::Status status) {
    Player player = Player::placeholders().front();
    player.firstName = "Maximilian";
    player.lastName = "Whitlock-Vandermeer";
    player.positionMetrics = {Metric::points, Metric::rebounds};
    player.projectedStats = {{"POINTS", 7.25_decimal}, {Metric::points.id, 7.25_decimal}};
    // An empty list, not a missing one: during a live game this brings up the LIVE row with "0".
    player.liveGameStats = std::vector<PlayerStat>();
    player.schedule->status = status;
    return player;
}
static const Preview live("Player's figures, live", [] {
    return previewScreen(
        {PlayerStatsQuickView{.player = example(Schedule::Status::inProgress), .metric = Metric::points}});
});
static const Preview all("Player's figures, all metrics", [] {
    return previewScreen({PlayerStatsQuickView{.player = example(Schedule::Status::notStarted)}});
});
// With neither player nor metric the title falls to "NO STATS AVAILABLE".
static const Preview nobody("Player's figures, nobody",
                            [] { return previewScreen({PlayerStatsQuickView{.player = {}}}); });

}  // namespace corvane
