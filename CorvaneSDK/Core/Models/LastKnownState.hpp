#pragma once

#include <optional>

#include "CorvaneSDK/Core/Models/USState.hpp"

namespace corvane {

// The US state in which the player was last known to be.
struct LastKnownState {
    enum class Kind { knownState, loading, unknown };

    Kind kind = Kind::unknown;
    std::optional<USState> state = {};  // when it is known

    LastKnownState() = default;
    LastKnownState(Kind kind) : kind(kind) {}
    LastKnownState(USState state) : kind(Kind::knownState), state(state) {}

    bool operator==(const LastKnownState&) const = default;
};

}  // namespace corvane
