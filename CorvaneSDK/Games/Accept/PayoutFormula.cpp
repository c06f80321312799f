/*
 * Lays out the payout rule as words: one line for a single winner, and a fraction for a team that
 * shares the pot.
 */
#include "CorvaneSDK/Games/Accept/PayoutFormula.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View payoutFormula(CorvaneMatchupSubtype subtype, const CorvaneColor& ink) {
    if (subtype == CorvaneMatchupSubtype::freeForAll)
        return text("You win = (Buy in x number of players)").font(CorvaneFont::body);
    // With a buy-in of 5 and four players the pot is 20, so each member of a winning team of two
    // gets 10. The padding comes before the overlay, which keeps the fraction's line clear of the
    // words.
    const Text pot = text("(Buy in x number of players)");
    const View fraction =
        vstack({.spacing = 4},
               {
                   pot.padding(Edge::bottom, 4).overlay(CorvaneDivider{.color = ink}, Alignment::bottom),
                   text("Team members"),
               });
    return hstack({text("You win ="), fraction}).font(CorvaneFont::bodySmall);
}

}  // namespace corvane
