/*
 * Converts amounts, times and places between their C++ types and the JSON that the backend takes.
 */
#include "GeneratedAPI/Runtime/Scalars.hpp"

#include <array>
#include <charconv>

#include "Platform/Values/Calendar.hpp"
#include "Platform/Values/NumberText.hpp"

namespace GraphSchema {

using namespace platform;

std::optional<Geography> Geography::fromJSON(const JSON& geoJSON) {
    // GeoJSON puts longitude first, while Geography starts with latitude.
    const auto& coordinates = geoJSON["coordinates"];
    const auto longitude = coordinates[0].number(), latitude = coordinates[1].number();
    if (!longitude || !latitude) return std::nullopt;
    return Geography{*latitude, *longitude};
}

JSON encode(const Decimal& amount) {
    return numberText(amount, "0.00");
}

JSON encode(Date date) {
    // The offset is the one valid at that date, so summer time is respected.
    return date.toISO8601(SecondFraction::milliseconds, Calendar::current().offset(date));
}

// With a point, whatever the host's locale writes.
static std::string sixDecimals(double number) {
    std::array<char, 320> text;  // room for the longest doubles
    // The lowest double takes 1 + 309 + 1 + 6 = 317 characters, which fits.
    char* end = std::to_chars(text.begin(), text.end(), number, std::chars_format::fixed, 6).ptr;
    return {text.data(), end};
}

JSON encode(const Geography& place) {
    return R"({"type": "Point","coordinates": [)" + sixDecimals(place.longitude) + "," +
           sixDecimals(place.latitude) + "]}";
}

}  // namespace GraphSchema
