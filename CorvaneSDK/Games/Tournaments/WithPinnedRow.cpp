/*
 * Lays a copy of the player's row over the lower edge of a page while the row within the page is
 * out of sight. Two frame observers, one for the page and one for the leaderboard's own row, write
 * into the same Frames and then call moved, which works out the visibility state that decides on
 * the overlay.
 */
#include "CorvaneSDK/Games/Tournaments/WithPinnedRow.hpp"

#include "CorvaneSDK/Games/Tournaments/TournamentLeaderboard.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

constexpr const char* pageId = "page";

struct Frames {
    Rect page;
    std::optional<Rect> row;
};

}  // namespace

View WithPinnedRow::body(Context& context) const {
    auto frames = context.owned<Frames>();
    auto isRowVisible = context.state(true);
    // Nobody knows which of the two is told of first.
    auto moved = [=] {
        const auto& [page, row] = *frames;
        // A row without a frame counts as visible, so nothing is pinned for it. With a page from 0
        // to 600, a row from 590 to 640 is visible and one from 600 to 650 is not.
        isRowVisible = !row || (row->bottom() > page.y && row->y < page.bottom());
    };
    // This row is the view that the caller gave, not the frame of that name in moved.
    const bool isPinned = row && !isRowVisible();
    const View pinned = row.shadow({.color = Color::black.opacity(0.25), .radius = 10})
                            .accessibilityIdentifier("pinned place")
                            .padding(8)
                            .allowsHitTesting(false)  // the page scrolls below it
                            .transition(Transition::move(Edge::bottom).combined(Transition::opacity()));
    return page.id(pageId)
        .onFrameChange(pageId,
                       [=](const std::optional<Rect>& frame) {
                           frames->page = frame.value_or(Rect());
                           moved();
                       })
        .onFrameChange(TournamentLeaderboard::ownRowId,
                       [=](const std::optional<Rect>& frame) {
                           frames->row = frame;
                           moved();
                       })
        .overlay(isPinned ? pinned : View(), Alignment::bottom)
        .animation(Animation::easeInOut(0.6), isPinned);
}

}  // namespace corvane
