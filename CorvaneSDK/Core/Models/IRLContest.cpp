#include "CorvaneSDK/Core/Models/IRLContest.hpp"

#include "Platform/Values/JSON.hpp"

namespace corvane {

JSON IRLContest::analyticsProperties() const {
    return JSON::object({
        {"ownerUser", owner.id},
        {"opponentUser", opponent ? opponent->id : ""},
        {"ownerWager", ownerWager.atStake},
        {"opponentWager", opponentWager.atStake},
        {"game", game.name},
        {"gameCategories", game.categoryIds},
    });
}

}  // namespace corvane
