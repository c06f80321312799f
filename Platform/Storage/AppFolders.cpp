#include "Platform/Storage/AppFolders.hpp"

#include <cstdlib>

#include "Platform/Async/Process.hpp"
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
    : support(home("XDG_DATA_HOME", ".local/share") / ownName()),
      documents(support.path() / "Documents"),
      caches(home("XDG_CACHE_HOME", ".cache") / ownName()),
      temporary(caches.path() / "Temporary") {}

const AppFolders& appFolders() {
    return process().part<AppFolders>();
}

}  // namespace platform
