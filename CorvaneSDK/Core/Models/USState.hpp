/*
 * Numbers the fifty states and the District of Columbia from 0 to 50 and ties each number to its
 * two-letter code. Enumerators and codes are matched by position alone: california is 4, and so is
 * "CA" in the array. The compiler checks that there are no more than 51 codes, but not that they
 * stand in the right order.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace corvane {

// Where in the United States a player can live, in the order of the postal codes, which are the raw values.
enum class USState : uint8_t {
    alaska,
    alabama,
    arkansas,
    arizona,
    california,
    colorado,
    connecticut,
    districtOfColumbia,
    deleware,
    florida,
    georgia,
    hawaii,
    iowa,
    idaho,
    illinois,
    indiana,
    kansas,
    kentucky,
    louisiana,
    massachusetts,
    maryland,
    maine,
    michigan,
    minnesota,
    missouri,
    mississippi,
    montana,
    northCarolina,
    northDakota,
    nebraska,
    newHampshire,
    newJersey,
    newMexico,
    nevada,
    newYork,
    ohio,
    oklahoma,
    oregon,
    pennsylvania,
    rhodeIsland,
    southCarolina,
    southDakota,
    tennessee,
    texas,
    utah,
    virginia,
    vermont,
    washington,
    wisconsin,
    westVirginia,
    wyoming,
};

// The argument is there for its type, so that the call finds the table of this enumeration; its
// value is ignored. The views refer to string literals, which last as long as the program.
constexpr auto rawValues(USState) {
    return std::array<std::string_view, 51>{
        "AK", "AL", "AR", "AZ", "CA", "CO", "CT", "DC", "DE", "FL", "GA", "HI", "IA", "ID", "IL", "IN", "KS",
        "KY", "LA", "MA", "MD", "ME", "MI", "MN", "MO", "MS", "MT", "NC", "ND", "NE", "NH", "NJ", "NM", "NV",
        "NY", "OH", "OK", "OR", "PA", "RI", "SC", "SD", "TN", "TX", "UT", "VA", "VT", "WA", "WI", "WV", "WY",
    };
}

std::string fullName(USState state);

std::vector<std::string> allStateCodes();

}  // namespace corvane
