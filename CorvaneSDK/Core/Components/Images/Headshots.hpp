#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Professional players and their teams.

struct PlayerHeadshotImage : Component<PlayerHeadshotImage> {
    std::optional<std::string> headshotUrl;

    View body(Context& context) const;
};

// As wide as its room, with the player's name and, during a game, how it goes.
struct LargeHeadshotDisplay : Component<LargeHeadshotDisplay> {
    Player player;
    std::optional<std::string> gameSummary = {};

    View body(Context& context) const;
};

// A team's short name over the sign of its sport, all in the colour around it.
struct ProfessionalTeamAbbreviationView : Component<ProfessionalTeamAbbreviationView> {
    Team team;
    CorvaneFont font;
    Size size;  // of the sign; the name may be a little wider

    View body(Context& context) const;
};

}  // namespace corvane
