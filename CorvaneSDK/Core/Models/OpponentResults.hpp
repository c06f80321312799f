#pragma once

#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"

namespace corvane {

// How it went for one side when this is how it went for the other.
constexpr WinState outcomeMatchingOpponentResults(WinState opponentResults) {
    if (opponentResults == WinState::tie) return WinState::tie;
    return opponentResults == WinState::win ? WinState::loss : WinState::win;
}

}  // namespace corvane
