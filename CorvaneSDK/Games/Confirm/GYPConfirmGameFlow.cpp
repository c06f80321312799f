/*
 * Leads a player from a chosen game through terms and buy in to the invitation, or through
 * onboarding first if nobody is signed in. PlayersFlow owns the model, and Steps draws whichever
 * step the model's state names. The steps get the same model and change it, which brings up the
 * next one. The previews hand a prepared model straight to Steps, past the sign-in check.
 */
#include "CorvaneSDK/Games/Confirm/GYPConfirmGameFlow.hpp"

#include "CorvaneSDK/Core/Components/Images/PreviewPicture.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Sharing/PreselectedPlayers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsView.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/OnboardingFlow.hpp"
#include "CorvaneSDK/Games/Confirm/GYPSetBuyInAmountView.hpp"
#include "CorvaneSDK/Games/Confirm/GYPSetMatchupTermsSheetView.hpp"
#include "CorvaneSDK/Games/Confirm/GYPShareMatchupSheetView.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPConfirmGameFlowViewModel>;
using Step = GYPConfirmGameFlowViewModel::CreateMatchupState;

// Takes the place of a whole step, and so brings its own bar with a close button.
struct UnavailableGame : Component<UnavailableGame> {
    std::string problem;

    View body(Context& context) const {
        auto dismiss = context.environment<DismissAction>();
        return vstack({
            CorvaneNavigationBarView{.leading = NavCloseButton{.action = dismiss},
                                     .title = NavText{.text = "ERROR"}},
            ErrorBannerView{.text = problem}
                .padding(Edge::horizontal, corvaneHorizontal)
                .padding(Edge::top, 60)
                .padding(Edge::bottom, 80),
        });
    }
};

// Gets its model from outside, so that a preview can pass one that already stands at a certain
// step. Closing the permissions popup calls continueTapped() again, because the creation had
// stopped to show that popup.
struct Steps : Component<Steps> {
    Model model;
    Closure<void(const std::string& matchupId)> done;

    View body(Context& context) const {
        // The model passes this listener on to createAndGoOn, so it is tied to the screen before a
        // step can be tapped.
        model->listener.isOn(context.owned<MoneyScreen>());
        // The spacer takes the height left over and so pushes the step to the lower edge. The
        // higher layout priority lets the step claim its height first.
        return vstack({.spacing = 0},
                      {
                          spacer(0),
                          step().apply(sheetGround, 32).layoutPriority(1),
                      })
            .foregroundColor(CorvaneColor::onBackground)
            .apply(PermissionsViewModifier{.isPresented = model->showPermissionsPopup,
                                           .dismiss = [model = model] { model->continueTapped(); }})
            .apply(AlertOverlayPopup{.alert = model->alertOverlay});
    }

 private:
    // The order counts. Loading comes before the error, so a reload hides an old message, and both
    // come before the state, so no step is drawn for a game that failed to load.
    View step() const {
        const auto& game = model->selectedGame;
        if (game.isLoading()) return LoadingPlus{.text = "Loading game details..."}.padding(80);
        if (game.errorMessage()) return UnavailableGame{.problem = *game.errorMessage()};
        // Just the share step receives done: the host hears of the matchup from there, not at the
        // moment of its creation.
        switch (model->state()) {
            case Step::choosePlayStyle:
                return GYPSetMatchupTermsSheetView{.viewModel = model};
            case Step::enterBuyIn:
                return GYPSetBuyInAmountView{.viewModel = model};
            case Step::share:
                return GYPShareMatchupSheetView{.viewModel = model, .done = done};
        }
    }
};

// For one player, who is signed in.
struct PlayersFlow : Component<PlayersFlow> {
    GYPConfirmGameFlow flow;

    View body(Context& context) const {
        // The stake is merely a suggestion, which the model rounds to two places and brings within
        // its limits.
        return Steps{.model = context.owned<GYPConfirmGameFlowViewModel>(flow.gameId, flow.atStakeAmount),
                     .done = flow.onMatchupCreated};
    }
};

}  // namespace

// The model is made inside PlayersFlow, so neither game nor rewards are loaded for somebody who is
// signed out. The false at the end keeps the close button visible during onboarding.
View GYPConfirmGameFlow::body(Context&) const {
    if (container().resolve<AuthenticationService>()->isSignedIn.value()) return PlayersFlow{.flow = *this};
    return OnboardingFlow{.doNotDismiss = true}.apply(corvaneNavigationBarHideCloseButton, false);
}

