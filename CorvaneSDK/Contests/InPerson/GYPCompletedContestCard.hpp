#pragma once

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What the card of a game that is over says of it.
struct GYPCompletedContestCardViewModel {
    GamesMatchup contest;

    std::string displayName() const;
    std::pair<std::string, CorvaneColor> statusTextAndColor() const;
    CorvaneColor statusTextColor() const;
    bool showsResult() const;
    std::optional<std::string> resultArrowImageName() const;
    std::string amountText() const;  // "+$5"

 private:
    std::optional<WinState> outcome() const;  // of a game that was played to its end
};

struct GYPCompletedContestCard : Component<GYPCompletedContestCard> {
    GamesMatchup contest;
    double cornerRadius = 8;

    View body(Context& context) const;
};

}  // namespace corvane
