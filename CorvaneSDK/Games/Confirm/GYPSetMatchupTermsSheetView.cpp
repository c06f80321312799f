/*
 * Draws the first step of creating a matchup: what is at stake, how the game is played, how it is
 * won and what it pays. Until allRewards has loaded there is only a loading sign, since
 * chosenTerms() needs to know whether there are rewards to offer. The segmented controls write
 * into the model directly, and the texts are taken from the model's terms() each time the screen
 * is drawn. A popup laid over the whole screen by explanation() is tied to modalCategory, and the
 * Next button hands over to termsAccepted().
 */
#include "CorvaneSDK/Games/Confirm/GYPSetMatchupTermsSheetView.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneSegmentedControl.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Games/Accept/PayoutFormula.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

using Model = GYPConfirmGameFlowViewModel;
using Category = Model::Category;

// The line is inset by 16 on both sides. The last one in chosenTerms() adds a padding of -16,
// which cancels this and lets it run the full width.
View line() {
    return CorvaneDivider{.color = CorvaneColor::onSurfaceBorder.opacity(0.15)}.padding(Edge::horizontal, 16);
}

View row(const char* label, const View& value) {
    return hstack({
                      text(label).font(CorvaneFont::body(Weight::medium)),
                      spacer(),
                      value,
                  })
        .padding(16);
}

// An empty explain leaves out the info button, and the value stands alone at the end of the row.
View term(const char* label, const std::string& value, const Action& explain) {
    View words = text(value)
                     .font(CorvaneFont::body)
                     .textAlignment(TextAlignment::trailing)
                     .foregroundColor(CorvaneColor::onBackgroundVariant);
    // The symbol is 14 wide, which is small for a finger. The padding of 8 on each side makes it
    // 30, and contentShape() lets the padding take taps too, so it has to come after the padding.
    View icon = symbol("info.circle")
                    .resizable()
                    .frame(14, 14)
                    .foregroundColor(CorvaneColor::onBackgroundVariant)
                    .padding(8)
                    .contentShape();
    // The button shows only a symbol, so a screen reader needs words for it: for the label "How to
    // win" these are its translation followed by ", explained".
    View info = explain ? button(icon, explain).accessibilityLabel(localized(label) + ", explained") : View();
    return row(label, hstack({.spacing = 4}, {info, words}));
}

// Takes the screen first so that it can be used with apply(), and returns it with the popup
// attached.
View explanation(const View& screen, const std::shared_ptr<Model>& model) {
    const GYPGameTerms terms = model->terms();
    // The popup is described even while nothing is being explained, so it needs some category to
    // take its words from; game stands in until modalCategory has a value.
    const auto category = model->modalCategory().value_or(Category::game);
    // The payout is the one category that gets a formula below its text, and its title in
    // capitals.
    const bool isPayout = category == Category::payout;
    return screen.apply(OverlayPopup{
        {.title = isPayout ? uppercased(terms.title(category)) : terms.title(category),
         .message = terms.text(category),
         .content = isPayout ? payoutFormula(terms.subtype, CorvaneColor::onBackgroundInverse) : View(),
         .primaryActionTitle = "Got It",
         .primaryAction = [] {},
         .isPresented = isPresent(model->modalCategory)}});
}

View chosenTerms(const std::shared_ptr<Model>& model) {
    const GYPGameTerms terms = model->terms();
    const bool isForRewards = model->payoutFormat() == GYPPayoutFormat::rewards;
    // Makes the action for one info button. The category is copied into it, so each button reports
    // its own.
    const auto explain = [=](Category category) {
        return Action([=] { model->trackMoreInfoPressed(category); });
    };
    const auto next = [=] { withAnimation(Animation::easeOut(0.3), [=] { model->termsAccepted(); }); };

    View payouts = CorvaneSystemSegmentedControl{
        .segments = {std::vector{GYPPayoutFormat::rewards, GYPPayoutFormat::cash},
                     Binding(model->payoutFormat)}};
    View styles = CorvaneSystemSegmentedControl{
        .segments = {std::vector{PlayStyle::groupVsGroup, PlayStyle::freeForAll}, Binding(model->playStyle)}};

    // Without rewards the "At Stake" row goes together with its line, so that no double line
    // remains. For a reward the payout row gets an empty action, which makes term() drop its info
    // button.
    return vstack({.spacing = 0},
                  {
                      text(terms.title(Category::game))
                          .font(CorvaneFont::H2(Weight::medium))
                          .textAlignment(TextAlignment::center)
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::top, 35),
                      text(terms.title(Category::format))
                          .font(CorvaneFont::H4(Weight::medium))
                          .foregroundColor(CorvaneColor::onBackgroundVariant)
                          .padding(Edge::top, 4)
                          .padding(Edge::bottom, 39),
                      model->canChooseReward() ? group({row("At Stake", payouts), line()}) : View(),
                      row("Game format", styles),
                      line(),
                      term("How to win", terms.winConditionTitle(), explain(Category::objective)),
                      line(),
                      term("Payout structure", model->payoutTitle(),
                           isForRewards ? Action() : explain(Category::payout)),
                      line().padding(Edge::horizontal, -16),
                      button("Next", next)
                          .buttonStyle(CorvaneButtonStyle::primaryBold)
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::top, 16)
                          .padding(Edge::bottom, 30),
                  });
}

}  // namespace

// explanation() is applied to the whole stack, so the popup belongs to the navigation bar as well
// as to the terms, and also while the rewards are loading.
View GYPSetMatchupTermsSheetView::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{.leading = NavCloseButton{.action = dismiss},
                                               .title = NavText{.text = "CREATE MATCHUP"}},
                      viewModel->allRewards.isLoading() ? LoadingPlus{.text = "Loading..."}.padding(80)
                                                        : chosenTerms(viewModel),
                  })
        .apply(explanation, viewModel)
        .onAppear([] { container().resolve<AnalyticsService>()->trackEvent("GYP_CreateMatchup1"); });
}

}  // namespace corvane
