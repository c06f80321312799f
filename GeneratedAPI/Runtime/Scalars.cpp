#include "GeneratedAPI/Runtime/Scalars.hpp"

#include <array>
#include <cstdio>

#include "Platform/Values/Calendar.hpp"
#include "Platform/Values/NumberText.hpp"

namespace GraphSchema {

using namespace platform;

std::optional<Geography> Geography::fromJSON(const JSON& geoJSON) {
    const auto& coordinates = geoJSON["coordinates"];
    const auto longitude = coordinates[0].number(), latitude = coordinates[1].number();
    if (!longitude || !latitude) return std::nullopt;
    return Geography{*latitude, *longitude};
}

JSON encode(const Decimal& amount) {
    return numberText(amount, "0.00");
}

JSON encode(Date date) {
    return date.toISO8601(SecondFraction::milliseconds, Calendar::current().offset(date));
}

JSON encode(const Geography& place) {
    std::array<char, 800> text;  // room for the longest doubles
    const int length = std::snprintf(text.data(), text.size(), R"({"type": "Point","coordinates": [%f,%f]})",
                                     place.longitude, place.latitude);
    return std::string_view(text.data(), static_cast<size_t>(length));
}

}  // namespace GraphSchema
