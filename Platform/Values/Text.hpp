#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Texts are UTF-8. A character is what a person sees as one: "é", a flag, a family of four.
size_t characterCount(std::string_view text);
std::vector<std::string_view> characters(std::string_view text);
std::string_view firstCharacters(std::string_view text, size_t count);
std::string_view lastCharacters(std::string_view text, size_t count);

// Case doesn't count, in any script: "STRASSE" contains "straße".
bool containsIgnoringCase(std::string_view text, std::string_view searched);
bool equalsIgnoringCase(std::string_view a, std::string_view b);

std::string uppercased(std::string_view text);
std::string lowercased(std::string_view text);
std::string_view trimmed(std::string_view text);  // without blanks and line breaks at both ends

}  // namespace platform
