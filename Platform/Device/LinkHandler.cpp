#include "Platform/Device/LinkHandler.hpp"

#include <gio/gdesktopappinfo.h>

#include <filesystem>
#include <memory>
#include <string_view>

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Files.hpp"

namespace platform {

namespace fs = std::filesystem;

namespace {

// As desktop entries write a program's path: in quotes, with a backslash before what a shell would read. Plain desktops
// take quotes for a part of the name, so there are none where none are needed.
std::string quoted(const std::string& path) {
    constexpr std::string_view reserved = " \t\n\"'\\><~|&;$*?#()`%";
    if (path.find_first_of(reserved) == std::string::npos) return path;
    std::string text = "\"";
    for (char c : path) {
        if (c == '"' || c == '`' || c == '$') text += "\\\\";
        if (c == '\\') text += "\\\\\\";
        if (c == '%') text += '%';
        text += c;
    }
    return text + "\"";
}

std::string entryFor(const std::string& scheme, const std::string& programName) {
    return "[Desktop Entry]\n"
           "Type=Application\n"
           "Name=" +
           programName +
           "\n"
           "Exec=" +
           quoted(fs::read_symlink("/proc/self/exe")) +
           " %u\n"
           "MimeType=x-scheme-handler/" +
           scheme +
           ";\n"
           "NoDisplay=true\n";
}

void makeDefault(const fs::path& file, const std::string& scheme) {
    std::unique_ptr<GDesktopAppInfo, decltype(&g_object_unref)> program(
        g_desktop_app_info_new_from_filename(file.c_str()), g_object_unref);
    if (!program) throw std::runtime_error(file.string() + " isn't understood");
    GError* error = nullptr;
    g_app_info_set_as_default_for_type(G_APP_INFO(program.get()), ("x-scheme-handler/" + scheme).c_str(),
                                       &error);
    if (!error) return;
    const std::string reason = error->message;
    g_error_free(error);
    throw std::runtime_error(reason);
}

}  // namespace

void registerLinkHandler(const std::string& scheme, const std::string& programName) {
    try {
        const fs::path folder = fs::path(g_get_user_data_dir()) / "applications";
        const fs::path file = folder / (scheme + ".desktop");
        const std::string entry = entryFor(scheme, programName);
        if (fs::exists(file) && readFile(file) == entry) return;
        fs::create_directories(folder);
        replaceFile(file, entry);
        makeDefault(file, scheme);
    } catch (const std::exception& error) {
        logError(std::string("Links won't open this program. ") + error.what(), "Links");
    }
}

}  // namespace platform
