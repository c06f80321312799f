/*
 * Draws one line of a leaderboard: place, picture, name, score and, once the tournament is
 * complete, a tie mark and the prize if there are rewards. The state for the current user decides
 * between the two layouts; the complete one has tighter spacing and shorter names. Placeholders
 * pass through the same body, but get a dash for the place, no picture and another text colour.
 * ownLeaderboardRow wraps the same component in a filled background and, if there is a place, a
 * frame.
 */
#include "CorvaneSDK/Core/Components/Tournaments/TournamentLeaderboardRow.hpp"

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/MedalGradient.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

using Participant = TournamentsMatchup::Participant;

// Stands for somebody who is still to come.
bool isPlaceholder(const Participant& participant) {
    // This literal word in avatarUrl is the mark, so whatever makes a placeholder must write
    // exactly this. Any other value means a real participant.
    return participant.avatarUrl == "empty";
}

// At the end the prizes need some of the names' room.
std::string displayName(const Participant& participant, bool isComplete) {
    constexpr std::size_t most = 7;
    const std::string& name = participant.username;
    // Counted in characters, not bytes as size() would. Seven still fit; at the end
    // "bob_with_the_longest_name" becomes "bob_wit...". Placeholders are never cut.
    const bool isWhole = !isComplete || isPlaceholder(participant) || characterCount(name) <= most;
    return isWhole ? name : std::string(firstCharacters(name, most)) + "...";
}

View place(const TournamentsMatchup& tournament, const Participant& participant) {
    if (!participant.place || isPlaceholder(participant)) return text("-");
    const int64_t place = *participant.place;
    // Only places up to 3 ask the tournament for a medal. If it answers with an empty name the
    // number is shown, as it is for place 12.
    const std::string medal = place <= 3 ? tournament.medalImageName(place) : "";
    return medal.empty() ? View(text(std::to_string(place)).lineLimit(1).minimumScale(0.5))
                         : image(medal).resizable();
}

}  // namespace

View TournamentLeaderboardRow::body(Context&) const {
    // Asked for the current user, not for this row's participant, so the rows of one list agree on
    // their layout.
    const bool isComplete =
        tournament.state(CorvaneUser::current()) == TournamentsMatchup::TournamentState::tournamentComplete;
    const bool hasRewards = tournament.rewardType != TournamentsMatchup::RewardType::noReward;
    const CorvaneUser user{
        .id = participant.id, .username = participant.username, .avatarURL = participant.avatarUrl};
    // At the end the columns leave a small phone no room for both the picture and the name.
    const bool showsAvatar = !isPlaceholder(participant) && !(isComplete && screen().size().width < 350);
    // The widths are minimums: a short score still fills its column and stays at the trailing
    // edge, while long words shrink to 0.6 of their size at the least.
    auto trailing = [](const std::string& words, double width) {
        return text(words).lineLimit(1).minimumScale(0.6).frame(
            {.minWidth = width, .alignment = Alignment::trailing});
    };
    // Without a tie a clear square takes the same 12 by 12, so places and names stay in line from
    // row to row.
    View tie = (participant.isUserTied ? View(image("tie_indicator").resizable()) : View(Color::clear))
                   .frame(12, 12);
    View name = text(displayName(participant, isComplete))
                    .lineLimit(1)
                    .minimumScale(0.8)
                    .truncation(Truncation::tail)
                    .foregroundColor(isPlaceholder(participant) ? CorvaneColor::onSurfaceVariant
                                                                : CorvaneColor::onSurface);
    // At the end there is more to tell, and the names need what room there is.
    return hstack({.spacing = isComplete ? 4.0 : 8.0},
                  {
                      isComplete ? tie : View(),
                      place(tournament, participant).frame(24, 24),
                      showsAvatar ? CorvaneUserAvatar{.user = user, .gradientPlaceholder = true}.frame(40, 40)
                                  : View(),
                      name.padding(Edge::leading, isComplete ? 4 : 0),
                      spacer(0),
                      trailing(participant.score.value_or("-"), 40),
                      isComplete && hasRewards
                          ? trailing(participant.rewardValue ? moneyText(*participant.rewardValue) : "-", 80)
                          : View(),
                  })
        .font(CorvaneFont::body(Weight::medium))
        .foregroundColor(CorvaneColor::onSurface)
        .padding(Edge::horizontal, 16)
        .frame({.height = height});
}

View ownLeaderboardRow(const TournamentsMatchup& tournament, const Participant& participant) {
    const auto outline = roundedRectangle(20);
    // Without a place there is no frame, but the bright background stays.
    View medal = participant.place
                     ? outline.strokeBorder(medalGradient(*participant.place, participant.score), 3)
                     : View();
    return TournamentLeaderboardRow{.tournament = tournament, .participant = participant}
        .background(outline.fill(CorvaneColor::surfaceBright))
        .overlay(medal);
}

static const Preview rows("Leaderboard rows", [] {
    TournamentsMatchup open{.id = "1",
                            .title = "Derby",
                            .rewardStructure = {{.position = 1}, {.position = 2}, {.position = 3}},
                            .expiresAt = Date::now() + 3600,
                            .rewardType = TournamentsMatchup::RewardType::poolTournamentCashFixedReward};
    TournamentsMatchup complete = open;
    complete.matchupStatus = CorvaneMatchupStatus::closed;
    const Participant ann{.id = "a", .username = "ann", .place = 1, .rewardValue = 1250, .score = "14"},
        bob{.id = "b",
            .username = "bob_with_the_longest_name",
            .place = 12,
            .score = "3",
            .isUserTied = true};
    Views rows;
    // Six rows: the open tournament first, then the closed one, each with a player in first place,
    // a tied one at place 12 without a prize, and a placeholder.
    for (const auto& tournament : {open, complete})
        for (const Participant& player : {ann, bob, Participant::placeholders(13, 1).front()})
            rows.push_back(TournamentLeaderboardRow{.tournament = tournament, .participant = player}
                               .background(CorvaneColor::surface)
                               .padding(Edge::horizontal, -corvaneHorizontal));
    return previewScreen(rows, 2);
});

}  // namespace corvane
