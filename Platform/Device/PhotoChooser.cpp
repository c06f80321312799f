/*
 * Asks the desktop's file portal for one picture or video and returns what the file holds. Both
 * public methods lead to choose(), which sends the question, takes the first file from the answer
 * and reads it in the background. The size is checked before reading, the length of a video
 * afterwards, from the boxes inside the file. Without a chosen file the result is empty; a portal
 * that fails is logged and reported in words meant for the person.
 */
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
constexpr double longestVideo = 15;

// The window in front of which the desktop's own belongs, as X names it. Wayland tells programs no names by themselves.
std::string windowInUse() {
    SDL_SysWMinfo info;
    // SDL compares this version with its own, so it has to be filled in before the call below.
    SDL_VERSION(&info.version);
    SDL_Window* window = SDL_GetKeyboardFocus();
    if (!window || !SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return "";
    // Long enough: four characters of prefix, at most 16 hex digits and the closing zero make 21.
    char name[32];
    std::snprintf(name, sizeof name, "x11:%lx", info.info.x11.window);
    return name;
}

GVariant* question(const char* token, bool isVideoWelcome) {
    const char* files = isVideoWelcome
                            ? "[('PNG, JPEG, MP4', [(uint32 1, 'image/png'), (uint32 1, 'image/jpeg'), "
                              "(uint32 1, 'video/mp4'), (uint32 1, 'video/quicktime')])]"
                            : "[('PNG, JPEG', [(uint32 1, 'image/png'), (uint32 1, 'image/jpeg')])]";
    GVariantBuilder options;
    g_variant_builder_init(&options, G_VARIANT_TYPE_VARDICT);
    g_variant_builder_add(&options, "{sv}", "handle_token", g_variant_new_string(token));
    g_variant_builder_add(&options, "{sv}", "filters", g_variant_new_parsed(files));
    return g_variant_new("(ssa{sv})", windowInUse().c_str(),
                         isVideoWelcome ? "Choose a picture or a video" : "Choose a picture", &options);
}

// A missing answer, an empty list and an address that names no local file all give nothing, which
// choose() passes on as no choice.
std::optional<std::filesystem::path> firstFile(const Variant& answer) {
    GVariant* found =
        answer ? g_variant_lookup_value(answer.get(), "uris", G_VARIANT_TYPE_STRING_ARRAY) : nullptr;
    if (!found) return std::nullopt;
    const Variant files = variant(found);
    if (g_variant_n_children(files.get()) == 0) return std::nullopt;
    // Borrowed from files, so it isn't freed here. The path made from it is a new string and needs
    // g_free.
    const char* address = nullptr;
    g_variant_get_child(files.get(), 0, "&s", &address);
    const std::unique_ptr<char, decltype(&g_free)> path(g_filename_from_uri(address, nullptr, nullptr),
                                                        g_free);
    return path ? std::optional<std::filesystem::path>(path.get()) : std::nullopt;
}

// The most significant byte comes first: 00 00 01 2C gives 300. More than 8 bytes wouldn't fit.
std::uint64_t number(std::string_view bytes) {
    std::uint64_t number = 0;
    for (const unsigned char byte : bytes) number = number << 8 | byte;
    return number;
}

// MP4 and QuickTime files are boxes in boxes. Each begins with its size and its name.
std::string_view boxIn(std::string_view boxes, std::string_view name) {
    // The longer head has 16 bytes, so both size fields can be read without further checks.
    while (boxes.size() >= 16) {
        const bool isLarge = number(boxes.substr(0, 4)) == 1;
        const std::size_t head = isLarge ? 16 : 8;
        const std::uint64_t size = number(isLarge ? boxes.substr(8, 8) : boxes.substr(0, 4));
        // The size includes the head. A size of 0 would keep the loop in place for ever, and one
        // beyond the end would reach outside the data.
        if (size < head || size > boxes.size()) break;
        if (boxes.substr(4, 4) == name) return boxes.substr(head, size - head);
        boxes.remove_prefix(size);
    }
    return {};
}

// In seconds; nothing for a picture.
std::optional<double> lengthOfVideo(std::string_view file) {
    const std::string_view about = boxIn(boxIn(file, "moov"), "mvhd");
    if (about.size() < 32) return std::nullopt;
    // The first byte chooses the layout; in the large one the length takes 8 bytes, up to byte 31,
    // which the check for 32 covers. A length of 9000 with a unit of 600 makes 15 seconds.
    const bool isLarge = about[0] == 1;
    const auto unit = number(about.substr(isLarge ? 20 : 12, 4));
    const auto length = number(isLarge ? about.substr(24, 8) : about.substr(16, 4));
    return double(length) / double(unit);
}

Async<std::optional<std::string>> choose(bool isVideoWelcome) {
    std::optional<std::filesystem::path> file;
    try {
        file = firstFile(co_await askPerson(desktopPortal("FileChooser"), "OpenFile", [=](const char* token) {
            return question(token, isVideoWelcome);
        }));
    } catch (const DesktopError& error) {
        logError(std::string("No window to choose a file: ") + error.what(), "Photos");
        throw std::runtime_error("Your pictures can't be opened on this desktop.");
    }
    if (!file) co_return std::nullopt;
    co_return co_await inBackground([file = *file] {
        if (std::filesystem::file_size(file) > largestFile)
            throw std::runtime_error("This picture is too large.");
        std::string content = readFile(file);
        // A picture has no length, and an empty optional is less than any number, so it passes. So
        // does a video of exactly 15 seconds.
        if (lengthOfVideo(content) > longestVideo)
            throw std::runtime_error("This video is longer than 15 seconds.");
        return content;
    });
}

}  // namespace

Async<std::optional<std::string>> DesktopPhotoChooser::choosePhoto() {
    return choose(false);
}

Async<std::optional<std::string>> DesktopPhotoChooser::choosePhotoOrVideo() {
    return choose(true);
}

}  // namespace platform
