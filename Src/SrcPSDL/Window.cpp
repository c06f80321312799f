#include "Src/SrcPSDL/Window.hpp"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "Platform/Async/Process.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Stage.hpp"
#include "Src/Engine.hpp"

using namespace platform;
using namespace std::string_view_literals;

namespace {

struct Release {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
    void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};

template <class Thing>
std::unique_ptr<Thing, Release> made(Thing* thing) {
    if (!thing) throw std::runtime_error(SDL_GetError());
    return std::unique_ptr<Thing, Release>(thing);
}

// Its windows are painted by a graphics driver. SDL would bring finished pictures there, but without the small pixels of
// displays that have them.
bool isWayland() {
    return SDL_GetCurrentVideoDriver() == "wayland"sv;
}

// SDL tells the game when the program is asked to end, but not when its terminal is closed. With "nohup" it goes on.
void endWithTheTerminal() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

struct Video {
    explicit Video(bool visible) {
        if (!visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
        // X takes the painted picture as it is. A graphics driver would need a second to start, and then longer for
        // each frame.
        if (SDL_GetCurrentVideoDriver() == "x11"sv) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        // A click that brings a window to the front is meant for what it hits, too.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // Then "quit" means that the session ends, which nothing holds up.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
        // Without a display SDL would draw where nobody sees it.
        if (visible && !SDL_getenv("SDL_VIDEODRIVER") && SDL_GetCurrentVideoDriver() == "offscreen"sv) {
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            throw std::runtime_error("there is no display to show the game on");
        }
        endWithTheTerminal();
    }
    ~Video() {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }
};

// In half steps: then every part of the window ends on a whole pixel. On a small display it is as large as fits.
double largestZoom(bool visible) {
    SDL_Rect room;
    if (!visible || SDL_GetDisplayUsableBounds(0, &room) != 0) return 1;
    const double largest = std::min(room.w / PG_WindowSize.width, room.h / PG_WindowSize.height);
    return largest < 1 ? largest : std::floor(largest * 2) / 2;
}

constexpr int unit = 40;  // points: all parts of the window are so many times as large
// In a window that isn't wide enough for the margins, what stands in them moves over the edges of the game.
constexpr double leastMargin = 105;

// What the game draws, in the pixels of the window.
struct Panorama {
    Panorama(SDL_Renderer* renderer, const Rect& view, double zoom)
        : view(view),
          surface(view.size(), zoom),
          texture(made(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                         surface.width(), surface.height()))) {}

    // Tells which pixels are others now.
    std::vector<SDL_Rect> show(const DisplayList& picture) {
        Canvas canvas({{}, view.size()});
        canvas.expect(picture.items.size());
        auto moved = canvas.translate(view.origin() * -1);
        canvas.append(picture);
        std::vector<SDL_Rect> changed;
        for (const Rect& part : surface.show(canvas.finish())) {
            const SDL_Rect& pixels =
                changed.emplace_back(int(part.x), int(part.y), int(part.width), int(part.height));
            SDL_UpdateTexture(texture.get(), &pixels,
                              surface.pixels() + pixels.y * (surface.stride() / 4) + pixels.x,
                              surface.stride());
        }
        return changed;
    }

    Rect view;
    Surface surface;
    std::unique_ptr<SDL_Texture, Release> texture;
};

// Members go in reverse order, the connection to the display last.
struct GameWindow {
    explicit GameWindow(bool visible)
        : visible(visible),
          video(visible),
          window(made(SDL_CreateWindow("Diamondel", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                       int(PG_WindowSize.width * largestZoom(visible)),
                                       int(PG_WindowSize.height * largestZoom(visible)),
                                       SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI))),
          renderer(made(PG_CreateRenderer(window.get()))) {
        SDL_SetWindowMinimumSize(window.get(), int(PG_WindowSize.width / 2), int(PG_WindowSize.height / 2));
        fill();
    }

