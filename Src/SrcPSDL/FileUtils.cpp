/*
 * Does the game's file work inside the player's documents folder and keeps failures away from the
 * caller. Paths are resolved first, and the work runs as a lambda inside succeeds(), which turns
 * an exception into a log line and false. Outside that folder, reading may fall back to the game's
 * own files, removing also reaches caches and temporary files, and pictures are copied to the
 * person's folder.
 */
#include "Src/SrcPSDL/FileUtils.hpp"

#include <glib.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Src/Engine.hpp"

using namespace platform;
namespace fs = std::filesystem;

namespace {

// The folder itself is no document: nobody may rename or remove it.
fs::path document(const std::string& path) {
    const Folder& documents = appFolders().documents;
    fs::path found = documents.resolve(path);
    if (found == documents.path()) throw FileError(FileError::Reason::outside, path, "is no document");
    return found;
}

template <class Action>
bool succeeds(const std::string& intention, Action action) {
    try {
        action();
        return true;
    } catch (const std::exception& problem) {
        logError("Failed to " + intention + ". Error: " + problem.what(), "Files");
        return false;
    }
}

void requireImage(const fs::path& file) {
    if (!Picture::load(file)) throw FileError(FileError::Reason::unreadable, file, "is no picture");
}

// The person's, whatever it is called in their language.
fs::path picturesFolder() {
    // GLib gives null when no such folder is set up; then it is "Pictures" under HOME, or
    // "/Pictures" without HOME.
    if (const char* known = g_get_user_special_dir(G_USER_DIRECTORY_PICTURES)) return known;
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : "/") / "Pictures";
}

}  // namespace

std::string GetDocumentsPath(const std::string& path) {
    try {
        // Unlike document(), this accepts the documents folder itself, and a refused path is
        // answered without a log line.
        return appFolders().documents.resolve(path);
    } catch (const FileError&) {
        return "";
    }
}

File OpenRWFromDocuments(const std::string& path, const std::string& mode) {
    File file;
    succeeds("open " + path, [&] {
        file.reset(std::fopen(document(path).c_str(), mode.c_str()));
        // "r" and "rb" only read, so the game's own file may stand in. "r+", "w" or "a" could
        // change that file, so they stay with the player's.
        const bool onlyReads = mode.find_first_of("wa+") == mode.npos;
        // Worked out anew at each call, from the errno of the latest fopen: first for the player's
        // file, then for the game's.
        const auto isMissing = [&] { return !file && onlyReads && errno == ENOENT; };
        if (isMissing()) file.reset(std::fopen(Folder(engine().folder).resolve(path).c_str(), mode.c_str()));
        // A file that is in neither place gives an empty handle without a log line; other
        // failures, such as missing permission, are logged.
        if (!file && !isMissing()) throw std::runtime_error(std::strerror(errno));
    });
    return file;
}

bool FileUtils_CreateFile(const std::string& path, const std::string& content) {
    return succeeds("create file at path: " + path, [&] { replaceFile(document(path), content); });
}

bool FileUtils_WriteFile(const std::string& path, const std::string& content) {
    return succeeds("open file for writing at path: " + path, [&] {
        fs::path file = document(path);
        if (!fs::is_regular_file(file)) throw FileError(FileError::Reason::missing, path, "no such file");
        replaceFile(file, content);
    });
}

std::optional<std::string> FileUtils_ReadFile(const std::string& path) {
    std::optional<std::string> content;
    succeeds("open file at path: " + path, [&] { content = readFile(document(path)); });
    return content;
}

bool FileUtils_CreateDirectory(const std::string& path) {
    return succeeds("create directory at path " + path, [&] {
        // "c:/saves" becomes "c/saves", a plain folder under the documents.
        bool onDrive = path.starts_with("c:");
        fs::create_directories(appFolders().documents.resolve(onDrive ? "c" + path.substr(2) : path));
    });
}

bool FileUtils_RenameFile(const std::string& from, const std::string& to) {
    return succeeds("rename file from " + from + " to " + to, [&] {
        fs::path source = document(from), target = document(to);
        // fs::rename would replace an existing file without a word, so the target is checked
        // first.
        if (fs::exists(target)) throw FileError(FileError::Reason::unwritable, to, "exists already");
        fs::rename(source, target);
    });
}

bool FileUtils_RemoveFile(const std::string& path) {
    return succeeds("remove file at path " + path, [&] {
        fs::path file = path;
        bool isScratch = false;
        for (const Folder* folder : {&appFolders().caches, &appFolders().temporary}) {
            if (file.is_absolute() && folder->contains(file)) {
                file = folder->resolve(file);
                isScratch = true;
                break;
            }
        }
        // fs::remove gives false when there was nothing to remove, which counts as a failure here.
        if (!fs::remove(isScratch ? file : document(path))) {
            throw FileError(FileError::Reason::missing, path, "no such file");
        }
    });
}

bool FileUtils_ShareImage(const std::string& path) {
    return FileUtils_SaveImageInPhotosApp(path);
}
bool FileUtils_SaveImageInPhotosApp(const std::string& path) {
    return succeeds("put " + path + " among the person's pictures", [&] {
        const fs::path source = document(path), folder = picturesFolder();
        // Checked before the folder is made, so that a file that is no picture leaves nothing
        // behind.
        requireImage(source);
        fs::create_directories(folder);
        replaceFile(freePath(folder / source.filename()), readFile(source));
    });
}
