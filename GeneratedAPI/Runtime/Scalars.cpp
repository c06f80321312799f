#include "GeneratedAPI/Runtime/Scalars.hpp"

#include <array>
#include <cmath>
#include <cstdio>
#include <ctime>

namespace GraphSchema {

using namespace platform;

std::optional<Geography> Geography::fromJSON(const JSON& geoJSON) {
    const auto& coordinates = geoJSON["coordinates"];
    const auto longitude = coordinates[0].number(), latitude = coordinates[1].number();
    if (!longitude || !latitude) return std::nullopt;
    return Geography{*latitude, *longitude};
}

JSON encode(const Decimal& amount) {
    std::string text = amount.rounded(2, Rounding::halfEven).toString();
    const size_t point = text.find('.');
    if (point == std::string::npos) return text + ".00";
    text.resize(point + 3, '0');
    return text;
}

JSON encode(Date date) {
    const auto seconds = static_cast<std::time_t>(std::floor(date.since1970()));
    std::tm local{};
    localtime_r(&seconds, &local);
    return date.toISO8601(SecondFraction::milliseconds, static_cast<int>(local.tm_gmtoff));
}

JSON encode(const Geography& place) {
    std::array<char, 800> text;  // room for the longest doubles
    const int length = std::snprintf(text.data(), text.size(), R"({"type": "Point","coordinates": [%f,%f]})",
                                     place.longitude, place.latitude);
    return std::string_view(text.data(), static_cast<size_t>(length));
}

}  // namespace GraphSchema
