#include "CorvaneSDK/Core/Screens/Root/CorvaneSDKRootView.hpp"

#include "CorvaneSDK/Core/Components/Messages/NoInterwebsView.hpp"
#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"
#include "CorvaneSDK/Core/Components/Messages/TermsAndConditions.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Screens/Root/CorvaneSDKRootViewModel.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/SDKInitializerView.hpp"
#include "CorvaneSDK/Core/Screens/Welcome/WelcomeView.hpp"
#include "Platform/UI/ScrollIndicators.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

Screen Screen::firstOf(const CorvaneFlow& flow) {
    switch (flow.kind) {
        case CorvaneFlow::onboarding:
            return Screen::welcome({}, true);
        case CorvaneFlow::verifyIdentity:
            return Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification);
        case CorvaneFlow::addFunds:
            return Screen::addFunds();
        case CorvaneFlow::withdrawFunds:
            return Screen::withdrawalFunds();
        case CorvaneFlow::createGamesMatchup:
            return Screen::createGamesMatchup(flow.gameId, flow.location);
        case CorvaneFlow::createSportsMatchup:
            return Screen::createSportsMatchup();
        case CorvaneFlow::profile:
            return Screen::profile();
        case CorvaneFlow::publicFeed:
            return Screen::home();
        case CorvaneFlow::sportsContestDetails:
            return Screen::contestDetails(flow.matchupId);
        case CorvaneFlow::gamesMatchupDetails:
            return Screen::gypContestDetails(flow.matchupId);
        case CorvaneFlow::myMatchups:
            return Screen::myContests();
        case CorvaneFlow::matchupDetails:
            return Screen::matchupDetails(flow.matchupId);
        case CorvaneFlow::tournamentDetails:
            return Screen::tournamentDetail(flow.matchupId);
    }
}

namespace {

using Model = CorvaneSDKRootViewModel;

// Made once, when the player gets there: some flows begin by forgetting what was chosen before.
struct FirstScreen : Component<FirstScreen> {
    struct Opened : Object {
        Opened(const CorvaneFlow& flow, NavigationStack& stack) : screen(Screen::firstOf(flow)) {
            stack.root = screen.id;
        }
        const Screen screen;
    };
    CorvaneFlow flow;

    View body(Context& context) const {
        return context.owned<Opened>(flow, *context.environment<NavigationStack>())->screen.view;
    }
};

// All that a player has open. It goes with them, so that whoever comes next finds nothing of it.
struct Visit : Component<Visit> {
    CorvaneFlow flow;
    std::shared_ptr<Model> model;

    View body(Context& context) const {
        auto stack = context.owned<NavigationStack>();
        return SnackBarHost{.content = NavigationStackView{.stack = stack, .root = screen(stack)},
                            .presentScreenOnTap = [=](const Screen& next) { stack->present(next); }};
    }
    View screen(const std::shared_ptr<NavigationStack>& stack) const {
        using enum Model::ScreenState;
        const auto state = model->screenState();
        const bool isFeed = flow.kind == CorvaneFlow::publicFeed;
        // The onboarding is a welcome itself, and whoever signs in from the feed is welcomed there.
        const bool hasWelcome = flow.kind == CorvaneFlow::onboarding || (isFeed && model->visit() > 0);
        if (state == welcome && !hasWelcome)
            return WelcomeView{.completion = [=, this] { model->screenState = loggedIn; }};
        if (state != loggedOut || isFeed) return FirstScreen{.flow = flow};
        return SDKInitializerView{.completion = [=] { stack->popToRoot(); }};
    }
};

}  // namespace

View CorvaneSDKRootView::body(Context& context) const {
    auto model = context.owned<Model>();
    auto dismiss = context.environment<DismissAction>();
    const auto naughty = model->santasNaughtyList();
    const bool isNice = naughty == HowNaughtyIsUser::nice;
    // Some forms close the flow when they go, but not the block.
    const DismissAction leave{[=] {
        if (model->santasNaughtyList() == HowNaughtyIsUser::nice) dismiss();
    }};

    View terms = TermsAndConditionsPopup{.isTermsAndConditionsUpdated = model->isTermsAndConditionsUpdated};
    // Whoever turns away from the new terms leaves, and is asked again next time.
    const Binding<bool> mustAgree{[=] { return model->isTermsAndConditionsUpdated(); },
                                  [=](bool) { dismiss(); }};
    // Nobody has to wait for a slow backend.
    View wayOut = vstack({
        CorvaneNavigationBarView{.leading = NavCloseButton{.action = dismiss}},
        spacer(),
    });
    // It stands in front, so that all that was open is still there afterwards.
    CorvaneFullScreenCover offline{
        .isPresented = {[=] { return model->networkStatus() == NetworkService::Status::disconnected; },
                        [](bool) {}},
        .backgroundStyle = CorvaneColor::background,
        .allowTapToDismiss = false,
        .content = [=] { return NavigationStackView{.root = NoInterwebsView{}}.environment(leave); }};
    View visit = Visit{.flow = flow, .model = model}
                     .transition(Transition::opacity())  // or the screens of both players would slide about
                     .id(model->visit())
                     .apply(OverlayPopup{
                         {.style = OverlayPopupStyle::legacy, .content = terms, .isPresented = mustAgree}})
                     .apply(loadingOverlayPopup, model->loadingOverlayText())
                     .overlay(model->loadingOverlayText() ? wayOut : View())
                     .apply(AlertOverlayPopup{model->alertOverlay})
                     .apply(offline);

    // Whoever is shut out has nothing open, and no form that could still appear in front.
    return (isNice ? visit : NaughtyUserView::withSupport(naughty))
        .apply(corvaneNavigationBarHideCloseButton, hideCloseButton)
        .environment(isNice ? leave : dismiss)
        .environment(ScrollIndicators{.shown = false})
        .apply(onScreenGround);
}

}  // namespace corvane
