/*
 * Cuts UTF-8 texts into visible characters, and compares and converts them without regard to the
 * device's language, mostly through ICU. The functions that count or cut characters rest on
 * forEachCharacter, which walks from boundary to boundary until its step gives false. Views that
 * are returned point into the caller's text and are valid no longer than it.
 */
#include "Platform/Values/Text.hpp"

#include <unicode/brkiter.h>
#include <unicode/unistr.h>
#include <unicode/utext.h>

#include <algorithm>
#include <memory>

#include "Platform/Values/ICUText.hpp"

namespace platform {

namespace {

icu::UnicodeString folded(std::string_view text) {
    return icuText(text).foldCase();
}

bool isPlain(std::string_view text) {
    // "\r\n" is one character of two bytes, so a text with "\r" can't be walked byte by byte.
    return std::ranges::all_of(text, [](char c) { return c >= 0 && c != '\r'; });
}

// Calls step(end) with the byte behind each character, until that gives false.
template <class Step>
void forEachCharacter(std::string_view text, Step step) {
    if (isPlain(text)) {
        for (size_t end = 1; end <= text.size() && step(end); ++end) {
        }
        return;
    }
    UErrorCode status = U_ZERO_ERROR;
    // Each thread keeps one iterator, so a step must not walk through another text. Later calls
    // don't create it again and their status tells nothing of it, hence the test of the pointer
    // below.
    thread_local std::unique_ptr<icu::BreakIterator> breaks(
        icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), status));
    UText bytes = UTEXT_INITIALIZER;
    utext_openUTF8(&bytes, text.data(), static_cast<int64_t>(text.size()), &status);
    if (breaks && U_SUCCESS(status)) {
        breaks->setText(&bytes, status);
        for (int32_t end = breaks->next(); end != icu::BreakIterator::DONE; end = breaks->next()) {
            if (!step(static_cast<size_t>(end))) break;
        }
    }
    utext_close(&bytes);
}

}  // namespace

size_t characterCount(std::string_view text) {
    size_t count = 0;
    forEachCharacter(text, [&](size_t) { return ++count != 0; });
    return count;
}

std::vector<std::string_view> characters(std::string_view text) {
    std::vector<std::string_view> all;
    size_t begin = 0;
    forEachCharacter(text, [&](size_t end) {
        all.push_back(text.substr(begin, end - begin));
        begin = end;
        return true;
    });
    return all;
}

std::string_view firstCharacters(std::string_view text, size_t count) {
    size_t size = 0;
    forEachCharacter(text, [&](size_t end) {
        if (count == 0) return false;
        size = end;
        // For the first 2 characters of "héllo" the ends are 1 and 3: 3 bytes are kept and the
        // walk stops.
        return --count > 0;
    });
    return text.substr(0, size);
}

std::string_view lastCharacters(std::string_view text, size_t count) {
    size_t all = characterCount(text);
    return all <= count ? text : text.substr(firstCharacters(text, all - count).size());
}

bool containsIgnoringCase(std::string_view text, std::string_view searched) {
    // ICU's indexOf gives -1 for an empty text, though an empty search counts as found here.
    return folded(text).indexOf(folded(searched)) >= 0 || searched.empty();
}

bool equalsIgnoringCase(std::string_view a, std::string_view b) {
    return folded(a) == folded(b);
}

std::string uppercased(std::string_view text) {
    return utf8(icuText(text).toUpper(icu::Locale::getRoot()));
}
std::string lowercased(std::string_view text) {
    return utf8(icuText(text).toLower(icu::Locale::getRoot()));
}

std::string_view trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    size_t begin = text.find_first_not_of(blanks);
    if (begin == std::string_view::npos) return {};
    return text.substr(begin, text.find_last_not_of(blanks) - begin + 1);
}

}  // namespace platform
