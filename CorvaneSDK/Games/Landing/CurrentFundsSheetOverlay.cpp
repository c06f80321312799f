#include "CorvaneSDK/Games/Landing/CurrentFundsSheetOverlay.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View CurrentFundsSheetOverlay::body(Context&) const {
    View balance =
        vstack({.spacing = 4},
               {
                   text("Available Funds")
                       .font(CorvaneFont::body)
                       .foregroundColor(CorvaneColor::onSurfaceVariant),
                   text(currentFunds).font(CorvaneFont::H1(Weight::bold)).lineLimit(1).minimumScale(0.5),
               })
            .padding(Edge::vertical, 20);
    return vstack(
               {.spacing = 16},
               {
                   text("FUNDS").font(CorvaneFont::pageTitle).padding(Edge::top, 8),
                   balance,
                   button("Add Funds", addAction).buttonStyle(CorvaneButtonStyle::primaryBold),
                   button("Withdraw Funds", withdrawalAction).buttonStyle(CorvaneButtonStyle::secondaryBold),
               })
        .padding(corvaneHorizontal)
        .foregroundColor(CorvaneColor::onBackground);
}

static const Preview funds("Current funds", [] {
    return previewScreen({
        CurrentFundsSheetOverlay{.currentFunds = "$100", .addAction = {}, .withdrawalAction = {}},
        CurrentFundsSheetOverlay{.currentFunds = "$1,234,567,890", .addAction = {}, .withdrawalAction = {}},
    });
});

}  // namespace corvane
