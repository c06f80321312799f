#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/JSON.hpp"
#include "Platform/Values/NullableInput.hpp"

namespace GraphSchema {

using platform::Date;
using platform::Decimal;
using platform::JSON;
using platform::NullableInput;

using Jsonb = JSON;  // an object or an array

struct Geography {
    double latitude = 0;
    double longitude = 0;

    static std::optional<Geography> fromJSON(const JSON& geoJSON);
    friend bool operator==(const Geography&, const Geography&) = default;
};

// The form in which a value is sent. Amounts are texts with two digits after the point, times carry the
// offset of this device, a place is a text that holds GeoJSON.
JSON encode(const Decimal& amount);
JSON encode(Date date);
JSON encode(const Geography& place);
template <class T>
JSON encode(const T& value);
template <class T>
JSON encode(const std::optional<T>& value);
template <class T>
JSON encode(const std::vector<T>& values);

// One member of an input: left out when the value is absent.
template <class T>
JSON::Field field(std::string_view key, const T& value) {
    return {key, encode(value)};
}
template <class T>
JSON::Field field(std::string_view key, const std::optional<T>& value) {
    JSON::Field result(key, encode(value));
    result.absent = !value;
    return result;
}
template <class T>
JSON::Field field(std::string_view key, const NullableInput<T>& value) {
    JSON::Field result(key, encode(value.value()));
    result.absent = value.isAbsent();
    return result;
}

template <class T>
JSON encode(const T& value) {
    return value;
}
template <class T>
JSON encode(const std::optional<T>& value) {
    return value ? encode(*value) : JSON();
}
template <class T>
JSON encode(const std::vector<T>& values) {
    std::vector<JSON> elements;
    elements.reserve(values.size());
    for (const T& value : values) elements.push_back(encode(value));
    return JSON::array(std::move(elements));
}

}  // namespace GraphSchema
