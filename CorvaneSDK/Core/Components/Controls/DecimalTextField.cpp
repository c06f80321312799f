/*
 * Shows a formatted amount and lays an invisible text field over it that does the typing. What is
 * typed is cleaned, checked against a pattern and held within the range before it reaches the
 * amount, from which the visible text is drawn. Both public fields share HiddenField and the
 * pencil, and hand them one focus state, so that a tap on the pencil opens the keyboard. The range
 * is applied loosely during typing and in full when the field is left.
 */
#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"

#include <regex>

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

using Format = DecimalTextFieldFormat;
const Format Format::decimal{
    [](const Decimal& amount) { return formattedWithoutTrailingZeros(amount, 2, Grouping::none); }};
const Format Format::money{NumberFormatter::withDollarSymbolAndCents};
// With an empty fraction the pattern still takes a bare point but no digit after it: "25." passes
// as 25, "25.5" is refused.
const Format Format::moneyNoCents{formattedMoney, KeyboardType::numberPad,
                                  ""};  // what is suggested may have some
const Format Format::moneyWithCentsIfNeeded{NumberFormatter::withDollarSymbolAndCentsIfNeeded};
// After the point only a 5 may follow: "2." and "2.5" pass, "2.3" doesn't.
const Format Format::spread{spreadText, KeyboardType::decimalPad, "5?"};

// Minimum width, minimum height and font; editable keeps its default, so these three have a
// border.
const DecimalTextFieldStyle DecimalTextFieldStyle::bigly{130, 60, CorvaneFont::h10};
const DecimalTextFieldStyle DecimalTextFieldStyle::medium{84, 50, CorvaneFont::h11};
const DecimalTextFieldStyle DecimalTextFieldStyle::small{70, 60, CorvaneFont::h12};

// An amount is never cut: it shrinks until all its digits can be seen.
static constexpr double smallest = 0.1;

// "", "-" and "." are numbers that have only begun.
static Decimal amountOf(const std::string& typed) {
    // Only one point at the end is dropped, so "12." counts as 12. Whatever the parser refuses
    // counts as 0.
    std::string text = typed.ends_with('.') ? typed.substr(0, typed.size() - 1) : typed;
    return Decimal::parse(text).value_or(0);
}

// What is pasted may bring its currency, spaces, and commas between the thousands: " $1,000 ".
static std::string plainNumber(std::string text) {
    std::erase_if(text, [](char letter) { return letter == '$' || letter == ' '; });
    // Here the comma marks the decimals and has to stay for the caller, which turns it into a
    // point.
    if (decimalSeparator() == ",") return text;
    // A comma goes only if exactly three digits follow it. "1,000,000" loses both, while "1,00"
    // keeps its comma and is refused by the pattern later.
    static const std::regex comma(",(?=[0-9]{3}(?![0-9]))");
    return std::regex_replace(text, comma, "");
}

namespace {

// The field over the formatted amount. It can't be seen, only typed into.
struct HiddenField : Component<HiddenField> {
    Binding<Decimal> amount;
    std::optional<DecimalRange> range;
    Format format;
    // Belongs to the view around this one, whose pencil sets it.
    State<bool> focused;

    View body(Context& context) const;
};

}  // namespace

View HiddenField::body(Context& context) const {
    // The text is kept beside the amount because a number can't hold an unfinished "12." or a lone
    // sign.
    auto typed = context.state("");
    auto untouched =
        context.state(std::optional<Decimal>());  // the amount of before, until something is typed

    // Where nothing lies below zero, a sign would swallow the digits that follow it.
    const bool takesSign =
        format.keyboardType != KeyboardType::numberPad && (!range || range->lower < Decimal(0));
    // With a sign and the default fraction this gives ^-?[0-9]{0,9}([.][0-9]{0,2})?$. An empty
    // text matches too, so the field can be cleared.
    const std::string valid =
        (takesSign ? "^-?" : "^") + std::string("[0-9]{0,9}([.]") + format.fraction + ")?$";

    // The typed text is shown as long as it means the current amount, as "12." does for 12. If the
    // amount is set to 20 from elsewhere, the two differ and the amount's own digits appear.
    Binding<std::string> text(
        [=, this] { return amountOf(typed()) == amount() ? typed() : amount().toString(); },
        [=, this](std::string text) {
            text = plainNumber(text);
            std::string separator = decimalSeparator();
            // The pattern knows only the point. Just the first separator is replaced; a second one
            // stays and makes the pattern refuse the text.
            if (auto found = text.find(separator); found != text.npos)
                text.replace(found, separator.size(), ".");
            // A refused text changes no state, so the getter goes on giving the previous one.
            if (!matches(text, valid)) return;
            Decimal value = amountOf(text);
            // With a range of 10 to 50, a 5 stays for now, but 75 becomes 50 at once, and typed
            // then follows the clamped value.
            if (range) value = range->whileTyping().clamp(value);
            typed = value == amountOf(text) ? text : value.toString();
            // From here on, leaving the field keeps what was typed, even a 0 if the range permits
            // it, instead of bringing back the earlier amount.
            untouched = std::nullopt;
            amount = value;
        });
    auto editingChanged = [=, this](bool editing) {
        if (editing) {
            // The amount is remembered before it is emptied, and whoever shares the binding sees 0
            // until something is typed. Leaving without typing restores it, unless a new amount
            // has been set meanwhile.
            untouched = amount();
            amount = 0;
        } else if (untouched() && amount() == 0) {
            amount = *untouched();
        } else if (range) {
            // Only now does a lower end above zero count: with 10 to 50, a 5 becomes 10.
            amount = range->clamp(amount());
        }
        // This comes last because it reads the amount that the branches above have settled.
        typed = editing ? "" : amount().toString();
    };
    return textField({.onEditingChanged = editingChanged}, text)
        .focused(focused)
        .keyboardType(format.keyboardType)
        .foregroundColor(Color::clear)
        .tint(Color::clear)
        .onChange(amount(), [=, this](const Decimal& changed) {
            // Catches amounts that were set from outside. The text binding writes values that fit
            // already, and writing only on a difference keeps this from setting itself off again.
            if (range && range->whileTyping().clamp(changed) != changed)
                amount = range->whileTyping().clamp(changed);
        });
}

