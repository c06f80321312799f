/*
 * Brings a scene and SDL together: the scene is painted into a surface, the parts that changed go
 * to a streaming texture, and the texture is copied to the renderer. Each frame update() comes
 * before copy(), since it makes the texture and notes the frame; draw() does both. The other way,
 * handle() turns SDL events into pointer, scroll, pinch, key and text calls, and places them by
 * that noted frame. Handlers run by the scene may destroy the stage in the middle of a frame.
 * Beside this, window events are gathered over all windows and posted as notifications of the
 * program coming and going.
 */
#include "Platform/UI/Stage.hpp"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <set>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace platform {
namespace {

// Also the step of an arrow key, so that keys and wheel feel alike.
constexpr double pointsPerNotch = 48;
constexpr double pinchPerNotch = 1.1;

// Space is left out because it is a key only while nobody types; key() adds it. The keypad's Enter
// arrives here as SDLK_RETURN, already changed by commandKey().
std::optional<Key> specialKey(SDL_Keycode code) {
    switch (code) {
        case SDLK_RETURN:
            return Key::enter;
        case SDLK_TAB:
            return Key::tab;
        case SDLK_ESCAPE:
            return Key::escape;
        case SDLK_BACKSPACE:
            return Key::backspace;
        case SDLK_DELETE:
            return Key::forwardDelete;
        case SDLK_LEFT:
            return Key::left;
        case SDLK_RIGHT:
            return Key::right;
        case SDLK_UP:
            return Key::up;
        case SDLK_DOWN:
            return Key::down;
        case SDLK_HOME:
            return Key::home;
        case SDLK_END:
            return Key::end;
        default:
            return {};
    }
}

// Whether somebody sees the program and works with it. All its windows count together, also those without a stage.
class Attention {
 public:
    // SDL keeps a bare pointer to this object, so the watch has to end with it.
    ~Attention() { SDL_DelEventWatch(hear, this); }

    void add(SDL_Window* window) {
        windows.insert(SDL_GetWindowID(window));
        // Whoever has ended SDL and begun anew isn't told any more.
        SDL_DelEventWatch(hear, this);
        // Removed and added again, the watch is registered once however many stages there are.
        // Added twice, it would hear each event twice.
        SDL_AddEventWatch(hear, this);
        // A window may have had the focus before its stage was made. No event would tell of that
        // any more.
        if (SDL_GetKeyboardFocus()) mainQueue().post([this] { activate(); });
    }

 private:
    // SDL calls a watch on whatever thread adds the event, so the window's part is copied and the
    // work is left to the main queue. SDL ignores what a watch returns.
    static int hear(void* self, SDL_Event* event) {
        if (event->type == SDL_WINDOWEVENT)
            mainQueue().post([self, news = event->window] {
                static_cast<Attention*>(self)->follow(news.windowID, news.event);
            });
        return 0;
    }
    // The event only gives the occasion; what counts is the state of all windows now. With two
    // windows open, minimizing one changes nothing and posts nothing.
    void follow(std::uint32_t window, std::uint8_t change) {
        windows.insert(window);
        const bool seen = isSeen();
        if (std::exchange(wasSeen, seen) != seen)
            notificationCentre().post(seen ? Notification::sceneWillEnterForeground
                                           : Notification::sceneDidEnterBackground);
        if (change == SDL_WINDOWEVENT_FOCUS_GAINED) activate();
        // On its way between two windows the focus rests nowhere for a moment.
        if (change == SDL_WINDOWEVENT_FOCUS_LOST && isActive)
            leaving = mainQueue().timer(0.2, [this] {
                isActive = false;
                notificationCentre().post(Notification::sceneDidDeactivate);
            });
    }
    // The timer is stopped first. When the focus comes back within the 0.2 seconds, isActive is
    // still true, and neither notification goes out.
    void activate() {
        leaving.cancel();
        if (!std::exchange(isActive, true)) notificationCentre().post(Notification::sceneDidActivate);
    }
    // Forgets windows that SDL no longer knows, then asks whether at least one is neither hidden
    // nor minimized. With no window left the answer is yes.
    bool isSeen() {
        std::erase_if(windows, [](std::uint32_t id) { return !SDL_GetWindowFromID(id); });
        return windows.empty() || std::ranges::any_of(windows, [](std::uint32_t id) {
                   constexpr auto away = SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED;
                   return !(SDL_GetWindowFlags(SDL_GetWindowFromID(id)) & away);
               });
    }

    std::set<std::uint32_t> windows;
    // Starts as true, so the first window to appear isn't announced as a return to the foreground.
    // isActive starts as false, so the first focus is announced.
    bool wasSeen = true;
    bool isActive = false;
    AnyCancellable leaving;
};

}  // namespace

