#pragma once

#include "CorvaneSDK/Core/Components/Matchups/AcceptContestViewModel.hpp"
#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Asks once more, with the stake, before a player takes part in a contest from one of its cards. It closes itself.
struct AcceptContestSheet : Component<AcceptContestSheet> {
    MatchupType contest;
    std::optional<std::string> groupIdToJoin = {};  // else the side that the matchup has for the player
    Action accepted;

    View body(Context& context) const;
};

// For cards: opens the sheet while there is a contest to accept, and says when that is done.
//
//     card.apply(AcceptContestOnCard{.contest = model->showContestToAccept})
struct AcceptContestOnCard {
    Binding<std::optional<MatchupType>> contest;
    std::optional<std::string> groupIdToJoin = {};
    Binding<bool> isAccepted;
    Site site = {};

    View operator()(const View& card) const;
};

// Does so for all cards within. One that goes, because a list is loaded again, takes neither the question along nor the
// payment to which it has led:
//
//     list.apply(acceptingCards)
View acceptingCards(const View& cards);

// To there a card says what its player wants to accept.
struct ContestToAccept {
    std::optional<Binding<std::optional<MatchupType>>> chosen = {};

    bool operator==(const ContestToAccept&) const = default;
};

}  // namespace corvane
