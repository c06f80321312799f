#include "app/PortraitWindowPresenter.hpp"

#include <SDL2/SDL.h>
#include <malloc.h>

#include <algorithm>

#include "Platform/Services/Log.hpp"
#include "Platform/UI/Stage.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/CorvaneGameBridge.hpp"
#include "app/DeviceOrientation.hpp"

namespace diamondel {

using namespace platform;

namespace {

constexpr double untilSettled = 1;

// As large as the game's points, if the display has room for that.
double zoomFor(Size size, int display) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(display, &room) != 0) return 1;
    int width = 0, pixels = 0;
    SDL_GetWindowSize(PG_Window(), &width, nullptr);
    SDL_GetWindowSizeInPixels(PG_Window(), &pixels, nullptr);
    constexpr double withoutTitleBar = 0.94;
    return std::min(PG_Zoom() * width / pixels, room.h * withoutTitleBar / size.height);
}

// On the display where the game is.
SDL_Window* createWindow(Size size) {
    const int display = std::max(0, SDL_GetWindowDisplayIndex(PG_Window()));
    const int place = int(SDL_WINDOWPOS_CENTERED_DISPLAY(display));
    const int width = int(size.width * zoomFor(size, display));
    const int height = int(width * size.height / size.width);  // or a black line would be left
    // Some desktops let nothing else come in front of a game that fills the display.
    SDL_SetHint(SDL_HINT_X11_WINDOW_TYPE, "_NET_WM_WINDOW_TYPE_DIALOG");
    SDL_Window* window =
        SDL_CreateWindow("Diamondel", place, place, width, height,
                         SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    SDL_ResetHint(SDL_HINT_X11_WINDOW_TYPE);
    return window;
}

}  // namespace

// What the desktop knows of it.
struct PortraitWindowPresenter::Frame {
    explicit Frame(Size size) : window(createWindow(size)), renderer(PG_CreateRenderer(window)) {
        if (!renderer) {
            const std::string problem = SDL_GetError();
            SDL_DestroyWindow(window);
            throw std::runtime_error(problem);
        }
        SDL_SetWindowMinimumSize(window, int(size.width / 2), int(size.height / 2));
        SDL_RenderSetLogicalSize(renderer, int(size.width), int(size.height));
        // Above the game, but not above other programs. X looks at it when the window appears; Wayland knows only windows
        // that have appeared.
        SDL_SetWindowModalFor(window, PG_Window());
        SDL_ShowWindow(window);
        SDL_SetWindowModalFor(window, PG_Window());
    }
    ~Frame() {
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
    }

    SDL_Window* window;
    SDL_Renderer* renderer;
};

struct PortraitWindowPresenter::Window {
    Window(const View& rootView, int tag, std::shared_ptr<Frame> given)
        : tag(tag),
          scene(rootView, screen().size(), {12, 0, 12, 0}),
          frame(given ? std::move(given) : std::make_shared<Frame>(scene.size())),
          stage(frame->renderer, scene) {
        scene.setScheme(ColorScheme::dark);  // as it is around the game
    }

    void draw() {
        const bool hasChanged = !stage.update(Rect({}, scene.size())).empty();
        if (!std::exchange(isExposed, false) && !hasChanged) return;
        SDL_SetRenderDrawColor(frame->renderer, 0, 0, 0, 255);
        SDL_RenderClear(frame->renderer);
        stage.copy();
        SDL_RenderPresent(frame->renderer);
    }

    int tag;
    Scene scene;
    std::shared_ptr<Frame> frame;
    Stage stage;
    bool isExposed = true;
    AnyCancellable settling;  // the game hears nothing of a window that is gone by then
};

PortraitWindowPresenter::PortraitWindowPresenter() = default;
PortraitWindowPresenter::~PortraitWindowPresenter() = default;

void PortraitWindowPresenter::present(const View& rootView, int tag, bool pressSpaceAfterShow,
                                      const Action& completion) {
    if (window) return comeToFront();
    if (!PG_Window()) return;
    try {
        // What follows at once has the same frame: nothing closes and opens before the player's eyes.
        window = std::make_unique<Window>(rootView, tag, closing.empty() ? nullptr : closing.back()->frame);
    } catch (const std::exception& error) {
        return logError(std::string("No window for the competitions: ") + error.what());
    }
    window->settling = mainQueue().timer(untilSettled, [=, this] {
        // Where the game fills the display, the desktop may have left the keys to it.
        if (SDL_GetKeyboardFocus() == PG_Window()) comeToFront();
        if (pressSpaceAfterShow) CorvaneGameBridge::shared()->pressSpaceIfRoom3Or4();
        if (completion) completion();
    });
}

void PortraitWindowPresenter::dismiss(int tag, const Action& completion) {
    if (!window || window->tag != tag || isEnding) return;
    closing.push_back(std::move(window));
    Task(this, [this]() -> Async<> {
        // Flows that end with their window say so, and would close the next one.
        isEnding = true;
        std::exchange(closing, {});
        isEnding = false;
        malloc_trim(0);  // what whole screens have taken is of use to other programs
        // The keys go to the game again, also where no window manager sees to that.
        if (window || !PG_Window()) co_return;
        SDL_RaiseWindow(PG_Window());
        SDL_SetWindowInputFocus(PG_Window());
    });
    if (completion) completion();
}

Scene* PortraitWindowPresenter::scene() const {
    return window ? &window->scene : nullptr;
}

void PortraitWindowPresenter::comeToFront() {
    if (!window) return;
    SDL_RaiseWindow(window->frame->window);
    SDL_SetWindowInputFocus(window->frame->window);
}

void PortraitWindowPresenter::draw() {
    if (window) window->draw();
}

bool PortraitWindowPresenter::handle(const SDL_Event& event) {
    const bool hasWindow = event.type >= SDL_WINDOWEVENT && event.type < SDL_JOYAXISMOTION;
    if (!window || !hasWindow) return false;
    const bool isOurs = event.window.windowID == SDL_GetWindowID(window->frame->window);
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE) {
        dismiss(window->tag);  // also with the game's window, whose question nobody would see behind it
        return isOurs;
    }
    if (!isOurs) {
        // The game waits behind it, also where the desktop doesn't see to that.
        const bool isForTheGame = event.type == SDL_KEYDOWN || event.type == SDL_MOUSEBUTTONDOWN;
        if (isForTheGame) comeToFront();
        return isForTheGame;
    }
    window->isExposed |= event.type == SDL_WINDOWEVENT;
    if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F9)
        HeldDevice::shared()->turn();
    else
        window->stage.handle(event);
    return true;
}

void PortraitWindowPresenter::close() {
    window.reset();
    closing.clear();
}

}  // namespace diamondel
