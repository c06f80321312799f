#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

// A game's script, read and checked, ready to run. Resources/Game shows the language by example.
struct Script {
    struct Line {
        // False sends the script on to `otherwise` instead of the next line.
        std::function<bool()> run;
        std::size_t otherwise = 0;
        int number = 0;
    };

    std::string file;
    std::vector<Line> lines;
    // Rooms and scripts share their numbers. The game begins with the first one in the file.
    std::map<std::int32_t, std::size_t> starts;
};

// "field.game:12: what is wrong there"
class ScriptError : public std::runtime_error {
 public:
    ScriptError(const std::string& file, int line, const std::string& problem)
        : std::runtime_error(file + ":" + std::to_string(line) + ": " + problem) {}
};

Script ReadScript(const std::filesystem::path& file);
Script ReadScript(const std::string& text, const std::string& file);
