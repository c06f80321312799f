#pragma once

#include <algorithm>

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "Platform/Async/Object.hpp"

namespace corvane {

// The reminders that a player has put away. They stay away until the program starts again or somebody else signs in.
class DismissedReminders : public Object {
 public:
    void add(const FeaturedGamePageItem::ReminderCard& card) { cards.push_back(card); }
    bool contains(const FeaturedGamePageItem::ReminderCard& card) const {
        return std::ranges::find(cards, card) != cards.end();
    }

 private:
    std::vector<FeaturedGamePageItem::ReminderCard> cards;
};

}  // namespace corvane
