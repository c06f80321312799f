/*
 * Wraps a field in a rounded box with an optional caption above and at most one mark at the
 * trailing end. operator() reserves room for the mark, takes the mark itself from accessory and
 * then decides what a tap does: a drop-down runs its action, while other fields become a focus
 * area.
 */
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

// The first case that holds wins: a drop-down shows its arrow even with an error, and a code scan
// button also takes the place of the error mark. The red box still shows the error then.
static View accessory(const CorvaneTextFieldStyle& style) {
    if (style.showDropDown)
        return image("drop_down_arrow").resizable().frame(12, 8).padding(Edge::trailing, 20);
    if (style.codeScan)
        return symbol("qrcode.viewfinder")
            .resizable()
            .frame(24, 24)
            .contentShape()
            .onTap(style.codeScan)
            .padding(Edge::trailing, 20);
    if (style.showError)
        return symbol("exclamationmark.circle")
            .resizable()
            .frame(24, 24)
            .foregroundColor(CorvaneColor::error)
            .padding(Edge::trailing, 10);
    return View();
}

View CorvaneTextFieldStyle::operator()(const View& field) const {
    auto box = roundedRectangle(14);
    // Must test the same cases in the same order as accessory. The arrow takes 12 + 20 = 32 of its
    // 40, the scan button 24 + 20 = 44 of 52 and the error mark 24 + 10 = 34 of 36, so long text
    // ends before them.
    double roomForAccessory = showDropDown ? 40 : codeScan ? 52 : showError ? 36 : 20;
    // A drop-down disables the field inside, so it can't be typed in, while the tap is added
    // further out and still works.
    View framed =
        zstack(Alignment::trailing,
               {
                   field.tint(CorvaneColor::corvanePrimary)
                       .padding(Edge::vertical, 13)
                       .padding(Edge::leading, 20)
                       .padding(Edge::trailing, roomForAccessory)
                       .background(box.fill(showError ? CorvaneColor::error.opacity(0.25) : Color::clear))
                       .font(CorvaneFont::body(Weight::medium)),
                   accessory(*this),
               })
            .frame({.height = 45})
            .disabled(showDropDown)
            .overlay(box.stroke(showError ? CorvaneColor::error : CorvaneColor::onBackgroundVariant, 1)
                         .allowsHitTesting(false));

    // Only a missing label leaves the caption out; an empty string would still build a text with
    // its padding.
    View caption = !label ? View()
                          : text(localized(*label))
                                .foregroundColor(CorvaneColor::onSurfaceVariant)
                                .font(CorvaneFont::caption)
                                .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                                .padding(Edge::bottom, 5)
                                .padding(Edge::leading, 20);
    // The caption belongs to the field, also for the finger.
    const View whole = vstack({.spacing = 0}, {caption, framed}).contentShape();
    // The closure holds its own copy of the action, since it runs when this style may be gone. A
    // keyboard left open by another field is dismissed before the action runs.
    const auto open = [action = action] {
        keyboard().dismiss();
        action();
    };
    return (showDropDown ? whole.onTap(open) : whole.focusArea()).apply(paleWhenDisabled);
}

static const Preview textFields("Text fields", [] {
    auto field = [](const char* content, CorvaneTextFieldStyle style) {
        return textField("Placeholder", Binding<std::string>::constant(content)).apply(style);
    };
    return previewScreen({
        field("", {.label = "First name"}),
        field("Ann", {}),
        field("A name that is far too long for the width of any field",
              {.label = "Last name", .showError = true}),
        field("California", {.label = "State", .showDropDown = true}),
        field("", {.label = "Serial number", .codeScan = [] {}}),
        field("1234 5678 9012 3456 7890 1234 5678", {.codeScan = [] {}}),
        field("Ann", {.label = "Disabled"}).disabled(),
        textField("Card number", Binding<SecretText>::constant(SecretText("4111111111111111")))
            .digits("XXXX XXXX XXXX XXXX")
            .apply(CorvaneTextFieldStyle{.label = "Card number"}),
    });
});

}  // namespace corvane
