#pragma once

#include <stdlib.h>

#include <filesystem>
#include <stdexcept>

namespace standin {

// A home folder that no other program uses. All that is kept there goes with it.
struct EmptyHome {
    EmptyHome() {
        namespace fs = std::filesystem;
        // Memory serves where there is some for files: nothing of this has to outlive the machine.
        const fs::path memory = "/dev/shm";
        std::string name = (fs::is_directory(memory) ? memory : fs::temp_directory_path()) / "home.XXXXXX";
        if (!mkdtemp(name.data())) throw std::runtime_error("there is no room for a home folder");
        folder = name;
        setenv("HOME", name.c_str(), true);
        setenv("XDG_CONFIG_HOME", (folder / "config").c_str(), true);
        setenv("XDG_DATA_HOME", (folder / "data").c_str(), true);
        setenv("XDG_CACHE_HOME", (folder / "caches").c_str(), true);
    }
    ~EmptyHome() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }
    EmptyHome(const EmptyHome&) = delete;

    std::filesystem::path folder;
};

}  // namespace standin
