#pragma once

#include "Platform/Storage/Files.hpp"

namespace platform {

// Where this program keeps what it writes. Nobody but the owner can look inside.
struct AppFolders {
    AppFolders();

    Folder support;    // settings and databases
    Folder documents;  // what the person made: saved games, screenshots
    Folder caches;     // may be deleted at any time
    Folder temporary;
};

const AppFolders& appFolders();

}  // namespace platform
