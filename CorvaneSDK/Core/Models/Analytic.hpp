#pragma once

#include <optional>
#include <string>
#include <variant>

#include "Platform/Values/JSON.hpp"

namespace corvane {

using namespace platform;

// What the SDK tells of how it is used. Properties and traits are JSON objects.
struct Analytic {
    struct SetUserID {
        std::string id;
        std::optional<JSON> traits = {};
    };
    struct SetTraits {
        JSON traits;
    };
    struct TrackEvent {
        std::string name;
        std::optional<JSON> properties = {};
    };
    struct TrackScreen {
        std::string name;
        std::optional<JSON> properties = {};
    };

    std::variant<SetUserID, SetTraits, TrackEvent, TrackScreen> item;
};

}  // namespace corvane
