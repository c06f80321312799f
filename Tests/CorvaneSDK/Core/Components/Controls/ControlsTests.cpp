/*
 * Shows single controls on a simulated screen, touches, drags or scrolls them, and checks the
 * value they write and the place they take. The value lives in an Owner that the control is bound
 * to, so a test can read it and also change it from outside. The wheel tests share a fixture that
 * compares the value with the option standing in the middle.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneSegmentedControl.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

// A value that a screen owns and a control changes.
template <class T>
struct Owner : ObservableObject {
    // The published value needs its owner to announce changes, hence the "this" ahead of the
    // initial value.
    explicit Owner(T value) : value(this, std::move(value)) {}
    Published<T> value;
};

class ControlsTest : public ScreenTest {};

TEST_F(ControlsTest, SmallButtonsHugTheirTextAndOthersStretch) {
    show(vstack({
        button("Small", [] {}).buttonStyle(CorvaneButtonStyle::primarySmall).accessibilityIdentifier("small"),
        button("Wide", [] {}).buttonStyle(CorvaneButtonStyle::primary).accessibilityIdentifier("wide"),
    }));
    EXPECT_LT(frame("small").width, 90);
    EXPECT_EQ(frame("wide").width, scene->size().width);
}

TEST_F(ControlsTest, ATapChoosesASegment) {
    auto tab = make<Owner<CorvaneSegmentedControlItem>>(CorvaneSegmentedControlItem::matchups);
    using enum CorvaneSegmentedControlItem;
    auto style = CorvaneSegmentedControl::Style::small;
    show(CorvaneSegmentedControl{.segments = {std::vector{matchups, stats}, Binding(tab->value)},
                                 .style = style});
    tap("STATS");
    EXPECT_EQ(tab->value(), stats);
}

TEST_F(ControlsTest, SegmentsStayOnTheScreen) {
    // A constant binding is enough here, as only the layout is looked at and no choice is made.
    auto payout = Binding<std::string>::constant("Even");
    Segments segments(std::vector<std::string>{"The winner takes it all", "Shared among the best", "Even"},
                      payout, std::identity());
    for (const View& control :
         {View(CorvaneSegmentedControl{.segments = segments, .style = CorvaneSegmentedControl::Style::small}),
          View(CorvaneSystemSegmentedControl{.segments = segments})}) {
        show(control);
        EXPECT_GE(frame("The winner takes it all").x, 0);
        EXPECT_LE(frame("Even").right(), scene->size().width);
        // The last segment begins after the one before it ends, so long titles may neither overlap
        // nor push anything off the screen.
        EXPECT_GT(frame("Even").x, frame("Shared among the best").right());
    }
}

// The box and its text can both be touched. If one touch reached both, the value would flip twice
// and seem unchanged.
TEST_F(ControlsTest, EveryTapOnACheckBoxRowCountsOnce) {
    auto owner = make<Owner<bool>>(false);
    show(CheckBoxOptionView{.text = "Save this card", .checked = owner->value, .font = CorvaneFont::h6});
    tap("Checkbox Button");
    EXPECT_TRUE(owner->value());
    tap("Save this card");
    EXPECT_FALSE(owner->value());
}

// Two options are called Golf, with the ids 1 and 3. One tap leaves a single entry for them, and
// the next tap empties the selection.
TEST_F(ControlsTest, GridOptionsOfOneNameAreCheckedTogether) {
    auto owner = make<Owner<std::vector<CheckBoxGridOption>>>(std::vector<CheckBoxGridOption>());
    show(CheckBoxGridView{.options = {{"1", "Golf"}, {"2", "Tennis"}, {"3", "Golf"}},
                          .selectedOptions = owner->value});
    tap("Golf");
    EXPECT_EQ(owner->value(), (std::vector{CheckBoxGridOption{"3", "Golf"}}));
    tap("Golf");
    EXPECT_TRUE(owner->value().empty());
}

TEST_F(ControlsTest, ADropDownFieldActsInsteadOfTakingText) {
    int opened = 0, scanned = 0;
    auto state = Binding<std::string>::constant("Ohio"), number = Binding<std::string>::constant("");
    show(vstack({
        textField("", state).apply(
            CorvaneTextFieldStyle{.showDropDown = true, .action = [&opened] { ++opened; }}),
        textField("Number", number).apply(CorvaneTextFieldStyle{.codeScan = [&scanned] { ++scanned; }}),
    }));
    // Typing is begun in the other field first, to show that touching the drop-down runs its
    // action and also ends the typing.
    tap("Number");
    EXPECT_TRUE(scene->typing());
    tap("Ohio");
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(scene->typing());
    tap("qrcode.viewfinder");
    EXPECT_EQ(scanned, 1);
}

class WheelTest : public ControlsTest {
 protected:
    void showWheel(const std::string& selected) {
        owner = make<Owner<std::string>>(selected);
        show(PickerWheel<std::string>{
            .options = {"Day", "Week", "Month", "Year"},
            .selection = owner->value,
            .content = [](const std::string& option, bool) { return text(option); }});
    }
    // Where the chosen one stands is the middle.
    void expectChosen(const std::string& option) {
        // Gives the wheel time to come to rest; before that, neither the value nor the position is
        // final.
        advance(1);
        EXPECT_EQ(owner->value(), option);
        EXPECT_NEAR(frame(option).center().y, frame("corvane_picker_wheel").center().y, 1) << outline();
    }

    std::shared_ptr<Owner<std::string>> owner;
};

TEST_F(WheelTest, EndsOnWhatItShows) {
    showWheel("Week");
    expectChosen("Week");
    double height = frame("selected_wheel_item").height;
    EXPECT_GT(height, 20);

    // The wheel settles on the nearest row: 0.8 of a row upwards goes on to Month, 0.3 falls back
    // to it, and a drag far beyond the beginning stops at Day.
    drag("corvane_picker_wheel", {0, -height * 0.8});
    expectChosen("Month");
    drag("corvane_picker_wheel", {0, -height * 0.3});
    expectChosen("Month");
    drag("corvane_picker_wheel", {0, 1000});
    expectChosen("Day");
    for (int step = 0; step < 4; ++step) {  // two notches of a mouse wheel, on their way
        scene->scroll({frame("corvane_picker_wheel").center(), {0, -24}});
        // Settling the queue without advancing the clock lets the next step arrive while the wheel
        // is still moving. The four steps of 24 add up, from Day to Month.
        mainQueue().settle();
    }
    expectChosen("Month");
    // Tab gives the wheel the focus. From Month, two steps up reach Day and the third has no
    // effect, so one step to the right ends on Week.
    for (Key key : {Key::tab, Key::up, Key::up, Key::up, Key::right}) press(key);
    expectChosen("Week");

    // A change from outside has to turn the wheel as well.
    owner->value = "Year";
    expectChosen("Year");
    tap("Month");
    expectChosen("Month");
    // Touching the option that is already in the middle must not move on.
    tap("Month");
    expectChosen("Month");
}

// When first shown, the wheel replaces an unknown value by its first option. Later it leaves such
// a value untouched and stays where it is, on Week.
TEST_F(WheelTest, AnUnknownChoiceIsTheFirstOptionAtTheBeginningAndNothingLater) {
    showWheel("Century");
    expectChosen("Day");
    tap("Week");
    expectChosen("Week");
    owner->value = "Century";
    advance(1);
    EXPECT_EQ(owner->value(), "Century");
    EXPECT_NEAR(frame("selected_wheel_item").center().y, frame("Week").center().y, 1)
        << "the wheel stays where it is";
}

TEST_F(ControlsTest, AFingerNeedntMeetTheLettersOfAnUnderlinedButton) {
    int taps = 0;
    show(button("DONE", [&] { ++taps; }).buttonStyle(CorvaneButtonStyle::tertiary(Color::black)));
    const Point center = frame("DONE").center();
    // Touches at the centre and 12 below it count, the one 40 below does not: the area is larger
    // than the letters but has an end.
    for (double distance : {0, 12, 40}) tap(Point(center.x, center.y + distance));
    EXPECT_EQ(taps, 2);
}

}  // namespace corvane
