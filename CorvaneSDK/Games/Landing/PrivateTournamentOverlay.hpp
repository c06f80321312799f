#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Where a player types the code of a private tournament. Whoever presents it looks for the tournament.
struct PrivateTournamentOverlay : Component<PrivateTournamentOverlay> {
    Binding<std::string> joinCode;
    bool isLoading = false;
    bool success = false;
    Binding<std::optional<std::string>> problem;  // goes with the next letter
    Action submitAction;
    Action dismissAction = {};  // the player doesn't want to any more

    View body(Context& context) const;
};

}  // namespace corvane
