/*
 * Stacks a medal, the current user's rank and, unless hidden, the tournament's progress. The rank
 * comes from the tournament but the medal from the attempt, so the two agree only if the caller
 * passes a matching pair. Nothing here compares them.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentRankingCard.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentProgressView.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentMedal.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

View TournamentRankingCard::body(Context&) const {
    // Empty if the tournament has no place for this user; the rank is then left out, while the
    // medal is still drawn.
    const auto place = tournament.place(CorvaneUser::current());
    const TournamentAttempt::Details details = attempt.details.value_or(TournamentAttempt::Details());
    return vstack(
               {
                   TournamentMedal{.iconType = details.iconType, .rays = CorvaneColor::corvanePrimary}
                       .padding(Edge::top, 16),
                   place
                       ? text(localized("RANK %lld", {std::to_string(*place)})).font(CorvaneFont::largeTitle)
                       : View(),
                   hideTime ? View() : TournamentProgressView{.tournament = tournament},
               })
        .frame({.maxWidth = infinity});
}

// The participant carries the current user's id because the card asks for that user's place. The
// medal is set separately, to match place 2.
static View preview(bool hideTime) {
    TournamentsMatchup tournament{
        .id = "1",
        .title = "Derby",
        .participants = {{.id = CorvaneUser::current().id, .username = "you", .place = 2}},
        .matchupStatus = CorvaneMatchupStatus::closed,
    };
    TournamentAttempt attempt;
    attempt.details =
        TournamentAttempt::Details{.iconType = TournamentsMatchup::TournamentPositionIconType::secondPlace};
    return previewScreen(
        {TournamentRankingCard{.tournament = tournament, .attempt = attempt, .hideTime = hideTime}});
}
static const Preview whole("Tournament ranking", [] { return preview(false); });
static const Preview alone("Tournament ranking, without the time", [] { return preview(true); });

}  // namespace corvane
