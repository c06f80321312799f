#include "Platform/Storage/AppFolders.hpp"

#include <cstdlib>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace platform {

namespace fs = std::filesystem;

namespace {

fs::path home(const char* variable, const char* usual) {
    const char* chosen = std::getenv(variable);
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
    : support(ownFolder(home("XDG_DATA_HOME", ".local/share"))),
      documents(support.path() / "Documents"),
      caches(ownFolder(home("XDG_CACHE_HOME", ".cache"))),
      temporary(caches.path() / "Temporary") {}

AppFolders::~AppFolders() {
    std::error_code ignored;
    for (const auto& folder : substitutes) fs::remove_all(folder, ignored);
}

Folder AppFolders::ownFolder(const fs::path& home) {
    try {
        return Folder(home / ownName());
    } catch (const FileError& error) {
        std::string substitute = fs::temp_directory_path() / (ownName().string() + ".XXXXXX");
        if (!mkdtemp(substitute.data())) throw;
        substitutes.emplace_back(substitute);
        logError(std::string("Nothing is kept after the end of the program. ") + error.what(), "Storage");
        return Folder(substitute);
    }
}

const AppFolders& appFolders() {
    return process().part<AppFolders>();
}

}  // namespace platform
