#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// For whoever has decided something about a matchup that they look at: live updates may be late, and until it shows what
// was done, another tap would do it again. Where it can't be read now, nobody waits for that.
Async<> showLatest(Loaded<std::optional<CorvaneMatchup>>& shown, std::shared_ptr<GraphQLAPI> api,
                   std::string matchupId);

}  // namespace corvane
