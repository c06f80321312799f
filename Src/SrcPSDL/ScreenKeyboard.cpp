/*
 * Turns the closing of an on-screen keyboard into an Enter key for the script. One observer, kept
 * with the process, holds the callback and its subscription; the notification looks the callback
 * up when it arrives, so it can be exchanged without subscribing again.
 */
#include "Src/SrcPSDL/ScreenKeyboard.hpp"

#include <SDL2/SDL.h>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Src/Engine.hpp"

using namespace platform;

namespace {
struct KeyboardObserver {
    std::function<void()> hidden;
    AnyCancellable subscription;
};
KeyboardObserver& keyboardObserver() {
    return process().part<KeyboardObserver>();
}
}  // namespace

void StartKeyboardObserver(std::function<void()> hidden) {
    SetKeyboardHiddenCallback(std::move(hidden));
    keyboardObserver().subscription = notificationCentre().publisher(Notification::keyboardWillHide).sink([] {
        // A copy, because the callback may stop the observer.
        if (auto hidden = keyboardObserver().hidden) hidden();
    });
}

void SetKeyboardHiddenCallback(std::function<void()> hidden) {
    keyboardObserver().hidden = std::move(hidden);
}

void StopKeyboardObserver() {
    keyboardObserver() = {};
}

void PK_ShowScreenKeyboard() {
    // With a keyboard of its own the device needs none of this, and no Enter is queued.
    if (!SDL_HasScreenKeyboardSupport()) return;
    constexpr std::int32_t enter = 13;
    StartKeyboardObserver([] {
        SDL_StopTextInput();
        // Ends the observer after one closing, so each showing gives at most one Enter.
        StopKeyboardObserver();
        PK_QueueKey(enter);
    });
    SDL_StartTextInput();
}
