/*
 * Declares the card of one team and the row of such cards that writes its choice into the owner's
 * binding.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

struct TeamPickerCard : Component<TeamPickerCard> {
    enum class Style : uint8_t { small, regular };

    Team team;
    bool isSelected = false;
    Style style = Style::regular;
    // Empty means no badge and no room kept for it.
    std::string liveGameScore = "";

    View body(Context& context) const;
};

// Teams side by side, to choose one.
struct TeamFilterSelector : Component<TeamFilterSelector> {
    // None draws nothing, unless isLoading asks for the blanks.
    std::optional<std::vector<Team>> teams;
    Binding<std::optional<Team>> selected;
    bool isLoading = false;

    View body(Context& context) const;
};

}  // namespace corvane
