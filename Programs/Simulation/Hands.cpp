#include "Programs/Simulation/Hands.hpp"

#include "Platform/UI/Scrolling.hpp"

namespace simulation {

bool Hands::touch(const Touchable& touchable) {
    ScrollView::reveal(*touchable.seen);
    const auto point = touchable.point();
    if (!point) return false;
    touches(touchable);
    tapAt(*point);
    return true;
}

void Hands::touches(const Touchable& touchable) {
    timesUsed++;
    if (const auto* player = umpire.player())
        umpire.ledger.touched(player->id, textsIn(*scene()), touchable.says);
}

}  // namespace simulation
