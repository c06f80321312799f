#include "CorvaneSDK/Games/Accept/PayoutFormula.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View payoutFormula(CorvaneMatchupSubtype subtype, const CorvaneColor& ink) {
    const std::string pot = "(Buy in x number of players)";
    if (subtype == CorvaneMatchupSubtype::freeForAll) return text("You win = " + pot).font(CorvaneFont::body);
    const View fraction = vstack(
        {.spacing = 4},
        {
            text(pot).padding(Edge::bottom, 4).overlay(CorvaneDivider{.color = ink}, Alignment::bottom),
            text("Team members"),
        });
    return hstack({text("You win ="), fraction}).font(CorvaneFont::bodySmall);
}

}  // namespace corvane
