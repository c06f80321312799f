/*
 * Checks, cleans and reshapes short texts that a player types, finds words in them, and turns maps
 * of texts into JSON and back. The functions share no state; input that can't be used ends in
 * false, an empty list or an empty optional. Two walkers carry many of the checks: allCharacters()
 * goes through ICU text by code point and knows every script, while anyLetter() goes through the
 * bytes and pairs with tests that know ASCII alone.
 */
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"

#include <unicode/regex.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <memory>

#include "Platform/Values/ICUText.hpp"
#include "Platform/Values/JSON.hpp"
#include "Platform/Values/Regex.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

using namespace platform;

// Stops at the first character that fails the test. An empty text passes.
template <class Test>
static bool allCharacters(const icu::UnicodeString& text, Test test) {
    // A character beyond U+FFFF takes two UTF-16 units, so adding 1 to i could land in the middle
    // of one.
    for (int32_t i = 0; i < text.length(); i = text.moveIndex32(i, 1))
        if (!test(text.char32At(i))) return false;
    return true;
}

// Accepts the decimal digits of other scripts too, which isDigit() does not.
static bool isDecimalDigit(UChar32 letter) {
    return u_charType(letter) == U_DECIMAL_DIGIT_NUMBER;
}

template <class Test>
static bool anyLetter(const std::string& text, Test test) {
    return std::any_of(text.begin(), text.end(), test);
}
static bool isLower(char letter) {
    return letter >= 'a' && letter <= 'z';
}
static bool isUpper(char letter) {
    return letter >= 'A' && letter <= 'Z';
}
static bool isDigit(char letter) {
    return letter >= '0' && letter <= '9';
}
// Both lengths are inclusive. Bytes may be counted as digits because any byte outside '0' to '9'
// fails anyway.
static bool isNumber(std::string_view text, std::size_t minimumLength, std::size_t maximumLength) {
    return text.size() >= minimumLength && text.size() <= maximumLength && std::ranges::all_of(text, isDigit);
}

std::string last4(const std::string& text) {
    return std::string(lastCharacters(text, 4));
}

std::string first6(const std::string& text) {
    return std::string(firstCharacters(text, 6));
}

// Counts characters, not bytes: "123456789" has 9, of which 4 stay visible, so 5 stars go in
// front. The difference is unsigned and relies on visible being a part of number.
std::string maskAccountNumber(std::string_view number) {
    const std::string_view visible = lastCharacters(number, 4);
    return std::string(characterCount(number) - characterCount(visible), '*') + std::string(visible);
}

bool isValidRoutingNumber(std::string_view text) {
    return isNumber(text, 9, 9);
}
bool isValidAccountNumber(std::string_view text) {
    return isNumber(text, 7, 17);
}

// Uses allCharacters() as a plain loop: the test answers true even for letters it drops, or the
// walk would end at the first bracket. "(555) 123-4567" becomes "5551234567".
std::string digits(const std::string& text) {
    icu::UnicodeString kept;
    allCharacters(icuText(text), [&](UChar32 letter) {
        if (isDecimalDigit(letter)) kept.append(letter);
        return true;
    });
    return utf8(kept);
}

std::string digitsWithUsaPrefix(const std::string& text) {
    return "1" + digits(text);
}
// Takes off a single leading '1' and cleans nothing: "15551234567" becomes "5551234567", but
// "+1555" stays, as it begins with '+'.
std::string digitsDropUsaPrefix(const std::string& text) {
    return text.starts_with('1') ? text.substr(1) : text;
}

// The anchors are needed because matches() is content with a hit anywhere in the text.
bool isValidPhoneNumberFormat(const std::string& text) {
    return matches(text, R"(^[(]\d{3}[)]\s\d{3}-\d{4}$)");
}

bool matches(const std::string& text, const std::string& regex) {
    auto compiled = Regex::compile(regex);
    return compiled && compiled->matches(text);
}

bool isValidEmail(const std::string& text) {
    return matches(text, ".+@.+[.].+");
}

