#pragma once

#include <string>

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"

namespace diamondel {

// Makes this the one game that the person has open, and the one that gets every link to it. False when there is one
// already: it has come to the front and has got the link. Before anything else is done with the person's settings.
bool beginOnce(const std::string& link);
// From now on the desktop opens such links with this program.
void receiveLinks();

// What players send one another: a place on the web site as a link that opens the game on the desktop of whoever gets it.
std::string sharedLink(const std::string& webLink);

// Shows the place in the competitions to which a link leads, or goes on with what a player has done in the browser.
void openLink(const std::string& link);

// In place of the one that is open.
void openFlow(const ::corvane::CorvaneFlow& flow);

}  // namespace diamondel
