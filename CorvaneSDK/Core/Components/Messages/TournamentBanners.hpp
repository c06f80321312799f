#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// What a tournament's screen tells those who can't join it any more.
struct TournamentFullBanner : Component<TournamentFullBanner> {
    std::int64_t maxPlayers;

    View body(Context& context) const;
};

// Offers another attempt to those who have played.
struct PlayAgainBanner : Component<PlayAgainBanner> {
    std::optional<Decimal> entryFee;  // none while the tournament is on its way
    std::string replaysRemaining;
    Action onPlayAgain;

    View body(Context& context) const;
};

}  // namespace corvane
