#pragma once

#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "GeneratedAPI/GamesFeaturedQuery.hpp"
#include "GeneratedAPI/IRLCategoriesQuery.hpp"

namespace corvane {

// Games of one kind, as the games page groups them.
struct GYPCategory {
    std::string id;  // the backend's name for it
    std::string name;
    std::vector<GYPGame> games = {};

    static std::vector<GYPCategory> list(const GraphSchema::IRLCategoriesQuery::Data& data);

    bool operator==(const GYPCategory&) const = default;
};

struct GYPFeaturedGameDetails {
    std::string id;
    std::string gameName;
    std::optional<std::string> image = {};

    bool operator==(const GYPFeaturedGameDetails&) const = default;
};

struct GYPFeaturedGameItem {
    std::string id;
    std::string gameId;
    std::string groupId;
    std::optional<std::string> playersDescription = {};
    int64_t sortOrder = 0;
    GYPFeaturedGameDetails game;

    bool operator==(const GYPFeaturedGameItem&) const = default;
};

// Games that the service puts forward together.
struct GYPFeaturedGame {
    std::string id;
    std::optional<std::string> title = {};
    std::string type;  // "BIG", "DEFAULT" or whatever the backend thinks of next
    std::string description;
    int64_t sortOrder = 0;
    std::vector<GYPFeaturedGameItem> items = {};

    static std::vector<GYPFeaturedGame> list(const GraphSchema::GamesFeaturedQuery::Data& data);

    bool operator==(const GYPFeaturedGame&) const = default;
};

}  // namespace corvane
