#pragma once

#include <vector>

#include "Platform/Storage/Files.hpp"

namespace platform {

// Where this program keeps what it writes. Nobody but the owner can look inside.
class AppFolders {
    // In place of folders that can't be made or written to. The program runs all the same, and forgets at its end what it
    // has put there.
    std::vector<Folder> substitutes;

 public:
    AppFolders();
    ~AppFolders();
    AppFolders(const AppFolders&) = delete;

    Folder support;    // settings and databases
    Folder documents;  // what the person made: saved games, screenshots
    Folder caches;     // may be deleted at any time
    Folder temporary;

    // Whether what is put there outlives the program.
    bool keeps(const Folder& folder) const;

 private:
    Folder usable(const std::filesystem::path& path);
};

const AppFolders& appFolders();

}  // namespace platform
