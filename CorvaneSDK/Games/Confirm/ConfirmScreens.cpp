#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::gypCreateContest(const std::shared_ptr<GYPState>&, const std::optional<std::string>&) {
    return placeToCome("gypCreateContest", "Create games matchup");
}

Screen Screen::createGamesMatchup(const std::optional<std::string>&, const std::optional<std::string>&) {
    return placeToCome("createGamesMatchup", "Create games matchup");
}

Screen Screen::confirmGame(const std::string&, const Closure<void(const std::string&)>&) {
    return placeToCome("confirmGame", "Confirm game");
}

}  // namespace corvane
