#pragma once

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A player where teams are made up. Who may change them carries it from one to the other: the payload is the
// player's id.
struct CorvaneMatchupParticipantCard : Component<CorvaneMatchupParticipantCard> {
    CorvaneUser participant;
    bool isEditable = false;
    Binding<bool> isDragging = Binding<bool>::constant(false);

    View body(Context& context) const;
};

}  // namespace corvane
