#include "Platform/Device/System.hpp"

#include <SDL2/SDL_clipboard.h>
#include <SDL2/SDL_error.h>
#include <SDL2/SDL_misc.h>
#include <SDL2/SDL_stdinc.h>
#include <string.h>
#include <sys/utsname.h>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/UUID.hpp"

namespace platform {

bool DesktopBrowser::open(const URL& url) {
    if (!url.isSafeToOpen()) {
        logError("Not handed to the browser: " + url.toLogString(), "Browser");
        return false;
    }
    if (SDL_OpenURL(url.toString().c_str()) == 0) return true;
    logError(std::string("The browser can't be opened: ") + SDL_GetError(), "Browser");
    return false;
}

void DesktopPasteboard::setString(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0)
        logError(std::string("The pasteboard can't be written: ") + SDL_GetError(), "Pasteboard");
}
std::string DesktopPasteboard::string() {
    char* copy = SDL_GetClipboardText();
    std::string text = copy ? copy : "";
    if (copy) explicit_bzero(copy, text.size());  // people paste passwords
    SDL_free(copy);
    return text;
}

namespace {

std::string installationIdentifier() {
    constexpr auto key = "identifierForVendor";
    if (auto known = userDefaults().string(key)) return *known;
    auto identifier = UUID::random().toString();
    userDefaults().set(key, identifier);
    return identifier;
}

struct ThisDevice : Device {
    ThisDevice() {
        utsname names{};
        uname(&names);
        systemName = names.sysname;
        systemVersion = names.release;
        // A processor's name alone would stand for a phone that is only simulated on it.
        machineIdentifier = systemName + " " + names.machine;
        identifierForVendor = installationIdentifier();
    }
};

}  // namespace

const Device& device() {
    return process().part<ThisDevice>();
}

}  // namespace platform
