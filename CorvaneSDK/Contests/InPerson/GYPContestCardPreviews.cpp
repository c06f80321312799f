/*
 * Previews of the cards for games among friends, grouped by how far the game has come. Each one
 * builds sample contests, adjusts them where needed and passes them to preview(), which stacks the
 * cards on one screen.
 */
#include "CorvaneSDK/Contests/InPerson/InPersonContestCard.hpp"
#include "CorvaneSDK/Contests/InPerson/SampleContest.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

// The navigation stack is needed around the cards, since they look it up to open other screens.
static View preview(const std::vector<GamesMatchup>& contests) {
    Views cards;
    for (const auto& contest : contests) cards.push_back(InPersonContestCard{.contest = contest});
    return NavigationStackView{.root = previewScreen(cards)};
}

using enum GamesMatchup::Status;
// The same invitation twice, without and with the decline button, then an open contest of the
// player's own.
static const Preview pending("Games cards, open", [] {
    GamesMatchup declinable = sampleInvitation();
    declinable.showDeclineButton = true;
    return preview({sampleInvitation(), declinable, sampleContest(open)});
});
static const Preview upcoming("Games cards, upcoming", [] {
    GamesMatchup invited = sampleInvitation();
    invited.status = confirmed;
    return preview({sampleContest(confirmed), sampleContest(pendingOutcomes, WinState::win), invited});
});
static const Preview completed("Games cards, completed", [] {
    return preview({sampleContest(closed, WinState::win), sampleContest(closed, WinState::loss),
                    sampleContest(closedTie, WinState::tie)});
});
static const Preview cancelled("Games cards, cancelled", [] {
    // The unknown status stands here as well, to show what a card makes of it.
    return preview({sampleContest(canceledTimeout), sampleContest(canceledByOwner), sampleContest(unknown)});
});
static const Preview watched("Games cards, of others",
                             [] { return preview({sampleOfOthers(closed, WinState::win)}); });

}  // namespace corvane
