#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Stands where a matchup or a game will, as large as it may be.
struct CorvaneLoadingCard : Component<CorvaneLoadingCard> {
    View body(Context& context) const;
};

}  // namespace corvane
