/*
 * Taps options in a horizontal strip and in a grid and checks which one the bound filter holds
 * afterwards. Both pickers are built from the same options, content and binding, so the same list
 * of taps can be run on each. Further tests look at the height of the strip, at buttons inside a
 * card and at the state an option keeps when the order changes.
 */
#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

using Chosen = std::optional<std::string>;

class OptionPickersTest : public ScreenTest {
 protected:
    struct Filter : ObservableObject {
        // Begins with a sport that is not among the options, so the first tap on any option is a
        // real change.
        Published<Chosen> sport{this, "Cricket"};
    };
    // Each pair names the option to tap and the choice expected after it. Taps build on each
    // other, so the order of the pairs is part of the test.
    void expectTaps(const std::vector<std::pair<std::string, Chosen>>& taps) {
        for (const auto& [option, chosen] : taps) {
            tap(option);
            EXPECT_EQ(filter->sport(), chosen) << "after a tap on " << option;
        }
    }
    std::shared_ptr<Filter> filter = make<Filter>();
    std::vector<std::string> options{"Golf", "Darts", "Pool"};
    Closure<View(const std::string&)> content = [](const std::string& option) { return text(option); };
};

TEST_F(OptionPickersTest, AStripIsAsHighAsItsOptions) {
    // The spacer takes up the remaining height, so a strip that grew beyond its options would show
    // up in the comparison.
    show(vstack(
        {HorizontalPicker<std::string>{.options = options, .selected = filter->sport, .content = content}
             .accessibilityIdentifier("strip"),
         spacer()}));
    EXPECT_EQ(frame("strip").height, frame("Golf").height);
}

TEST_F(OptionPickersTest, ATapChoosesAndMayTakeTheChoiceBack) {
    for (bool deselectable : {false, true}) {
        // The second tap on Golf tells the two settings apart: it empties the choice if that is
        // allowed and otherwise changes nothing. The third tap chooses Golf again in both cases.
        // Ending on Pool means that the next picker starts with another option chosen.
        std::vector<std::pair<std::string, Chosen>> taps{
            {"Golf", "Golf"},
            {"Golf", deselectable ? Chosen() : "Golf"},
            {"Golf", "Golf"},
            {"Pool", "Pool"},
        };
        show(HorizontalPicker<std::string>{
            .options = options, .selected = filter->sport, .deselectable = deselectable, .content = content});
        expectTaps(taps);
        show(VerticalGridPicker<std::string>{.options = options,
                                             .columns = {2, GridColumn::flexible()},
                                             .allowsDeselection = deselectable,
                                             .selected = filter->sport,
                                             .content = content});
        expectTaps(taps);
    }
    show(HorizontalPicker<std::string>{
        .options = options, .selected = filter->sport, .selectable = false, .content = content});
    // Pool is left from the last round above, and a tap on a picker that is not selectable must
    // not replace it.
    expectTaps({{"Golf", "Pool"}});
}

TEST_F(OptionPickersTest, ACardInTheGridKeepsItsOwnButtons) {
    int details = 0;
    show(VerticalGridPicker<std::string>{.options = options,
                                         .columns = {GridColumn::flexible()},
                                         .selected = filter->sport,
                                         .content = [&details](const std::string& option) {
                                             return button("About " + option, [&details] { ++details; });
                                         }});
    // One tap has to do two things: run the card's own button once and choose the card around it.
    tap("About Darts");
    EXPECT_EQ(details, 1);
    EXPECT_EQ(filter->sport(), "Darts");
}

namespace {
// Carries state of its own that can be read from its label: "Show" before the first tap and "Hide"
// after it. The button's lambda captures a copy of open, and writing through that copy changes the
// component's state.
struct Unfolding : Component<Unfolding> {
    std::string name;
    View body(Context& context) const {
        auto open = context.state(false);
        return button((open() ? "Hide " : "Show ") + name, [=] { open = true; });
    }
};
}  // namespace

TEST_F(OptionPickersTest, AnOptionKeepsItsStateInANewOrder) {
    auto picker = [this](const std::vector<std::string>& players) {
        return HorizontalPicker<std::string>{.options = players,
                                             .selected = filter->sport,
                                             .content = [](auto& name) { return Unfolding{.name = name}; }};
    };
    show(picker({"Ann", "Ben"}));
    tap("Show Ann");
    // The same two names come back in the opposite order. State kept by position would now open
    // Ben, who has moved to the first place; it has to follow the name instead.
    show(picker({"Ben", "Ann"}));
    EXPECT_TRUE(shows("Hide Ann") && shows("Show Ben")) << outline();
}

}  // namespace corvane
