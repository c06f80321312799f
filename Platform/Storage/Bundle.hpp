#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "Platform/Storage/Files.hpp"
#include "Platform/Values/JSON.hpp"

namespace platform {

// A folder that a program brings along: pictures, fonts and texts, described by an information dictionary in
// "Info.plist". A value of the wrong type reads as a missing one:
//
//     mainBundle().information()["CFBundleShortVersionString"].string().value_or("")
class Bundle {
 public:
    explicit Bundle(std::filesystem::path folder);

    const std::filesystem::path& path() const { return folder; }
    const JSON& information() const { return dictionary; }
    std::string identifier() const { return dictionary["CFBundleIdentifier"].string().value_or(""); }

    // Where the file of this name lies, if the bundle has it.
    std::optional<std::filesystem::path> file(std::string_view name) const;

 private:
    std::filesystem::path folder;
    JSON dictionary;
};

// Null, and a line in the log, when the file can't be read.
JSON readPropertyList(const std::filesystem::path& file);

// The folder "Resources" beside the running program or beside a folder that holds it.
std::filesystem::path resourceFolder();

// The program's own bundle: the resource folder of its name, unless it chooses another one at its start.
const Bundle& mainBundle();
void setMainBundle(Bundle bundle);

}  // namespace platform