    // The game and its margins are as large as there is room for, in the middle. The steps are such that each part ends
    // on a whole pixel. The landscape around them goes on to the window's edges.
    void fill() {
        int width = 0, height = 0;
        SDL_GetWindowSizeInPixels(window.get(), &width, &height);
        if (width == filled.x && height == filled.y) return;
        filled = {width, height};
        const double room =
            std::min(width / (PG_GameFrame.width + 2 * leastMargin), height / PG_WindowSize.height);
        zoom = std::max(1.0, std::floor(room * unit)) / unit;
        place.w = int(std::lround(PG_WindowSize.width * zoom));
        place.h = int(std::lround(PG_WindowSize.height * zoom));
        place.x = (width - place.w) / 2;
        place.y = (height - place.h) / 2;
        panorama.emplace(renderer.get(), view(), zoom);
        forOverlay();
        isExposed = true;
    }
    Rect view() const {
        return Rect(-place.x / zoom, -place.y / zoom, filled.x / zoom, filled.y / zoom)
            .offset(PG_GameFrame.origin() * -1);
    }

    // Only what looks different is drawn again and sent to the display, so a still picture costs nothing.
    void paint() {
        fill();
        std::vector<SDL_Rect> changed = panorama->show(picture);
        if (overlay)
            for (const Rect& part : overlay->update()) changed.push_back(pixelsOf(part));
        // The display ends the program when it is sent what lies outside the window, as in one that is very small.
        const SDL_Rect whole{0, 0, filled.x, filled.y};
        // A driver keeps nothing of the last frame.
        const bool isNew = std::exchange(isExposed, false) || (isWayland() && !changed.empty());
        if (isNew) changed = {whole};
        std::erase_if(changed, [&](SDL_Rect& part) { return !SDL_IntersectRect(&part, &whole, &part); });
        for (const SDL_Rect& part : changed) draw(part);
        if (!visible || changed.empty()) return;
        if (isNew) return SDL_RenderPresent(renderer.get());
        // The renderer draws on the window's own surface.
        SDL_RenderFlush(renderer.get());
        isExposed = SDL_UpdateWindowSurfaceRects(window.get(), changed.data(), int(changed.size())) != 0;
    }

    void draw(const SDL_Rect& part) {
        SDL_RenderSetScale(renderer.get(), 1, 1);
        SDL_RenderSetViewport(renderer.get(), nullptr);
        SDL_RenderSetClipRect(renderer.get(), &part);
        SDL_RenderCopy(renderer.get(), panorama->texture.get(), nullptr, nullptr);
        SDL_RenderSetViewport(renderer.get(), &place);
        const SDL_Rect inPlace{part.x - place.x, part.y - place.y, part.w, part.h};
        SDL_RenderSetClipRect(renderer.get(), &inPlace);
        forOverlay();
        if (overlay) overlay->draw(renderer.get());
        SDL_RenderSetClipRect(renderer.get(), nullptr);
    }

    // Which draws in points.
    void forOverlay() {
        SDL_RenderSetScale(renderer.get(), 1, 1);
        SDL_RenderSetViewport(renderer.get(), &place);
        const float scale = std::nextafter(float(zoom), 100.F);  // what isn't quite a pixel would be cut off
        SDL_RenderSetScale(renderer.get(), scale, scale);
    }
    SDL_Rect pixelsOf(const Rect& part) const {
        const int left = int(std::floor(part.x * zoom)), top = int(std::floor(part.y * zoom));
        return {place.x + left, place.y + top, int(std::ceil(part.right() * zoom)) - left + 1,
                int(std::ceil(part.bottom() * zoom)) - top + 1};
    }

    // Where the mouse is, in points of the picture.
    void locate(SDL_Event& event) const {
        if (event.window.windowID != SDL_GetWindowID(window.get())) return;
        int width = 0;
        SDL_GetWindowSize(window.get(), &width, nullptr);
        const double density = double(filled.x) / width;  // of pixels, on a display with small ones
        auto convert = [&](int& x, int& y) {
            x = int(std::floor((x * density - place.x) / zoom));
            y = int(std::floor((y * density - place.y) / zoom));
        };
        if (event.type == SDL_MOUSEMOTION) convert(event.motion.x, event.motion.y);
        if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP)
            convert(event.button.x, event.button.y);
    }

