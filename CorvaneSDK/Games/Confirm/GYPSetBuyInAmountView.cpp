/*
 * Draws the step in which the stake is set, either as an amount of cash or as a reward picked from
 * a carousel. The body puts a navigation bar above stake(), which chooses between cash(),
 * RewardChoice and the waiting screen by the model's payoutFormat and creating.isLoading(). Amount
 * and reward are written straight into the model through bindings, so nothing has to be handed
 * over when the player goes on. Both ways end in continueTapped(), and what has to come before the
 * matchup reaches the screen through firstStep.
 */
#include "CorvaneSDK/Games/Confirm/GYPSetBuyInAmountView.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneSlider.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Rewards/RewardSelectionView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPConfirmGameFlowViewModel>;

// The model turns a missing balance into 0, so this line has an amount to show even then.
View funds(const Model& model) {
    return (text("Your available funds: ") +
            text(NumberFormatter::withDollarSymbolAndCents(model->userBalance()))
                .foregroundColor(CorvaneColor::onBackground))
        .font(CorvaneFont::body(Weight::medium))
        .foregroundColor(CorvaneColor::onBackgroundVariant)
        .textAlignment(TextAlignment::center);
}

// As far as a finger finds every whole amount. What lies above is typed.
DecimalRange withinReach(const DecimalRange& limits) {
    // The slider gets about a hundred whole steps. Limits of 5 to 1000 give 5 to 104, limits of
    // 200 to 1000 give 200 to 299, and limits of 1 to 50 stay as they are, because the upper limit
    // is never exceeded. With a lower limit of 0 the end is 100, not 99.
    return {limits.lower, std::min(limits.upper, std::max<Decimal>(100, limits.lower + 99))};
}

View cash(const Model& model) {
    // Shared by the button and the keyboard's toolbar, so that both go on in the same way. The
    // capture copies the shared_ptr, which keeps the model alive for taps that come after this
    // function has returned.
    const auto next = [=] {
        model->continueTapped();
        keyboard().dismiss();
    };
    // Being short of funds doesn't disable the button or change its action. It changes the title
    // and uncovers the error line, while continueTapped() decides what the tap leads to.
    const bool isShort = model->showInsufficientFundsError();
    const std::string title = localized(isShort ? "Add Funds" : "Next");
    // The text field and the slider work on the same binding but not on the same range: the field
    // takes the full limits, the slider the part withinReach() leaves. With limits of 5 to 1000,
    // an amount of 500 can be typed but not reached by sliding.
    return vstack({.spacing = 0},
                  {
                      text("Set the Buy in")
                          .font(CorvaneFont::body(Weight::medium))
                          .foregroundColor(CorvaneColor::onBackgroundVariant)
                          .padding(Edge::top, 30),
                      DecimalTextFieldVariant{.amount = model->atStakeAmount(), .range = model->limits()}
                          .accessibilityIdentifier("buyIn")
                          .padding(Edge::horizontal, 50)
                          .padding(Edge::bottom, 30),
                      CorvaneSlider{.value = model->atStakeAmount(),
                                    .range = withinReach(model->limits()),
                                    .step = 1,
                                    .trackHeight = 6,
                                    .thumbSize = 48}
                          .padding(Edge::horizontal, 35)
                          .padding(Edge::bottom, 23),
                      funds(model).padding(Edge::horizontal, corvaneHorizontal).padding(Edge::bottom, 32),
                      CorvaneDivider{}.padding(Edge::bottom, 16),
                      text("You have insufficient funds")
                          .font(CorvaneFont::bodySmall)
                          .foregroundColor(CorvaneColor::error)
                          .apply(hidden, !isShort)
                          .padding(Edge::bottom, 16),
                      button(title, next)
                          .buttonStyle(CorvaneButtonStyle::primaryBold)
                          .apply(agreesTo, title + model->atStakeAmount()().toString())
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::bottom, 30),
                  })
        .apply(corvaneKeyboardToolbar,
               [=] { return button("NEXT", next).buttonStyle(CorvaneButtonStyle::secondarySmall); });
}

