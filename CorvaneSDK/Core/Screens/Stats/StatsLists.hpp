#pragma once

#include "CorvaneSDK/Core/Models/UserStats.hpp"
#include "CorvaneSDK/Core/Screens/Stats/PeriodStats.hpp"

// Everything that a player has met in their matchups, and how it went with each.
namespace corvane {

class UserStatsYourGamesViewModel : public PeriodStats<std::vector<UserStatsGame>> {
    // The one with the most wins comes first.
    Async<std::vector<UserStatsGame>> fetch(GraphSchema::AllowedTimePeriods period) override;
};
class UserStatsYourPlayersViewModel : public PeriodStats<std::vector<UserStatsPlayer>> {
    Async<std::vector<UserStatsPlayer>> fetch(GraphSchema::AllowedTimePeriods period) override;
};
class UserStatsYourOpponentsViewModel : public PeriodStats<std::vector<UserStatsOpponent>> {
    Async<std::vector<UserStatsOpponent>> fetch(GraphSchema::AllowedTimePeriods period) override;
};

struct UserStatsYourGamesView : Component<UserStatsYourGamesView> {
    View body(Context& context) const;
};
struct UserStatsYourPlayersView : Component<UserStatsYourPlayersView> {
    View body(Context& context) const;
};
struct UserStatsYourOpponentsView : Component<UserStatsYourOpponentsView> {
    View body(Context& context) const;
};

// What stands for a game: the one picture as it is, or without it the other one in the colour of the texts.
View gameIcon(const std::optional<std::string>& coloured, const std::optional<std::string>& tinted);
std::string recordText(int64_t wins, int64_t losses, int64_t ties);  // "5-2-1"
CorvaneUser userOf(const UserStatsOpponent& opponent);

}  // namespace corvane
