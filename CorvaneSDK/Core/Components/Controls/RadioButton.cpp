/*
 * Draws the marks for chosen and not chosen, and rows that set such a mark before a localized
 * text. Both kinds of row go through one helper and so share font, tap area and paleness when
 * disabled. Marks and rows only show a state; the drop-down alone handles taps itself.
 */
#include "CorvaneSDK/Core/Components/Controls/RadioButton.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

View RadioButton::body(Context&) const {
    return image(selected ? "radioButtonSelected" : "radioButtonUnselected")
        .foregroundColor(CorvaneColor::corvanePrimary);
}

View CheckCircle::body(Context&) const {
    return image(selected ? "checkCircleSelected" : "checkCircleUnselected")
        .foregroundColor(CorvaneColor::corvanePrimary);
}

// The content shape makes the row one area for the taps that a caller adds around it, gaps and
// padding included.
static View titled(const View& mark, const std::string& title) {
    return hstack({mark, text(localized(title)).font(CorvaneFont::h6).padding(Edge::horizontal)})
        .contentShape()
        .apply(paleWhenDisabled);
}

View RadioButtonView::body(Context&) const {
    return titled(RadioButton{.selected = isSelected}, titleText);
}

// The binding is read while the body is made, so the mark itself gets a plain bool.
View BulletPointView::body(Context&) const {
    return titled(CheckCircle{.selected = isSelected()}, titleText);
}

View DropDownClearView::body(Context&) const {
    return hstack({text(localized(title)), image("icon_downarrow")})
        .font(CorvaneFont::h7)
        .lineLimit(1)
        .minimumScale(0.5)
        .contentShape()
        .onTap([this] {
            // The keyboard goes first, so that the action starts with no field being typed into.
            keyboard().dismiss();
            action();
        })
        .apply(paleWhenDisabled);
}

static const Preview radioButtons("Radio buttons", [] {
    // Long enough to show how a row copes with much text, and how the drop-down, held to one line,
    // shrinks to no less than half its size.
    std::string words = "An account with a bank in the United States that is in my own name";
    auto checked = [](bool checked) { return Binding<bool>::constant(checked); };
    return previewScreen({vstack({.alignment = HorizontalAlignment::leading, .spacing = 20},
                                 {
                                     RadioButtonView{.isSelected = true, .titleText = "Savings"},
                                     RadioButtonView{.isSelected = false, .titleText = words},
                                     BulletPointView{.isSelected = checked(true), .titleText = "Savings"},
                                     BulletPointView{.isSelected = checked(false), .titleText = words},
                                     DropDownClearView{.title = "Newest first", .action = nullptr},
                                     DropDownClearView{.title = words, .action = nullptr},
                                     RadioButtonView{.isSelected = true, .titleText = "Disabled"}.disabled(),
                                     DropDownClearView{.title = "Disabled", .action = nullptr}.disabled(),
                                 })});
});

}  // namespace corvane
