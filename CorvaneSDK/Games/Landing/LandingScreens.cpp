#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::tournamentLanding(const std::optional<std::string>&) {
    return placeToCome("tournamentsLanding", "Tournaments");
}

}  // namespace corvane
