/*
 * Shows the player's balance with a button to add funds and one to withdraw them. The amount
 * arrives as finished text and both actions come from the caller, so the sheet neither formats nor
 * moves money itself.
 */
#include "CorvaneSDK/Games/Landing/CurrentFundsSheetOverlay.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

// The environment's dismiss action is given to the close button alone. The other two call just
// what they were handed, so an action that should also close the sheet has to do that itself.
View CurrentFundsSheetOverlay::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    // The amount stays on one line and may shrink to half its size before it is cut off.
    View balance =
        vstack({.spacing = 4},
               {
                   text("Available Funds")
                       .font(CorvaneFont::body)
                       .foregroundColor(CorvaneColor::onSurfaceVariant),
                   text(currentFunds).font(CorvaneFont::H1(Weight::bold)).lineLimit(1).minimumScale(0.5),
               })
            .padding(Edge::vertical, 20);
    View answers =
        vstack({.spacing = 16},
               {
                   button("Add Funds", addAction).buttonStyle(CorvaneButtonStyle::primaryBold),
                   button("Withdraw Funds", withdrawalAction).buttonStyle(CorvaneButtonStyle::secondaryBold),
               })
            .padding(Edge::horizontal, 32)
            .padding(Edge::vertical, 16);
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{.leading = NavCloseButton{.action = dismiss},
                                               .title = NavText{.text = "FUNDS"}},
                      balance,
                      answers,
                  })
        .foregroundColor(CorvaneColor::onBackground);
}

// The second sheet has an amount long enough to show how the text shrinks.
static const Preview funds("Current funds", [] {
    return previewScreen({
        CurrentFundsSheetOverlay{.currentFunds = "$100", .addAction = {}, .withdrawalAction = {}},
        CurrentFundsSheetOverlay{.currentFunds = "$1,234,567,890", .addAction = {}, .withdrawalAction = {}},
    });
});

}  // namespace corvane
