#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

namespace platform {

struct FileError : std::runtime_error {
    enum class Reason { missing, outside, unreadable, unwritable };

    FileError(Reason reason, const std::filesystem::path& path, const std::string& explanation)
        : std::runtime_error(path.string() + ": " + explanation), reason(reason) {}

    Reason reason;
};

std::string readFile(const std::filesystem::path& path);

// Whatever happens, also the end of the process or a full disk, the file holds the old content or the new
// one. Only its owner may read it.
void replaceFile(const std::filesystem::path& path, std::string_view content);

// Clears what programs that were killed in the middle of replaceFile() have left beside the file. Nobody else may be
// writing it.
void removeDrafts(const std::filesystem::path& path);

// The path itself or, when something stands there, the next one with a number: "Screenshot 2.png".
std::filesystem::path freePath(const std::filesystem::path& path);

// Gives paths inside one folder only, whatever it is asked for.
class Folder {
 public:
    // Makes the folder, for its owner's eyes only, unless it exists.
    explicit Folder(const std::filesystem::path& path);

    const std::filesystem::path& path() const { return root; }

    // An absolute path inside the folder stands for itself; any other is taken from the folder on, with or
    // without a leading slash. Throws for ".." and for links that lead outside.
    std::filesystem::path resolve(const std::filesystem::path& path) const;

    bool contains(const std::filesystem::path& absolute) const;

    // Whether this person may make files in it and find them again.
    bool isUsable() const;

 private:
    std::filesystem::path root;
};

}  // namespace platform
