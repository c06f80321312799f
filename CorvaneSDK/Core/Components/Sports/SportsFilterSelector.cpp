/*
 * Shows sports as a row of round chips and leaves the choice in a binding shared with the owner.
 * While loading, blank shimmering circles stand in for the chips; without sports nothing is drawn.
 * Both rows get their height from the chip size plus the same room for a ring, so they are equally
 * tall.
 */
#include "CorvaneSDK/Core/Components/Sports/SportsFilterSelector.hpp"

#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"

namespace corvane {

namespace {

// What the ring adds to a chip's diameter: a chip of 60 gets a ring of 71.
constexpr double roomForRing = 11;

// The ring is an overlay and takes no room of its own. The padding of 5.5 above and below makes up
// for it, and it is there without a ring too, so a chip doesn't move when it is chosen.
View chip(const Sport& sport, bool isSelected, double size) {
    const CorvaneColor ground = isSelected ? CorvaneColor::corvanePrimary : CorvaneColor::corvaneSecondary;
    return text(sport.acronym.value_or(sport.name))
        .font(CorvaneFont::h9)
        .lineLimit(1)
        .minimumScale(0.6)
        .padding(Edge::horizontal, 5)
        .frame(size, size)
        .foregroundColor(corvaneForegroundColor(ground))
        .background(circle().fill(ground))
        .overlay(isSelected ? circle()
                                  .strokeBorder(CorvaneColor::corvanePrimary, 2)
                                  .frame(size + roomForRing, size + roomForRing)
                            : View())
        .padding(Edge::vertical, roomForRing / 2);
}

View loadingChips(double size) {
    const auto blank = [size](int) {
        return circle().fill(CorvaneColor::corvaneSecondary).frame(size, size).apply(shimmer, true);
    };
    // A scroll view would take more height than it needs, so it is held to that of the real chips.
    return scrollView({.axis = Axis::horizontal, .indicators = false},
                      hstack({.spacing = 15}, {forEach(5, blank)}).padding(Edge::horizontal, 30))
        .frame({.height = size + roomForRing});
}

}  // namespace

View SportsFilterSelectorV2::body(Context&) const {
    // Tested before the list, which may well be empty during loading and would then draw nothing.
    if (isLoading) return loadingChips(size);
    if (sports.empty()) return {};
    const auto chosen = selected();
    return HorizontalPicker<Sport>{.options = sports,
                                   .selected = selected,
                                   .contentInset = 25,
                                   .contentSpacing = 15,
                                   .content = [=, this](const Sport& sport) {
                                       // Compared by id; without a choice no chip is marked.
                                       return chip(sport, chosen && chosen->id == sport.id, size);
                                   }};
}

static const Preview sports("Sports to choose", [] {
    const auto chosen = Binding<std::optional<Sport>>::constant(Sport::baseball);
    return previewScreen(
        {SportsFilterSelectorV2{.sports = {Sport::baseball, Sport::golf, Sport::hockey}, .selected = chosen},
         SportsFilterSelectorV2{.sports = {}, .selected = chosen, .isLoading = true}});
});

}  // namespace corvane
