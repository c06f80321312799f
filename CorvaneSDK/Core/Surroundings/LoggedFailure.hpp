#pragma once

#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// What the log and the player hear of something that has failed:
//
//     players.onFailure(LoggedFailure{.log = "Failed to load players: ", .player = "The players couldn't be loaded."});
struct LoggedFailure {
    std::string log = {};  // the error's own text follows
    std::string category = defaultCategory;
    std::string player = {};  // else they read the error's own text
    std::source_location where = std::source_location::current();

    std::string operator()(const std::exception& error) const {
        container().resolve<LoggingService>()->error(log + error.what(), category, where);
        return player.empty() ? error.what() : player;
    }
};

}  // namespace corvane
