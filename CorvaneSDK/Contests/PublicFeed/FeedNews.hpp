#pragma once

#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

using namespace platform;

// Keeps the matchups of a feed up to date while they are read: who takes part, how the professionals do, and whether one
// can still be taken. All else stays as it came, so none changes its place under the reader's finger.
AnyCancellable followNews(Loaded<std::vector<MatchupType>>& matchups, const std::string& logCategory);

}  // namespace corvane
