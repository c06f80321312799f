#pragma once

#include <memory>
#include <optional>
#include <string>

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

namespace corvane {

class NavigationStack;

// What the card of a sports matchup says to the player who is signed in.
struct MatchupCardViewModel {
    std::shared_ptr<const CorvaneMatchup> matchup;

    bool isOpenOrConfirmedBeforeStart() const;
    bool isOpenAndLive() const;
    bool isLive() const;
    bool isNotClosedOrCancelled() const;
    bool showsSpread() const;

    static std::string label(const CorvaneMatchupGroup& side);  // "M. Reyes (+2.5)" or the team's name
    std::string spreadText() const;
    std::string gameStatusText() const;
    // Of the better side and the other one, while it counts for the player.
    std::optional<CorvaneColor> figureColor(MatchupSide side) const;
    std::string prizeText() const;  // "$5 MATCHUP", or the reward that its creator has put up

    // --- The strip along the lower edge ---

    bool canAccept() const;
    std::string statusText() const;
    std::optional<std::string> standingIconName() const;
    CorvaneColor standingColor() const;
    bool canCreateSimilar() const;

 private:
    bool isPlayed() const;                        // or over
    std::optional<WinState> ownStanding() const;  // nothing for whoever takes no part
    std::string resultText() const;
    std::string liveStandingText() const;
    std::string othersStandingText() const;
    std::string cancelledText() const;
};

// Each kind of matchup has details of its own.
void openDetails(const CorvaneMatchup& matchup, const std::shared_ptr<NavigationStack>& stack);

}  // namespace corvane
