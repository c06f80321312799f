/*
 * Lays out amounts as round buttons and takes the roomiest arrangement that fits the width. The
 * buttons share one selection and one function, which reports an amount and then selects it. A
 * selection that is none of the options leaves the row without a ring.
 */
#include "CorvaneSDK/Core/Components/Controls/MoneyHorizontalSelector.hpp"

#include "CorvaneSDK/Core/Components/Controls/CircularButton.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View MoneyHorizontalSelector::body(Context&) const {
    const auto choose = [this](const Decimal& amount) {
        // While completion runs, selected still gives the previous amount, so the two can be
        // compared there.
        if (completion) completion(amount);
        selected = amount;
    };
    const auto option = [this, choose](const Decimal& amount) {
        // The ring lies on top of the button and must let taps through to it.
        const View ring = selected() == amount
                              ? circle().strokeBorder(CorvaneColor::corvanePrimary, 2).frame(66, 66)
                              : View();
        return CircularButton{.amount = amount, .selected = selected, .action = choose}.overlay(
            ring.allowsHitTesting(false));
    };
    // The text identifies an option within the row, so the amounts have to differ from each other.
    const auto key = [](const Decimal& amount) { return amount.toString(); };
    // Tried with gaps of 32, then of 10; the scrolling row comes last, as it can hold what is too
    // wide for both.
    const auto row = [&](double spacing) {
        return hstack({.spacing = spacing}, {forEach(amountOptions, key, option)});
    };
    // The makers may suggest any number of them.
    return firstThatFits({row(32), row(10),
                          scrollView({.axis = Axis::horizontal, .indicators = false},
                                     row(10).padding(Edge::horizontal, 16).padding(Edge::vertical, 4))},
                         Axis::horizontal);
}

static const Preview amounts("Amount selector", [] {
    // In the second sample 7 is not on offer, so no ring appears.
    return previewScreen({
        MoneyHorizontalSelector{.amountOptions = {20, 40, 60}, .selected = Binding<Decimal>::constant(40)},
        MoneyHorizontalSelector{.amountOptions = {5, 250, 1000}, .selected = Binding<Decimal>::constant(7)},
        MoneyHorizontalSelector{.amountOptions = {10, 12.5_decimal, 20, 40, 60},
                                .selected = Binding<Decimal>::constant(12.5_decimal)},
        MoneyHorizontalSelector{.amountOptions = {10, 20, 40, 60, 100, 250, 500},
                                .selected = Binding<Decimal>::constant(100)},
    });
});

}  // namespace corvane
