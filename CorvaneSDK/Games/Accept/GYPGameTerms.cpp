/*
 * Turns a game and its matchup subtype into the words players read: a title and a text for each
 * category, and the name of the event tracked when one is opened. Details that the game lacks are
 * filled in with fixed words or left empty, and the accept screen leaves out rows whose value is
 * empty.
 */
#include "CorvaneSDK/Games/Accept/GYPGameTerms.hpp"

namespace corvane {

using enum CorvaneMatchupSubtype;

// Reads one label through two optional levels, given as member pointers so that win criteria and
// results share the code. The fallback is used when the game, its set of labels or the label
// itself is missing: a game whose win criteria have no name still gives "Win Condition".
template <class Labels>
static std::string labelOf(const std::optional<GYPGame>& game, std::optional<Labels> GYPGame::* labels,
                           std::optional<std::string> Labels::* label, const char* otherwise) {
    // The conditional makes a temporary optional, which this const reference keeps alive until the
    // function returns.
    const auto& found = game ? (*game).*labels : std::nullopt;
    return found ? ((*found).*label).value_or(otherwise) : otherwise;
}

std::string GYPGameTerms::winConditionTitle() const {
    return labelOf(game, &GYPGame::winCriteria, &GYPWinCriteria::name, "Win Condition");
}

// Unlike title(), which words every subtype but freeForAll as a team game, this gives an empty
// string for a subtype that is neither of the two.
std::string GYPGameTerms::payoutFormatTitle() const {
    return subtype == freeForAll ? "Winner takes all" : subtype == groupVsGroup ? "Team splits the pot" : "";
}

// The switch has no default and nothing is returned after it, so a new category needs a case both
// here and in text().
std::string GYPGameTerms::title(Category category) const {
    switch (category) {
        case Category::game:
            return game ? game->name : "";
        case Category::objective:
            return winConditionTitle();
        case Category::results:
            return labelOf(game, &GYPGame::trackResults, &GYPTrackResults::name, "Manual");
        case Category::payout:
            return subtype == freeForAll ? "Winner takes all" : "Team splits the pot";
        case Category::currentPayout:
            return "CURRENT PAYOUT";
        case Category::format:
            return subtype == freeForAll ? "Free For All" : subtype == groupVsGroup ? "Versus" : "";
        case Category::buyIn:
            return "BUY IN";
    }
}

std::string GYPGameTerms::text(Category category) const {
    switch (category) {
        case Category::game:
            return game ? game->description.value_or("") : "";
        case Category::objective:
            return labelOf(game, &GYPGame::winCriteria, &GYPWinCriteria::description,
                           "Win Criteria Description");
        case Category::results:
            return labelOf(game, &GYPGame::trackResults, &GYPTrackResults::description, "Description");
        case Category::payout:
            return subtype == freeForAll
                       ? "The winner takes the total pot, and the amount is based off of the below formula."
                       : "The winning team splits the total pot equally, and the amount each winning player "
                         "gets is based off of the below formula.";
        case Category::currentPayout:
            return "Buy in is what each player pays to join the matchup. The winner(s) wins their buy in "
                   "amount.";
        case Category::format:
            if (subtype == groupVsGroup)
                return "A matchup where one group wins, and each group can have up to 20 users on it.";
            return subtype == freeForAll
                       ? "A matchup where a single winner emerges, but all players compete individually "
                         "rather than in groups. Every user plays for themselves with no teams or alliances."
                       : "";
        case Category::buyIn:
            return "Buy in is what each player pays to join the pool.";
    }
}

// The category's number is the index, so the names must stand in the order of the enum: format is
// 5 and gives "MoreFormatInfoPressed". A new category needs its name at the same position.
std::string GYPGameTerms::moreInfoEvent(Category category) {
    constexpr const char* events[] = {
        "MoreGameInfoPressed",   "MoreHowtoWinInfoPressed",      "MoreTrackResultsInfoPressed",
        "MorePayoutInfoPressed", "MoreCurrentPayoutInfoPressed", "MoreFormatInfoPressed",
        "MoreBuyInInfoPressed",
    };
    return events[std::size_t(category)];
}

}  // namespace corvane
