#pragma once

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// What professionals are measured by.
struct Measure {
    const char *id, *name, *plural, *shortName;
    const char* comparison = "GREATER_THAN";

    JSON json() const;
};
const std::vector<Measure>& measures();
const Measure& measure(std::string_view id);

// Whether a filter lets an id pass: a list of wanted ones, or the only wanted one. Without one everything passes.
bool isAmong(const JSON& wanted, const std::string& id);
bool isOrAny(const JSON& wanted, const std::string& id);

// One move of all professionals: games begin, balls are hit, games end, and so do the matchups on them.
void playProfessionalGames(Backend& backend);

constexpr double lengthOfProfessionalGame = 10 * 60;  // short enough to be followed to its end

}  // namespace standin
