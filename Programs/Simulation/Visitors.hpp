#pragma once

#include <vector>

#include "StandIn/Backend/Backend.hpp"

namespace simulation {

// People of all kinds who come in on some evenings, so that there is more to be seen.
struct Visitors {
    std::vector<standin::Player*> all;

    // Some of them, whatever they call themselves later.
    standin::Player* excluded;            // by their own wish
    standin::Player *veteran, *opponent;  // who have played each other before
};

Visitors addVisitors(standin::Backend& backend);

}  // namespace simulation
