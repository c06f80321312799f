#include "Platform/Values/JWT.hpp"

#include <algorithm>

#include "Platform/Values/Encoding.hpp"

namespace platform {

std::optional<JWT> JWT::decode(std::string_view token) {
    size_t first = token.find('.'), last = token.rfind('.');
    if (std::ranges::count(token, '.') != 2) return std::nullopt;
    auto body = base64URLDecoded(token.substr(first + 1, last - first - 1));
    if (!body) return std::nullopt;
    try {
        JWT jwt{JSON::parse({reinterpret_cast<const char*>(body->data()), body->size()})};
        if (jwt.claims.kind() != JSON::Kind::object) return std::nullopt;
        return jwt;
    } catch (const JSONError&) {
        return std::nullopt;
    }
}

std::optional<Date> JWT::expiresAt() const {
    auto seconds = claims["exp"].number();
    return seconds ? std::optional(Date::since1970(*seconds)) : std::nullopt;
}

std::optional<double> JWT::lifetime() const {
    auto begin = claims["iat"].number(), end = claims["exp"].number();
    return begin && end ? std::optional(*end - *begin) : std::nullopt;
}

}  // namespace platform
