/*
 * Works a slider, a carousel, a search bar, a segment control and a toggle by drags, taps and
 * keys, and checks what they write to one shared Choice. The controls get bindings to its
 * published values, and the tests read those values back. Several tests also check the order of
 * events: whether a callback runs before or after the value changes.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneSlider.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Controls/Toggle.hpp"
#include "CorvaneSDK/Core/Components/Controls/UnderlinedSegmentControl.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Choice : ObservableObject {
    Published<Decimal> amount{this, 10};
    // Begins at 2 so that the carousel has to write the 0 that its test expects.
    Published<int> page{this, 2};
    Published<std::optional<std::string>> card{this};
    Published<std::string> words{this};
    Published<bool> on{this, false};
    Published<std::vector<std::string>> offers{this, {"Half price", "Free entry", "A cap"}};
};

class ChoiceTest : public ScreenTest {
 protected:
    std::shared_ptr<Choice> choice = make<Choice>();
};

TEST_F(ChoiceTest, ASliderStopsOnWholeSteps) {
    struct Case {
        DecimalRange range;
        Decimal step;
        double to;  // in hundredths of the track
        Decimal amount;
    };
    // Steps count from zero and not from the lower end: 8 hundredths of 10 to 95 is 16.8, which
    // goes to 20. Near the top, 94.15 would round to 100 and is held at 95. A range without width
    // stays at its one value, and a step of 0 leaves the amount at 10.
    for (const auto& [range, step, to, amount] : {
             Case{{0, 100}, 5, 43, 45},
             Case{{0, 100}, 5, 42, 40},
             Case{{0, 100}, 5, 140, 100},
             Case{{10, 95}, 20, 8, 20},
             Case{{10, 95}, 20, 99, 95},
             Case{{0, 1}, 0.05_decimal, 52, 0.5_decimal},
             Case{{10, 10}, 5, 50, 10},
             Case{{0, 100}, 0, 50, 10},
         }) {
        // The start has to lie within the range of the case, so for 0 to 1 it is 1 instead of 10.
        choice->amount = std::max(Decimal(range.lower), std::min(Decimal(10), range.upper));
        show(
            CorvaneSlider{
                .value = choice->amount, .range = range, .step = step, .trackHeight = 8, .thumbSize = 30}
                .frame({.width = 200}),
            {300, 100});
        Rect thumb = frame("corvane_slider_thumb");
        // The slider is 200 points wide in the middle of 300, so its track begins at 50 and a
        // hundredth is 2 points. For 43 the thumb goes to 50 + 86 = 136, wherever it stood before.
        drag(thumb.center(), {50 + to * 2 - thumb.center().x, 0});
        EXPECT_EQ(choice->amount(), amount) << to;
    }

    choice->amount = 95;
    show(CorvaneSlider{
        .value = choice->amount, .range = {0, 100}, .step = 5, .trackHeight = 8, .thumbSize = 30});
    // Tab brings the focus. The first right goes from 95 to 100, the second has nowhere to go, and
    // left returns to 95.
    for (Key key : {Key::tab, Key::right, Key::right, Key::left}) press(key);
    EXPECT_EQ(choice->amount(), 95);
}

TEST_F(ChoiceTest, ACarouselTellsWhichCardStandsInTheMiddle) {
    show(SnappyHStack<std::string>{
        .contentInset = 40,
        .spacing = 10,
        .selectedIndex = choice->page,
        .selectedItem = choice->card,
        .options = {"One", "Two", "Three"},
        .content = [](const std::string& name) { return text(name).frame({.minHeight = 180}); }});
    // Nothing has been dragged yet: being shown is enough for the carousel to write both the index
    // and the card.
    EXPECT_EQ(choice->page(), 0);
    EXPECT_EQ(choice->card(), "One");
    // The last drag starts on the last card and has to leave it in the middle.
    for (const char* name : {"Two", "Three", "Three"}) {
        drag(Point{300, 420}, {-200, 0});
        advance(1);
        EXPECT_EQ(choice->card(), name);
        EXPECT_NEAR(frame(name).center().x, 195, 0.5);
    }
    EXPECT_EQ(choice->page(), 2);
}

// Reads the offers inside body, so that a new list reaches the carousel while it stays on the
// screen. The test below needs this, as it changes the list without calling show again.
struct Offers : Component<Offers> {
    std::shared_ptr<Choice> choice;

    View body(Context&) const {
        return SnappyHStack<std::string>{.contentInset = 40,
                                         .spacing = 10,
                                         .selectedItem = choice->card,
                                         .options = choice->offers(),
                                         .content = [](const std::string& offer) { return text(offer); }};
    }
};

TEST_F(ChoiceTest, ACarouselNeverKeepsACardThatHasLeftTheList) {
    show(Offers{.choice = choice});
    EXPECT_EQ(choice->card(), "Half price");
    // The chosen card is the one taken away, so the choice moves to the first that is left.
    choice->offers = std::vector<std::string>{"Free entry", "A cap"};
    advance(1);
    EXPECT_EQ(choice->card(), "Free entry");
    drag("Free entry", {-300, 0});
    advance(2);
    EXPECT_EQ(choice->card(), "A cap");
    choice->offers = std::vector<std::string>{"Free entry"};
    advance(1);
    EXPECT_EQ(choice->card(), "Free entry");
    // With no cards left there is nothing to choose, and the binding has to become empty instead
    // of keeping the last name.
    choice->offers = std::vector<std::string>();
    advance(1);
    EXPECT_EQ(choice->card(), std::nullopt);
}

TEST_F(ChoiceTest, TheSearchCanBeReadWhileItIsCleared) {
    std::vector<std::string> cleared;
    // Notes the words at the moment of the call. "Fox" in the list proves that the callback runs
    // before the text is emptied.
    show(SearchBar{.placeholder = "Player", .searchText = choice->words, .onClearButtonTapped = [&] {
                       cleared.push_back(choice->words());
                   }});
    // There is nothing to clear yet, so this tap must not reach the callback; the list at the end
    // has room for one entry only.
    tap("search_bar_icon");
    tap("Player");
    type("Fox");
    EXPECT_EQ(choice->words(), "Fox");
    tap("search_bar_icon");
    EXPECT_EQ(choice->words(), "");
    EXPECT_EQ(cleared, std::vector<std::string>{"Fox"});
}

TEST_F(ChoiceTest, ATabIsChosenByATap) {
    choice->words = "Live";
    show(UnderlinedSegmentControl{
        .segments = {std::vector<std::string>{"All", "Live"}, Binding(choice->words), std::identity()}});
    tap("All");
    EXPECT_EQ(choice->words(), "All");
}

TEST_F(ChoiceTest, AToggleTellsWhatIsWrittenAlready) {
    std::vector<bool> told;
    show(Toggle{.title = "Messages", .isOn = choice->on, .onToggled = [&](bool on) {
                    // Here the order is the other way round from the search bar: the binding
                    // already holds the new value when the callback runs.
                    EXPECT_EQ(choice->on(), on);
                    told.push_back(on);
                }});
    tap("Messages");
    tap("Messages");
    EXPECT_EQ(told, (std::vector{true, false}));
}

}  // namespace corvane
