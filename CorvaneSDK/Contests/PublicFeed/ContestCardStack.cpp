/*
 * Mixes matchups and recommended ones into one column and draws its items. displayableItems fills
 * one of the fields of an item, and FeedCard goes by which it is: a recommended matchup comes
 * first, a heading is drawn if there is no matchup either, and otherwise it is a contest card.
 */
#include "CorvaneSDK/Contests/PublicFeed/ContestCardStack.hpp"

#include "CorvaneSDK/Contests/ContestCard.hpp"
#include "CorvaneSDK/Contests/PublicFeed/CorvaneMatchupAcceptedOverlay.hpp"
#include "CorvaneSDK/Contests/TakeEmCard/TakeEmCard.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

std::string FeedItem::identity() const {
    // The prefix keeps a recommended matchup apart from a matchup with the same id. Headings are
    // told apart by their text alone.
    return matchup ? matchup->id() : recommended ? "recommended " + recommended->id : heading;
}

std::vector<FeedItem> displayableItems(const std::vector<MatchupType>& matchups,
                                       const std::vector<RecommendedMatchup>& recommended) {
    constexpr int each = 3;
    std::vector<FeedItem> items;
    auto next = recommended.begin();
    const auto recommend = [&] {
        // Moves next on, so a caller must have checked that it isn't at the end.
        items.push_back({.recommended = std::make_shared<const RecommendedMatchup>(*next++)});
    };
    int position = 0;
    for (const MatchupType& matchup : matchups) {
        items.push_back({.position = position++, .matchup = matchup});
        // position has been raised already and equals the matchups so far. With 7 matchups and 4
        // recommended ones, these follow the third and the sixth, and the last two come after the
        // seventh.
        if (position % each == 0 && next != recommended.end()) recommend();
    }
    while (next != recommended.end()) recommend();
    return items;
}

View FeedCard::body(Context&) const {
    if (item.recommended)
        return TakeEmCard{.matchup = *item.recommended}
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::bottom, 16);
    if (!item.matchup)
        return text(item.heading)
            .font(CorvaneFont::h9)
            .foregroundColor(CorvaneColor::onBackground)
            .padding(Edge::vertical, 16)
            .frame({.maxWidth = infinity});
    const auto matchup = item.matchup->matchup();
    // matchup may be null, so it is tested before its status is read. Any status but open counts
    // as taken, a cancelled one too.
    const bool isTaken = matchup && matchup->status != CorvaneMatchupStatus::open;
    return ContestCard{.contest = *item.matchup}
        .overlay(isTaken ? View(CorvaneMatchupAcceptedOverlay{.matchup = matchup}) : View())
        .padding(Edge::horizontal, corvaneHorizontal)
        .padding(Edge::bottom, 16);
}

}  // namespace corvane
