#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A professional player as a tile: whether they play today, and a line that its owner chooses.
struct PlayerCard : Component<PlayerCard> {
    Player player;
    std::string subtext;

    View body(Context& context) const;
};

// The same with the player's team.
struct PlayerCardV2 : Component<PlayerCardV2> {
    Player player;
    std::string subtext;

    View body(Context& context) const;
};

enum class PlayerCardState : uint8_t { selected, greyedOut, standard };
PlayerCardState stateAmongOthers(const Player& player, const std::optional<Player>& chosen);

// Shows whether the card is the chosen one. Where statistics may be shown, a long press opens them:
//
//     PlayerCardV2{.player = player, .subtext = position}.apply(PlayerCardStyle{.state = state, .player = player})
struct PlayerCardStyle {
    PlayerCardState state;
    Player player;
    std::optional<Metric> metric = {};
    bool showStats = true;

    View operator()(const View& card) const;
};

}  // namespace corvane
