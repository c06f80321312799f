/*
 * Holds two ways to compare versions, which share split and readNumber. SemanticVersion::parse
 * cuts off build and pre-release, then reads up to three numbers, and refuses the text when a
 * piece doesn't fit; its order looks at the numbers first and at the pre-release last. isVersion
 * never refuses: it collects the numbers it can read and compares the two lists.
 */
#include "Platform/Values/Version.hpp"

#include <algorithm>
#include <charconv>
#include <vector>

namespace platform {

namespace {

std::vector<std::string_view> split(std::string_view text) {
    std::vector<std::string_view> parts;
    // The "<=" keeps empty parts: "1." gives "1" and "", and an empty text gives one empty part,
    // which parse then refuses.
    for (size_t begin = 0; begin <= text.size();) {
        size_t end = std::min(text.find('.', begin), text.size());
        parts.push_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return parts;
}

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}
bool isNumeric(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, isDigit);
}

std::optional<int64_t> readNumber(std::string_view text) {
    int64_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be a number that fits into 64 bits. A minus sign is accepted, so parse
    // asks isNumeric first.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

bool isIdentifier(std::string_view text, bool dotsAllowed) {
    return !text.empty() && std::ranges::all_of(text, [&](char c) {
        return isDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' ||
               (dotsAllowed && c == '.');
    });
}

// Cuts off what follows the separator; nothing when there is none.
std::optional<std::string_view> cutBehind(std::string_view& text, char separator) {
    size_t place = text.find(separator);
    if (place == std::string_view::npos) return std::nullopt;
    std::string_view behind = text.substr(place + 1);
    text = text.substr(0, place);
    return behind;
}

std::strong_ordering comparePreReleaseParts(std::string_view a, std::string_view b) {
    // A numeric part comes before one with letters: "1" before "alpha".
    if (isNumeric(a) != isNumeric(b))
        return isNumeric(a) ? std::strong_ordering::less : std::strong_ordering::greater;
    if (!isNumeric(a)) return a <=> b;
    // Without leading zeros the longer number is the greater one, so numbers of any length compare
    // without overflow: "10" has two digits and follows "9". "0" becomes empty, the smallest.
    a.remove_prefix(std::min(a.find_first_not_of('0'), a.size()));
    b.remove_prefix(std::min(b.find_first_not_of('0'), b.size()));
    return a.size() != b.size() ? a.size() <=> b.size() : a <=> b;
}

}  // namespace

std::optional<SemanticVersion> SemanticVersion::parse(std::string_view text) {
    SemanticVersion version;
    // The build has to go first, as it may contain hyphens: in "1.0.0+a-b" there is no
    // pre-release.
    auto build = cutBehind(text, '+');
    auto preRelease = cutBehind(text, '-');
    if (build && !isIdentifier(*build, false)) return std::nullopt;
    if (preRelease && !isIdentifier(*preRelease, true)) return std::nullopt;
    version.build = build.value_or("");
    version.preRelease = preRelease.value_or("");

    auto numbers = split(text);
    if (numbers.size() > 3) return std::nullopt;
    int64_t* places[] = {&version.major, &version.minor, &version.patch};
    for (size_t i = 0; i < numbers.size(); ++i) {
        auto number = isNumeric(numbers[i]) ? readNumber(numbers[i]) : std::nullopt;
        if (!number) return std::nullopt;
        *places[i] = *number;
    }
    return version;
}

std::string SemanticVersion::toString() const {
    std::string text = std::to_string(major) + "." + std::to_string(minor) + "." + std::to_string(patch);
    if (!preRelease.empty()) text += "-" + preRelease;
    if (!build.empty()) text += "+" + build;
    return text;
}

std::strong_ordering operator<=>(const SemanticVersion& a, const SemanticVersion& b) {
    if (auto order = a.major <=> b.major; order != 0) return order;
    if (auto order = a.minor <=> b.minor; order != 0) return order;
    if (auto order = a.patch <=> b.patch; order != 0) return order;
    // An empty pre-release marks the release itself. As true is greater than false, 1.0.0 comes
    // after 1.0.0-beta; two releases are equal.
    if (a.preRelease.empty() || b.preRelease.empty()) return a.preRelease.empty() <=> b.preRelease.empty();
    auto left = split(a.preRelease), right = split(b.preRelease);
    // When one list begins the other, the shorter comes first: "beta" before "beta.2".
    return std::lexicographical_compare_three_way(left.begin(), left.end(), right.begin(), right.end(),
                                                  comparePreReleaseParts);
}

bool isVersion(std::string_view version, std::string_view lessThan) {
    auto numbersOf = [](std::string_view text) {
        std::vector<int64_t> numbers;
        for (std::string_view part : split(text)) {
            // from_chars takes no plus sign, so it is removed, but only before a digit: "+-5" is
            // not to be read as -5.
            if (part.size() > 1 && part[0] == '+' && isDigit(part[1])) part.remove_prefix(1);
            if (auto number = readNumber(part)) numbers.push_back(*number);
        }
        return numbers;
    };
    auto left = numbersOf(version), right = numbersOf(lessThan);
    size_t length = std::max(left.size(), right.size());
    // Missing numbers count as 0, so "2.1" is not less than "2.1.0". Numbers are compared, not
    // letters: "1.9" is less than "1.10".
    left.resize(length);
    right.resize(length);
    return left < right;
}

}  // namespace platform
