#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/Values/Fields.hpp"
#include "Platform/Values/UUID.hpp"

namespace platform {
class JSON;
}
namespace GraphSchema {
class IRLGameFragment;
}

namespace corvane {

using namespace platform;

// One step of how a game is won. Steps have no identity on the backend.
struct GYPInstructions {
    std::string id = UUID::random().toString();
    std::string step = {};
    std::string text = {};

    static void code(auto& instructions, auto& field) {
        field("step", instructions.step);
        field("text", instructions.text);
    }

    // The "steps" of an object; steps that can't be read leave a line in the log and an empty list.
    static std::vector<GYPInstructions> decode(const JSON& instructions);

    bool operator==(const GYPInstructions&) const = default;
};

struct GYPWinCriteria {
    std::string id;
    std::optional<std::string> name = {};
    std::optional<std::string> description = {};
    std::optional<std::vector<GYPInstructions>> instructions = {};

    bool operator==(const GYPWinCriteria&) const = default;
};

struct GYPTrackResults {
    std::string id;
    std::optional<std::string> name = {};
    std::optional<std::string> description = {};

    bool operator==(const GYPTrackResults&) const = default;
};

// A game that people play themselves, like darts.
struct GYPGame {
    std::string id;
    std::string name;
    std::optional<std::string> description = {};
    std::optional<GYPWinCriteria> winCriteria = {};
    std::optional<GYPTrackResults> trackResults = {};
    std::optional<std::string> iconUrl = {};
    std::optional<std::string> imageUrl = {};
    std::optional<std::string> imageBgUrl = {};
    std::vector<std::string> categoryIds = {};

    static GYPGame from(const GraphSchema::IRLGameFragment&);
    // Tournaments on one game each have rules of their own.
    static GYPGame ofTournament(const GraphSchema::IRLGameFragment&);

    const std::string& identity() const { return id; }
    friend bool operator==(const GYPGame& a, const GYPGame& b) { return equalBy(&GYPGame::id, a, b); }
};

}  // namespace corvane
