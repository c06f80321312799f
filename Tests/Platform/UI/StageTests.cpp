/*
 * Checks how a Scene is shown and driven through a Stage, using SDL renderers that need no
 * display. The pixel tests share one path: build a Scene from a view, join it to the renderer with
 * a Stage, settle or advance the main queue, call draw() with a frame, present, and read the
 * surface back. The queue has to run first because a new scene has an empty picture until its pass
 * is done. Input tests give hand-made SDL events to handle() and look at its answer, the bound
 * text, the caret or SDL's text input state. The tests with two windows use real SDL windows of
 * the dummy driver instead of the shared surface.
 */
#include "Platform/UI/Stage.hpp"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include <cstring>
#include <map>
#include <set>
#include <string>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/UI/UI.hpp"

using namespace platform;

namespace {

struct Switch : Component<Switch> {
    View body(Context& context) const {
        auto on = context.state(false);
        // The action copies the handle and not the value, so each tap reads the state as it is at
        // that moment and writes back the opposite: black, white, black.
        return button(View(on() ? Color::white : Color::black), [=] { on = !on(); });
    }
};

// A renderer that draws into memory.
class StageTest : public testing::Test {
 protected:
    void SetUp() override {
        restartProcess();
        // Time in the queue now moves when a test calls advance(), so a motion of one second can
        // be stepped through without waiting.
        mainQueue().useTestClock();
    }
    // The renderer draws into the surface and has to go before it.
    ~StageTest() override {
        SDL_DestroyRenderer(renderer);
        SDL_FreeSurface(output);
    }

    std::uint32_t pixel(int x, int y) const {
        // The pitch counts bytes, so the row is found through a char pointer and only then indexed
        // in whole pixels. With a pitch of 800, pixel(150, 50) lies 50 * 800 + 150 * 4 = 40600
        // bytes in. Nothing checks the range: x and y must stay within 0 to 199.
        auto* row = static_cast<const char*>(output->pixels) + y * output->pitch;
        return reinterpret_cast<const std::uint32_t*>(row)[x];
    }
    // Fills the button part of the event union, so it suits button presses and releases only. It
    // sets no window; a test with several windows must add the windowID itself.
    static SDL_Event mouse(std::uint32_t type, int x, int y) {
        SDL_Event event{.type = type};
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
        return event;
    }