std::int32_t commandKey(const SDL_Keysym& key) {
    if (key.sym == SDLK_KP_ENTER) return SDLK_RETURN;
    const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    // A Cyrillic letter on the key of the Latin C has a code above '~' and lies two places after
    // A, which gives 'a' + 2 = 'c'. Arrow keys also have codes above '~', but no letter's place,
    // and stay as they are.
    return key.sym > '~' && isLetter ? 'a' + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

void Stage::Release::operator()(SDL_Texture* texture) const {
    SDL_DestroyTexture(texture);
}

Stage::Stage(SDL_Renderer* renderer, Scene& scene) : renderer(renderer), scene(scene) {
    // Only a mark: however often the scene changes between two frames, it is painted once. The
    // scene has one such callback, so it can serve one stage at a time.
    scene.onChange = [this] { stale = true; };
    // Without this SDL cuts long compositions to the fixed size of SDL_TEXTEDITING; with it they
    // come whole as SDL_TEXTEDITING_EXT.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    process().part<Attention>().add(SDL_RenderGetWindow(renderer));
}

Stage::~Stage() {
    // The callback holds this stage, and the scene lives on after it.
    scene.onChange = nullptr;
}

void Stage::draw(const Rect& where) {
    // The pointer expires together with the stage, so it tells whether update() has returned to a
    // stage that still exists.
    const std::weak_ptr stillOpen = alive;
    update(where);
    if (!stillOpen.expired()) copy();
}

std::vector<Rect> Stage::update(const Rect& where) {
    frame = where;
    const std::weak_ptr stillOpen = alive;
    roll();
    scene.nextFrame();
    if (stillOpen.expired()) return {};  // a handler has closed all of it
    float scaleX = 1, scaleY = 1;
    SDL_RenderGetScale(renderer, &scaleX, &scaleY);
    // The corner moves to a whole pixel, as copy() needs it. At a scale of 1.5, 10.3 is pixel
    // 15.45, becomes 15 and so 10.
    frame.x = std::round(frame.x * scaleX) / scaleX;
    frame.y = std::round(frame.y * scaleY) / scaleY;
    // Pixels per unit of the scene: a frame 200 wide at a renderer scale of 2 shows a scene 400
    // wide at 1. The width alone decides.
    double scale = frame.width * scaleX / scene.size().width;
    if (!surface || surface->size() != scene.size() || std::abs(surface->scale() - scale) > 0.001) {
        surface.emplace(scene.size(), scale);
        texture.reset();
        stale = true;
    }
    std::vector<Rect> changed;
    // The mark is cleared before painting, so a change reported meanwhile counts for the next
    // frame.
    if (std::exchange(stale, false)) changed = surface->show(scene.picture());
    // A new texture has no defined content, so the whole surface goes up, even when the scene
    // hasn't changed. That is also why a failed creation loses nothing: the next update tries
    // again and sends everything.
    if (!texture) {
        texture.reset(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING,
                                        surface->width(), surface->height()));
        if (!texture) return {};
        SDL_SetTextureBlendMode(texture.get(), SDL_BLENDMODE_BLEND);
        changed = {Rect{0, 0, double(surface->width()), double(surface->height())}};
    }
    upload(changed);
    followTyping();
    for (Rect& part : changed)
        part = {frame.x + part.x / scaleX, frame.y + part.y / scaleY, part.width / scaleX,
                part.height / scaleY};
    return changed;
}

void Stage::copy() {
    if (!texture) return;
    // Pixel for pixel. Stretched by a fraction of one, the picture would lose a line.
    float scaleX = 1, scaleY = 1;
    SDL_RenderGetScale(renderer, &scaleX, &scaleY);
    // Some renderers cut fractions off, and 968.99 pixels are 969.
    const auto points = [](int pixels, float scale) { return (float(pixels) + 0.01F) / scale; };
    // Only the corner comes from the frame. The size follows from the surface's pixels, which
    // keeps the copy unscaled.
    const SDL_FRect target{float(frame.x), float(frame.y), points(surface->width(), scaleX),
                           points(surface->height(), scaleY)};
    SDL_RenderCopyF(renderer, texture.get(), nullptr, &target);
}

void Stage::upload(const std::vector<Rect>& changed) {
    for (const Rect& part : changed) {
        int width = int(part.width), height = int(part.height);
        straight.resize(std::size_t(width) * std::size_t(height));
        // Textures blend with such colours; every renderer can do that.
        std::uint32_t* to = straight.data();
        for (int y = 0; y < height; ++y) {
            // The stride counts bytes and a pixel has four, hence the division. The rows are
            // packed without gaps in the buffer, so its pitch below is just the width times four.
            const std::uint32_t* from =
                surface->pixels() + (int(part.y) + y) * (surface->stride() / 4) + int(part.x);
            to = std::transform(from, from + width, to, unmultiplied);
        }
        SDL_Rect target{int(part.x), int(part.y), width, height};
        SDL_UpdateTexture(texture.get(), &target, straight.data(), width * 4);
    }
}

