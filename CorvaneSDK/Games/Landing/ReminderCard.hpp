#pragma once

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Calls a player back to a round that they can play again. It follows the finger sideways, and flies off when it is
// swiped.
struct ReminderCard : Component<ReminderCard> {
    FeaturedGamePageItem::ReminderCard card;
    Action cardTapped = {};
    Action onGone = {};  // put away with its button, or swiped

    View body(Context& context) const;
};

// All reminders, the first in front. Those that are put away stay away.
struct ReminderCardView : Component<ReminderCardView> {
    Binding<std::vector<FeaturedGamePageItem::ReminderCard>> cards;
    Closure<void(const FeaturedGamePageItem::ReminderCard&)> cardTapped;

    View body(Context& context) const;
};

}  // namespace corvane
