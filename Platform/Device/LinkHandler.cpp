/*
 * Makes this program the desktop's handler for a link scheme by writing a desktop entry into the
 * person's data folder and naming it the default. The entry starts the program by a path that
 * needs no quotes, where a symbolic link can give one. Its text also serves as the memory of
 * earlier runs: while the file holds the same, nothing is changed. Exceptions on the way end up in
 * the log and go no further.
 */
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

bool isPlain(const std::string& path) {
    constexpr std::string_view reserved = " \t\n\"'\\><~|&;$*?#()`%";
    return path.find_first_of(reserved) == std::string::npos;
}

// As desktop entries write a program's path: in quotes, with a backslash before what a shell would read.
std::string quoted(const std::string& path) {
    if (isPlain(path)) return path;
    std::string text = "\"";
    // An entry is unescaped twice, first as a string and then as a quoted argument, so $ gets two
    // backslashes before it and one backslash becomes four. A percent sign is doubled because a
    // single one begins a field code such as %u.
    for (char c : path) {
        if (c == '"' || c == '`' || c == '$') text += "\\\\";
        if (c == '\\') text += "\\\\\\";
        if (c == '%') text += '%';
        text += c;
    }
    return text + "\"";
}

// Plain desktops take the quotes for a part of the name. For them, a program whose path needs some has another one.
fs::path plainPath(const fs::path& program, const fs::path& other) {
    if (isPlain(program) || !isPlain(other)) return program;
    // A link that leads elsewhere, as after the program was moved, is made anew. remove() accepts
    // that nothing is there.
    const bool isThere = fs::is_symlink(other) && fs::read_symlink(other) == program;
    if (!isThere) {
        fs::remove(other);
        fs::create_symlink(program, other);
    }
    return other;
}

std::string entryFor(const std::string& scheme, const std::string& programName, const fs::path& program) {
    return "[Desktop Entry]\n"
           "Type=Application\n"
           "Name=" +
           programName +
           "\n"
           "Exec=" +
           quoted(program) +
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
        const std::string name = scheme + "-links";  // the person's own entry may have the program's name
        const fs::path file = folder / (name + ".desktop");
        fs::create_directories(folder);
        const fs::path program = plainPath(fs::read_symlink("/proc/self/exe"), folder / name);
        const std::string entry = entryFor(scheme, programName, program);
        // Going on with an equal entry would take the scheme back from a program that the person
        // has chosen since.
        if (fs::exists(file) && readFile(file) == entry) return;
        replaceFile(file, entry);
        // GLib reads the entry from the file, so it has to be written by now.
        makeDefault(file, scheme);
    } catch (const std::exception& error) {
        logError(std::string("Links won't open this program. ") + error.what(), "Links");
    }
}

}  // namespace platform
