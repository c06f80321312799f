/*
 * Checks how text fields, the keyboard and the views around them get along. Most tests show a
 * small form, tap its field to raise the keyboard, and then look at what dismisses it, what stands
 * on it or what moves out of its way. The last one is about long presses and needs no keyboard.
 */
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/LongPress.hpp"
#include "CorvaneSDK/Core/Components/Controls/RadioButton.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

class TextEntryTest : public ScreenTest {
 protected:
    // Offers three places to tap: a field, a button that counts its taps, and a clear area. The
    // clear area has no visible content, so contentShape gives it a shape that a tap can hit.
    View form() {
        auto name = Binding<std::string>::constant("");
        return vstack({textField("Name", name), button("Next", [this] { ++taps; }),
                       View(Color::clear).contentShape().accessibilityIdentifier("empty")});
    }
    int taps = 0;
};

TEST_F(TextEntryTest, TheKeyboardGoesByATap) {
    struct Case {
        View (*word)(const View&);
        bool goesWithButtons;
    };
    // Both ways keep the keyboard for a tap on the field and dismiss it for one on the empty area.
    // They differ at the button, where only the second dismisses it.
    for (auto [word, goesWithButtons] :
         {Case{dismissKeyboardOnTap, false}, Case{dismissKeyboardOnTapSimultaneously, true}}) {
        show(form().apply(word));
        tap("Name");
        EXPECT_TRUE(keyboard().shown()) << "a field can be filled in";
        tap("Next");
        EXPECT_EQ(keyboard().shown(), !goesWithButtons);
        tap("Name");
        tap("empty");
        EXPECT_FALSE(keyboard().shown());
    }
    // One tap on Next in each round: the button has to work whether or not the keyboard goes with
    // it.
    EXPECT_EQ(taps, 2);
}

TEST_F(TextEntryTest, TheToolbarStandsOnTheKeyboard) {
    show(form().apply(corvaneKeyboardToolbar, [] { return text("1 of 3"); }));
    EXPECT_FALSE(shows("1 of 3"));
    tap("Name");
    EXPECT_TRUE(shows("1 of 3"));
    tap("keyboard.chevron.compact.down");
    EXPECT_FALSE(shows("1 of 3"));
}

TEST_F(TextEntryTest, TheToolbarDoesNotHideTheField) {
    auto name = Binding<std::string>::constant("");
    View field = textField("Name", name).apply(CorvaneTextFieldStyle{}).accessibilityIdentifier("frame");
    // The 799 points above push the field to the bottom of a screen 844 high, where the keyboard
    // would cover it. The 500 points below leave room to scroll it up.
    show(scrollView(vstack({View(Color::red).frame(100, 799), field, View(Color::red).frame(100, 500)}))
             .apply(corvaneKeyboardToolbar, [] { return text("NEXT"); }),
         {390, 844});
    tap(frame("frame").origin() + Point{100, 3});  // the whole frame is the field
    EXPECT_TRUE(is("focused", "Name")) << outline();
    EXPECT_LT(frame("Name").bottom(), frame("NEXT").y);
}

TEST_F(TextEntryTest, AFormStaysAboveTheKeyboard) {
    // A known height lets the test ask for a shift of exactly 300 points.
    keyboard().height = 300;
    show(form().apply(followKeyboard));
    double lower = frame("empty").bottom();
    tap("Name");
    EXPECT_EQ(frame("empty").bottom(), lower - 300);
    keyboard().dismiss();
    EXPECT_EQ(frame("empty").bottom(), lower);
}

TEST_F(TextEntryTest, ADropDownLeavesTheFieldFirst) {
    bool typing = true;
    // Records the keyboard at the moment the action runs. As typing starts out true, an action
    // that never ran would fail the test as well.
    auto open = [&typing] { typing = keyboard().shown(); };
    show(vstack({form(), DropDownClearView{.title = "Newest first", .action = open}}));
    tap("Name");
    tap("Newest first");
    EXPECT_FALSE(typing);
}

TEST_F(TextEntryTest, ALongPressTakesASecond) {
    int removed = 0;
    show(text("Card").apply(corvaneLongPress, [&removed] { ++removed; }));
    press("Card", 0.9);
    EXPECT_EQ(removed, 0);
    press("Card", 1.1);
    EXPECT_EQ(removed, 1);
}

}  // namespace corvane
