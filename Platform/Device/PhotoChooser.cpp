#include "Platform/Device/PhotoChooser.hpp"

#include <SDL2/SDL_keyboard.h>
#include <SDL2/SDL_syswm.h>

#include <cstdio>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "Platform/Async/Background.hpp"
#include "Platform/Device/DesktopBus.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Files.hpp"

namespace platform {

namespace {

constexpr std::uintmax_t largestFile = 100'000'000;

// The window in front of which the desktop's own belongs, as X names it. Wayland tells programs no names by themselves.
std::string windowInUse() {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    SDL_Window* window = SDL_GetKeyboardFocus();
    if (!window || !SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return "";
    char name[32];
    std::snprintf(name, sizeof name, "x11:%lx", info.info.x11.window);
    return name;
}

GVariant* question(const char* token) {
    GVariantBuilder options;
    g_variant_builder_init(&options, G_VARIANT_TYPE_VARDICT);
    g_variant_builder_add(&options, "{sv}", "handle_token", g_variant_new_string(token));
    g_variant_builder_add(
        &options, "{sv}", "filters",
        g_variant_new_parsed("[('PNG, JPEG', [(uint32 1, 'image/png'), (uint32 1, 'image/jpeg')])]"));
    return g_variant_new("(ssa{sv})", windowInUse().c_str(), "Choose a picture", &options);
}

std::optional<std::filesystem::path> firstFile(const Variant& answer) {
    GVariant* found =
        answer ? g_variant_lookup_value(answer.get(), "uris", G_VARIANT_TYPE_STRING_ARRAY) : nullptr;
    if (!found) return std::nullopt;
    const Variant files = variant(found);
    if (g_variant_n_children(files.get()) == 0) return std::nullopt;
    const char* address = nullptr;
    g_variant_get_child(files.get(), 0, "&s", &address);
    const std::unique_ptr<char, decltype(&g_free)> path(g_filename_from_uri(address, nullptr, nullptr),
                                                        g_free);
    return path ? std::optional<std::filesystem::path>(path.get()) : std::nullopt;
}

}  // namespace

Async<std::optional<std::string>> DesktopPhotoChooser::choosePhoto() {
    std::optional<std::filesystem::path> file;
    try {
        file = firstFile(co_await askPerson(desktopPortal("FileChooser"), "OpenFile", question));
    } catch (const DesktopError& error) {
        logError(std::string("No window to choose a file: ") + error.what(), "Photos");
        throw std::runtime_error("Your pictures can't be opened on this desktop.");
    }
    if (!file) co_return std::nullopt;
    co_return co_await inBackground([file = *file] {
        if (std::filesystem::file_size(file) > largestFile)
            throw std::runtime_error("This picture is too large.");
        return readFile(file);
    });
}

}  // namespace platform
