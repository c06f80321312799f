/*
 * Turns the numbers of the inherited generator into yes or no, amounts and picks, so the same
 * numbers in the same order lead to the same choices.
 */
#pragma once

#include <initializer_list>
#include <iterator>

#include "Platform/Async/Random.hpp"

namespace simulation {

// Decides everything in an evening that nobody else decides.
struct Chance : platform::Random {
    bool happens(double probability) { return unit() < probability; }
    double upTo(double most) { return unit() * most; }

    template <class Things>
    auto& oneOf(Things& things) {
        // There has to be at least one thing to pick from.
        return things[below(std::size(things))];
    }
    template <class Thing>
    Thing oneOf(std::initializer_list<Thing> things) {
        return things.begin()[below(things.size())];
    }
};

}  // namespace simulation
