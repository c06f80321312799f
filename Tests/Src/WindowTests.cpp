/*
 * Tests the window of the game: its overlay, what it draws, the keys and taps it passes on, and
 * how the game fits into it. SDL events are pushed from the main queue at set times while a script
 * runs and notes in its variables what it was given. Other tests open the window themselves, show
 * pictures in it and compare what was saved or where the game stands. The overlay writes down when
 * it is drawn and when it goes.
 */
#include "Src/SrcPSDL/Window.hpp"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include "Tests/Src/EngineTest.hpp"

using namespace platform;
using testing::ElementsAre;

namespace {

// Keeps every H for itself.
struct Overlay : GameOverlay {
    explicit Overlay(std::vector<std::string>& events) : events(events) {}
    // The renderer is gone once the window is closed, so asking for it tells whether the overlay
    // was let go before that.
    ~Overlay() override { events.push_back(PG_Renderer() ? "gone in time" : "gone too late"); }

    // No part has changed, so the overlay gives no reason to draw again while the game stands
    // still.
    std::vector<Rect> update() override { return {}; }
    void draw(SDL_Renderer*) override { events.push_back("drawn"); }
    // True keeps the event from the game.
    bool handle(const SDL_Event& event) override {
        return event.type == SDL_KEYDOWN && event.key.keysym.sym == 'h';
    }

    // Belongs to the test and has to outlive the overlay, whose destructor still writes to it.
    std::vector<std::string>& events;
};

struct WindowTest : EngineTest {
    std::vector<std::string> events;

    void send(SDL_Event event, double when) {
        // SDL_PushEvent wants a pointer to an event that isn't const, hence the mutable copy. SDL
        // copies it into its own queue, so the copy may go with the task.
        mainQueue().after(when, [event]() mutable { SDL_PushEvent(&event); });
    }
    void sendKey(std::int32_t key, double when) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        send(event, when);
    }
};

TEST_F(WindowTest, TheOverlayIsAskedFirstAndGoesBeforeTheWindow) {
    // The window is opened within play, so the overlay is set by a task. The test keeps no pointer
    // to it, or it would live on after the window.
    mainQueue().post([&] { PG_SetOverlay(std::make_shared<Overlay>(events)); });
    mainQueue().after(1, [&] { PG_SavePicture(folder / "window.png"); });
    sendKey('h', 2);
    sendKey('k', 3);
    play(R"(
        variable pressed is 500
        script opening is 100
            each frame
                pressed = key()
                if pressed
                    quit
                end
            end
        end)");
    // The 'h' at 2 seconds would have ended the script if the overlay had not kept it.
    EXPECT_EQ(QuobbVariables()[500], 'k');
    EXPECT_THAT(events, ElementsAre("drawn", "gone in time"));
}

TEST_F(WindowTest, OnlyWhatChangesIsDrawnAndNothingIsLeftBehind) {
    // SDL reads this when its video part starts, so it has to be set before the window is opened.
    // It is unset again below, so that later tests aren't affected.
    setenv("SDL_VIDEODRIVER", "dummy", true);
    // The ground is opaque and the circles are half transparent, so a circle drawn twice, or not
    // cleared away, gives another colour.
    const auto game = [](int balls) {
        Canvas canvas({{}, PG_GameFrame.size()});
        canvas.fill(Path::rectangle({{}, PG_GameFrame.size()}), Color(0x205030));
        // Some light up the margins.
        for (int i = 0; i < balls; ++i)
            canvas.fill(Path::circle({i * 53.0, i * 31.3, 24, 24}), Color(0xFFD040, 0.5));
        return canvas.finish();
    };
    PG_Open(true);
    PG_SetOverlay(std::make_shared<Overlay>(events));
    // The number goes up, down, to nothing and up again, so circles have to appear as well as
    // vanish.
    for (int balls : {3, 12, 7, 0, 5}) PG_Show(game(balls));
    PG_SavePicture(folder / "played.png");
    // Drops what was noted so far, so that only the repeated picture counts.
    events.clear();
    PG_Show(game(5));
    EXPECT_THAT(events, ElementsAre()) << "a still picture";
    PG_Close();

    // A new window that has shown nothing but the last picture tells how the played one should
    // look, byte for byte.
    PG_Open(true);
    PG_Show(game(5));
    PG_SavePicture(folder / "fresh.png");
    PG_Close();
    unsetenv("SDL_VIDEODRIVER");
    EXPECT_EQ(readFile(folder / "played.png"), readFile(folder / "fresh.png"));
}

