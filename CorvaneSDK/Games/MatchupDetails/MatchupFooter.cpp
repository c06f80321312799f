/*
 * Picks the strip of buttons under a matchup from the action state the matchup reports. The body
 * sends each state to a local builder, lays out the buttons of a finished matchup itself, or
 * returns an empty View where the player has nothing to press. The builders share one frame, bar,
 * and one text style, prompt. Taps go to the shared view model or present a screen on the
 * navigation stack, while texts supplies the wording and the tests for what is enabled or left
 * out.
 */
#include "CorvaneSDK/Games/MatchupDetails/MatchupFooter.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "CorvaneSDK/Games/MatchupDetails/SamePlayers.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPMatchupDetailsViewModel>;
using Style = CorvaneButtonStyle;

constexpr auto goPlay = "Go Play, then come back to track the results";

// The width is stretched before the background is laid, so the colour fills the whole strip and
// goes on to the edge of the screen. The prompt may be an empty View, as it is once the matchup
// needs no more action.
View bar(const View& prompt, const View& buttons) {
    return vstack({.spacing = 0},
                  {
                      CorvaneDivider{}.padding(Edge::bottom, 12),
                      vstack({.spacing = 16}, {prompt, buttons}).padding(Edge::horizontal, 16),
                  })
        .padding(Edge::bottom, 12)
        .frame({.maxWidth = infinity})
        .background(View(CorvaneColor::background).ignoresSafeArea());
}

View prompt(const Text& words) {
    return words.font(CorvaneFont::bodySmall).textAlignment(TextAlignment::center);
}

// The prompt and the Start button follow the same canStart test, so the words fit what can be
// pressed. places turns the groups on view into a map from user id to group id, the form in which
// requireSamePlayers compares players.
View waiting(const Model& model, const GYPMatchupTexts& texts) {
    using Overlay = GYPMatchupDetailsViewModel::OverlayState;
    return bar(prompt(text(texts.canStart() ? "Start when everybody is here, or invite more players"
                                            : "Wait for players to join, or re-invite them")),
               hstack({
                   button("Invite Players", [=] { model->loadShareUrl(Overlay::inviteViaQR); })
                       .buttonStyle(Style::secondaryNoBorder),
                   button("Start Matchup", [=] { model->startMatchup(); })
                       .buttonStyle(Style::primary)
                       .disabled(!texts.canStart())
                       .apply(agreesTo, places(texts.matchup.participantGroups)),
               }));
}

View results(const Model& model, const GYPMatchupTexts& texts) {
    // This lambda runs only during the call and may capture by reference. The tap handler inside
    // it lives on with the button, so it copies the model pointer and the state.
    const auto outcome = [&](const std::string& title, WinState state) {
        return button(localized(title), [=] { model->sendOutcome(state); })
            .buttonStyle(Style::secondaryNoBorder);
    };
    return bar(prompt(text(goPlay)), hstack({
                                         outcome(texts.lostTitle(), WinState::loss),
                                         outcome("Tied", WinState::tie),
                                         outcome(texts.wonTitle(), WinState::win),
                                     }));
}

View winner(const Model& model, const GYPMatchupTexts& texts) {
    const auto& chosen = model->ffaSelectedWinningTeam();
    // The model keeps the choice as a group id, so the group has to be looked up among the
    // participants. Without a lead user for it, the prompt stays at goPlay and Submit is disabled.
    const auto group =
        firstWhere(texts.matchup.participantGroups, [&](const auto& group) { return group.id == chosen; });
    const auto user = texts.leadUser(group);
    // Chooses the verb: " are the winner" goes with "You", and " is the winner" with another
    // player's name.
    const bool isOwn = user && *user == CorvaneUser::current();
    const Text caption =
        user ? text(user->displayName("You")).foregroundColor(readable(CorvaneColor::corvanePrimary)) +
                   text(isOwn ? " are the winner" : " is the winner")
             : text(goPlay);
    return bar(prompt(caption), button("Submit", [=] { model->ffaSubmitWinningGroup(); })
                                    .buttonStyle(Style::primary)
                                    .disabled(!user));
}

}  // namespace

View MatchupFooter::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto dispute = [=, this] {
        model->trackEvent("GYP_{PlayStyle}Dispute");
        stack->present(Screen::contactUs());
    };
    const auto playOthers = [=, this] {
        model->trackEvent("GYP_PlayOtherGames");
        // The GYPState is made at the tap, so each new contest starts from one of its own.
        stack->present(Screen::gypCreateContest(platform::make<GYPState>()));
    };
    // There is no default branch. A state added to the enum needs a case here, because running off
    // the end of a function that returns a View is undefined.
    switch (texts.matchup.userActionState()) {
        case MatchupUserActionState::creatorOpen:
            return waiting(model, texts);
        case MatchupUserActionState::creatorPendingOutcomes:
            // In a free-for-all the creator submits a group chosen beforehand. In other matchups a
            // single tap sends the loss, tie or win.
            return texts.matchup.isFreeForAll() ? winner(model, texts) : results(model, texts);
        case MatchupUserActionState::noAction: {
            const View rematch =
                button("Rematch", [this] { model->showRematchSheet = true; }).buttonStyle(Style::primaryBold);
            // The creator, who reports the outcomes, gets other games in the place where the other
            // players get Dispute.
            return bar({},
                       hstack({
                           texts.matchup.isCurrentUserCreator()
                               ? button("Play Other Games", playOthers).buttonStyle(Style::secondaryNoBorder)
                               : button("Dispute", dispute).buttonStyle(Style::secondaryBold),
                           texts.canAskForRematch() ? rematch : View(),
                       }));
        }
        case MatchupUserActionState::canJoin:
        case MatchupUserActionState::waiting:
        case MatchupUserActionState::canceled:
            return {};
    }
}

}  // namespace corvane
