#pragma once

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// What the log and the player hear of something that has failed:
//
//     players.onFailure(LoggedFailure{.log = "Failed to load players: ", .player = "The players couldn't be loaded."});
struct LoggedFailure {
    std::string log = {};  // the error's own text follows, and its cause
    std::string category = defaultCategory;
    std::string player = {};  // else they read the error's own text
    std::source_location where = std::source_location::current();

    std::string operator()(const std::exception& error) const {
        const auto* answer = dynamic_cast<const APIError*>(&error);
        const std::string cause =
            answer && answer->underlying() ? " (" + answer->underlyingError() + ")" : "";
        container().resolve<LoggingService>()->error(log + error.what() + cause, category, where);
        return player.empty() ? error.what() : player;
    }
};

}  // namespace corvane
