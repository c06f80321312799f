#pragma once

#include <string>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/MatchupType.hpp"

namespace corvane {

// The four lists in which players find their contests.
enum class ViewAllMatchupsOption { inProgress, upcoming, pending, completed };

std::string titleOf(ViewAllMatchupsOption option);

// Of the player who is signed in, now and after each change; all of them without a limit. Nobody's is empty.
using ContestsUpdate = Result<std::vector<MatchupType>, APIError>;
Publisher<ContestsUpdate> playersContests(ViewAllMatchupsOption option, std::optional<int64_t> limit = {});

}  // namespace corvane