// Whoever wins gets the one in the middle.
struct RewardChoice : Component<RewardChoice> {
    Model model;

    View body(Context& context) const {
        // The page belongs to this view and not to the model. The carousel gets it as a binding
        // and the dots below read it, so they follow the swipes; the reward itself goes into the
        // model's selectedReward.
        auto page = context.state(0);
        const auto& all = model->allRewards();
        // Comparing an optional with a reward is false while the optional is empty, so no card
        // looks selected until selectedReward holds something.
        const auto card = [this](const CorvaneReward& reward) {
            return RewardCardMinimalist{.reward = reward,
                                        .isSelected = model->selectedReward() == reward,
                                        .cardHeight = isSmallDevice() ? 200.0 : 323.0,
                                        .cornerRadius = 16};
        };
        return vstack(
            {.spacing = 0},
            {
                text("Select a reward").font(CorvaneFont::H2(Weight::medium)).padding(Edge::top, 20),
                text("Redeem any one reward at the end of the game")
                    .font(CorvaneFont::bodySmall(Weight::medium))
                    .foregroundColor(CorvaneColor::onBackgroundVariant)
                    .textAlignment(TextAlignment::center)
                    .padding(Edge::horizontal, corvaneHorizontal)
                    .padding(Edge::top, 8)
                    .padding(Edge::bottom, 25),
                SnappyHStack<CorvaneReward>{.contentInset = 40,
                                            .spacing = 25,
                                            .selectedIndex = page,
                                            .selectedItem = Binding(model->selectedReward),
                                            .options = all,
                                            .content = card}
                    .padding(Edge::bottom, 15),
                CorvanePaginationIndicator{.numberOfPages = int(all.size()),
                                           .currentPage = page(),
                                           .activeColor = CorvaneColor::onBackground,
                                           .inactiveColor = CorvaneColor::onBackgroundVariant}
                    .padding(Edge::bottom, 30),
                CorvaneDivider{}.padding(Edge::bottom, 16),
                button("Select", [this] { model->continueTapped(); })
                    .buttonStyle(CorvaneButtonStyle::primaryBold)
                    .padding(Edge::horizontal, corvaneHorizontal)
                    .padding(Edge::bottom, 30),
            });
    }
};

// The way out is asked for each time this is drawn. An empty action means that there is nothing to
// cancel with, and then the button is left out instead of being shown without effect.
View creating() {
    const Action leave = moneysWayOut();
    return vstack({.spacing = 25},
                  {
                      LoadingPlus{.text = "Creating Matchup..."},
                      !leave ? View()
                             : button("CANCEL", leave)
                                   .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
                  })
        .padding(80);
}

// The reward that was chosen stays where it is, for another try.
View stake(const Model& model) {
    const bool isLoading = model->creating.isLoading();
    // RewardChoice is hidden and covered, not replaced, because its page lives in the view's own
    // state and would be lost with it. The cash screen can be swapped out for the waiting screen,
    // as its amount lives in the model.
    if (model->payoutFormat() == GYPPayoutFormat::rewards)
        return RewardChoice{.model = model}.apply(hidden, isLoading).overlay(isLoading ? creating() : View());
    return isLoading ? creating() : cash(model);
}

}  // namespace

View GYPSetBuyInAmountView::body(Context&) const {
    const auto& model = viewModel;
    // Using the local name model makes the closure copy the shared_ptr; naming viewModel here
    // would capture this instead. The back button is missing while the matchup is being created,
    // so the player can't step back in the middle of it.
    const auto back = [=] { withAnimation(Animation::easeOut(0.3), [=] { model->backTapped(); }); };
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{
                          .leading = model->creating.isLoading() ? View() : NavBackButton{.action = back},
                          .title = NavText{.text = "CREATE MATCHUP"}},
                      stake(model),
                  })
        .apply(ComesFirst{model->firstStep})
        .apply(trackScreenView, "GYP_CreateMatchup2");
}

}  // namespace corvane
