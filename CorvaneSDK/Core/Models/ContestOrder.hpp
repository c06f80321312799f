#pragma once

#include <vector>

#include "CorvaneSDK/Core/Models/MatchupType.hpp"

// In which order players look for their contests. Those that are equal keep the order in which they came.
namespace corvane {

std::vector<MatchupType> newestUpdateFirst(std::vector<MatchupType> contests);
// Games that have begun, then those whose start nobody knows, then the next ones.
std::vector<MatchupType> earliestStartFirst(std::vector<MatchupType> contests);
// What was sent off in the last five minutes leads, so that its creator sees it at once.
std::vector<MatchupType> freshInvitationsFirst(std::vector<MatchupType> contests);

}  // namespace corvane
