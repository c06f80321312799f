#pragma once

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"
#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// What each winner of a game among friends gets.
View payoutFormula(CorvaneMatchupSubtype subtype, const CorvaneColor& ink);

}  // namespace corvane
