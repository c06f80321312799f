#include "CorvaneSDK/Contests/ContestCard.hpp"

#include "CorvaneSDK/Contests/InPerson/InPersonContestCard.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCard.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

// The shadow is that of a plain shape: the card's own would be worked out anew at each step of a scrolled list.
View ContestCard::body(Context&) const {
    const auto matchup = contest.matchup();
    const View card = matchup ? View(MatchupCard{.matchup = matchup})
                              : View(InPersonContestCard{.contest = *contest.games()});
    const bool isGameCard = matchup && contest.isRecreationalGame();
    const View ground = roundedRectangle(isGameCard ? 20 : 8).fill(CorvaneColor::surface);
    return card.background(
        ground.shadow({.color = Color::black.opacity(0.35), .radius = 8, .offset = {0, 4}}));
}

}  // namespace corvane
