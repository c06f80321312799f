#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetails.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Games/Accept/GYPAcceptMatchupView.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupFaceOff.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupFooter.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupOutcome.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupOverlays.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPMatchupDetailsViewModel>;
using Overlay = GYPMatchupDetailsViewModel::OverlayState;

Binding<bool> isShown(const Model& model, Overlay overlay) {
    return {[=] { return model->overlayState() == overlay; },
            [=](bool shown) {
                if (shown)
                    model->overlayState = overlay;
                else if (model->overlayState() == overlay)
                    model->overlayState = std::nullopt;
            }};
}

// --- What is seen of it ---

View status(const GYPMatchupTexts& texts) {
    const Text creator = text(texts.matchup.creator.username).foregroundColor(CorvaneColor::corvanePrimary);
    const Text message = text(texts.statusMessage());
    const bool isUnderWay = texts.matchup.status == CorvaneMatchupStatus::pendingOutcomes;
    return vstack({.spacing = 8},
                  {
                      text(texts.statusHeadline()).font(CorvaneFont::H4),
                      (isUnderWay ? creator + message : message + creator).font(CorvaneFont::H6),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, corvaneHorizontal);
}

View beforeTheEnd(const Model& model, const GYPMatchupTexts& texts) {
    const auto& extension = texts.matchup.recreationGameExtension;
    const auto reward = texts.matchup.creatorTenantReward();
    return vstack({.spacing = 32},
                  {
                      text(extension ? extension->game.name : "").font(CorvaneFont::H4(Weight::medium)),
                      MatchupFaceOff{.model = model, .texts = texts},
                      reward ? View(RewardOnTheLine{.reward = *reward}) : View(),
                      texts.isAwaitingOwner() ? status(texts) : View(),
                      texts.canEnterFreeForAllResults() ? View(WinnerChoice{.model = model, .texts = texts})
                                                        : View(),
                      texts.isCanceled() ? View(CancelledMatchup{.texts = texts}) : View(),
                  })
        .padding(Edge::vertical, 32);
}

struct Details : Component<Details> {
    Model model;
    CorvaneMatchup matchup;
    Action close;

    View body(Context&) const {
        const GYPMatchupTexts texts{matchup};
        const bool canJoin = matchup.userActionState() == MatchupUserActionState::canJoin;
        if (canJoin && !matchup.isClosed()) return GYPAcceptMatchupView{.matchup = matchup, .decline = close};
        const View content = matchup.isClosed() ? View(MatchupOutcome{.model = model, .texts = texts})
                                                : beforeTheEnd(model, texts);
        return scrollView(content.frame({.maxWidth = infinity}))
            .safeAreaInset(Edge::bottom, MatchupFooter{.model = model, .texts = texts})
            .overlay(model->showLetsPlay() ? splash() : View());
    }
    static View splash() {
        return image("lets_play")
            .resizable()
            .scaledToFit()
            .padding()
            .frame({.maxWidth = infinity, .maxHeight = infinity})
            .background(View(CorvaneColor::backgroundDim.opacity(0.85)).ignoresSafeArea())
            .transition(Transition::opacity());
    }
};

View options(const Model& model) {
    const auto& matchup = model->matchup();
    if (!matchup || !GYPMatchupTexts{*matchup}.canManageMatchup()) return {};
    return LeadingTrailingNavImage{.name = "pencil-icon",
                                   .action =
                                       [=] {
                                           model->trackEvent("GYP_{PlayStyle}EditMatchup");
                                           model->overlayState = Overlay::options;
                                       }}
        .accessibilityLabel("Options");
}

// --- With all that opens in front of it ---

View covers(const View& screen, const Model& model) {
    const auto invite = [=] {
        return vstack({.spacing = 0}, {spacer(), InvitePlayersPanel{.model = model}});
    };
    const auto payout = [=] {
        return PayoutDetails{.subtype = model->matchup()->subtype,
                             .close = [=] { model->showPayoutDetails = false; }};
    };
    const auto participants = [=] {
        return GYPGroupParticipantsSheet{.isPresented = model->showTeamParticipants,
                                         .groups = model->matchup()->participantGroups};
    };
    return screen
        .apply(CorvaneFullScreenCover{.isPresented = isShown(model, Overlay::inviteViaQR),
                                      .backgroundStyle = CorvaneColor::backgroundDim.opacity(0.55),
                                      .content = invite})
        .apply(CorvanePartialSheet{.isPresented = isShown(model, Overlay::options),
                                   .contentView = [=] { return MatchupOptions{.model = model}; }})
        .apply(CorvaneFullScreenCover{.isPresented = model->showPayoutDetails, .content = payout})
        .apply(CorvaneSheet{.isPresented = model->showTeamParticipants, .contentView = participants})
        .apply(loadingOverlayPopup, model->loadingMessage())
        .apply(OverlayPopup{{.title = "An Error Occurred",
                             .message = model->action.errorMessage().value_or(""),
                             .primaryActionTitle = "DONE",
                             .primaryAction = [] {},
                             .isPresented = isPresent(model->action.errorMessage)}});
}

struct MatchupScreen : Component<MatchupScreen> {
    Model model;
    Action close;

    View body(Context&) const {
        const auto details = [=, this] {
            return Details{.model = model, .matchup = *model->matchup(), .close = close};
        };
        // What is known of it stays, also while the connection is lost.
        const View content = model->matchup() ? View(details())
                                              : View(LoadedView{.of = model->matchup,
                                                                .empty = text("No matchup found").padding(40),
                                                                .content = details});
        return CorvaneNavigationView{.leading = NavCloseButton{.action = close},
                                     .title = NavText{.text = "MATCHUP DETAILS"},
                                     .trailing = options(model),
                                     .content = content.frame({.maxHeight = infinity})}
            .apply(covers, model)
            .foregroundColor(CorvaneColor::onBackground)
            .background(View(CorvaneColor::backgroundDim).ignoresSafeArea());
    }
};

}  // namespace

View GYPMatchupDetails::body(Context& context) const {
    const auto around = context.environment<NavigationStack>();
    const auto dismiss = context.environment<DismissAction>();
    const bool wasPushed = around->currentView() && !around->presentedView();
    const auto close = [=] { wasPushed ? around->pop() : dismiss(); };
    return NavigationStackView{
        .stack = context.owned<NavigationStack>(),
        .root = MatchupScreen{.model = context.owned<GYPMatchupDetailsViewModel>(matchupId), .close = close}};
}

}  // namespace corvane
