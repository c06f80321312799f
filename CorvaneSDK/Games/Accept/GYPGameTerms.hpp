#pragma once

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

namespace corvane {

// How a game among friends is played, as players read it before they put up a stake.
struct GYPGameTerms {
    // What can be explained.
    enum class Category : uint8_t { game, objective, results, payout, currentPayout, format, buyIn };

    std::optional<GYPGame> game;
    CorvaneMatchupSubtype subtype;

    std::string title(Category category) const;
    std::string text(Category category) const;
    std::string winConditionTitle() const;
    std::string payoutFormatTitle() const;

    // For the analytics, when somebody has it explained.
    static std::string moreInfoEvent(Category category);
};

}  // namespace corvane
