/*
 * Finds the folder `Resources` once, by climbing from the running binary's own location, and turns
 * names inside it into paths.
 */
#include "Platform/Resources.hpp"

#include <filesystem>
#include <stdexcept>

namespace platform {
namespace {

std::filesystem::path findFolder() {
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (!std::filesystem::is_directory(folder / "Resources")) {
        // The root is its own parent, so without this check the climb would never end.
        if (folder == folder.root_path())
            throw std::runtime_error("No folder \"Resources\" beside or above the program.");
        folder = folder.parent_path();
    }
    return folder / "Resources";
}

}  // namespace

std::string resource(const std::string& name) {
    static const std::filesystem::path folder = findFolder();
    return folder / name;
}

}  // namespace platform
