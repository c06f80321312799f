#pragma once

#include "StandIn/Backend/Player.hpp"

namespace standin {

// One that people play among themselves, like darts.
struct Game {
    std::string id;
    std::string name;
    std::vector<std::string> categories = {};
    Row details = {};  // "description", "image_bg_url", "how_to_win_labels"
};

// Tournaments and games that the games page shows side by side.
struct FeaturedRow {
    struct Tile {
        std::string tournamentId = "", gameId = "";
        std::string locationId = "";  // the only place where it is shown; all of them without one
    };

    std::string title = "";
    std::string description = "";
    std::string type = "DEFAULT";  // or "BIG"
    std::vector<Tile> tiles = {};
};

}  // namespace standin