    // ARGB8888 puts alpha in the top byte, so opaque red reads as 0xFFFF0000. This member must
    // stay above the renderer, whose initializer uses it.
    SDL_Surface* output = SDL_CreateRGBSurfaceWithFormat(0, 200, 200, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(output);
};

TEST_F(StageTest, APictureTakenBeforeThePassIsDrawnAgain) {
    Scene scene(Switch(), {50, 50}, {});
    EXPECT_TRUE(scene.picture().items.empty());
    mainQueue().settle();
    EXPECT_FALSE(scene.picture().items.empty());
}

// As a host does when a flow has ended.
TEST_F(StageTest, AWindowMayBeClosedByWhatIsShownInIt) {
    struct Window {
        std::unique_ptr<Scene> scene;
        std::unique_ptr<Stage> stage;
        // The stage was made with a reference to the scene, so it goes first. A second call does
        // no harm, since both pointers are empty by then.
        void close() { stage.reset(), scene.reset(); }
    };
    const Rect frame{0, 0, 50, 50};
    using Ending = View (*)(Window&, const Binding<bool>&);
    const std::map<std::string, Ending> endings{
        {"as it appears",
         [](Window& window, const Binding<bool>&) {
             return View(Color::white).onAppear([&window] { window.close(); });
         }},
        {"after a change",
         [](Window& window, const Binding<bool>& goes) {
             return View(Color::white).onChange(goes(), [&window](bool) { window.close(); });
         }},
        {"as a part of it goes",
         [](Window& window, const Binding<bool>& goes) {
             // Once the flag is set the first part is empty, and its handler closes the window
             // while the second part, which has a handler of its own, is still in place.
             return vstack({
                 goes() ? View() : View(Color::white).onDisappear([&window] { window.close(); }),
                 text("The rest").onDisappear([] {}),
             });
         }},
        {"by a tap",
         [](Window& window, const Binding<bool>&) {
             return button(View(Color::white), [&window] { window.close(); });
         }},
    };
    for (const auto& [way, ending] : endings) {
        struct Screen : Component<Screen> {
            Window* window;
            Ending ending;
            // A binding can't be made without a state, so the test holds an empty optional that
            // body() fills when it is built.
            std::optional<Binding<bool>>* goes;
            View body(Context& context) const {
                auto state = context.state(false);
                goes->emplace(state);
                return ending(*window, state);
            }
        };
        Window window;
        std::optional<Binding<bool>> goes;
        window.scene = std::make_unique<Scene>(Screen{.window = &window, .ending = ending, .goes = &goes},
                                               Size{50, 50}, Insets());
        window.stage = std::make_unique<Stage>(renderer, *window.scene);
        // The queue isn't settled before the expectation below, so the window must close from
        // inside these steps. A stage may thus be destroyed while its own draw() or handle() is
        // still running, and has to return without touching itself.
        window.stage->draw(frame);
        // Each step may have been the one that closed the window, so the pointer is tested again
        // before every use.
        if (window.stage) {
            *goes = true;
            window.stage->draw(frame);
        }
        if (window.stage) window.stage->handle(mouse(SDL_MOUSEBUTTONDOWN, 25, 25));
        if (window.stage) window.stage->handle(mouse(SDL_MOUSEBUTTONUP, 25, 25));
        EXPECT_FALSE(window.scene) << way;
        // Work that the closed scene left in the queue runs here, while the window and the binding
        // it may refer to still exist.
        mainQueue().settle();
    }
}

TEST_F(StageTest, DrawsTheSceneInItsFrameAndTakesTouchesThere) {
    Scene scene(Switch(), {50, 50}, {});
    Stage stage(renderer, scene);
    auto frame = [&] {
        // Settling first brings the state changed by a tap into the picture that is then drawn.
        mainQueue().settle();
        SDL_SetRenderDrawColor(renderer, 255, 0, 0, 255);
        SDL_RenderClear(renderer);
        // The scene is 50 by 50 and the frame twice that, starting at x = 100. The middle of the
        // frame, (150, 50), is the middle of the scene, (25, 25), while (50, 50) lies outside and
        // keeps the red of the clear.
        stage.draw({100, 0, 100, 100});
        SDL_RenderPresent(renderer);
    };
    frame();
    EXPECT_EQ(pixel(50, 50), 0xFFFF0000u);
    EXPECT_EQ(pixel(150, 50), 0xFF000000u);

    // The answer of handle() tells whether the event was the stage's own. The frame is known from
    // the last draw(), so one has to come before any touch.
    EXPECT_FALSE(stage.handle(mouse(SDL_MOUSEBUTTONDOWN, 50, 50)));
    EXPECT_FALSE(stage.handle(mouse(SDL_MOUSEBUTTONUP, 50, 50)));
    EXPECT_TRUE(stage.handle(mouse(SDL_MOUSEBUTTONDOWN, 150, 50)));
    EXPECT_TRUE(stage.handle(mouse(SDL_MOUSEBUTTONUP, 150, 50)));
    frame();
    EXPECT_EQ(pixel(150, 50), 0xFFFFFFFFu);
}

struct Stripes : Component<Stripes> {
    View body(Context&) const {
        return vstack({.spacing = 0}, {forEach(61, [](int row) {
                          return View(row % 2 ? Color::white : Color::black).frame({.height = 1});
                      })});
    }
};

TEST_F(StageTest, NoLineIsLostWhereTheFrameEndsWithinAPixel) {
    Scene scene(Stripes(), {50, 61}, {});
    Stage stage(renderer, scene);
    mainQueue().settle();
    // The frame runs from 0.4 to 60.6. Rounding both edges gives 0 and 61, one pixel for each
    // stripe. Were the height cut to 60, a stripe would vanish and the rows after it would have
    // the wrong colour.
    stage.draw({0, 0.4, 50, 60.2});
    SDL_RenderPresent(renderer);
    for (int row = 0; row < 61; ++row) EXPECT_EQ(pixel(25, row), row % 2 ? 0xFFFFFFFF : 0xFF000000) << row;
}

struct Fading : Component<Fading> {
    View body(Context& context) const {
        auto shown = context.state(false);
        return View(Color::white).opacity(shown() ? 1 : 0).onAppear([=] {
            withAnimation(Animation::linear(1), [&] { shown = true; });
        });
    }
};

TEST_F(StageTest, EachFrameSeesAMotionALittleFurther) {
    Scene scene(Fading(), {50, 50}, {});
    Stage stage(renderer, scene);
    // A linear second over 60 frames changes the shade by about 255 / 60 = 4.25 steps a frame, so
    // nearly every frame adds a new one. A motion that stands still or jumps would leave fewer.
    std::set<std::uint32_t> shades;
    for (int frame = 0; frame < 60; ++frame) {
        mainQueue().advance(1.0 / 60);
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        stage.draw({0, 0, 50, 50});
        SDL_RenderPresent(renderer);
        shades.insert(pixel(25, 25));
    }
    EXPECT_GT(shades.size(), 55u);
}

TEST_F(StageTest, WhatIsSeenThroughMixesWithWhatLiesBelow) {
    Scene scene(Color::white.opacity(0.5), {50, 50}, {});
    Stage stage(renderer, scene);
    mainQueue().settle();
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    stage.draw({0, 0, 50, 50});
    SDL_RenderPresent(renderer);
    // Half of white over black is 127.5. The mask takes the blue byte, and the tolerance allows
    // for rounding.
    EXPECT_NEAR(int(pixel(25, 25) & 255), 128, 2);
}

TEST_F(StageTest, CommandsAreWhereTheyAreOnALatinKeyboard) {
    std::string typed;
    const Binding<std::string> words{[&] { return typed; }, [&](const std::string& text) { typed = text; }};
    Scene scene(textField("", words), {200, 50}, {});
    Stage stage(renderer, scene);
    mainQueue().settle();
    stage.draw({0, 0, 200, 50});
    scene.key({Key::tab});
    // The key is given by its place on the keyboard and by the Cyrillic letter found there. The
    // text event follows even when control is held, to show that a command isn't typed as well.
    const auto press = [&](SDL_Scancode place, SDL_Keycode letter, const char* text, bool control) {
        SDL_Event key{.type = SDL_KEYDOWN}, input{.type = SDL_TEXTINPUT};
        key.key.keysym.scancode = place;
        key.key.keysym.sym = letter;
        key.key.keysym.mod = control ? KMOD_LCTRL : KMOD_NONE;
        // SDL holds this text in an array of 32 bytes, terminator included, so only short texts
        // fit.
        std::strcpy(input.text.text, text);
        stage.handle(key);
        stage.handle(input);
        mainQueue().settle();
    };
    press(SDL_SCANCODE_V, 0x43C, "м", false);
    press(SDL_SCANCODE_F, 0x430, "а", false);
    EXPECT_EQ(typed, "ма");
    press(SDL_SCANCODE_A, 0x444, "ф", true);  // all of it
    EXPECT_EQ(typed, "ма");
    // This letter replaces what the command selected. Had the command been missed because the key
    // bears another letter, the text would be "мам".
    press(SDL_SCANCODE_V, 0x43C, "м", false);
    EXPECT_EQ(typed, "м");
}

TEST_F(StageTest, AnInputMethodBeginsAnewWhenAFingerEndsWhatItComposes) {
    Scene scene(vstack({textField("", Binding<std::string>::constant("")), View(Color::white)}), {200, 50},
                {});
    Stage stage(renderer, scene);
    const auto draw = [&] {
        mainQueue().settle();
        stage.draw({0, 0, 200, 50});
    };
    draw();
    scene.key({Key::tab});
    draw();
    SDL_Event composing{.type = SDL_TEXTEDITING};
    std::strcpy(composing.edit.text, "수");
    EXPECT_TRUE(stage.handle(composing));
    // Stopping text input by hand leaves a mark: if the stage starts it again,
    // SDL_IsTextInputActive() turns true. The checks below use this to show that a draw doesn't
    // restart it during a composition, but does after the press has ended one.
    SDL_StopTextInput();
    draw();
    EXPECT_FALSE(SDL_IsTextInputActive()) << "it goes on composing";
    stage.handle(mouse(SDL_MOUSEBUTTONDOWN, 100, 40));
    draw();
    EXPECT_TRUE(SDL_IsTextInputActive());
}

TEST_F(StageTest, ALongPhraseIsSeenWholeWhileItIsComposed) {
    Scene scene(textField("", Binding<std::string>::constant("")), {2000, 50}, {});
    Stage stage(renderer, scene);
    mainQueue().settle();
    scene.key({Key::tab});
    const auto caretAfter = [&](int words) {
        std::string phrase;
        for (; words > 0; --words) phrase += "word ";
        SDL_Event event{.type = SDL_TEXTEDITING_EXT};
        // By SDL's convention the text of this event belongs to whoever handles it and is released
        // with SDL_free, so it is allocated by SDL and not freed here.
        event.editExt.text = SDL_strdup(phrase.c_str());
        EXPECT_TRUE(stage.handle(event));
        return scene.caret().x;
    };
    EXPECT_STREQ(SDL_GetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT), "1");
    // The phrases take 50 and 100 bytes, both more than the 32 of a plain editing event. If they
    // were cut to that length, the two carets would stand at the same place.
    EXPECT_LT(caretAfter(10), caretAfter(20));
}

struct DesktopWindow {
    ~DesktopWindow() {
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
    }

