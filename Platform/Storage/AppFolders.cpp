/*
 * Chooses the program's four folders from the environment and puts a temporary one in place of
 * each that can't be used. The constructor passes each path through usable(), which records
 * substitutes in the list that keeps() searches and the destructor deletes from disk. The order of
 * the members matters: documents lies in support, temporary lies in caches, and the list must
 * exist before all four.
 */
#include "Platform/Storage/AppFolders.hpp"

#include <algorithm>
#include <cstdlib>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace platform {

namespace fs = std::filesystem;

namespace {

fs::path home(const char* variable, const char* usual) {
    const char* chosen = std::getenv(variable);
    // A relative path is ignored, since its meaning would change with the working directory.
    if (chosen && fs::path(chosen).is_absolute()) return chosen;
    const char* user = std::getenv("HOME");
    return (user ? fs::path(user) : fs::temp_directory_path()) / usual;
}

fs::path ownName() {
    auto identifier = mainBundle().identifier();
    return identifier.empty() ? fs::read_symlink("/proc/self/exe").filename() : fs::path(identifier);
}

}  // namespace

AppFolders::AppFolders()
    : support(usable(home("XDG_DATA_HOME", ".local/share") / ownName())),
      documents(usable(support.path() / "Documents")),
      caches(usable(home("XDG_CACHE_HOME", ".cache") / ownName())),
      temporary(usable(caches.path() / "Temporary")) {}

AppFolders::~AppFolders() {
    std::error_code ignored;
    for (const Folder& folder : substitutes) fs::remove_all(folder.path(), ignored);
}

Folder AppFolders::usable(const fs::path& path) {
    std::string problem;
    try {
        Folder folder(path);
        if (folder.isUsable()) return folder;
        problem = path.string() + " belongs to somebody else.";
    } catch (const FileError& error) {
        problem = error.what();
    }
    // mkdtemp() needs the six X at the end and writes the name that it chose over them, in this
    // very string.
    std::string substitute = fs::temp_directory_path() / (ownName().string() + ".XXXXXX");
    if (!mkdtemp(substitute.data()))
        throw FileError(FileError::Reason::unwritable, substitute, "there is no other place either");
    logError("What belongs there isn't kept after the end of the program. " + problem, "Storage");
    return substitutes.emplace_back(substitute);
}

// Folders inside a substitute are lost with it, so documents isn't kept when support was
// substituted.
bool AppFolders::keeps(const Folder& folder) const {
    return std::ranges::none_of(substitutes,
                                [&](const Folder& substitute) { return substitute.contains(folder.path()); });
}

const AppFolders& appFolders() {
    return process().part<AppFolders>();
}

}  // namespace platform
