#include "app/PortraitWindowPresenter.hpp"

#include <SDL2/SDL.h>

#include "Platform/Services/Log.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/CorvaneGameBridge.hpp"
#include "app/DeviceOrientation.hpp"
#include "app/PassThroughHostingView.hpp"

namespace diamondel {

using namespace platform;

namespace {

constexpr double untilSettled = 1;

// As large as the game's points, if the display has room for that.
double zoomFor(Size size) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return 1;
    constexpr double withoutTitleBar = 0.94;
    return std::min(double(PG_Zoom()), room.h * withoutTitleBar / size.height);
}

}  // namespace

struct PortraitWindowPresenter::Window {
    Window(const View& rootView, int tag, Size size = screen().size())
        : tag(tag),
          window(SDL_CreateWindow("Diamondel", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  int(size.width * zoomFor(size)), int(size.height * zoomFor(size)),
                                  SDL_WINDOW_ALWAYS_ON_TOP)),
          renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE)) {
        if (!renderer) throw std::runtime_error(SDL_GetError());
        SDL_RenderSetLogicalSize(renderer, int(size.width), int(size.height));
        content.emplace(renderer, rootView, Rect({}, size), Insets{12, 0, 12, 0});
    }
    ~Window() {
        content.reset();
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
    }

    int tag;
    SDL_Window* window;
    SDL_Renderer* renderer;
    std::optional<PassThroughHostingView> content;
};

PortraitWindowPresenter::PortraitWindowPresenter() = default;
PortraitWindowPresenter::~PortraitWindowPresenter() = default;

void PortraitWindowPresenter::present(const View& rootView, int tag, bool pressSpaceAfterShow,
                                      const Action& completion) {
    if (window || !PG_Window()) return;
    try {
        window = std::make_unique<Window>(rootView, tag);
    } catch (const std::exception& error) {
        return logError(std::string("No window for the competitions: ") + error.what());
    }
    mainQueue().after(untilSettled, [=] {
        if (pressSpaceAfterShow) CorvaneGameBridge::shared()->pressSpaceIfRoom3Or4();
        if (completion) completion();
    });
}

void PortraitWindowPresenter::dismiss(int tag, const Action& completion) {
    if (!window || window->tag != tag) return;
    SDL_HideWindow(window->window);
    // The keys go to the game again, also where no window manager sees to that.
    SDL_RaiseWindow(PG_Window());
    SDL_SetWindowInputFocus(PG_Window());
    closing = std::move(window);
    Task(this, [this]() -> Async<> {
        closing.reset();
        co_return;
    });
    if (completion) completion();
}

void PortraitWindowPresenter::draw() {
    if (!window) return;
    SDL_SetRenderDrawColor(window->renderer, 0, 0, 0, 255);
    SDL_RenderClear(window->renderer);
    window->content->draw();
    SDL_RenderPresent(window->renderer);
}

bool PortraitWindowPresenter::handle(const SDL_Event& event) {
    const bool hasWindow = event.type >= SDL_WINDOWEVENT && event.type < SDL_JOYAXISMOTION;
    if (!window || !hasWindow || event.window.windowID != SDL_GetWindowID(window->window)) return false;
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE)
        dismiss(window->tag);
    else if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F9)
        HeldDevice::shared()->turn();
    else
        window->content->handle(event);
    return true;
}

void PortraitWindowPresenter::close() {
    window.reset();
    closing.reset();
}

}  // namespace diamondel
