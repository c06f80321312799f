#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace corvane {

// --- Numbers of cards, accounts and phones ---

std::string last4(const std::string& text);
std::string first6(const std::string& text);
std::string maskAccountNumber(std::string_view number);  // *****6789
bool isValidRoutingNumber(std::string_view text);
bool isValidAccountNumber(std::string_view text);

std::string digits(const std::string& text);
std::string digitsWithUsaPrefix(const std::string& text);
std::string digitsDropUsaPrefix(const std::string& text);
bool isValidPhoneNumberFormat(const std::string& text);  // (555) 123-4567

// --- What a text is made of ---

// Whether the regular expression matches anywhere; one that can't be read matches nothing.
bool matches(const std::string& text, const std::string& regex);
bool isValidEmail(const std::string& text);
bool containsLowerCaseLetter(const std::string& text);
bool containsUpperCaseLetter(const std::string& text);
bool containsNumber(const std::string& text);
bool containsSpecialCharacter(const std::string& text);
bool isAlphanumeric(const std::string& text);  // letters, digits, blanks and punctuation

std::string capitalized(const std::string& words);  // Each Word
std::string addPlusIfPositive(const std::string& number);

// --- Searching ---

struct TextRange {
    std::size_t begin = 0, end = 0;  // in bytes
    bool operator==(const TextRange&) const = default;
};
enum class LetterCase { matters, ignored };
// Where the words stand, in order and without overlap.
std::vector<TextRange> ranges(const std::string& text, const std::string& words,
                              LetterCase = LetterCase::matters);

// --- Texts with names, as the backend wants its metadata ---

using Dictionary = std::map<std::string, std::string>;
// Nothing when a text isn't valid Unicode.
std::optional<std::string> jsonString(const Dictionary& dictionary);
std::optional<Dictionary> jsonStringToDictionary(const std::string& text);

}  // namespace corvane