Point Stage::inScene(double x, double y) const {
    // Before the first update there is no frame to divide by; the answer lies outside any scene.
    if (frame.empty()) return {-1, -1};
    return {(x - frame.x) * scene.size().width / frame.width,
            (y - frame.y) * scene.size().height / frame.height};
}

bool Stage::handle(const SDL_Event& event) {
    // All kinds of input name their window in the same place.
    const bool isInput = event.type >= SDL_KEYDOWN && event.type < SDL_JOYAXISMOTION;
    SDL_Window* window = isInput ? SDL_GetWindowFromID(event.key.windowID) : nullptr;
    // An event whose window SDL doesn't know passes on to the stage.
    if (window && window != SDL_RenderGetWindow(renderer)) return false;
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEMOTION:
            return press(event);
        case SDL_MOUSEWHEEL:
            return wheel(event);
        case SDL_KEYDOWN:
            // Noted before anything else, because the text event that may follow a key doesn't say
            // whether control is down.
            commands = (event.key.keysym.mod & KMOD_CTRL) != 0;
            return key(event);
        case SDL_KEYUP:
            commands = (event.key.keysym.mod & KMOD_CTRL) != 0;
            if (event.key.keysym.sym == SDLK_LCTRL || event.key.keysym.sym == SDLK_RCTRL) endPinch();
            return false;
        case SDL_TEXTINPUT:
            // Finished text ends the composition. Left set, followTyping() would think it was
            // broken off and start the input method anew.
            composes = false;
            // Where letters aren't Latin ones, a command brings its letter along.
            return (commands && scene.typing()) || scene.text({event.text.text, false});
        case SDL_TEXTEDITING:
            return compose(event.edit.text);
        case SDL_TEXTEDITING_EXT:  // a long one; its text belongs to whoever takes it
            if (!compose(event.editExt.text)) return false;
            SDL_free(event.editExt.text);
            return true;
        case SDL_RENDER_TARGETS_RESET:
        case SDL_RENDER_DEVICE_RESET:
            // The pixels on the graphics card are lost, those in the surface aren't; the next
            // update sends them again. Other stages need the event too, hence false.
            texture.reset();
            return false;
        default:
            return false;
    }
}

// What began in the scene belongs to it until the finger is lifted, wherever that is.
bool Stage::press(const SDL_Event& event) {
    if (event.type == SDL_MOUSEMOTION)
        return pressed &&
               (scene.pointer({PointerEvent::Phase::move, inScene(event.motion.x, event.motion.y)}), true);
    if (event.button.button != SDL_BUTTON_LEFT) return false;
    Point at = inScene(event.button.x, event.button.y);
    if (event.type == SDL_MOUSEBUTTONDOWN) {
        pressed = Rect({}, scene.size()).contains(at) &&
                  scene.pointer({PointerEvent::Phase::down, at, event.button.clicks > 1});
        // Movement and release are then reported even outside the window.
        if (pressed) SDL_CaptureMouse(SDL_TRUE);
        return pressed;
    }
    // A release whose press wasn't taken here belongs to somebody else.
    if (!std::exchange(pressed, false)) return false;
    SDL_CaptureMouse(SDL_FALSE);
    scene.pointer({PointerEvent::Phase::up, at});
    return true;
}

bool Stage::wheel(const SDL_Event& event) {
    int x = 0, y = 0;
    // Wheel events are placed by the mouse's position, which SDL gives in the window's
    // coordinates; the renderer's are needed.
    SDL_GetMouseState(&x, &y);
    float logicalX = float(x), logicalY = float(y);
    SDL_RenderWindowToLogical(renderer, x, y, &logicalX, &logicalY);
    Point at = inScene(logicalX, logicalY);
    if (!Rect({}, scene.size()).contains(at)) return false;
    if (SDL_GetModState() & KMOD_CTRL) {
        if (!pinch) pinch = PinchEvent{PinchEvent::Phase::change, at, 1};
        // Notches multiply: two up give 1.21, and two down from there lead back to 1. The place
        // stays where the pinch began.
        pinch->scale *= std::pow(pinchPerNotch, double(event.wheel.preciseY));
        return scene.pinch(*pinch);
    }
    endPinch();
    wheeled.position = at;
    Point notches{-event.wheel.preciseX, event.wheel.preciseY};
    if (SDL_GetModState() & KMOD_SHIFT) std::swap(notches.x, notches.y);
    // Added to what is still to be rolled, so quick notches pile up.
    wheeled.delta += notches * pointsPerNotch;
    return roll();
}

