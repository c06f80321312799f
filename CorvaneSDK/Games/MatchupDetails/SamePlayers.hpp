#pragma once

#include <map>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "Platform/Async/Published.hpp"

namespace corvane {

// On which side each plays. The backend gives neither sides nor players in any order.
std::map<std::string, std::string> places(const std::vector<CorvaneMatchupGroup>& groups);

ChangedMeanwhile playersHaveChanged();

// Others may have joined a game among friends since its creator looked, or play on another side. Then this shows them, and
// throws.
Async<> requireSamePlayers(CorvaneMatchup seen, Published<std::optional<CorvaneMatchup>>& shown,
                           std::shared_ptr<GraphQLAPI> api);

}  // namespace corvane
