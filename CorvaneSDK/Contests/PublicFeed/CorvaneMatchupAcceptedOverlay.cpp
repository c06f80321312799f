/*
 * Covers a matchup's card with a panel that says who took the matchup, or that it was cancelled.
 * body finds the opponent and picks the icon, and news words the message for whoever is looking.
 * Icon and words are chosen separately: the icon by the status, the words by whether there is an
 * opponent. The button in the message opens the details on the stack from the environment.
 */
#include "CorvaneSDK/Contests/PublicFeed/CorvaneMatchupAcceptedOverlay.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/PreviewMatchup.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

static bool isCalledOff(const CorvaneMatchup& matchup) {
    using enum CorvaneMatchupStatus;
    // A status that isn't listed here, such as confirmed or closed, gets the opponent's avatar
    // instead of the cancelled icon. A new way to call a matchup off has to be added.
    constexpr CorvaneMatchupStatus ends[] = {canceledByOwner, canceledGameCanceled, canceledNotAccepted,
                                             canceledPlayerInactive, canceledThroughApi};
    return std::ranges::count(ends, matchup.status) > 0;
}

// By whom the matchup was taken, if anybody did.
static View news(const CorvaneMatchup& matchup, const Found<CorvaneUser>& opponent, const Action& open) {
    // Returning here lets the lines below use the opponent without another test.
    if (!opponent) return text("Matchup cancelled");
    View check =
        image("checkMarkGreenNoCircle").resizable().scaledToFit().frame(11.5, 8).padding(Edge::trailing, 5);
    const View view =
        button("view matchup", open).buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onSurface));
    const bool isOwn = matchup.isCurrentUserCreator();
    // There are three kinds of reader. Whoever accepted is addressed as "you" and gets the button;
    // the creator, who may be a participant too and is therefore ruled out here, reads the
    // opponent's name and gets the button below it; all others read just the name.
    if (matchup.isCurrentUserParticipant() && !isOwn)
        return hstack({.spacing = 0}, {check, text("You accepted this matchup, "), view})
            .lineLimit(1)
            .minimumScale(0.7);
    const View name = CorvaneInteractiveUsername{.user = *opponent, .font = CorvaneFont::h7};
    // "Matchup accepted by" keeps its full width, so a long name is what gives way and is cut at
    // its end.
    return vstack({.spacing = 8},
                  {
                      hstack({.spacing = 0}, {check, text("Matchup accepted by ").fixedSize(),
                                              name.lineLimit(1).truncation(Truncation::tail)}),
                      isOwn ? view : View(),
                  });
}

View CorvaneMatchupAcceptedOverlay::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto opponent = matchup->creatorOpponentUser();
    // Without an opponent an empty user goes to the avatar, together with the request for a
    // gradient placeholder.
    View icon = isCalledOff(*matchup) ? View(image("cancelled_icon").resizable())
                                      : View(CorvaneUserAvatar{.user = opponent ? *opponent : CorvaneUser(),
                                                               .gradientPlaceholder = true});
    // The action copies the shared pointer to the matchup, so it can run after this component is
    // gone.
    View panel =
        vstack({.spacing = 10},
               {
                   icon.frame(44, 44),
                   news(*matchup, opponent, [=, matchup = matchup] { openDetails(*matchup, stack); }),
               })
            .font(CorvaneFont::h7)
            .foregroundColor(CorvaneColor::onSurface)
            .padding(Edge::vertical, 16)
            .padding(Edge::horizontal, 8)
            .frame({.maxWidth = infinity})
            .background(roundedRectangle(8).fill(CorvaneColor::surface));
    // The panel has a solid ground to keep the text readable. The outer ground fills all the space
    // over the card, and its opacity of 0.8 lets the card shine through.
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
    CorvaneMatchup others = own, cancelled = own, created = own;
    // Makes the signed-in user the creator, which brings the button below the opponent's name.
    created.creator = CorvaneUser::current();
    created.creatorId = created.creator.id;
    // A long name shows how the line is shortened.
    others.participantGroups[0].participants[0].user = {.id = "max",
                                                        .username = "Maximilian the Magnificent"};
    // The opponent goes with the first group, so the words say cancelled; the status below adds
    // the matching icon.
    cancelled.participantGroups.erase(cancelled.participantGroups.begin());
    cancelled.status = CorvaneMatchupStatus::canceledByOwner;
    // body takes a stack from the environment, so the previews have to supply one.
    return previewScreen({overlay(own), overlay(created), overlay(others), overlay(cancelled)})
        .environment(make<NavigationStack>());
});

}  // namespace corvane
