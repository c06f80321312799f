#pragma once

#include <string>

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"

namespace corvane {

// What the cards of the games page show of a tournament or a game.
struct FeaturedDetails {
    bool isTournament;
    std::string image = {};  // its address
    std::string title = {};
    std::string description = {};

    static FeaturedDetails of(const FeaturedGamePageItem& item);
};

// Whether its button leads straight into the tournament, and says so.
bool offersToJoin(const FeaturedGamePageItem& item);

// For what the search finds: tiles that stand in no row of the page.
FeaturedGamePageItem tile(const TournamentsMatchup& tournament);
FeaturedGamePageItem tile(const GYPGame& game);

}  // namespace corvane
