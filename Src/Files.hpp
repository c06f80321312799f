#pragma once

#include <string>
#include <vector>

// Files as scripts name them: a backslash parts folders too.
bool PF_Rename(const std::string& from, const std::string& to);
bool PF_Remove(const std::string& path);
// Makes the folder that the named file is to lie in.
bool PM_MakeDirectory(const std::string& pathOfFile);

// Settings files: "key=value" below "[section]".
std::string PN_GetPrivateProfileString(const std::string& section, const std::string& key,
                                       const std::string& otherwise, const std::string& file);
bool PN_WritePrivateProfileString(const std::string& section, const std::string& key,
                                  const std::string& value, const std::string& file);

struct ProfileString {
    std::string section, key, value;
};
// All of them or none, whatever happens meanwhile.
bool PN_WritePrivateProfileStrings(const std::vector<ProfileString>& strings, const std::string& file);
