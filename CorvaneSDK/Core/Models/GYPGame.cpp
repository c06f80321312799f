/*
 * Converts the backend's game fragment into the SDK's game, together with its rules and the way
 * results are tracked. The steps of the rules arrive as loose JSON and are decoded apart, so bad
 * steps cost only the steps and not the game. Tournament games take the same path and then get new
 * ids for their rules.
 */
#include "CorvaneSDK/Core/Models/GYPGame.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/IRLGameFragment.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Values/Coding.hpp"

namespace corvane {

std::vector<GYPInstructions> GYPInstructions::decode(const JSON& instructions) {
    const JSON& steps = instructions["steps"];
    // Steps that are absent or not an array count as none and leave nothing in the log.
    if (steps.kind() != JSON::Kind::array) return {};
    try {
        return decoded<std::vector<GYPInstructions>>(steps);
    } catch (const DecodingError& error) {
        // One unreadable step loses the whole list, not just itself.
        logError(std::string("Failed to decode GYPInstructions: ") + error.what());
        return {};
    }
}

GYPGame GYPGame::from(const GraphSchema::IRLGameFragment& game) {
    // Made even when the game has no labels; then only the id is set. ofTournament relies on this.
    GYPWinCriteria winCriteria{.id = game.gameId()};
    if (const auto labels = game.howToWinLabels()) {
        winCriteria.name = labels->name();
        winCriteria.description = labels->description();
        if (const auto instructions = labels->instructions())
            winCriteria.instructions = GYPInstructions::decode(*instructions);
    }
    GYPTrackResults trackResults{.id = game.gameId()};
    if (const auto labels = game.trackResultsLabels()) {
        trackResults.name = labels->name();
        trackResults.description = labels->description();
    }
    return {
        .id = game.gameId(),
        .name = game.name(),
        .description = game.description(),
        .winCriteria = std::move(winCriteria),
        .trackResults = std::move(trackResults),
        .iconUrl = game.iconUrl(),
        .imageUrl = game.imageUrl(),
        .imageBgUrl = game.imageBgUrl(),
        .categoryIds =
            mapped(game.categories(), [](const auto& category) { return category.categoryName(); }),
    };
}

GYPGame GYPGame::ofTournament(const GraphSchema::IRLGameFragment& fragment) {
    GYPGame game = from(fragment);
    // Otherwise two tournaments on one game would share these ids. Both optionals can be
    // dereferenced because from fills them in every case. The game keeps its own id, so it still
    // equals the plain one.
    game.winCriteria->id = UUID::random().toString();
    game.trackResults->id = UUID::random().toString();
    return game;
}

}  // namespace corvane
