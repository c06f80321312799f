/*
 * Builds the card that lists who leads a tournament. rows() works out the entries: at most five
 * from the top, plus the player's own if it isn't among them. body() relies on that shape, since a
 * sixth entry can only be the player, and sets it below a divider. A finished tournament also gets
 * column titles, a link about the payout and, for somebody who had no part in it, a note in place
 * of a row. The previews at the end show a short list, a player far behind and a finished
 * tournament.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentLeaderboard.hpp"

#include <algorithm>
#include <limits>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentLeaderboardRow.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Games/Tournaments/LearnMore.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

using Participant = TournamentsMatchup::Participant;

// rows() fills up and cuts to this number, and body() takes a longer list as the sign that the
// player stands apart, so these uses must agree.
static constexpr int64_t bestPlaces = 5;

static bool isComplete(const TournamentsMatchup& tournament, const CorvaneUser& player) {
    return tournament.state(player) == TournamentsMatchup::TournamentState::tournamentComplete;
}

// Fills up, sorts, cuts and then adds the player, in that order. An entry without a place sorts by
// the number of real participants: with 2 of them it counts as 2, ahead of anything at place 3.
// The sort is stable, so entries with equal keys keep the order they came in.
std::vector<Participant> TournamentLeaderboard::rows(const TournamentsMatchup& tournament,
                                                     const CorvaneUser& player) {
    std::vector<Participant> rows = tournament.participants;
    // Looked up before the cut below, which can drop the player from the list.
    const auto own = firstWhere(rows, [&](const Participant& one) { return one.id == player.id; });
    // Counted before placeholders are added, so that they don't change the sort key.
    const int64_t count = std::ssize(rows);
    // With 2 participants the call is placeholders(3, 3): the first free place and how many are
    // lacking up to five. Once the tournament is over nobody is awaited, and the list stays short.
    if (!tournament.isOver(player) && count < bestPlaces)
        for (const Participant& awaited : Participant::placeholders(count + 1, bestPlaces - count))
            rows.push_back(awaited);
    // Those who haven't played have no place yet, but they are there.
    std::ranges::stable_sort(rows, {}, [=](const Participant& one) { return one.place.value_or(count); });
    if (std::ssize(rows) > bestPlaces) rows.resize(bestPlaces);
    // The check keeps a player who is among the best five from being listed twice.
    if (own && !std::ranges::count(rows, own->id, &Participant::id)) rows.push_back(*own);
    return rows;
}

static View columnTitles(const TournamentsMatchup& tournament) {
    // The titles are set against the trailing edge of a minimum width, so that they line up with
    // the end of their columns and not with the start.
    auto title = [](const char* words, double width) {
        return text(words).frame({.minWidth = width, .alignment = Alignment::trailing});
    };
    const bool hasRewards = tournament.rewardType != TournamentsMatchup::RewardType::noReward;
    return vstack({.spacing = 4}, {
                                      hstack({.spacing = 4},
                                             {
                                                 spacer(),
                                                 title("SCORE", 40),
                                                 hasRewards ? title("PAYOUT", 80) : View(),
                                             })
                                          .font(CorvaneFont::caption)
                                          .foregroundColor(CorvaneColor::onSurfaceVariant)
                                          .padding(Edge::horizontal, 8),
                                      CorvaneDivider{.color = CorvaneColor::onSurface.opacity(0.2)},
                                  });
}

// Stands in the place of whoever looks at the results of a tournament in which they had none.
static View notListed() {
    // As high as a row of the leaderboard, whose place it takes.
    return text("You didn't take part in this one.")
        .font(CorvaneFont::body(Weight::medium))
        .frame({.maxWidth = infinity})
        .frame({.height = TournamentLeaderboardRow::height})
        .background(roundedRectangle(20).fill(CorvaneColor::surfaceBright));
}

View TournamentLeaderboard::body(Context&) const {
    // Read once, so that the order, the highlighted row and the note for the unlisted agree on who
    // is looking.
    const CorvaneUser player = CorvaneUser::current();
    const bool isOver = isComplete(tournament, player);
    const auto outline = roundedRectangle(24);

    // The class name is needed: inside its own initializer, plain rows would mean the new variable
    // and not the method.
    const std::vector<Participant> rows = TournamentLeaderboard::rows(tournament, player);
    auto row = [=, this](const Participant& participant) {
        if (participant.id != player.id)
            return View(TournamentLeaderboardRow{.tournament = tournament, .participant = participant});
        // rows() lists the player at most once, so one row at most carries this id.
        return ownLeaderboardRow(tournament, participant).id(ownRowId);
    };
    // While the tournament is still running, somebody who hasn't joined gets no such note.
    const bool isCurrentUserUnlisted = isOver && !std::ranges::count(rows, player.id, &Participant::id);
    // Somebody who is far behind stands apart.
    const bool standsApart = std::ssize(rows) > bestPlaces;
    // With seven participants and the player in place 7, rows holds six entries: best keeps places
    // 1 to 5, and rows.back() is still there to be drawn below the divider.
    std::vector<Participant> best = rows;
    if (standsApart) best.pop_back();

    // An empty View stands in for a part that doesn't apply. The negative padding lets the rows
    // reach 8 further out on both sides than the texts around them.
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 12},
                  {
                      text("Leaderboard").font(CorvaneFont::sectionHeader),
                      isOver ? learnMore("Payout structure, fees, and ties. ", action) : View(),
                      isOver ? columnTitles(tournament) : View(),
                      vstack({.spacing = 0},
                             {
                                 forEach(best, row),
                                 standsApart ? CorvaneDivider{}.padding(Edge::vertical, 8) : View(),
                                 standsApart ? row(rows.back()) : View(),
                                 isCurrentUserUnlisted ? notListed() : View(),
                             })
                          .padding(Edge::horizontal, -8),
                      text(localized("Last Updated: %@", {DateFormatter::dateAndTime(lastUpdated)}))
                          .font(CorvaneFont::caption)
                          .foregroundColor(CorvaneColor::onSurfaceVariant),
                  })
        .padding(16)
        .frame({.maxWidth = infinity, .alignment = Alignment::leading})
        .foregroundColor(CorvaneColor::onSurface)
        .background(outline.fill(CorvaneColor::surface))
        .overlay(outline.strokeBorder(CorvaneColor::onSurfaceBorder.opacity(0.1)).allowsHitTesting(false));
}

// The last of the players takes the id of the current user, so the number decides where they
// stand. It must not exceed the seven names below.
static View preview(int players, bool isOver) {
    TournamentsMatchup tournament{
        .id = "1",
        .title = "Derby",
        .rewardStructure = {{.position = 1}, {.position = 2}, {.position = 3}},
        .expiresAt = Date::now() + 3600,
        .rewardType = TournamentsMatchup::RewardType::poolTournamentCashFixedReward,
    };
    // The expiry stays an hour ahead, so it is the status that ends the tournament here.
    if (isOver) tournament.matchupStatus = CorvaneMatchupStatus::closed;
    const char* const names[] = {"casey", "ruth", "jackie_of_the_valley", "hank", "satchel", "josh", "yogi"};
    // Scores fall by 3 from 40. At the end the first three places get 60, 40 and 20, the others 0.
    for (int i = 0; i < players; ++i)
        tournament.participants.push_back({.id = i == players - 1 ? CorvaneUser::current().id : names[i],
                                           .username = names[i],
                                           .place = i + 1,
                                           .rewardValue = isOver && i < 3 ? 60 - i * 20 : 0,
                                           .score = std::to_string(40 - i * 3)});
    return previewScreen(
        {TournamentLeaderboard{.tournament = tournament, .lastUpdated = Date::now(), .action = [] {}}});
}
// Two players leave three places for placeholders.
static const Preview waiting("Leaderboard, waiting for players", [] { return preview(2, false); });
// With seven, the player is in place 7 and stands below the divider.
static const Preview behind("Leaderboard, far behind", [] { return preview(7, false); });
static const Preview over("Leaderboard at the end", [] { return preview(7, true); });

}  // namespace corvane
