/*
 * Builds check boxes in three layers: a bare box, a box with a text beside it, and a grid of such
 * options. None of them keeps a state of its own. The box flips a Binding<bool>, and the grid
 * makes one such binding for each option out of the single list in selectedOptions, so a tap on an
 * option ends as a new list for the grid's owner.
 */
#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

View CheckBoxView::body(Context&) const {
    const CorvaneColor& color = checked() ? CorvaneColor::liveGameGreen : CorvaneColor::corvanePrimary;
    // The mark is an overlay, so the box measures 20 by 20 whether it is checked or not.
    View mark =
        checked() ? image("checkmark").resizable().scaledToFit().foregroundColor(color).padding(5) : View();
    return button(rectangle().stroke(color, 2).frame(20, 20).overlay(mark).contentShape(),
                  [this] {
                      // The binding is written before the action is called. If it writes at once,
                      // the action already reads the new value; one that posts its write to the
                      // main queue still shows the old one.
                      checked = !checked();
                      action();
                  })
        .accessibilityIdentifier("Checkbox Button");
}

// The member named text hides the function of that name, hence the platform:: in front of the
// call. A tap beside the box flips the same binding as the box does.
View CheckBoxOptionView::body(Context&) const {
    return hstack({
                      CheckBoxView{.checked = checked}.frame(20, 20),
                      platform::text(localized(text))
                          .font(font)
                          .minimumScale(minimumScale)
                          .apply(paleWhenDisabled),
                  })
        .contentShape()
        .onTap([this] { checked = !checked(); });
}

View CheckBoxGridView::body(Context&) const {
    auto checked = [this](const CheckBoxGridOption& option) {
        // Nothing is stored for each option: reading looks it up in the list, and writing replaces
        // the list.
        return Binding<bool>([this, option] { return std::ranges::count(selectedOptions(), option) > 0; },
                             [this, option](bool chosen) {
                                 // Works on a copy and writes it back once, so the owner sees one
                                 // change. Erasing first means that choosing an option twice can't
                                 // list it twice; it moves to the end instead, so choosing A in
                                 // [A, B] gives [B, A].
                                 auto selected = selectedOptions();
                                 std::erase(selected, option);
                                 if (chosen) selected.push_back(option);
                                 selectedOptions = selected;
                             });
    };
    const std::vector<GridColumn> columns(isSmallDevice() ? 2 : 3, GridColumn::flexible());
    return lazyVGrid({.columns = columns, .lineSpacing = 18},
                     {forEach(options, &CheckBoxGridOption::id, [checked](const CheckBoxGridOption& option) {
                         // A grid cell is narrow, so a title may take two lines and shrink to half
                         // its size.
                         return CheckBoxOptionView{.text = option.title,
                                                   .checked = checked(option),
                                                   .font = CorvaneFont::h6,
                                                   .minimumScale = 0.5}
                             .lineLimit(2)
                             .frame({.maxWidth = infinity, .alignment = Alignment::leading});
                     })});
}

namespace {
// The single boxes and the options below them share two states, so a tap on one shows in its
// partner as well.
struct CheckBoxesPreview : Component<CheckBoxesPreview> {
    View body(Context& context) const {
        auto checked = context.state(true), open = context.state(false);
        auto option = [](const char* title) { return CheckBoxGridOption{.id = title, .title = title}; };
        auto selected = context.state(std::vector{option("Baseball")});
        return vstack(
            {.alignment = HorizontalAlignment::leading, .spacing = 20},
            {
                hstack({CheckBoxView{.checked = checked}, CheckBoxView{.checked = open}}),
                CheckBoxOptionView{.text = "Save this card", .checked = checked, .font = CorvaneFont::h6},
                CheckBoxOptionView{.text = "I have read the terms and conditions and agree to all of them",
                                   .checked = open,
                                   .font = CorvaneFont::body},
                CheckBoxGridView{.options = {option("Baseball"), option("Golf"), option("American football"),
                                             option("Basketball")},
                                 .selectedOptions = selected},
            });
    }
};
}  // namespace

// The same set appears a second time disabled, to compare the paler texts.
static const Preview checkBoxes("Check boxes", [] {
    return previewScreen({CheckBoxesPreview{}, CheckBoxesPreview{}.disabled()}, 60);
});

}  // namespace corvane
