/*
 * Shows the stake as a capsule that can be tapped. A tap records an analytics event and then
 * raises the flag in showAtStakeSheet; the button itself neither presents a sheet nor changes the
 * amount. Its owner has to attach a sheet to the same flag and hand both the same amount, as the
 * preview at the end does.
 */
#include "CorvaneSDK/Core/Components/Controls/AtStakeButton.hpp"

#include "CorvaneSDK/Core/Components/Controls/CACAtStakeSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

View AtStakeButton::body(Context&) const {
    const View label = hstack({
                                  text(formattedMoney(atStake())).font(CorvaneFont::h10),
                                  vstack({.spacing = 2}, {text("MY"), text("FUNDS")}).font(CorvaneFont::h8),
                                  image("icon_pencil").resizable().scaledToFit().frame(10, 10),
                              })
                           .padding(Edge::horizontal, 22)
                           .padding(Edge::vertical, 9)
                           .foregroundColor(CorvaneColor::onCorvaneSecondary)
                           .background(capsule().fill(CorvaneColor::corvaneSecondary));
    return button(label, [this] {
        container().resolve<AnalyticsService>()->trackEvent("CACCustomStakePressed");
        // This writes the owner's flag. The button doesn't lower it again; that is left to
        // whatever is presented.
        showAtStakeSheet = true;
    });
}

namespace {

// Plays the owner's part: it holds the amount and the flag that button and sheet share.
struct AtStakePreview : Component<AtStakePreview> {
    Decimal amount;
    bool opened = false;

    View body(Context& context) const {
        const auto atStake = context.state(amount);
        const auto isEditing = context.state(opened);
        // Copies of the two state handles go into the closure, not their values, so an amount
        // changed in the sheet shows up on the button.
        const auto sheet = [=] {
            return CACAtStakeSheet{.atStake = atStake,
                                   .isPresented = isEditing,
                                   .range = {1, 500},
                                   .myFunds = 100,
                                   .addFunds = [] {}};
        };
        return AtStakeButton{.atStake = atStake, .showAtStakeSheet = isEditing}.apply(
            CorvanePartialSheet{.isPresented = isEditing, .contentView = sheet});
    }
};

// One amount has cents and the other four digits, to compare how formattedMoney sets them and how
// the capsule grows.
const Preview buttons("At stake", [] {
    return previewScreen({AtStakePreview{.amount = 12.99_decimal}, AtStakePreview{.amount = 1234}});
});
const Preview editing("At stake, edited",
                      [] { return previewScreen({AtStakePreview{.amount = 10, .opened = true}}); });

}  // namespace

}  // namespace corvane
