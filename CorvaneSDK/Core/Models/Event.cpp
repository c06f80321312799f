/*
 * Writes an event as one line of text: a readable name, the id and, when a matchup is attached,
 * its encoded form.
 */
#include "CorvaneSDK/Core/Models/Event.hpp"

#include <array>
#include <string_view>

#include "Platform/Values/Coding.hpp"

namespace corvane {

std::string Event::description() const {
    // Indexed by the value of kind, so the order must follow Event::Kind: sportsMatchupAccepted is
    // 5 and picks the sixth name.
    static constexpr std::array<std::string_view, 9> names{
        "Games Matchup Created",  "Games Matchup Accepted",       "Games Matchup Canceled",
        "Games Matchup Started",  "Games Active Matchup Started", "Sports Matchup Accepted",
        "Sports Matchup Created", "Sports Matchup Canceled",      "Tournament Joined",
    };
    std::string text = std::string(names[static_cast<size_t>(kind)]) + ". ID: " + id;
    if (matchup) text += ". Matchup: " + encoded(*matchup).toString();
    return text;
}

}  // namespace corvane
