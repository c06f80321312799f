/*
 * Supplies the words for the confirm flow: titles, the explanations in its modal, and the event
 * sent when one is opened. They are worked out on each call from the selected game, the play style
 * and modalCategory, with fixed words wherever the game has none. trackMoreInfoPressed sets the
 * category, and modalTitle and modalDescription then answer for it.
 */
#include "CorvaneSDK/Games/Confirm/GYPConfirmGameFlowViewModel.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

using Flow = GYPConfirmGameFlowViewModel;

std::string title(PlayStyle style) {
    return style == PlayStyle::freeForAll ? "Free For All" : "Versus";
}

// Falls back in two cases: when there is no game or no criteria, and when the criteria have no
// name. With criteria named "First to 501", that name is the title.
std::string Flow::winCriteriaTitle() const {
    const auto& game = selectedGame();
    const auto criteria = game ? game->winCriteria : std::nullopt;
    return criteria ? criteria->name.value_or("Win Condition") : "Win Condition";
}

// Follows the play style alone.
std::string Flow::payoutTitle() const {
    return playStyle() == PlayStyle::freeForAll ? "Winner takes all" : "Team splits the pot";
}

std::string Flow::modalTitle() const {
    const auto& game = selectedGame();
    if (!modalCategory()) return "";
    // There is no default, so a new category needs a case here, another in modalDescription and a
    // name among the events.
    switch (*modalCategory()) {
        case Category::game:
            return game ? game->name : "";
        case Category::objective:
            return winCriteriaTitle();
        case Category::results:
            // The game, its trackResults and their name must all be there, otherwise it reads
            // "Manual".
            return game && game->trackResults ? game->trackResults->name.value_or("Manual") : "Manual";
        case Category::payout:
            return uppercased(payoutTitle());
        case Category::currentPayout:
            return "CURRENT PAYOUT";
        case Category::format:
            return uppercased(title(playStyle()));
        case Category::buyIn:
            return "BUY IN";
    }
}

// Empty while no category is open. Texts about the game come from its own data, while those about
// payout and format depend on the play style.
std::string Flow::modalDescription() const {
    const auto& game = selectedGame();
    const bool isFreeForAll = playStyle() == PlayStyle::freeForAll;
    if (!modalCategory()) return "";
    switch (*modalCategory()) {
        case Category::game:
            return game ? game->description.value_or("") : "";
        case Category::objective:
            return game && game->winCriteria
                       ? game->winCriteria->description.value_or("Win Criteria Description")
                       : "Win Criteria Description";
        case Category::results:
            return game && game->trackResults ? game->trackResults->description.value_or("Description")
                                              : "Description";
        case Category::payout:
            return isFreeForAll ? "The winner takes the total pot, and the amount is based off of the below "
                                  "formula."
                                : "The winning team splits the total pot equally, and the amount each "
                                  "winning player gets is based off of the below formula.";
        case Category::currentPayout:
            return "Buy in is what each player pays to join the matchup. The winner(s) wins their buy in "
                   "amount.";
        case Category::format:
            return isFreeForAll ? "A matchup where a single winner emerges, but all players compete "
                                  "individually rather than in groups. Every user plays for themselves "
                                  "with no teams or alliances."
                                : "A matchup where one group wins, and each group can have up to 20 users "
                                  "on it.";
        case Category::buyIn:
            return "Buy in is what each player pays to join the pool.";
    }
}

void Flow::trackMoreInfoPressed(Category category) {
    // Indexed by the number behind the category, so the names must stay in the order of the enum.
    // Number 3 sends "MorePayoutInfoPressed", and a category past 6 would read beyond the end.
    constexpr const char* events[] = {
        "MoreGameInfoPressed",   "MoreHowtoWinInfoPressed",      "MoreTrackResultsInfoPressed",
        "MorePayoutInfoPressed", "MoreCurrentPayoutInfoPressed", "MoreFormatInfoPressed",
        "MoreBuyInInfoPressed",
    };
    modalCategory = category;
    analytics->trackEvent(events[std::size_t(category)]);
}

}  // namespace corvane
