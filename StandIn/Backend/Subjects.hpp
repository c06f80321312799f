#pragma once

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// What the backend can be asked. Each subject has a file of its name, and a new operation is one more on() there:
//
//     backend.on({"UserDepositBonus"}, [&backend](const Call& call) {
//         const JSON bonus = JSON::object({{"remaining_amount", backend.player(call).depositBonus}});
//         return JSON::object({{"user_deposit_bonus", bonus}});
//     });
void answerForConfiguration(Backend& backend);
void answerForDeposits(Backend& backend);
void answerForGames(Backend& backend);
void answerForIdentity(Backend& backend);
void answerForMatchups(Backend& backend);
void answerForPaymentMethods(Backend& backend);
void answerForPlayers(Backend& backend);
void answerForSports(Backend& backend);
void answerForSportsMatchups(Backend& backend);
void answerForStatistics(Backend& backend);
void answerForTournaments(Backend& backend);
void answerForWithdrawals(Backend& backend);

// --- What the answers of several subjects hold ---

bool isTaken(const Backend& backend, std::string_view username);
JSON successJSON(const std::string& operation, bool isDone);
// Everyone may see the public part, only the player himself the private one.
JSON userJSON(const Player& player, const Call& call);
JSON gameJSON(const Backend& backend, const std::string& id);
JSON matchupJSON(const Backend& backend, const Tournament& tournament, const std::string& currentUserId);
JSON matchupJSON(const Backend& backend, const Matchup& matchup, const Call& call);
const char* iconOfPlace(const Tournament& tournament, int64_t place);
// Whom a side backs: a professional, or a team.
JSON backedProfessionalJSON(const Backend& backend, const Matchup& matchup, const Matchup::Group& side);
JSON backedTeamJSON(const Backend& backend, const Matchup& matchup, const Matchup::Group& side);

}  // namespace standin