// Gone while the field has the focus. The tap only sets the shared state; HiddenField, bound to
// it, takes the keyboard.
static View pencil(double size, double right, const State<bool>& focused) {
    if (focused()) return View();
    return image("pencil-icon")
        .resizable()
        .scaledToFit()
        .frame(size, size)
        .onTap([=] { focused = true; })
        .offset(right, 10);
}

View DecimalTextField::body(Context& context) const {
    auto focused = context.state(false);
    // The hidden field is laid on after the padding and the frame, so the whole box can be tapped,
    // not just the digits.
    View field =
        text(format.formatter(amount()))
            .font(style.font)
            .lineLimit(1)
            .minimumScale(smallest)
            .overlay(style.editable ? pencil(16, 15, focused) : View(), Alignment::topTrailing)
            .padding(Edge::horizontal, 8)
            .frame({.minWidth = style.minWidth, .minHeight = style.minHeight})
            .overlay(HiddenField{.amount = amount, .range = range, .format = format, .focused = focused});
    View border = style.editable ? View() : roundedRectangle(5).stroke(CorvaneColor::corvaneTertiary, 1);
    return field.overlay(border).focusArea().apply(paleWhenDisabled);
}

// HiddenField takes only the keyboard and the fraction from its format, so the visible text is
// formatted here.
View DecimalTextFieldVariant::body(Context& context) const {
    auto focused = context.state(false);
    return text(formattedMoney(amount()))  // what a host suggests may have cents
        .font({.size = 80, .weight = Weight::semibold})
        .underline()
        .lineLimit(1)
        .minimumScale(smallest)
        .overlay(pencil(24, 24, focused), Alignment::topTrailing)
        .overlay(
            HiddenField{.amount = amount, .range = range, .format = Format::moneyNoCents, .focused = focused})
        .focusArea()
        .apply(paleWhenDisabled);
}

namespace {
// Keeps the amount in a state of its own, so that the field has something to write to.
struct AmountPreview : Component<AmountPreview> {
    Decimal initial;
    DecimalTextFieldFormat format;
    DecimalTextFieldStyle style;

    View body(Context& context) const {
        return DecimalTextField{.amount = context.state(initial), .format = format, .style = style};
    }
};
}  // namespace

static const Preview amounts("Amount fields", [] {
    using Format = DecimalTextFieldFormat;
    using Style = DecimalTextFieldStyle;
    // The samples include a negative spread, an amount with the full nine digits, a box far
    // smaller than its text, and a disabled field.
    return previewScreen({
        AmountPreview{.initial = 12.5_decimal, .format = Format::money, .style = Style::bigly},
        AmountPreview{.initial = 25, .format = Format::moneyNoCents, .style = Style::medium},
        AmountPreview{.initial = -(2.5_decimal), .format = Format::spread, .style = Style::small},
        AmountPreview{.initial = 123456789, .format = Format::money, .style = Style::bigly},
        AmountPreview{.initial = 20, .format = Format::money, .style = {100, 40, CorvaneFont::h9, true}},
        AmountPreview{.initial = 12345.5_decimal,
                      .format = Format::money,
                      .style = {10, 10, CorvaneFont::displayLarge}},
        DecimalTextFieldVariant{.amount = Binding<Decimal>::constant(25)},
        AmountPreview{.initial = 12.5_decimal, .format = Format::money, .style = Style::bigly}.disabled(),
    });
});

}  // namespace corvane