// An initialAtStake without a value means that the caller suggests no stake.
Screen Screen::confirmGame(const std::string& gameId, const Closure<void(const std::string&)>& created,
                           const std::optional<Decimal>& initialAtStake) {
    return {
        "confirmGame",
        GYPConfirmGameFlow{.gameId = gameId, .atStakeAmount = initialAtStake, .onMatchupCreated = created}};
}

// --- Previews ---

static Model previewModel(Step step) {
    // Returns the link as it came, so the share step can be shown without a host that makes links.
    container().resolve<DeeplinkService>()->deeplinkProvider = [](std::string link) -> Async<std::string> {
        co_return link;
    };
    auto model = make<GYPConfirmGameFlowViewModel>("DARTS", std::nullopt);
    // The loads are stopped before values are filled in, so that the preview shows these and not
    // an answer from the service.
    model->selectedGame.stop() = GYPGame{
        .id = "DARTS", .name = "Darts", .winCriteria = GYPWinCriteria{.id = "1", .name = "First to 501"}};
    // Needed besides the value, as step() shows the loading text for as long as this is true.
    model->selectedGame.isLoading = false;
    model->allRewards.stop().isLoading = false;
    // Set directly, without going through termsAccepted() or a creation.
    model->state = step;
    return model;
}
static View preview(const Model& model) {
    return Steps{.model = model, .done = {}}
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea())
        .environment(make<NavigationStack>());
}
static const Preview terms("Create matchup, terms",
                           [] { return preview(previewModel(Step::choosePlayStyle)); });
static const Preview asking("Create matchup, rewards on their way", [] {
    auto model = previewModel(Step::choosePlayStyle);
    model->allRewards.isLoading = true;
    return preview(model);
});
static const Preview rewards("Create matchup, rewards", [] {
    auto model = previewModel(Step::enterBuyIn);
    // Setting the list also runs the handler from init(), which chooses between rewards and cash.
    // The second reward has neither banner picture nor disclaimer, so both kinds can be seen.
    model->allRewards = {
        {.rewardId = "1",
         .title = "free lemonade",
         .descriptor = "With any burger",
         .iconUrl = "",
         .bannerIconUrl = previewPicture("lemonade"),
         .disclaimer = "Only today, and only at the grill behind the dugout."},
        {.rewardId = "2", .title = "two tickets", .descriptor = "For the next home game", .iconUrl = ""},
    };
    return preview(model);
});
static const Preview explanation("Create matchup, payout explained", [] {
    auto model = previewModel(Step::choosePlayStyle);
    // This is what a tap on the payout's info button sets too, but here no event is tracked.
    model->modalCategory = GYPConfirmGameFlowViewModel::Category::payout;
    return preview(model);
});
static const Preview buyIn("Create matchup, buy in", [] { return preview(previewModel(Step::enterBuyIn)); });
static const Preview shortOfFunds("Create matchup, insufficient funds", [] {
    auto model = previewModel(Step::enterBuyIn);
    // Writes through the binding to chosenAmount without clamping. The limits are applied when the
    // player continues, so the amount can stand there with its error.
    model->atStakeAmount() = 500;
    return preview(model);
});
static const Preview creating("Create matchup, on its way", [] {
    auto model = previewModel(Step::enterBuyIn);
    // Also makes backTapped() do nothing, as during a real creation.
    model->creating.isLoading = true;
    return preview(model);
});
static View invitationPreview() {
    auto model = previewModel(Step::share);
    // Has to come before the load, because makeLink() puts this id into the link.
    model->createdContestId = "7";
    model->shareUrl.load();
    return preview(model);
}
static const Preview invitation("Create matchup, invitation", [] { return invitationPreview(); });
static const Preview inMind("Create matchup, invitation, with somebody in mind", [] {
    const CorvaneUser ann{.id = "1", .username = "ann"};
    return invitationPreview().environment(PreselectedPlayers{{{ShareItem::User{ann}}}});
});
static const Preview unavailable("Create matchup, unavailable game", [] {
    auto model = previewModel(Step::choosePlayStyle);
    // The game filled in by previewModel() doesn't matter here, since step() looks at the message
    // first.
    model->selectedGame.errorMessage = "This game isn't available at the moment.";
    return preview(model);
});

}  // namespace corvane
