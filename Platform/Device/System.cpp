/*
 * Serves the browser, the pasteboard and the machine's description on a desktop. An address is
 * checked, then given to xdg-open in a process of its own, which a task watches so that a late
 * failure is still logged and posted as a notification. The pasteboard goes through SDL. The
 * description is filled in from uname() and an identifier kept in the user defaults.
 */
#include "Platform/Device/System.hpp"

#include <SDL2/SDL_clipboard.h>
#include <SDL2/SDL_error.h>
#include <SDL2/SDL_stdinc.h>
#include <spawn.h>
#include <string.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/UUID.hpp"

namespace platform {

// The opener ends at once where a browser runs already, or lives as long as the one that it has started.
static Async<> tellFailure(pid_t opener) {
    // Looks every 0.25 seconds for the first 15, then every 15 seconds. After the first long sleep
    // waited is 15.25, and from then on the end of the opener no longer counts as a failure,
    // whatever its status. The looking goes on because waitpid() also clears away the ended
    // process.
    constexpr double pause = 0.25, longestTry = 15;
    int status = 0;
    double waited = 0;
    for (; waitpid(opener, &status, WNOHANG) == 0; waited += pause)
        if (!co_await sleepFor(waited < longestTry ? pause : longestTry)) co_return;
    if (status == 0 || waited > longestTry) co_return;
    logError("No browser shows the page", "Browser");
    notificationCentre().post(Notification::browserDidFail);
}

bool DesktopBrowser::open(const URL& url) {
    if (!url.isSafeToOpen()) {
        logError("Not handed to the browser: " + url.toLogString(), "Browser");
        return false;
    }
    return handOver(url.toString());
}

// Leaves checking the address to open(). No shell is involved, so the address stays one argument.
// True means only that the opener has started.
bool DesktopBrowser::handOver(std::string address) {
    std::string opener = "xdg-open";
    char* const arguments[] = {opener.data(), address.data(), nullptr};
    pid_t process = 0;
    // The error is the return value here, not errno.
    if (const int error = posix_spawnp(&process, opener.c_str(), nullptr, nullptr, arguments, environ)) {
        logError(std::string("The browser can't be opened: ") + strerror(error), "Browser");
        return false;
    }
    Task([process] { return tellFailure(process); });
    return true;
}

void DesktopPasteboard::setString(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0)
        logError(std::string("The pasteboard can't be written: ") + SDL_GetError(), "Pasteboard");
}
std::string DesktopPasteboard::string() {
    char* copy = SDL_GetClipboardText();
    std::string text = copy ? copy : "";
    // Wiped before SDL frees it; a plain memset could be optimised away. The returned text is the
    // caller's to look after.
    if (copy) explicit_bzero(copy, text.size());  // people paste passwords
    SDL_free(copy);
    return text;
}

namespace {

std::string installationIdentifier() {
    constexpr auto key = "identifierForVendor";
    if (auto known = userDefaults().string(key)) return *known;
    auto identifier = UUID::random().toString();
    // Stored before it is returned, so that later starts find the same one.
    userDefaults().set(key, identifier);
    return identifier;
}

struct ThisDevice : Device {
    ThisDevice() {
        // Zeroed, so the names stay empty if uname() fails.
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
