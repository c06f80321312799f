/*
 * Gives a state's English name and the list of postal codes. Neither function searches: the
 * enumerators of USState count up from 0, so the number of a state is its position in the name
 * table here, as it is in the code table of the header. A state that is added, removed or moved
 * has to change in all three places at once.
 */
#include "CorvaneSDK/Core/Models/USState.hpp"

namespace corvane {

std::string fullName(USState state) {
    // In the order of the enumerators, not of the names: Alaska is 0 and Alabama 1, because AK
    // sorts before AL.
    static constexpr std::array<std::string_view, 51> names{
        "Alaska",         "Alabama",       "Arkansas",      "Arizona",
        "California",     "Colorado",      "Connecticut",   "District of Columbia",
        "Delaware",       "Florida",       "Georgia",       "Hawaii",
        "Iowa",           "Idaho",         "Illinois",      "Indiana",
        "Kansas",         "Kentucky",      "Louisiana",     "Massachusetts",
        "Maryland",       "Maine",         "Michigan",      "Minnesota",
        "Missouri",       "Mississippi",   "Montana",       "North Carolina",
        "North Dakota",   "Nebraska",      "New Hampshire", "New Jersey",
        "New Mexico",     "Nevada",        "New York",      "Ohio",
        "Oklahoma",       "Oregon",        "Pennsylvania",  "Rhode Island",
        "South Carolina", "South Dakota",  "Tennessee",     "Texas",
        "Utah",           "Virginia",      "Vermont",       "Washington",
        "Wisconsin",      "West Virginia", "Wyoming",
    };
    // The index isn't checked, so the state must be one of the enumerators, 0 to 50.
    return std::string(names[static_cast<size_t>(state)]);
}

std::vector<std::string> allStateCodes() {
    // The value passed, the enumerator 0, plays no part; only its type picks the table.
    const auto codes = rawValues(USState());
    // Makes a string of its own from each view, in the order of the table.
    return {codes.begin(), codes.end()};
}

}  // namespace corvane
