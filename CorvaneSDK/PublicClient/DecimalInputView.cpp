/*
 * Lays out a minus button, a text field and a plus button that all work on the same amount
 * binding. The buttons go through adjust, which reads the amount, adds a signed step and writes
 * the result back, while the field gets the binding, the limits and the format directly. Nothing
 * is stored here besides what the caller passes in.
 */
#include "CorvaneSDK/PublicClient/DecimalInputView.hpp"

#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

// A Format added to DecimalInputView needs its own case here.
static const DecimalTextFieldFormat& formatOf(DecimalInputView::Format format) {
    using enum DecimalInputView::Format;
    switch (format) {
        case decimal:
            return DecimalTextFieldFormat::decimal;
        case money:
            return DecimalTextFieldFormat::money;
        case moneyNoCents:
            return DecimalTextFieldFormat::moneyNoCents;
        case moneyWithCentsIfNeeded:
            return DecimalTextFieldFormat::moneyWithCentsIfNeeded;
        case spread:
            return DecimalTextFieldFormat::spread;
    }
}

View DecimalInputView::body(Context&) const {
    // Without a range the buttons add without bounds, and the field is given none either.
    const auto limits = range ? std::optional(DecimalRange{range->first, range->second}) : std::nullopt;
    const auto adjust = [=, this](const Decimal& by) {
        // The amount is read at each call, so repeated steps add up: from 20 by 5 to 25, then 30.
        const Decimal next = amount() + by;
        amount = limits ? limits->whileTyping().clamp(next) : next;
    };
    // Holding doubles the step: with an increment of 5 a tap changes the amount by 5, each call
    // while held by 10.
    const auto adjustmentButton = [=](const std::string& sign, const Decimal& step) {
        return button(text(sign)
                          .font(CorvaneFont::h1)
                          .foregroundColor(CorvaneColor::onCorvaneSecondary)
                          .frame(61, 61)
                          .background(CorvaneColor::corvaneSecondary)
                          .clipShape(roundedRectangle(8)),
                      [=] { adjust(step); })
            .whileHeld([=] { adjust(step * 2); });
    };
    // Minus gets the negated increment, 0 - 5 = -5, so adjust needs nothing but addition.
    return hstack({.spacing = 10}, {
                                       adjustmentButton("-", Decimal(0) - adjustByIncrement),
                                       DecimalTextField{.amount = amount,
                                                        .range = limits,
                                                        .format = formatOf(format),
                                                        .style = DecimalTextFieldStyle::bigly}
                                           .foregroundColor(CorvaneColor::onBackground)
                                           .frame(130, 60),
                                       adjustmentButton("+", adjustByIncrement),
                                   });
}

static const Preview amountInput("Amount input", [] {
    const auto input = [](const Decimal& amount) {
        return DecimalInputView{.amount = Binding<Decimal>::constant(amount),
                                .adjustByIncrement = 5,
                                .format = DecimalInputView::Format::money};
    };
    return previewScreen({input(20), input(1234.5_decimal)});
});

}  // namespace corvane
