#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"

namespace corvane {

// What the backend knows of the player by now, for those whose answer was lost. Nothing when it can't be asked.
Async<std::optional<PrivateInfo>> latestRecord(std::shared_ptr<GraphQLAPI> api);

}  // namespace corvane
