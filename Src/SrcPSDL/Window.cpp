#include "Src/SrcPSDL/Window.hpp"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include <string_view>
#include <utility>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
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

struct Video {
    explicit Video(bool visible) {
        if (!visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
        // X takes the painted picture as it is. A graphics driver would need a second to start, and then longer for
        // each frame. Wayland only takes it from a driver.
        if (SDL_GetCurrentVideoDriver() == "x11"sv) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        // Without a display SDL would draw where nobody sees it.
        if (visible && !SDL_getenv("SDL_VIDEODRIVER") && SDL_GetCurrentVideoDriver() == "offscreen"sv) {
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            throw std::runtime_error("there is no display to show the game on");
        }
    }
    ~Video() {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }
};

// In half steps: then every part of the window ends on a whole pixel.
double largestZoom() {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return 1;
    const double largest = std::min(room.w / PG_WindowSize.width, room.h / PG_WindowSize.height);
    return std::max(1.0, std::floor(largest * 2) / 2);
}

constexpr int edge = 40;  // points of the picture that light up the margin beside them

// The field's light falls out of the picture on both sides, and fades. `border` is the column where it leaves.
std::vector<std::uint32_t> glow(const Surface& game, int border, int width) {
    const int strip = int(edge * game.scale()), inwards = border ? -1 : 1;
    std::vector<std::uint32_t> pixels(std::size_t(width * game.height()));
    for (int y = 0; y < game.height(); ++y) {
        const std::uint32_t* from = game.pixels() + y * (game.stride() / 4) + border;
        std::uint32_t* to = pixels.data() + y * width + (border ? 0 : width - 1);
        std::array<int, 3> light{};
        for (int x = 0; x < strip; ++x)
            for (int channel = 0; channel < 3; ++channel)
                light[channel] += int(from[x * inwards] >> (8 * channel) & 255);
        for (int x = 0; x < width; ++x) {
            const double part = (0.5 - 0.4 * x / width) / strip;
            for (int channel = 0; channel < 3; ++channel)
                to[-x * inwards] |= std::uint32_t(light[channel] * part) << (8 * channel);
        }
    }
    return pixels;
}

// Members go in reverse order, the connection to the display last.
struct GameWindow {
    explicit GameWindow(bool visible)
        : visible(visible),
          video(visible),
          zoom(largestZoom()),
          window(made(SDL_CreateWindow("Diamondel", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                       pixels(PG_WindowSize.width), pixels(PG_WindowSize.height), 0))),
          renderer(made(SDL_CreateRenderer(window.get(), -1, SDL_RENDERER_SOFTWARE))),
          game(PG_GameFrame.size(), zoom),
          texture(made(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                         pixels(PG_WindowSize.width), game.height()))) {
        SDL_RenderSetLogicalSize(renderer.get(), int(PG_WindowSize.width), int(PG_WindowSize.height));
    }

    int pixels(double points) const { return int(points * zoom); }

    void paint() {
        const int margin = pixels(PG_GameFrame.x), strip = pixels(edge);
        bool edgesChanged = false;
        for (const Rect& changed : game.show(picture)) {
            const int x = int(changed.x), y = int(changed.y);
            upload({margin + x, y, int(changed.width), int(changed.height)},
                   game.pixels() + y * (game.stride() / 4) + x, game.stride());
            edgesChanged |= changed.x < strip || changed.right() > game.width() - strip;
        }
        if (edgesChanged) {
            upload({0, 0, margin, game.height()}, glow(game, 0, margin).data(), margin * 4);
            upload({margin + game.width(), 0, margin, game.height()},
                   glow(game, game.width() - 1, margin).data(), margin * 4);
        }
        SDL_RenderCopy(renderer.get(), texture.get(), nullptr, nullptr);
        if (overlay) overlay->draw(renderer.get());
    }

    void upload(const SDL_Rect& part, const std::uint32_t* pixels, int stride) {
        SDL_UpdateTexture(texture.get(), &part, pixels, stride);
    }

    void toggleFullScreen() {
        const bool isFull = SDL_GetWindowFlags(window.get()) & SDL_WINDOW_FULLSCREEN_DESKTOP;
        SDL_SetWindowFullscreen(window.get(), isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    }

    // The rest of the program learns when it comes to the front and when it goes away.
    void handle(const SDL_WindowEvent& event) {
        double now = mainQueue().now();
        switch (event.event) {
            case SDL_WINDOWEVENT_CLOSE:
                if (event.windowID == SDL_GetWindowID(window.get())) PS_Quit();
                break;
            case SDL_WINDOWEVENT_MINIMIZED:
                notificationCentre().post(Notification::sceneDidEnterBackground);
                break;
            case SDL_WINDOWEVENT_RESTORED:
                notificationCentre().post(Notification::sceneWillEnterForeground);
                break;
            case SDL_WINDOWEVENT_FOCUS_LOST:
                lostFocus = now;
                break;
            case SDL_WINDOWEVENT_FOCUS_GAINED:
                // On its way between our own windows the focus rests nowhere for a moment.
                if (now - lostFocus > 0.2) notificationCentre().post(Notification::sceneDidActivate);
                lostFocus = infinity;
                break;
        }
    }

    bool visible;
    double lostFocus = -infinity;
    Video video;
    double zoom;
    std::unique_ptr<SDL_Window, Release> window;
    std::unique_ptr<SDL_Renderer, Release> renderer;
    Surface game;
    std::unique_ptr<SDL_Texture, Release> texture;
    DisplayList picture;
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
double PG_Zoom() {
    return openWindow() ? openWindow()->zoom : 1;
}

void PG_ComeToFront() {
    if (!PG_Window()) return;
    SDL_RestoreWindow(PG_Window());
    SDL_RaiseWindow(PG_Window());
}

void PG_SetOverlay(std::shared_ptr<GameOverlay> overlay) {
    if (openWindow()) openWindow()->overlay = std::move(overlay);
}

void PG_Show(DisplayList picture) {
    GameWindow& window = *openWindow();
    window.picture = std::move(picture);
    if (!window.visible) return;
    window.paint();
    SDL_RenderPresent(window.renderer.get());
}

void PG_SavePicture(const std::filesystem::path& png) {
    GameWindow& window = *openWindow();
    window.paint();
    auto picture = made(SDL_CreateRGBSurfaceWithFormat(0, window.pixels(PG_WindowSize.width),
                                                       window.pixels(PG_WindowSize.height), 32,
                                                       SDL_PIXELFORMAT_ARGB8888));
    if (SDL_RenderReadPixels(window.renderer.get(), nullptr, picture->format->format, picture->pixels,
                             picture->pitch) != 0 ||
        IMG_SavePNG(picture.get(), png.c_str()) != 0) {
        throw std::runtime_error(SDL_GetError());
    }
}

std::optional<Point> PG_PumpEvents() {
    std::optional<Point> click;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        auto& overlay = openWindow()->overlay;
        if (event.type == SDL_WINDOWEVENT) openWindow()->handle(event.window);
        if (overlay && overlay->handle(event)) continue;
        if (event.type == SDL_QUIT) {
            PS_Quit();
        } else if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11) {
            openWindow()->toggleFullScreen();
        } else if (event.type == SDL_KEYDOWN && !event.key.repeat) {
            PK_QueueKey(event.key.keysym.sym);
        } else if (event.type == SDL_MOUSEBUTTONDOWN && event.button.button == SDL_BUTTON_LEFT) {
            click = Point{double(event.button.x), double(event.button.y)} - PG_GameFrame.origin();
        }
    }
    return click;
}
