/*
 * Checks, builds and takes apart web addresses. A URL keeps nothing but its text; each reader runs
 * piecesOf over it again, which cuts it from left to right with take, and decodes only afterwards,
 * so that an escaped separator never splits a part. Addresses from outside pass through parse,
 * while https and withQuery put theirs together from escaped pieces.
 */
#include "Platform/Values/URL.hpp"

#include <algorithm>
#include <charconv>

#include "Platform/Values/Encoding.hpp"

namespace platform {

namespace {

bool isLetterOrDigit(char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

bool consistsOf(std::string_view text, std::string_view others) {
    return std::ranges::all_of(text,
                               [&](char c) { return isLetterOrDigit(c) || others.find(c) != others.npos; });
}

std::string lowered(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return result;
}

// Escapes all but letters, digits and the characters that are named.
std::string encoded(std::string_view text, std::string_view plain) {
    std::string result;
    for (char c : text) {
        if (isLetterOrDigit(c) || plain.find(c) != plain.npos) {
            result += c;
        } else {
            // A char may be negative, and shifting it would give a wrong index. The two bytes of
            // "é" become "%C3%A9".
            auto byte = static_cast<unsigned char>(c);
            result += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
        }
    }
    return result;
}

// An address as it is written: scheme:[//[user@]host[:port]]path[?query][#fragment]
struct Pieces {
    // These views point into the text that was cut, which has to outlive them.
    std::string_view scheme, user, host, port, path, query;  // the user with its "@"
    bool hasHost = false;
};

// What stands before the first of these characters. The rest begins with that one.
std::string_view take(std::string_view& rest, std::string_view stops) {
    // Without a stop the whole rest is taken and nothing remains.
    auto taken = rest.substr(0, rest.find_first_of(stops));
    rest.remove_prefix(taken.size());
    return taken;
}

Pieces piecesOf(std::string_view rest) {
    Pieces pieces;
    pieces.scheme = take(rest, ":/?#");
    if (rest.starts_with(':')) rest.remove_prefix(1);
    if (rest.starts_with("//")) {
        pieces.hasHost = true;
        rest.remove_prefix(2);
        auto authority = take(rest, "/?#");
        // The last "@" ends the user. When there is none, npos + 1 wraps to 0 and the user is
        // empty.
        pieces.user = authority.substr(0, authority.rfind('@') + 1);
        authority.remove_prefix(pieces.user.size());
        // The colons of "[::1]" belong to the host.
        auto colon = authority.find(':', authority.starts_with('[') ? authority.find(']') : 0);
        // In "[::1]:80" the search starts at the bracket, so the host is "[::1]" and the port
        // "80".
        pieces.host = authority.substr(0, colon);
        if (colon != authority.npos) pieces.port = authority.substr(colon + 1);
    }
    pieces.path = take(rest, "?#");
    if (rest.starts_with('?')) pieces.query = take(rest, "#").substr(1);
    return pieces;
}

bool isScheme(std::string_view text) {
    // The first character has to be a letter: letters stand behind '9' in ASCII, digits don't.
    return !text.empty() && text[0] > '9' && isLetterOrDigit(text[0]) && consistsOf(text, "+-.");
}

bool isHost(std::string_view text) {
    if (text.starts_with('[') && text.ends_with(']'))
        return consistsOf(text.substr(1, text.size() - 2), ":.");
    // An empty host passes, as addresses such as "mailto:ann" have none. "%" doesn't, which is why
    // host() needs no decoding.
    return consistsOf(text, "-._~!$&'()*+,;=");
}

bool isPort(std::string_view text) {
    uint16_t number = 0;
    auto end = text.data() + text.size();
    // For "70000" from_chars reads to the end but leaves number at 0 because it doesn't fit, so
    // the second test refuses it.
    return text.empty() || (std::from_chars(text.data(), end, number).ptr == end && number > 0);
}

std::string encodedQuery(const URL::Query& query) {
    std::string text;
    for (const auto& [name, value] : query) {
        text += text.empty() ? '?' : '&';
        text += percentEncoded(name) + "=" + percentEncoded(value);
    }
    return text;
}

}  // namespace

std::string percentEncoded(std::string_view text) {
    return encoded(text, "-._~");
}

std::optional<URL> URL::parse(std::string_view text) {
    auto pieces = piecesOf(text);
    // piecesOf also takes a text without a colon, so the one behind the scheme is checked here.
    bool fits = isScheme(pieces.scheme) && text.substr(pieces.scheme.size()).starts_with(':') &&
                isHost(pieces.host) && isPort(pieces.port) && consistsOf(text, "-._~:/?#[]@!$&'()*+,;=%") &&
                percentDecoded(text);
    return fits ? std::optional(URL(std::string(text))) : std::nullopt;
}

URL URL::https(std::string_view host, std::string_view path, const Query& query) {
    // The path is expected unescaped: "%" is escaped too, so "a%20b" would become "a%2520b". The
    // host goes in as it is given.
    return URL("https://" + std::string(host) + (path.starts_with('/') ? "" : "/") +
               encoded(path, "-._~/:@!$&'()*+,;=") + encodedQuery(query));
}

std::string URL::toLogString() const {
    auto pieces = piecesOf(text);
    std::string result = std::string(pieces.scheme) + ":";
    // Without a host the path may be the private part itself: of "tel:5550100" only "tel:" is
    // logged.
    if (!pieces.hasHost) return result;
    result += "//" + std::string(pieces.host);
    if (!pieces.port.empty()) result += ":" + std::string(pieces.port);
    return result + std::string(pieces.path);
}

std::string URL::scheme() const {
    return lowered(piecesOf(text).scheme);
}

std::string URL::host() const {
    return lowered(piecesOf(text).host);
}

uint16_t URL::port() const {
    auto written = piecesOf(text).port;
    uint16_t number = 0;
    std::from_chars(written.data(), written.data() + written.size(), number);
    // A missing port leaves 0, which parse refuses as a written one, so 0 surely means that the
    // scheme decides.
    if (number != 0) return number;
    auto scheme = this->scheme();
    return scheme == "https" || scheme == "wss" ? 443 : scheme == "http" || scheme == "ws" ? 80 : 0;
}

std::string URL::path() const {
    std::string path = percentDecoded(piecesOf(text).path).value_or("");
    // "/a/" becomes "/a", but "/" alone stays.
    if (path.size() > 1 && path.ends_with('/')) path.pop_back();
    return path;
}

std::vector<std::string> URL::pathComponents() const {
    std::vector<std::string> components;
    // Splits before it decodes: "/a%2Fb//c/" gives "a/b" and "c". The prefix removed is one slash,
    // or nothing at the end.
    for (auto rest = piecesOf(text).path; !rest.empty(); rest.remove_prefix(rest.starts_with('/'))) {
        if (auto component = take(rest, "/"); !component.empty())
            components.push_back(percentDecoded(component).value_or(""));
    }
    return components;
}

URL::Query URL::query() const {
    Query items;
    for (auto rest = piecesOf(text).query; !rest.empty(); rest.remove_prefix(rest.starts_with('&'))) {
        auto value = take(rest, "&");
        auto name = take(value, "=");
        // What take leaves in value begins with "=". If nothing is left the item had none and is
        // skipped; "a=1=2" gives "a" and "1=2".
        if (value.empty()) continue;
        items.emplace_back(percentDecoded(name).value_or(""), percentDecoded(value.substr(1)).value_or(""));
    }
    return items;
}

std::optional<std::string> URL::query(std::string_view name) const {
    for (auto& [key, value] : query()) {
        if (key == name) return value;
    }
    return std::nullopt;
}

URL URL::withQuery(const Query& query) const {
    // A fragment goes along with the old query.
    return URL(text.substr(0, text.find_first_of("?#")) + encodedQuery(query));
}

bool URL::isSafeToOpen() const {
    return scheme() == "https" && !host().empty() && piecesOf(text).user.empty();
}

bool URL::hasSameOrigin(const URL& other) const {
    // Since port() fills in the scheme's own, an https address with ":443" has the same origin as
    // one without.
    return scheme() == other.scheme() && host() == other.host() && port() == other.port();
}

}  // namespace platform
