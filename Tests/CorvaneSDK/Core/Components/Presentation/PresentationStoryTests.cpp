/*
 * Plays one story on one screen: a player joins a game, the first payment fails and the second
 * succeeds. The model's published values decide which of four presentations covers the screen, and
 * its payment coroutine changes them once the clock has moved on two seconds. The test only taps
 * and advances time, so it shows that each presentation clears the way for the one after it.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

// A player joins a game: a sheet asks for the stake, the payment takes a while and fails once.
struct Joining : ObservableObject {
    // Each of these four drives one modifier in the screen's body, and several can change within
    // one step.
    Published<bool> asking{this, false}, joined{this, false};
    Published<std::optional<std::string>> busy{this, std::nullopt};
    Published<std::optional<AlertOverlay>> alert{this, std::nullopt};
    int attempts = 0, taps = 0;

    // Started from the sheet and again from the alert's own action. The sheet's flag and the busy
    // text change before the task begins, so the overlay is up during the whole wait.
    void pay() {
        asking = false;
        busy = "Paying";
        Task(this, [this]() -> Async<> {
            co_await sleepFor(2);
            busy = std::nullopt;
            // The first run makes attempts 1 and raises the alert; the second makes it 2 and sets
            // joined.
            if (++attempts > 1)
                joined = true;
            else
                alert = AlertOverlay{.message = "Not enough money",
                                     .actionTitle = "Add funds",
                                     .action = [this] { pay(); },
                                     .secondaryActionTitle = "Cancel"};
        });
    }
};

struct JoiningScreen : Component<JoiningScreen> {
    std::shared_ptr<Joining> model;

    View body(Context&) const {
        // Counts every press, also when asking is already true, so taps tells whether a tap
        // reached the button.
        return vstack({button("Join", [this] { model->asking = true, ++model->taps; })})
            .frame({.maxWidth = infinity, .maxHeight = infinity})
            .apply(CorvaneSheet{
                .isPresented = model->asking,
                .contentView = [this] { return button("Stake 5", [this] { model->pay(); }).padding(30); }})
            .apply(OverlayPopup{{.title = "You are in",
                                 .primaryActionTitle = "Great",
                                 .primaryAction = [] {},
                                 .isPresented = model->joined}})
            .apply(loadingOverlayPopup, model->busy())
            .apply(AlertOverlayPopup{model->alert});
    }
};

using PresentationStory = ScreenTest;

TEST_F(PresentationStory, EachQuestionMakesRoomForTheNext) {
    auto model = make<Joining>();
    show(JoiningScreen{.model = model});
    // Kept as a point, because tapping it later hits whatever lies on top there.
    Point join = frame("Join").center();

    tap("Join");
    tap("Stake 5");
    EXPECT_TRUE(shows("Paying")) << outline();
    // The busy overlay covers the button, so taps stays at the 1 from the first press.
    tap(join);
    EXPECT_EQ(model->taps, 1) << "Nothing else can be done meanwhile.";

    advance(2);
    EXPECT_FALSE(shows("Paying"));
    // This runs pay() again. pay() leaves alert untouched, so taking the message away is up to the
    // popup.
    tap("Add funds");
    EXPECT_FALSE(shows("Not enough money")) << outline();
    advance(2);

    // The popup's action is empty and the model never resets joined, so the popup has to close
    // itself.
    tap("Great");
    advance(1);
    EXPECT_EQ(model->attempts, 2);
    // Nothing covers the button any more: taps becomes 2 and the sheet asks again.
    tap(join);
    EXPECT_EQ(model->taps, 2);
    EXPECT_TRUE(shows("Stake 5"));
}

}  // namespace corvane
