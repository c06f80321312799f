/*
 * Keeps a text with a caret and the other end of its selection, both as byte offsets. Moves and
 * selections go through move, which holds the caret within the text, so replaceSelection and adopt
 * put the new text in place before they call it. The free functions at the end pick out digits and
 * write them in groups.
 */
#include "Platform/UI/Editing.hpp"

#include <algorithm>
#include <optional>
#include <ranges>

#include "Platform/Values/Text.hpp"

namespace platform {

namespace {

bool isDigit(char letter) {
    return letter >= '0' && letter <= '9';
}
// Also each byte of what isn't ASCII.
bool isLetter(char byte) {
    return isDigit(byte) || (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z') || byte < 0;
}

// How far into the text one gets until all these letters have gone by, in their order and with nothing but signs
// between them. Capitals count as the same.
template <class Letters, class Text>
std::optional<std::size_t> passing(const Letters& letters, const Text& text) {
    // Bit 0x20 alone tells an ASCII capital from its small letter; digits have it set already and
    // stay distinct.
    auto same = [](char a, char b) { return (a | 0x20) == (b | 0x20); };
    auto next = text.begin();
    for (char letter : letters) {
        if (!isLetter(letter)) continue;
        // Signs are skipped, but a different letter ends the search: "12" gets through "(1) 2" at
        // 5, and never through "1a2".
        next = std::find_if(next, text.end(), isLetter);
        if (next == text.end() || !same(*next, letter)) return std::nullopt;
        ++next;
    }
    return std::size_t(next - text.begin());
}

}  // namespace

std::string_view Editing::selected() const {
    auto [from, to] = selection();
    return whole.reveal().substr(from, to - from);
}

std::size_t Editing::before(std::size_t place) const {
    return place - lastCharacters(whole.reveal().substr(0, place), 1).size();
}
std::size_t Editing::after(std::size_t place) const {
    return place + firstCharacters(whole.reveal().substr(place), 1).size();
}

std::size_t Editing::wordBefore(std::size_t place) const {
    std::string_view text = whole.reveal();
    while (place > 0 && !isLetter(text[place - 1])) --place;
    while (place > 0 && isLetter(text[place - 1])) --place;
    return place;
}
std::size_t Editing::wordAfter(std::size_t place) const {
    std::string_view text = whole.reveal();
    while (place < text.size() && !isLetter(text[place])) ++place;
    while (place < text.size() && isLetter(text[place])) ++place;
    return place;
}

void Editing::move(std::size_t to, bool selecting) {
    hand = std::min(to, whole.size());
    if (!selecting) other = hand;
}
void Editing::moveBack(bool selecting) {
    move(selects() && !selecting ? selection().first : before(hand), selecting);
}
void Editing::moveAhead(bool selecting) {
    move(selects() && !selecting ? selection().second : after(hand), selecting);
}

void Editing::select(std::size_t from, std::size_t to) {
    // This brings both ends to from; the second move takes only the caret along, which may end up
    // before from.
    move(from);
    move(to, true);
}
void Editing::selectWord(std::size_t at) {
    std::string_view text = whole.reveal();
    // In "ab cd" place 2 selects 0 to 2; between two signs the selection stays empty.
    std::size_t from = std::min(at, text.size()), to = from;
    while (from > 0 && isLetter(text[from - 1])) --from;
    while (to < text.size() && isLetter(text[to])) ++to;
    select(from, to);
}

void Editing::replaceSelection(std::string_view with) {
    auto [from, to] = selection();
    std::string_view text = whole.reveal();
    // The pieces point into the old text, so they must not be read once whole is assigned.
    whole = SecretText::joined({text.substr(0, from), with, text.substr(to)});
    move(from + with.size());
}

void Editing::adopt(const SecretText& text) {
    std::string_view old = whole.reveal(), now = text.reveal();
    // With "1234" and the caret at 3, "12 34" lets the head "123" through at 4. If the head no
    // longer fits, the tail is matched from the end; if neither does, the caret goes to the end.
    std::string_view head = old.substr(0, hand), tail = old.substr(hand);
    std::size_t place = now.size();
    if (tail.empty()) {
        // Whoever writes at the end goes on there.
    } else if (auto ahead = passing(head, now)) {
        place = *ahead;
    } else if (auto back = passing(std::views::reverse(tail), std::views::reverse(now))) {
        place -= *back;
    }
    whole = text;
    move(place);
}

SecretText grouped(std::string_view digits, std::string_view pattern) {
    std::vector<std::string_view> written;
    for (std::string_view digit : characters(digits)) {
        // Without a further X this takes all that is left of the pattern, then nothing, so surplus
        // digits simply follow. "1234" in "XXX XX" gives "123 4".
        std::size_t between = std::min(pattern.find('X'), pattern.size());
        written.push_back(pattern.substr(0, between));
        written.push_back(digit);
        pattern.remove_prefix(std::min(between + 1, pattern.size()));
    }
    return SecretText::joined(written);
}

SecretText digitsIn(std::string_view text, std::size_t most) {
    std::vector<std::string_view> digits;
    for (std::size_t i = 0; i < text.size() && digits.size() < most; ++i)
        if (isDigit(text[i])) digits.push_back(text.substr(i, 1));
    return SecretText::joined(digits);
}

}  // namespace platform
