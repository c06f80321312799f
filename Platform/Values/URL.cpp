#include "Platform/Values/URL.hpp"

#include <algorithm>
#include <boost/url/src.hpp>
#include <boost/url/url.hpp>

namespace platform {

namespace {

boost::urls::url_view view(const URL& url) {
    return boost::urls::url_view(url.toString());
}

std::string lowered(std::string text) {
    std::ranges::transform(text, text.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; });
    return text;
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
    std::string result;
    for (char c : text) {
        bool plain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' ||
                     c == '.' || c == '_' || c == '~';
        if (plain) {
            result += c;
        } else {
            auto byte = static_cast<unsigned char>(c);
            result += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
        }
    }
    return result;
}

std::optional<URL> URL::parse(std::string_view text) {
    auto parsed = boost::urls::parse_uri(text);
    if (!parsed) return std::nullopt;
    // The library takes "host:port/path" for a host with a path behind it, and drops ports that are too
    // great.
    bool strayPath =
        parsed->has_authority() && !parsed->encoded_path().empty() && !parsed->is_path_absolute();
    bool badPort = !parsed->port().empty() && parsed->port() != std::to_string(parsed->port_number());
    if (strayPath || badPort) return std::nullopt;
    return URL(std::string(text));
}

URL URL::https(std::string_view host, std::string_view path, const Query& query) {
    boost::urls::url url;
    url.set_scheme("https").set_host(host).set_path(path);
    if (!path.starts_with('/')) url.set_path_absolute(true);
    return URL(std::string(url.buffer()) + encodedQuery(query));
}

std::string URL::toLogString() const {
    boost::urls::url url = view(*this);
    url.remove_userinfo().remove_query().remove_fragment();
    return std::string(url.buffer());
}

std::string URL::scheme() const {
    return lowered(view(*this).scheme());
}

std::string URL::host() const {
    return lowered(view(*this).host());
}

uint16_t URL::port() const {
    auto url = view(*this);
    if (url.port_number() != 0) return url.port_number();
    return boost::urls::default_port(url.scheme_id());
}

std::string URL::path() const {
    std::string path = view(*this).path();
    if (path.size() > 1 && path.ends_with('/')) path.pop_back();
    return path;
}

std::vector<std::string> URL::pathComponents() const {
    std::vector<std::string> components;
    for (const auto& segment : view(*this).segments()) {
        if (!segment.empty()) components.push_back(segment);
    }
    return components;
}

URL::Query URL::query() const {
    boost::urls::encoding_opts options;
    options.space_as_plus = false;
    Query items;
    for (const auto& item : view(*this).params(options)) {
        if (item.has_value) items.emplace_back(item.key, item.value);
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
    boost::urls::url url = view(*this);
    url.remove_query().remove_fragment();
    return URL(std::string(url.buffer()) + encodedQuery(query));
}

bool URL::isSafeToOpen() const {
    return scheme() == "https" && !host().empty() && !view(*this).has_userinfo();
}

bool URL::hasSameOrigin(const URL& other) const {
    return scheme() == other.scheme() && host() == other.host() && port() == other.port();
}

}  // namespace platform
