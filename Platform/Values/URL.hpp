#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

// An absolute web address. All parts are read percent-decoded; a plus sign stays a plus sign.
class URL {
 public:
    using Query = std::vector<std::pair<std::string, std::string>>;

    static std::optional<URL> parse(std::string_view text);
    // https://host/path?name=value with everything escaped that needs it.
    static URL https(std::string_view host, std::string_view path, const Query& query = {});

    const std::string& toString() const { return text; }
    std::string toLogString() const;  // without user and query, which may hold secrets

    std::string scheme() const;  // in small letters, as is the host
    std::string host() const;
    uint16_t port() const;     // the scheme's own one when none is given, else 0
    std::string path() const;  // without a slash at the end
    std::vector<std::string> pathComponents() const;

    // The value of the first item of that name that has one; "?name" has none, "?name=" has an empty one.
    std::optional<std::string> query(std::string_view name) const;
    Query query() const;
    URL withQuery(const Query& query) const;  // replaces the query

    // Only https addresses with a host and without user are handed to the system's browser.
    bool isSafeToOpen() const;
    bool hasSameOrigin(const URL& other) const;  // scheme, host and port

    friend bool operator==(const URL&, const URL&) = default;

 private:
    explicit URL(std::string text) : text(std::move(text)) {}

    std::string text;
};

// Escapes all but letters, digits and "-._~", as forms and queries need it.
std::string percentEncoded(std::string_view text);

}  // namespace platform
