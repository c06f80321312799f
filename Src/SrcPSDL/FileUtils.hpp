#pragma once

#include <cstdio>
#include <memory>
#include <optional>
#include <string>

// Files of the player and of the game. Paths start at the player's documents folder, and nothing outside it
// can be reached. What fails says so in the log and in its answer.

// Empty for a path that leads out of the documents folder.
std::string GetDocumentsPath(const std::string& path);

struct CloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, CloseFile>;
// Reading falls back to the file of that name that came with the game, unless the player has one.
File OpenRWFromDocuments(const std::string& path, const std::string& mode);

bool FileUtils_CreateFile(const std::string& path, const std::string& content);
// Replaces the content of a file that exists.
bool FileUtils_WriteFile(const std::string& path, const std::string& content);
std::optional<std::string> FileUtils_ReadFile(const std::string& path);
// With all folders above it. A leading "c:" is a folder too.
bool FileUtils_CreateDirectory(const std::string& path);
// Replaces nothing that exists.
bool FileUtils_RenameFile(const std::string& from, const std::string& to);
// An absolute path inside the caches or the temporary folder may be removed as well.
bool FileUtils_RemoveFile(const std::string& path);

// A desktop has no share sheet and no photo album: what is meant for them is put into the folder where people keep their
// pictures, beside what is there already.
bool FileUtils_ShareImage(const std::string& path);
bool FileUtils_SaveImageInPhotosApp(const std::string& path);
