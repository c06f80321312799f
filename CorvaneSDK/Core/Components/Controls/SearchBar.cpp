/*
 * Draws a search field in a capsule, with one icon whose role follows the text. The field edits
 * the caller's bound string, and the body reads that string to pick the icon: a magnifying glass
 * while it is empty, otherwise a cross that clears it.
 */
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/FingerRoom.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View SearchBar::body(Context&) const {
    // The handler runs before the text is emptied, so it can still read what was searched for.
    // With an empty field a tap on the icon skips the handler and just writes the empty text
    // again.
    auto clear = [this] {
        if (!searchText().empty()) onClearButtonTapped();
        searchText = "";
    };
    View icon = symbol(searchText().empty() ? "magnifyingglass" : "xmark.circle")
                    .resizable()
                    .frame(18, 18)
                    .apply(fingerRoom, Insets(Edge::all, 5))
                    .onTap(clear)
                    .accessibilityIdentifier("search_bar_icon");
    // The outline lies over the whole row, so it has to let touches through to the field and the
    // icon.
    return hstack({
                      textField({.prompt = placeholder, .onEditingChanged = onEditingChanged}, searchText)
                          .minimumScale(0.75),
                      icon,
                  })
        .font(CorvaneFont::h5)
        .foregroundColor(CorvaneColor::onBackground)
        .tint(CorvaneColor::corvanePrimary)
        .padding(Edge::horizontal, 16)
        .padding(Edge::vertical, 10)
        .focusArea()
        .overlay(capsule().stroke(CorvaneColor::onBackgroundVariant).allowsHitTesting(false))
        .apply(paleWhenDisabled);
}

namespace {
struct SearchPreview : Component<SearchPreview> {
    std::string words = {};

    View body(Context& context) const {
        auto text = context.state(words);
        return SearchBar{.placeholder = "Search for a player", .searchText = text};
    }
};
}  // namespace

static const Preview search("Search bars", [] {
    return previewScreen({
        SearchPreview{},
        SearchPreview{.words = "Fox"},
        SearchPreview{.words = "The player with the longest name of all"},
        SearchPreview{.words = "Fox"}.disabled(),
    });
});

}  // namespace corvane
