#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Scene.hpp"

struct SDL_Keysym;
struct SDL_Renderer;
struct SDL_Texture;
union SDL_Event;

namespace platform {

// The key's code, whatever the keyboard: both Enters are one. Commands are named by Latin letters; a keyboard with others
// has them where the Latin ones usually are.
std::int32_t commandKey(const SDL_Keysym& key);

// Shows a scene through an SDL renderer, over a game or alone in a window, and brings it what a person does.
// The scene may be drawn at any size: it is painted in the pixels that it really covers. Whoever has the
// event loop calls handle() for each event, topmost stage first, and draws once a frame. Each stage takes the input of its
// own window. From the first one on, the program learns when it comes to the front and when it goes away.
class Stage {
 public:
    Stage(SDL_Renderer* renderer, Scene& scene);
    ~Stage();
    Stage(const Stage&) = delete;

    // All in the renderer's coordinates. Brings the picture up to date and tells where it looks different now.
    std::vector<Rect> update(const Rect& frame);
    // Copies the picture as it is.
    void copy();
    // Both at once, for whoever draws everything in each frame.
    void draw(const Rect& frame);
    // True when the scene took it, so that it isn't meant for anything below.
    bool handle(const SDL_Event& event);

 private:
    struct Release {
        void operator()(SDL_Texture* texture) const;
    };

    void upload(const std::vector<Rect>& changed);
    Point inScene(double x, double y) const;
    bool press(const SDL_Event& event);
    bool wheel(const SDL_Event& event);
    bool key(const SDL_Event& event);
    bool compose(const char* text);
    bool scrollByKey(int code);
    void endPinch();
    bool roll();
    void followTyping();

    SDL_Renderer* renderer;
    Scene& scene;
    Rect frame;
    std::optional<Surface> surface;
    std::unique_ptr<SDL_Texture, Release> texture;
    std::vector<std::uint32_t> straight;  // pixels on their way to the texture
    bool stale = true;
    bool pressed = false;
    bool commands = false;  // the control key is down
    ScrollEvent wheeled;    // what is left of the wheel's last notches
    std::optional<PinchEvent> pinch;
    std::optional<bool> textInputBefore;  // while somebody types here
    bool composes = false;                // the input method, as far as it knows
    const std::shared_ptr<void> alive = std::make_shared<int>();
};

}  // namespace platform
