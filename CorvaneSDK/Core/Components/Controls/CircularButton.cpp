/*
 * Draws a round button for one amount of money and hands that amount to the action when tapped.
 * The button only compares its amount with the selection and never writes it, so the action has to
 * change the selection for the highlight to move.
 */
#include "CorvaneSDK/Core/Components/Controls/CircularButton.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

View CircularButton::body(Context&) const {
    // Ground and text fade together: with 25 selected, the button for 25 has strength 1 and the
    // one for 100 has 0.6.
    double strength = selected() == amount ? 1 : 0.6;
    return button(zstack({
                             circle().fill(CorvaneColor::surface.opacity(strength)),
                             text(formattedMoney(amount))
                                 .font(CorvaneFont::H5(Weight::medium))
                                 .foregroundColor(CorvaneColor::onSurface.opacity(strength))
                                 .lineLimit(1)
                                 .minimumScale(0.5)
                                 .padding(6),
                         })
                      .frame(60, 60),
                  [this] { action(amount); });
}

static const Preview amounts("Amounts to choose", [] {
    auto amount = [](int dollars) {
        return CircularButton{
            .amount = dollars, .selected = Binding<Decimal>::constant(25), .action = nullptr};
    };
    return previewScreen({hstack({amount(10), amount(25), amount(100), amount(2500)})});
});

}  // namespace corvane
