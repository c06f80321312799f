/*
 * Finds registered secrets in texts, JSON and headers. add() cuts each secret into pieces and
 * files them under a 16-bit key made from their first four bytes. find() computes the same key at
 * each position of a text and compares only where a piece may begin. The overloads of in() also
 * tell it the field, because a secret may stand in the fields named for it.
 */
#include "Programs/Simulation/Secrets.hpp"

#include <algorithm>
#include <cctype>
#include <cstring>
#include <stdexcept>

namespace simulation {

namespace {

constexpr std::size_t shortest = 4, pieceLength = 16;

// An id's parts belong together.
bool isWordCharacter(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '-';
}

// Keeps a short number from being found by chance inside a longer one: 12345 counts in "(12345)",
// but neither in 9123451 nor in a-12345.
bool standsAlone(std::string_view text, std::size_t start, std::size_t length) {
    const bool begins = start == 0 || !isWordCharacter(text[start - 1]);
    return begins && (start + length == text.size() || !isWordCharacter(text[start + length]));
}

}  // namespace

// Reads four bytes, so that many must be left; add() and find() both see to it. memcpy() works at
// any alignment.
std::uint16_t Secrets::keyOf(const char* start) {
    std::uint32_t word;
    std::memcpy(&word, start, sizeof word);
    return std::uint16_t(word * 2654435761u >> 16);
}

void Secrets::add(const std::string& kind, const std::string& text, const std::set<std::string>& fields) {
    if (text.empty() || !known.insert(text).second) return;
    if (text.size() < shortest)
        throw std::invalid_argument("nobody would notice " + kind + " \"" + text + "\"");
    secrets.push_back({kind, fields});
    const bool isShortNumber =
        text.size() < 10 && std::ranges::all_of(text, [](unsigned char c) { return std::isdigit(c); });
    // Whoever writes half of a long one has written one of these in full.
    const std::size_t length = text.size() < 2 * pieceLength ? text.size() : pieceLength;
    // A text of 40 characters gives pieces at 0 and 16, and its last 8 belong to none. One of
    // fewer than 32 is a single piece and is found only as a whole.
    for (std::size_t start = 0; start + length <= text.size(); start += length) {
        const std::uint16_t key = keyOf(&text[start]);
        pieces.emplace(key, Piece{text.substr(start, length), secrets.size() - 1, isShortNumber});
        beginnings.set(key);
    }
}

std::optional<std::string> Secrets::find(std::string_view text, const std::string& field) const {
    for (std::size_t start = 0; start + shortest <= text.size(); ++start) {
        const std::uint16_t key = keyOf(&text[start]);
        if (!beginnings[key]) continue;
        const auto [first, last] = pieces.equal_range(key);
        for (auto found = first; found != last; ++found) {
            const Piece& piece = found->second;
            const Secret& secret = secrets[piece.secret];
            // Different texts can share a key, hence the comparison. A secret in a permitted field
            // doesn't end the search, as another may stand there too.
            if (text.substr(start).starts_with(piece.text) && !secret.fields.contains(field) &&
                (!piece.standsAlone || standsAlone(text, start, piece.text.size())))
                return secret.kind;
        }
    }
    return std::nullopt;
}

std::optional<std::string> Secrets::in(const JSON& sent, const std::string& field) const {
    for (const auto& [name, value] : sent.members())
        if (auto found = in(value, std::string(name.text()))) return found;
    // Elements have no names, so they count as part of the field that holds their list.
    for (const JSON& element : sent.elements())
        if (auto found = in(element, field)) return found;
    return find(sent.text(), field);
}

std::optional<std::string> Secrets::in(const HTTPHeaders& sent) const {
    for (const auto& [name, value] : sent)
        if (auto found = find(value, name)) return found;
    return std::nullopt;
}

}  // namespace simulation
