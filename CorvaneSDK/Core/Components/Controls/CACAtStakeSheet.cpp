/*
 * Edits a stake, typed in or picked from the suggested amounts. Both controls get the caller's
 * atStake binding, so there is no draft to confirm: DONE only closes the sheet, and closing it in
 * another way doesn't bring back the earlier amount. The suggestions come from the configuration
 * service, and taps on the field or on a suggestion are reported to analytics.
 */
#include "CorvaneSDK/Core/Components/Controls/CACAtStakeSheet.hpp"

#include "CorvaneSDK/Core/Components/Controls/MoneyHorizontalSelector.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

View CACAtStakeSheet::body(Context& context) const {
    const auto dismiss = context.environment<DismissAction>();
    const auto track = [](const std::string& event, std::optional<JSON> properties = {}) {
        container().resolve<AnalyticsService>()->trackEvent(event, std::move(properties));
    };
    // Shared by the two buttons at the bottom. The close button in the navigation bar takes the
    // dismiss action of the environment instead.
    const auto leave = [this] {
        keyboard().dismiss();
        isPresented = false;
    };
    static const DecimalTextFieldStyle editable{
        .minWidth = 10, .minHeight = 10, .font = CorvaneFont::h11, .editable = true};
    // The completion only reports the amount picked. The amount itself travels through the
    // selected binding.
    View suggestions = MoneyHorizontalSelector{
        .amountOptions = container().resolve<ConfigurationService>()->suggestedContestAmounts(),
        .selected = atStake,
        .completion = [=](const Decimal& amount) {
            track("CACSuggestedStakePressed", JSON::object({{"amount", amount}}));
        }};
    // The tap on the field is recognised simultaneously, so that tracking it doesn't keep the
    // field from getting it. Unknown funds leave an empty text that still takes up its padding,
    // whereas funds of zero are a value and are shown.
    View content = vstack(
        {.spacing = 0},
        {
            DecimalTextField{.amount = atStake,
                             .range = range,
                             .format = DecimalTextFieldFormat::moneyNoCents,
                             .style = editable}
                .padding(Edge::vertical, 30)
                .onTap(Precedence::simultaneous, [=] { track("CACEditStakePressed"); }),
            suggestions.padding(Edge::vertical, 40),
            text(myFunds
                     ? localized("Available Funds: ") + NumberFormatter::withDollarSymbolAndCents(*myFunds)
                     : "")
                .font(CorvaneFont::h2)
                .padding(Edge::vertical, 25),
            button("DONE", leave).buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
            button("ADD FUNDS",
                   [=, this] {
                       // The sheet's flag is lowered before the caller's action runs, so that
                       // action may present something of its own.
                       leave();
                       addFunds();
                   })
                .buttonStyle(CorvaneButtonStyle::primarySmallExtended)
                .padding(Edge::vertical, corvaneHorizontal),
        });
    return CorvaneNavigationView{.leading = NavCloseButton{.action = dismiss},
                                 .title = NavText{.text = "EDIT STAKE"},
                                 .content = scrollView(content.padding(Edge::horizontal, corvaneHorizontal))}
        .foregroundColor(CorvaneColor::onBackground);
}

static const Preview stake("Edit stake", [] {
    return CACAtStakeSheet{.atStake = Binding<Decimal>::constant(10),
                           .isPresented = Binding<bool>::constant(true),
                           .range = {1, 500},
                           .myFunds = 12.5_decimal,
                           .addFunds = [] {}}
        .background(View(CorvaneColor::background).ignoresSafeArea());
});

}  // namespace corvane
