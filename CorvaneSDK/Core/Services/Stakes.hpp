#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Models/SportsSides.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"

// What players put up to play. Goes out through the MoneyService.
namespace corvane {

struct JoinTournament {
    std::string id;
    std::optional<Decimal> buyIn = {};  // when only the backend knows it, it looks after the funds
    int64_t round = 1;                  // the one that it pays for
    std::optional<TournamentsMatchup::Offer> offer = {};  // as the player has read it

    MoneyTerms terms() const;
    MoneyTrace trace() const;
    Async<bool> isStillNeeded(MoneySender sender) const;
    Async<> send(MoneySender sender) const;
};

// Gives the new matchup's id.
struct CreateGame {
    std::string gameId;
    RewardType atStake;
    PlayStyle playStyle;
    int64_t teamsCount = 2;

    MoneyTerms terms() const;
    MoneyTrace trace() const;
    Async<std::string> send(MoneySender sender) const;
};

// On professional players or teams, for a reward of the host. Both give the new matchup's id.
struct CreatePlayerVsPlayer {
    PlayerVsPlayerDTO sides;
    Decimal spread;  // added to the figure of the creator's player
    CorvaneReward reward;

    MoneyTerms terms() const { return {.context = LocationCheckContext::freeToPlay}; }
    MoneyTrace trace() const;
    Async<std::string> send(MoneySender sender) const;
};
struct CreateTeamVsTeam {
    TeamVsTeamDTO sides;
    std::string metricId;
    Decimal spread;  // added to the figure of the creator's team
    CorvaneReward reward;

    MoneyTerms terms() const { return {.context = LocationCheckContext::freeToPlay}; }
    MoneyTrace trace() const;
    Async<std::string> send(MoneySender sender) const;
};

// The matchup as the player sees it when they accept.
struct AcceptGame {
    CorvaneMatchup matchup;
    std::optional<std::string> groupId;  // none where everybody plays for themselves

    MoneyTerms terms() const;
    MoneyTrace trace() const;
    bool isStillOffered(const CorvaneMatchup& now) const;  // on the same terms
    Async<bool> isStillNeeded(MoneySender sender) const;
    Async<> send(MoneySender sender) const;
};

}  // namespace corvane
