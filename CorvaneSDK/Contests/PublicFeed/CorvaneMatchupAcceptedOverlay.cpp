#include "CorvaneSDK/Contests/PublicFeed/CorvaneMatchupAcceptedOverlay.hpp"

#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/PreviewMatchup.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

// By whom the matchup was taken, if anybody did.
static View news(const CorvaneMatchup& matchup, const Found<CorvaneUser>& opponent, const Action& open) {
    if (!opponent) return text(localized("Matchup cancelled"));
    View check = image("checkMarkGreenNoCircle").resizable().scaledToFit().frame(11.5, 8);
    if (!matchup.isCurrentUserParticipant())
        return hstack(
            {.spacing = 5},
            {check, text(localized("Matchup accepted by")).fixedSize(),
             CorvaneInteractiveUsername{.user = *opponent, .font = CorvaneFont::h7}.lineLimit(1).truncation(
                 Truncation::tail)});
    return vstack({.spacing = 4},
                  {hstack({.spacing = 5}, {check, text(localized("You accepted this matchup"))}),
                   button(localized("view matchup"), open)
                       .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onSurface))});
}

View CorvaneMatchupAcceptedOverlay::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto opponent = matchup->creatorOpponentUser();
    View icon =
        opponent ? View(CorvaneUserAvatar{.user = *opponent}) : View(image("cancelled_icon").resizable());
    View panel =
        vstack({.spacing = 10},
               {
                   icon.frame(44, 44),
                   news(*matchup, opponent, [=, matchup = matchup] { openDetails(*matchup, stack); }),
               })
            .font(CorvaneFont::h7)
            .foregroundColor(CorvaneColor::onSurface)
            .padding(16)
            .frame({.maxWidth = infinity})
            .background(roundedRectangle(8).fill(CorvaneColor::surface));
    return panel.padding(Edge::horizontal, corvaneHorizontal)
        .frame({.maxWidth = infinity, .maxHeight = infinity})
        .background(roundedRectangle(8).fill(CorvaneColor::background.opacity(0.8)));
}

static const Preview taken("Matchup taken", [] {
    const auto overlay = [](const CorvaneMatchup& matchup) {
        return CorvaneMatchupAcceptedOverlay{.matchup = std::make_shared<CorvaneMatchup>(matchup)}.frame(
            {.height = 160});
    };
    const CorvaneMatchup own = previewMatchup("Darts", "ann", CorvaneMatchupStatus::confirmed);
    CorvaneMatchup others = own, cancelled = own;
    others.participantGroups[0].participants[0].user = {.id = "max",
                                                        .username = "Maximilian the Magnificent"};
    cancelled.participantGroups.erase(cancelled.participantGroups.begin());
    return previewScreen({overlay(own), overlay(others), overlay(cancelled)})
        .environment(make<NavigationStack>());
});

}  // namespace corvane
