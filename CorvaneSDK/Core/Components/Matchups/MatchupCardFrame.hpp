#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The look that the cards of games and tournaments share: who plays and what, above a strip of two texts.
struct MatchupCardFrame : Component<MatchupCardFrame> {
    std::string names;
    View avatars;
    std::string kind;
    Color kindColor;
    std::string title;
    std::string leading, trailing;
    double cornerRadius;
    Color status;  // glows along the outline

    View body(Context& context) const;
};

}  // namespace corvane
