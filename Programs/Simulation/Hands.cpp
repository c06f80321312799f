/*
 * Reads the simulated screen and touches what is on it, telling the umpire's ledger what the
 * player saw and pressed.
 */
#include "Programs/Simulation/Hands.hpp"

#include <algorithm>

#include "Platform/UI/Outline.hpp"
#include "Platform/UI/Scrolling.hpp"

namespace simulation {

// Gives the first text that isn't empty after the one equal to the label, or "" if the label isn't
// in sight or nothing follows.
std::string Hands::readAfter(const std::string& label) const {
    if (!sees(label)) return "";
    const auto all = seenIn(scene()->frontmost());
    auto found = std::ranges::find(all, label, [](const Seen& seen) { return seen.description.text; });
    while (found != all.end() && ++found != all.end())
        if (!found->description.text.empty()) return found->description.text;
    return "";
}

std::string Hands::readAll() const {
    if (!scene()) return "";
    // Brings the scene up to date first, so that the text isn't that of an earlier state.
    scene()->update();
    std::string all;
    for (Node* layer : scene()->everything())
        for (const Seen& seen : seenIn(*layer))
            if (!seen.description.text.empty()) all += seen.description.text + " | ";
    return all;
}

bool Hands::touch(const Touchable& touchable) {
    ScrollView::reveal(*touchable.seen.front());
    // What was pulled into sight stands somewhere else now.
    const auto all = touchablesIn(*scene());
    const auto same = std::ranges::find(all, touchable.node, &Touchable::node);
    const auto point = same == all.end() ? std::nullopt : same->point();
    if (!point) return false;
    // Before the tap, since the tap may change the screen and the ledger needs the texts that led
    // to it.
    touches(*same);
    tapAt(*point);
    return true;
}

void Hands::touches(const Touchable& touchable) {
    timesUsed++;
    if (const auto* player = umpire.player())
        umpire.ledger.touched(player->id, textsIn(*scene()), touchable.says);
}

}  // namespace simulation
