/*
 * Serves the file functions of scripts: renaming, removing, making folders, and settings kept as
 * text in sections. Reading a setting and writing one both load the whole file as lines and search
 * those. Writing changes the lines in memory and then stores them all in one go.
 */
#include "Src/Files.hpp"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <utility>
#include <vector>

#include "Src/SrcPSDL/FileUtils.hpp"

namespace {

std::string withSlashes(std::string path) {
    std::replace(path.begin(), path.end(), '\\', '/');
    return path;
}

using Lines = std::vector<std::string>;

// Nothing when the file is there but can't be read.
std::optional<Lines> readLines(const std::string& path) {
    Lines lines;
    File file = OpenRWFromDocuments(path, "r");
    // With an error code the question doesn't throw; a file that can't be asked about counts as
    // missing, which gives no lines.
    std::error_code unknown;
    if (!file && std::filesystem::exists(GetDocumentsPath(path), unknown)) return std::nullopt;
    if (!file) return lines;
    std::string line;
    for (int c; (c = std::fgetc(file.get())) != EOF;) {
        if (c == '\n') {
            lines.push_back(std::exchange(line, ""));
        } else if (c != '\r') {
            // Carriage returns are dropped, so files with either line ending read the same; they
            // are written back with plain line feeds.
            line += static_cast<char>(c);
        }
    }
    // The last line counts even without a line break.
    if (!line.empty()) lines.push_back(line);
    return lines;
}

auto beginsWith(std::string start) {
    return [start = std::move(start)](const std::string& line) { return line.starts_with(start); };
}

}  // namespace

bool PF_Rename(const std::string& from, const std::string& to) {
    return FileUtils_RenameFile(withSlashes(from), withSlashes(to));
}

bool PF_Remove(const std::string& path) {
    return FileUtils_RemoveFile(withSlashes(path));
}

bool PM_MakeDirectory(const std::string& pathOfFile) {
    return FileUtils_CreateDirectory(std::filesystem::path(withSlashes(pathOfFile)).parent_path());
}

std::string PN_GetPrivateProfileString(const std::string& section, const std::string& key,
                                       const std::string& otherwise, const std::string& file) {
    // For a reader an unreadable file is like an empty one: the caller gets its default.
    const Lines lines = readLines(file).value_or(Lines());
    auto start = std::find(lines.begin(), lines.end(), "[" + section + "]");
    if (start == lines.end()) return otherwise;
    // A section ends where the next title begins, so the same key further down isn't found.
    auto end = std::find_if(++start, lines.end(), beginsWith("["));
    auto found = std::find_if(start, end, beginsWith(key + "="));
    return found == end ? otherwise : found->substr(key.size() + 1);
}

static void put(const ProfileString& string, Lines& lines) {
    std::string title = "[" + string.section + "]", entry = string.key + "=" + string.value;
    auto start = std::find(lines.begin(), lines.end(), title);
    // Inserting may move the lines, so the search goes on from the iterator that it returns.
    if (start == lines.end()) start = lines.insert(start, title);
    auto end = std::find_if(++start, lines.end(), beginsWith("["));
    auto found = std::find_if(start, end, beginsWith(string.key + "="));
    if (found == end) {
        // Before the next title, or the entry would belong to another section.
        lines.insert(end, entry);
    } else {
        *found = entry;
    }
}

bool PN_WritePrivateProfileString(const std::string& section, const std::string& key,
                                  const std::string& value, const std::string& file) {
    return PN_WritePrivateProfileStrings({{section, key, value}}, file);
}

bool PN_WritePrivateProfileStrings(const std::vector<ProfileString>& strings, const std::string& file) {
    std::optional<Lines> lines = readLines(file);
    if (!lines) return false;  // or all that it holds would be lost
    for (const ProfileString& string : strings) put(string, *lines);
    std::string content;
    for (const std::string& line : *lines) content += line + "\n";
    return PM_MakeDirectory(file) && FileUtils_CreateFile(file, content);
}