// A wheel jumps from notch to notch; the content follows over the next few frames.
bool Stage::roll() {
    // Of 48 points the first step takes 14.4, the next 10.08 of the remaining 33.6. Once the step
    // would be shorter than half a point, the rest goes at once, or it would never end.
    Point step = wheeled.delta * 0.3;
    if (step.distance({}) < 0.5) step = wheeled.delta;
    wheeled.delta = wheeled.delta - step;
    bool moved = !(step == Point()) && scene.scroll({wheeled.position, step});
    // When nothing scrolls, the rest is dropped, so that it can't come out later somewhere else.
    if (!moved) wheeled.delta = {};
    return moved;
}

// As the mouse wheel does.
bool Stage::scrollByKey(int code) {
    const Size room = scene.size();
    // A fifth of the page stays in view to read on from.
    const Point page{0, 0.8 * room.height};
    Point way;
    if (code == SDLK_UP) way = {0, pointsPerNotch};
    if (code == SDLK_DOWN) way = {0, -pointsPerNotch};
    if (code == SDLK_LEFT) way = {pointsPerNotch, 0};
    if (code == SDLK_RIGHT) way = {-pointsPerNotch, 0};
    if (code == SDLK_PAGEUP) way = page;
    if (code == SDLK_PAGEDOWN) way = page * -1;
    if (way == Point()) return false;
    // A sheet leaves the middle free.
    for (double height : {0.5, 0.75, 0.25}) {
        // Tried at several heights until something scrolls there. A roll() that fails empties the
        // delta, so the next try carries just this one step.
        wheeled = {Rect({}, room).at({0.5, height}), wheeled.delta + way};
        if (roll()) return true;
    }
    return false;
}

void Stage::endPinch() {
    if (!pinch) return;
    pinch->phase = PinchEvent::Phase::end;
    // The pinch is emptied before the scene hears of its end, which carries the last scale.
    scene.pinch(*std::exchange(pinch, std::nullopt));
}

bool Stage::key(const SDL_Event& event) {
    const SDL_Keycode code = commandKey(event.key.keysym);
    const int held = event.key.keysym.mod;
    KeyEvent key{.shift = (held & KMOD_SHIFT) != 0, .control = (held & KMOD_CTRL) != 0};
    std::optional<Key> special = specialKey(code);
    if (code == SDLK_SPACE && !scene.typing()) special = Key::space;
    if (special) {
        // A key that stays down presses a button once.
        const bool presses = special == Key::enter || special == Key::space || special == Key::escape;
        // The repeats are swallowed, not passed on. While somebody types, they go through.
        if (event.key.repeat && presses && !scene.typing()) return true;
        key.key = *special;
        return scene.key(key) || scrollByKey(code);
    }
    // Reached by the page keys; arrows are special and have returned above.
    if (scrollByKey(code)) return true;
    // Without control the character follows as text; until then nobody else should act on it.
    if (!key.control || code < ' ' || code > '~') return scene.typing();
    key.character = char(code);
    return scene.key(key);
}

bool Stage::compose(const char* text) {
    if (!scene.text({text, true})) return false;
    // An empty text means that the composition is over.
    composes = *text != 0;
    return true;
}

// Input methods stand beside the caret. What was there before typing began is put back afterwards.
void Stage::followTyping() {
    // The input method shall forget what was written without it.
    if (composes && !scene.composing()) {
        composes = false;
        SDL_StopTextInput();
        SDL_StartTextInput();
    }
    if (!scene.typing()) {
        // True only when a value is there and it is false: this stage turned text input on. If it
        // was on before, or nobody typed here, it is left alone.
        if (textInputBefore == false) SDL_StopTextInput();
        textInputBefore.reset();
        return;
    }
    if (!textInputBefore) {
        textInputBefore = SDL_IsTextInputActive() == SDL_TRUE;
        SDL_StartTextInput();
    }
    Rect caret = scene.caret();
    double factor = frame.width / scene.size().width;
    const Point start = frame.origin() + caret.origin() * factor;
    const Point end = start + Point{caret.width, caret.height} * factor;
    SDL_Rect place{};  // in the window
    int right = 0, bottom = 0;
    SDL_RenderLogicalToWindow(renderer, float(start.x), float(start.y), &place.x, &place.y);
    SDL_RenderLogicalToWindow(renderer, float(end.x), float(end.y), &right, &bottom);
    // A thin caret may begin and end in the same pixel of the window; the input method still gets
    // a rectangle with some extent.
    place.w = std::max(1, right - place.x);
    place.h = std::max(1, bottom - place.y);
    SDL_SetTextInputRect(&place);
}

}  // namespace platform