    void toggleFullScreen() {
        const bool isFull = SDL_GetWindowFlags(window.get()) & SDL_WINDOW_FULLSCREEN_DESKTOP;
        SDL_SetWindowFullscreen(window.get(), isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    }

    void handle(const SDL_WindowEvent& event) {
        switch (event.event) {
            case SDL_WINDOWEVENT_SIZE_CHANGED:
                filled = {};  // the renderer has forgotten its viewport
                fill();
                break;
            case SDL_WINDOWEVENT_SHOWN:
            case SDL_WINDOWEVENT_EXPOSED:
                isExposed = true;
                break;
            case SDL_WINDOWEVENT_CLOSE:
                if (event.windowID == SDL_GetWindowID(window.get())) PS_WindowClosed();
                break;
        }
    }

    bool visible;
    Video video;
    std::unique_ptr<SDL_Window, Release> window;
    std::unique_ptr<SDL_Renderer, Release> renderer;
    SDL_Point filled{};  // the size of the window
    double zoom = 1;
    SDL_Rect place{};  // of the picture in the window
    std::optional<Panorama> panorama;
    DisplayList picture;
    bool isExposed = true;  // all of the window has to be drawn again
    std::shared_ptr<GameOverlay> overlay;
};

std::unique_ptr<GameWindow>& openWindow() {
    return process().part<std::unique_ptr<GameWindow>>();
}

}  // namespace

void PG_Open(bool visible) {
    openWindow() = std::make_unique<GameWindow>(visible);
}
void PG_Close() {
    PG_SetOverlay(nullptr);
    openWindow().reset();
}
SDL_Window* PG_Window() {
    return openWindow() ? openWindow()->window.get() : nullptr;
}
SDL_Renderer* PG_Renderer() {
    return openWindow() ? openWindow()->renderer.get() : nullptr;
}
SDL_Renderer* PG_CreateRenderer(SDL_Window* window) {
    return SDL_CreateRenderer(window, -1, isWayland() ? SDL_RENDERER_ACCELERATED : SDL_RENDERER_SOFTWARE);
}
Rect PG_View() {
    return openWindow() ? openWindow()->view() : Rect({}, PG_WindowSize).offset(PG_GameFrame.origin() * -1);
}
double PG_HiddenMargin() {
    return openWindow() ? std::max(0.0, -openWindow()->place.x / openWindow()->zoom) : 0;
}
double PG_Zoom() {
    return openWindow() ? openWindow()->zoom : 1;
}

void PG_ComeToFront() {
    if (!PG_Window()) return;
    // Restoring one that fills the display would make it small.
    if (SDL_GetWindowFlags(PG_Window()) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(PG_Window());
    SDL_RaiseWindow(PG_Window());
}

void PG_SetOverlay(std::shared_ptr<GameOverlay> overlay) {
    if (openWindow()) openWindow()->overlay = std::move(overlay);
}

void PG_Show(DisplayList picture) {
    GameWindow& window = *openWindow();
    window.picture = std::move(picture);
    if (window.visible) window.paint();
}

void PG_SavePicture(const std::filesystem::path& png) {
    GameWindow& window = *openWindow();
    window.paint();
    if (isWayland()) window.draw({0, 0, window.filled.x, window.filled.y});
    auto picture = made(
        SDL_CreateRGBSurfaceWithFormat(0, window.filled.x, window.filled.y, 32, SDL_PIXELFORMAT_ARGB8888));
    SDL_RenderSetViewport(window.renderer.get(), nullptr);
    const bool isRead = SDL_RenderReadPixels(window.renderer.get(), nullptr, picture->format->format,
                                             picture->pixels, picture->pitch) == 0;
    window.forOverlay();
    if (!isRead || IMG_SavePNG(picture.get(), png.c_str()) != 0) throw std::runtime_error(SDL_GetError());
}

std::optional<Point> PG_PumpEvents() {
    std::optional<Point> click;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        auto& overlay = openWindow()->overlay;
        openWindow()->locate(event);
        if (event.type == SDL_WINDOWEVENT) openWindow()->handle(event.window);
        if (overlay && overlay->handle(event)) continue;
        if (event.type == SDL_QUIT) {
            PS_Quit();
        } else if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11) {
            openWindow()->toggleFullScreen();
        } else if (event.type == SDL_KEYDOWN && !event.key.repeat) {
            PK_QueueKey(commandKey(event.key.keysym));
        } else if (event.type == SDL_MOUSEMOTION) {
            engine().pointer = Point(event.motion.x, event.motion.y) - PG_GameFrame.origin();
        } else if (event.type == SDL_MOUSEBUTTONDOWN && event.button.button == SDL_BUTTON_LEFT) {
            click = Point{double(event.button.x), double(event.button.y)} - PG_GameFrame.origin();
        }
    }
    return click;
}
