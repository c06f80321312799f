#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Whether the last round has brought its player forward.
struct TournamentRankVariationPill : Component<TournamentRankVariationPill> {
    enum class RankVariation { up, same, down };

    RankVariation rankVariation;

    View body(Context& context) const;
};

}  // namespace corvane
