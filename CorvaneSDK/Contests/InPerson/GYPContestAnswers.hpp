#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What an invited player can say along the lower edge of a card: yes, no, or another time.
struct GYPContestAnswers : Component<GYPContestAnswers> {
    GamesMatchup contest;
    Action declined = [] {};

    View body(Context& context) const;
};

}  // namespace corvane
