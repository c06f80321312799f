#include "CorvaneSDK/Core/Components/Controls/MoneyHorizontalSelector.hpp"

#include "CorvaneSDK/Core/Components/Controls/CircularButton.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View MoneyHorizontalSelector::body(Context&) const {
    const auto choose = [this](const Decimal& amount) {
        if (completion) completion(amount);
        selected = amount;
    };
    const auto option = [this, choose](const Decimal& amount) {
        const View ring = selected() == amount
                              ? circle().strokeBorder(CorvaneColor::corvanePrimary, 2).frame(66, 66)
                              : View();
        return CircularButton{.amount = amount, .selected = selected, .action = choose}.overlay(
            ring.allowsHitTesting(false));
    };
    return hstack({.spacing = 32},
                  {forEach(amountOptions, [](const Decimal& amount) { return amount.toString(); }, option)});
}

static const Preview amounts("Amount selector", [] {
    return previewScreen({
        MoneyHorizontalSelector{.amountOptions = {20, 40, 60}, .selected = Binding<Decimal>::constant(40)},
        MoneyHorizontalSelector{.amountOptions = {5, 250, 1000}, .selected = Binding<Decimal>::constant(7)},
    });
});

}  // namespace corvane