    // The members are made in this order, and each one needs those above it: the renderer its
    // window, the stage its renderer and scene.
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 50, 50, 0);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    Scene scene{Switch(), {50, 50}, {}};
    Stage stage{renderer, scene};
};

struct SeveralWindowsTest : StageTest {
    SeveralWindowsTest() {
        // SDL reads this hint when video starts, so it must be set before the call below.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
    }
    ~SeveralWindowsTest() override {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }
};

TEST_F(SeveralWindowsTest, AClickInOneOfThemPressesNothingInTheOther) {
    DesktopWindow game, prizes;
    for (DesktopWindow* each : {&game, &prizes}) each->stage.draw({0, 0, 50, 50});
    SDL_Event click = mouse(SDL_MOUSEBUTTONDOWN, 25, 25);
    // Both windows have the same size and frame, so the point fits either of them and only this id
    // tells whose click it is.
    click.button.windowID = SDL_GetWindowID(game.window);
    EXPECT_FALSE(prizes.stage.handle(click));
    EXPECT_TRUE(game.stage.handle(click));
}

TEST_F(SeveralWindowsTest, TheProgramIsInFrontWhileOneOfThemIs) {
    std::vector<std::string> heard;
    Cancellables cancellables;
    for (auto name : {Notification::sceneDidActivate, Notification::sceneDidDeactivate,
                      Notification::sceneDidEnterBackground, Notification::sceneWillEnterForeground})
        notificationCentre().publisher(name).sink([&, name] { heard.push_back(name); }).store(cancellables);

    DesktopWindow game, prizes;
    // Returns what was heard in this span and empties the list, so each expectation sees only its
    // own news.
    const auto newsAfter = [&](double seconds) {
        SDL_PumpEvents();
        mainQueue().advance(seconds);
        return std::exchange(heard, {});
    };
    const auto focus = [](const DesktopWindow& on, SDL_WindowEventID change) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.windowID = SDL_GetWindowID(on.window);
        event.window.event = std::uint8_t(change);
        SDL_PushEvent(&event);
    };
    using testing::ElementsAre;

    focus(game, SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_THAT(newsAfter(1), ElementsAre("sceneDidActivate"));
    focus(game, SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_THAT(newsAfter(0.05), ElementsAre());
    // The other window gains the focus only 0.05 seconds after the first lost it, and nothing is
    // told: moving between windows doesn't count as leaving. Hiding the first one isn't news
    // either while the second is still shown.
    focus(prizes, SDL_WINDOWEVENT_FOCUS_GAINED);
    SDL_HideWindow(game.window);
    EXPECT_THAT(newsAfter(1), ElementsAre());
    // Now no window takes the focus over, so the loss is told once the second has passed.
    focus(prizes, SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_THAT(newsAfter(1), ElementsAre("sceneDidDeactivate"));
    SDL_HideWindow(prizes.window);
    EXPECT_THAT(newsAfter(1), ElementsAre("sceneDidEnterBackground"));
    SDL_ShowWindow(game.window);
    focus(game, SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_THAT(newsAfter(1), ElementsAre("sceneWillEnterForeground", "sceneDidActivate"));
}

}  // namespace