TEST_F(WindowTest, TapsReachTheScriptAndHeldKeysDontRepeat) {
    SDL_Event held{}, tap{};
    held.type = SDL_KEYDOWN;
    held.key.keysym.sym = 'x';
    held.key.repeat = 1;
    // If the script were given this key, it would quit at 1 second, before the tap, and where
    // would stay 0.
    send(held, 1);
    tap.type = SDL_MOUSEBUTTONDOWN;
    tap.button.button = SDL_BUTTON_LEFT;
    // In the game the tap is at 15, 25, which lies in the rectangle from 10, 20 to 20, 30 and
    // outside the one from 0, 0 to 10, 10.
    tap.button.x = 200 + 15;  // the game stands in the middle of the window
    tap.button.y = 25;
    send(tap, 2);
    play(R"(
        variable where is 500
        script opening is 100
            each frame
                if key()
                    quit
                else if tapped(10, 20, 10, 10)
                    where = 1 + tapped(0, 0, 10, 10)
                    start next
                end
            end
        end
        room next is 3
            where = 10 * where + tapped(10, 20, 10, 10)
        end)");
    // The opening sets 1 + 0, and the room makes 10 * 1 + 0 of it. If the tap were still felt in
    // the room, this would be 11.
    EXPECT_EQ(QuobbVariables()[500], 10) << "the next room doesn't feel it";
}

TEST_F(WindowTest, KeysMeanTheSameOnEveryKeyboard) {
    // A letter that isn't Latin is replaced by the one at the same place, so the first key is 's'.
    // A Latin letter counts as it is, so the second is 'z' although a 'y' has that place
    // elsewhere. The Enter of the number pad becomes the usual return.
    const std::pair<SDL_Scancode, SDL_Keycode> keys[] = {{SDL_SCANCODE_S, 0x44B},  // Russian
                                                         {SDL_SCANCODE_Y, 'z'},    // German
                                                         {SDL_SCANCODE_KP_ENTER, SDLK_KP_ENTER}};
    double when = 0;
    for (const auto& [place, letter] : keys) {
        SDL_Event event{.type = SDL_KEYDOWN};
        event.key.keysym.scancode = place;
        event.key.keysym.sym = letter;
        send(event, ++when);
    }
    play(R"(
        variables pressed, first, second from 500
        script opening is 100
            each frame
                pressed = key()
                if pressed and second
                    quit
                else if pressed and first
                    second = pressed
                else if pressed
                    first = pressed
                end
            end
        end)");
    const ScriptVariables& now = QuobbVariables();
    // The first two keys were put away in 501 and 502. The third is still in pressed, which is
    // 500, as the script quits at once.
    EXPECT_THAT((std::vector{now[501], now[502], now[500]}), ElementsAre('s', 'z', '\r'));
}

// Where there is no room for the margins, they lie over the edges of the game, which is larger then.
TEST_F(WindowTest, TheGameFillsAWindowOfAnyShape) {
    struct Shape {
        int width, height;
        double zoom, hiddenMargin;
        Point corner;  // of the game
    };
    // At 1040 the game has 200 on either side. At 850 there are 190 too few, so 95 of each margin
    // are hidden and the game begins at 105. At 2400 the zoom of 2 makes 2080 of 1040, and 160 +
    // 400 gives 560. A height of 1000 leaves 520 over, hence 260 above.
    for (const Shape& shape : {Shape{1040, 480, 1, 0, {200, 0}}, Shape{850, 480, 1, 95, {105, 0}},
                               Shape{2400, 960, 2, 0, {560, 0}}, Shape{850, 1000, 1, 95, {105, 260}}}) {
        PG_Open(false);
        SDL_SetWindowSize(PG_Window(), shape.width, shape.height);
        PG_SavePicture(folder / "window.png");
        EXPECT_EQ(Picture::load(folder / "window.png")->size(), Size(shape.width, shape.height));
        EXPECT_EQ(PG_Zoom(), shape.zoom) << shape.width;
        EXPECT_EQ(PG_HiddenMargin(), shape.hiddenMargin) << shape.width;
        // The view begins at negative coordinates of the game, in its own units. For the third
        // shape that is -280, and times -2 it gives the 560 pixels.
        EXPECT_EQ(PG_View().origin() * -shape.zoom, shape.corner) << shape.width;
        PG_Close();
    }
}

TEST_F(WindowTest, EachFrameFillsTheWindowWhileItsSizeChanges) {
    // The window becomes 1240, 1440 and 1640 wide while the game is running.
    for (const int step : {1, 2, 3})
        mainQueue().after(step, [=] { SDL_SetWindowSize(PG_Window(), 1040 + 200 * step, 480); });
    int frames = 0, filled = 0;
    auto watching = mainQueue().repeating(1 / 60.0, [&] {
        const auto& seen = engine().picture.items;
        // The shade is the first thing the script draws. Its bounds are compared with the view of
        // this moment, so a picture made for the former size would not count.
        filled += !seen.empty() && seen[0].bounds == PG_View();
        // 240 looks at 60 a second take 4 seconds, which takes in the three changes of size.
        if (++frames == 240) PS_Quit();
    });
    play("script opening is 100\n each frame\n shade #ffffffff\n end\n end");
    EXPECT_EQ(filled, frames);
}

}  // namespace