bool containsLowerCaseLetter(const std::string& text) {
    return anyLetter(text, isLower);
}
bool containsUpperCaseLetter(const std::string& text) {
    return anyLetter(text, isUpper);
}
bool containsNumber(const std::string& text) {
    return anyLetter(text, isDigit);
}
// Whatever isn't an ASCII letter or digit counts, so a blank does, and so do the bytes of "é".
bool containsSpecialCharacter(const std::string& text) {
    return anyLetter(text,
                     [](char letter) { return !isLower(letter) && !isUpper(letter) && !isDigit(letter); });
}

bool isAlphanumeric(const std::string& text) {
    // Marks are allowed so that accents written as separate code points pass. Symbols such as '$'
    // and '+' are in none of these groups. A tab is a control character, hence its own test below.
    constexpr uint32_t allowed = U_GC_L_MASK | U_GC_M_MASK | U_GC_N_MASK | U_GC_ZS_MASK | U_GC_P_MASK;
    return allCharacters(icuText(text), [](UChar32 letter) {
        return letter == '\t' || (U_GET_GC_MASK(letter) & allowed) != 0;
    });
}

// Only a blank starts a new word: "jOHN o'neil" becomes "John O'neil".
std::string capitalized(const std::string& name) {
    std::string words;
    for (std::string_view character : characters(name)) {
        const bool begins = words.empty() || words.ends_with(' ');
        words += begins ? uppercased(character) : lowercased(character);
    }
    return words;
}

// Looks for the minus anywhere, so "$-5" is left alone too. Zero gets a plus.
std::string addPlusIfPositive(const std::string& number) {
    return number.find('-') == std::string::npos ? "+" + number : number;
}

std::vector<TextRange> ranges(const std::string& text, const std::string& words, LetterCase letterCase) {
    std::vector<TextRange> found;
    if (text.empty() || words.empty()) return found;
    UErrorCode status = U_ZERO_ERROR;
    // UREGEX_LITERAL makes signs such as '.' and '(' in the words stand for themselves.
    auto pattern = icu::RegexPattern::compile(
        icuText(words), UREGEX_LITERAL | (letterCase == LetterCase::ignored ? UREGEX_CASE_INSENSITIVE : 0),
        status);
    // Takes ownership before the status is looked at, so the early return frees the pattern as
    // well.
    std::unique_ptr<icu::RegexPattern> owned(pattern);
    if (U_FAILURE(status)) return found;
    // The matcher refers to this string and to the pattern without copying them, so both must
    // outlive it.
    icu::UnicodeString letters = icuText(text);
    std::unique_ptr<icu::RegexMatcher> matcher(pattern->matcher(letters, status));
    // ICU counts UTF-16 units, callers count UTF-8 bytes. In "é 5" the 5 stands at unit 2, but at
    // byte 3, since "é" takes two bytes.
    auto bytes = [&](int32_t index) { return utf8(letters.tempSubString(0, index)).size(); };
    while (matcher->find(status))
        found.push_back({bytes(matcher->start(status)), bytes(matcher->end(status))});
    return found;
}

std::optional<std::string> jsonString(const Dictionary& dictionary) {
    std::vector<platform::JSON::Field> fields;
    for (const auto& [name, value] : dictionary) fields.emplace_back(name, value);
    std::string text = platform::JSON::object(std::move(fields)).toString();
    // Reads its own output back: a text that didn't survive the writing, or can't be parsed, makes
    // the two differ, and an empty optional differs from any dictionary.
    if (jsonStringToDictionary(text) != dictionary) return {};
    return text;
}

// All or nothing: one value that isn't a string, as in {"a": 1}, discards the whole object.
std::optional<Dictionary> jsonStringToDictionary(const std::string& text) try {
    auto object = platform::JSON::parse(text);
    if (object.kind() != platform::JSON::Kind::object) return {};
    Dictionary dictionary;
    for (const auto& [name, value] : object.members()) {
        if (value.kind() != platform::JSON::Kind::string) return {};
        dictionary.emplace(name.text(), value.text());
    }
    return dictionary;
} catch (const platform::JSONError&) {
    return {};
}

}  // namespace corvane
