/*
 * Lists the game behind each side of a matchup, the current user's first, and adds the figures
 * once it's closed. body passes each side to game along with what finalFigure made for it; if
 * either side is missing, nothing is drawn.
 */
#include "CorvaneSDK/Contests/Sports/MatchupGames.hpp"

#include "CorvaneSDK/Core/Components/Matchups/MatchupCardViewModel.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

// Team details are looked at first. A player without a schedule, or a side with neither kind of
// details, gives an empty text.
std::string gameOf(const CorvaneMatchupGroup& side) {
    if (const auto& backed = side.professionalTeamDetails) return gameSummary(backed->schedule, backed->team);
    const auto& backed = side.professionalPlayerDetails;
    return backed && backed->player.schedule ? gameSummary(*backed->player.schedule, backed->player) : "";
}

// What has decided it. As long as they play, the card tells it.
View finalFigure(const CorvaneMatchup& matchup, MatchupSide side) {
    if (!matchup.isClosed()) return {};
    // Made only for its colour, so the figure here follows the same rule as the card.
    const MatchupCardViewModel card{std::make_shared<CorvaneMatchup>(matchup)};
    return text(matchup.statText(side).value_or(""))
        .font(CorvaneFont::body(Weight::semibold))
        .foregroundColor(card.figureColor(side).value_or(CorvaneColor::onBackground))
        .fixedSize();
}

// Both texts may shrink to 0.7 of their size before they're cut at the end, while the figure has a
// fixed size, so long names give way to it.
View game(const CorvaneMatchupGroup& side, const View& figure) {
    const auto line = [](const std::string& words) {
        return text(words).lineLimit(1).minimumScale(0.7).truncation(Truncation::tail);
    };
    return hstack({
        line(MatchupCardViewModel::label(side)).font(CorvaneFont::body(Weight::medium)),
        spacer(),
        line(gameOf(side)).font(CorvaneFont::bodySmall),
        figure,
    });
}

}  // namespace

View MatchupGames::body(Context&) const {
    const auto own = matchup.currentUserGroup(), other = matchup.opponentGroup();
    if (!own || !other) return {};
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 14},
                  {
                      text("THE GAMES").font(CorvaneFont::caption(Weight::medium)),
                      game(*own, finalFigure(matchup, MatchupSide::currentUser)),
                      CorvaneDivider{},
                      game(*other, finalFigure(matchup, MatchupSide::opponent)),
                  });
}

}  // namespace corvane
