/*
 * Finds the wording for an English text and fills in its arguments. LocalizedTexts reads
 * Localizable.strings from the main bundle when it is made, so a bundle set after that has no
 * effect on it. readStrings() brings the text to UTF-8, then leaves quoted pairs to StringsFile
 * and XML or binary lists to readPropertyList(). A text without a wording comes back in English.
 */
#include "Platform/Storage/Localized.hpp"

#include <algorithm>
#include <optional>
#include <utility>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Values/ICUText.hpp"

namespace platform {

namespace {

// Reads "English" = "Wording"; one after the other, between comments.
class StringsFile {
 public:
    explicit StringsFile(std::string_view text) : whole(text), rest(text) {}

    // Nothing at the end, and where it can't be read any further.
    std::optional<JSON::Field> next() {
        skipSpace();
        if (rest.empty()) return std::nullopt;
        const auto english = quoted();
        const auto wording = english && skip('=') ? quoted() : std::nullopt;
        if (!wording || !skip(';')) return std::nullopt;
        return JSON::Field(*english, *wording);
    }
    bool isAtEnd() const { return rest.empty(); }
    size_t line() const {
        // The unread rest is always the tail of the whole, so the difference of their sizes is
        // what has been read.
        const std::string_view read = whole.substr(0, whole.size() - rest.size());
        return 1 + size_t(std::ranges::count(read, '\n'));
    }

 private:
    void skipSpace() {
        while (!rest.empty()) {
            const bool isBlock = rest.starts_with("/*");
            const size_t space = rest.find_first_not_of(" \t\r\n");
            const size_t end = isBlock                  ? rest.find("*/", 2)
                               : rest.starts_with("//") ? rest.find('\n')
                                                        : space;
            if (end == 0) return;
            rest.remove_prefix(end == std::string_view::npos ? rest.size() : isBlock ? end + 2 : end);
        }
    }
    bool skip(char sign) {
        skipSpace();
        if (!rest.starts_with(sign)) return false;
        rest.remove_prefix(1);
        return true;
    }
    std::optional<std::string> quoted() {
        if (!skip('"')) return std::nullopt;
        // A backslash takes the next character with it, so an escaped quote doesn't end the text.
        // A backslash as the last character leads past the size and counts as unclosed.
        size_t end = 0;
        while (end < rest.size() && rest[end] != '"') end += rest[end] == '\\' ? 2 : 1;
        if (end >= rest.size()) return std::nullopt;
        const icu::UnicodeString text = icuText(rest.substr(0, end));
        rest.remove_prefix(end + 1);
        if (text.indexOf(u'\\') < 0) return utf8(text);
        const icu::UnicodeString plain = text.unescape();
        // unescape() answers a malformed escape with an empty string. A text that is really empty
        // has no backslash and has returned above.
        return plain.isEmpty() ? std::nullopt : std::optional(utf8(plain));
    }

    const std::string_view whole;
    std::string_view rest;
};

JSON readStrings(const std::filesystem::path& path) {
    std::string text = readFile(path);
    // These are the two byte order marks of UTF-16; the converter chooses the byte order by the
    // mark and drops it.
    if (text.starts_with("\xFF\xFE") || text.starts_with("\xFE\xFF"))
        text = utf8(icu::UnicodeString(text.data(), int32_t(text.size()), "UTF-16"));
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    if (text.starts_with("<") || text.starts_with("bplist")) return readPropertyList(path);

    StringsFile file(text);
    std::vector<JSON::Field> wordings;
    while (auto wording = file.next()) wordings.push_back(std::move(*wording));
    // The wordings before the unreadable place are still used.
    if (!file.isAtEnd())
        logError(path.string() + ":" + std::to_string(file.line()) +
                     ": expected \"English\" = \"Wording\"; and read no further",
                 "Bundle");
    return JSON::object(std::move(wordings));
}

}  // namespace

LocalizedTexts::LocalizedTexts() {
    if (auto file = mainBundle().file("Localizable.strings")) byEnglish = readStrings(*file);
}

// A wording that isn't a string counts as missing, too.
std::string localized(std::string_view english) {
    return process().part<LocalizedTexts>().byEnglish[english].string().value_or(std::string(english));
}

std::string localized(std::string_view english, std::initializer_list<std::string_view> arguments) {
    const std::string wording = localized(english);
    std::string text;
    size_t next = 0;
    for (std::string_view rest = wording; !rest.empty();) {
        const size_t before = std::min(rest.find('%'), rest.size());
        text += rest.substr(0, before);
        rest.remove_prefix(before);
        if (rest.empty()) break;
        // Another language may have another order: "%2$@ von %1$lld".
        std::string_view place = rest.substr(1);
        const bool isNumbered = place.size() > 2 && place[0] >= '1' && place[0] <= '9' && place[1] == '$';
        // Numbers in the text count from one: "%2$@ von %1$lld" with the arguments "3" and "10"
        // gives "10 von 3".
        const size_t argument = isNumbered ? size_t(place[0] - '1') : next;
        if (isNumbered) place.remove_prefix(2);
        const size_t length = place.starts_with('@') ? 1 : place.starts_with("lld") ? 3 : 0;
        // What is no known place, or has no argument, stays as written: "100%" keeps its sign.
        if (length == 0 || argument >= arguments.size()) {
            text += '%';
            rest.remove_prefix(1);
            continue;
        }
        // The argument goes straight to the result and isn't searched again, so a percent sign in
        // it stays.
        text += arguments.begin()[argument];
        // Numbered places don't move the count for those without a number.
        next += !isNumbered;
        rest = place.substr(length);
    }
    return text;
}

}  // namespace platform
