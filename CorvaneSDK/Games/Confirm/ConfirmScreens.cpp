/*
 * Answers confirmGame with a titled placeholder, whatever game, callback or stake it is given.
 */
#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::confirmGame(const std::string&, const Closure<void(const std::string&)>&,
                           const std::optional<Decimal>&) {
    return placeToCome("confirmGame", "Confirm game");
}

}  // namespace corvane
