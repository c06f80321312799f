#pragma once

#include "StandIn/Backend/Player.hpp"

namespace standin {

// A game among friends for a stake, or a matchup on what professionals do. Each side is a group; everybody's share of the
// stake is held until the end.
struct Matchup {
    struct Group {
        std::string id = newId();
        std::vector<std::string> playerIds = {};
        std::string outcome = "";         // "WIN", "LOSS" or "TIE" when the game has ended
        std::string professionalId = "";  // whom this side backs
        std::string team = "";            // or which team
        std::string teamGameId = "";      // in this game
        std::string metric = "HITS";      // what counts
        Decimal spread = 0;               // is added to that
    };

    std::string id = newId();
    std::string creatorId;
    std::string gameId = "DARTS";
    std::string subtype = "GROUP_VS_GROUP";
    Decimal stake = 0;
    JSON tenantReward = {};  // what the creator has put up instead
    std::string status = "OPEN";
    std::vector<Group> groups = {};
    Date createdAt = Date::now();
    bool isPublic = false;  // everybody finds it in the feed

    bool isOnTeams() const { return !groups.empty() && !groups[0].team.empty(); }
    bool isOnProfessionals() const {
        return isOnTeams() || (!groups.empty() && !groups[0].professionalId.empty());
    }
    bool isOpen() const { return status == "OPEN" || status == "CONFIRMED"; }
    Group* group(std::string_view groupId);
    std::vector<std::string> playerIds() const;  // sorted
    bool holds(const std::string& playerId) const;
};

}  // namespace standin
