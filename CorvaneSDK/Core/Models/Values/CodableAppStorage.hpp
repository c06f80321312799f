#pragma once

#include <optional>
#include <stdexcept>
#include <string>

#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"

namespace corvane {

using namespace platform;

// A record that outlives the program, as JSON text under one key of the settings:
//
//     CodableAppStorage<FeaturedLocation> lastLocation{"lastLocation"};
//
// `lastLocation()` reads and `lastLocation = place` writes. What isn't there or can't be read is the default.
template <class T>
struct CodableAppStorage {
    std::string key;
    std::optional<T> defaultValue = {};

    std::optional<T> operator()() const {
        try {
            return decoded<T>(JSON::parse(userDefaults().string(key).value_or("")));
        } catch (const std::runtime_error&) {
            return defaultValue;
        }
    }
    const CodableAppStorage& operator=(const std::optional<T>& value) const {
        userDefaults().set(key, value ? encoded(*value).toString() : "");
        return *this;
    }
};

}  // namespace corvane
