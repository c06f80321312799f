/*
 * Shows the reminders to replay a round as a stack of cards, and lets the player tap the front
 * one, swipe it away or dismiss it with its button. A ReminderCard animates its own departure and
 * calls onGone only when that is over. ReminderCardView then records the card in
 * DismissedReminders and takes it out of the bound list, so that the next one comes to the front.
 * When the last one goes, a short message takes its place before the list is emptied.
 */
#include "CorvaneSDK/Games/Landing/ReminderCard.hpp"

#include <algorithm>
#include <cmath>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Games/Landing/DismissedReminders.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentMedal.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

using Card = FeaturedGamePageItem::ReminderCard;

// The height is shared by the cards and the message that follows them. The time serves both the
// animation and the timer that waits for its end, and the two must stay equal.
constexpr double height = 120, timeToLeave = 0.25;

void track(const std::string& event) {
    container().resolve<AnalyticsService>()->trackEvent(event);
}

// A missing title or description becomes empty text. The spacer pushes the invitation to the
// bottom, however many lines the description has.
View words(const Card& card) {
    const Gradient glow = linearGradient(
        {Color::of(Color(0xC2246F), Color(0xFF8CC0)), Color::of(Color(0x751A63), Color(0xF9689F))},
        UnitPoint::top, UnitPoint::bottomTrailing);
    View invitation =
        hstack({.spacing = 6},
               {
                   text("Replay your round").font(CorvaneFont::caption(Weight::bold)).foregroundColor(glow),
                   image("gradient_arrow_right").resizable().frame(15, 15),
               });
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
                  {
                      text(card.title.value_or(""))
                          .font(CorvaneFont::bodySmall(Weight::medium))
                          .lineLimit(1)
                          .truncation(Truncation::tail),
                      text(card.description.value_or(""))
                          .font(CorvaneFont::caption)
                          .lineLimit(2)
                          .truncation(Truncation::tail)
                          .foregroundColor(CorvaneColor::onSurfaceVariant),
                      spacer(0),
                      invitation,
                  })
        .padding(Edge::vertical, 4)
        .frame({.maxWidth = infinity, .alignment = Alignment::leading});
}

}  // namespace

View ReminderCard::body(Context& context) const {
    auto offset = context.state(Point());
    auto opacity = context.state(1.0);

    // The way out for both the swipe and the button. It only animates; the list is left to onGone.
    auto leave = [=, this](Point to, double endOpacity) {
        withAnimation(Animation::easeInOut(timeToLeave), [=] {
            offset = to;
            opacity = endOpacity;
        });
        // onGone is copied into the timer, so that the late call doesn't reach back into this
        // component. Offset and opacity are reset before it runs, since a card that is still shown
        // afterwards would otherwise remain out of sight.
        mainQueue().after(timeToLeave, [gone = onGone, offset, opacity] {
            offset = Point();
            opacity = 1;
            gone();
        });
    };
    // Decides what a lifted finger means. A drag of -130 is farther than 100, so the card flies to
    // -500, on the side it was dragged to, and stays opaque. At 60, or at exactly 100, it springs
    // back to the middle.
    auto released = [=](const DragValue& drag) {
        constexpr double farEnough = 100, outside = 500;
        const double way = drag.translation.x;
        if (std::abs(way) > farEnough) return leave({std::copysign(outside, way), 0}, 1);
        withAnimation(Animation::spring(0.5, 1), [=] { offset = Point(); });
    };
    // Leaves upwards while fading out, unlike a swipe. The event is sent at once, before the card
    // has gone.
    auto putAway = [=] {
        leave({0, -50}, 0);
        track("ReplayReminderDismissed");
    };

    View end = vstack({
        button(symbol("xmark").resizable().frame(11, 11).padding(12).contentShape(), putAway)
            .accessibilityLabel("Dismiss reminder"),
        spacer(0),
        text(std::to_string(card.index) + "/" + std::to_string(card.cardCount)).font(CorvaneFont::caption),
    });
    const auto outline = roundedRectangle(24);
    const Gradient edge =
        linearGradient({{CorvaneColor::corvanePrimary, 0}, {CorvaneColor::corvaneSecondary, 0.6}});

    // Offset and rotation come from the same state, so the card tilts further the farther it is
    // dragged, and towards the side it is dragged to.
    return hstack({.spacing = 8},
                  {
                      image(medalImage(card.iconType)).resizable().scaledToFit().frame(80, 72),
                      words(card),
                      end.foregroundColor(CorvaneColor::onSurfaceVariant),
                  })
        .padding(12)
        .frame({.maxWidth = infinity})
        .frame({.height = height})
        .foregroundColor(CorvaneColor::onSurface)
        .background(
            outline.fill(linearGradient({{CorvaneColor::surfaceDim, 0}, {CorvaneColor::surface, 0.2}})))
        .overlay(outline.strokeBorder(edge, 2).allowsHitTesting(false))
        .contentShape(outline)
        .offset(offset().x, offset().y)
        .opacity(opacity())
        .rotation(offset().x / 80)
        .onTap([this] {
            cardTapped();
            track("ReplayReminderTapped");
        })
        .onDrag({.axis = Axis::horizontal,
                 .changed = [=](const DragValue& drag) { offset = Point{drag.translation.x, 0}; },
                 .ended = released})
        .onAppear([] { track("ReplayReminderViewed"); });
}

// --- All of them ---

static View allCaughtUp() {
    // As high as a card, so the page keeps its layout when this takes the place of the stack. The
    // transition plays when it goes inside withAnimation.
    const auto outline = roundedRectangle(16);
    return vstack({.spacing = 12},
                  {
                      image("notifications_read_icon").resizable().frame(32, 32),
                      text("You're all caught up!").font(CorvaneFont::caption),
                  })
        .frame({.maxWidth = infinity})
        .frame({.height = height})
        .foregroundColor(CorvaneColor::onSurfaceVariant)
        .background(outline.fill(CorvaneColor::surfaceDim))
        .overlay(outline.stroke(CorvaneColor::surface, 2))
        .transition(Transition::scaling().combined(Transition::opacity()));
}

View ReminderCardView::body(Context& context) const {
    constexpr double timeToRead = 1;
    auto isLastGone = context.state(false);

    // Works on the list as it is at the time of the call, not as it was when the view was built.
    // Called late, it therefore keeps cards that have arrived in the meantime. All cards equal to
    // the given one are erased.
    auto remove = [cards = cards](const Card& card) {
        auto left = cards();
        std::erase(left, card);
        cards = left;
    };
    // The dismissal is recorded first, even if the card has already left the list, so that it
    // holds whatever happens to the list.
    auto gone = [=, this](const Card& card) {
        container().resolve<DismissedReminders>()->add(card);
        if (!std::ranges::count(cards(), card)) return;  // by a second tap, or an update was faster
        // With others behind it a card is removed at once, and the next becomes the front.
        if (cards().size() > 1) return remove(card);
        // The last card stays in the list while the message is read. After 1 second the flag and
        // the card go together, in an animation of 0.3 seconds.
        isLastGone = true;
        mainQueue().after(timeToRead, [=] {
            withAnimation(Animation::easeInOut(0.3), [=] {
                isLastGone = false;
                remove(card);
            });
        });
    };
    auto row = [=, this](const Card& card) {
        // The front is decided by the position in the list and not by index, because remove
        // doesn't renumber: once 1 of 3 is gone, the card with index 2 is in front. The list can't
        // be empty here, as this runs for a card in it. The negated index draws lower numbers
        // above higher ones.
        const bool isFirst = card == cards().front();
        return ReminderCard{
            .card = card, .cardTapped = [=, this] { cardTapped(card); }, .onGone = [=] { gone(card); }}
            .offset(0, isFirst ? -12 : 0)
            .scale(isFirst ? 1 : 0.95)
            .zIndex(-double(card.index))
            .allowsHitTesting(isFirst);  // a second tap isn't meant for the one behind
    };
    View stack = isLastGone() ? allCaughtUp() : zstack({forEach(cards(), row)});
    return stack.padding(Edge::top).padding(Edge::horizontal);
}

static const Preview reminders("Reminders", [] {
    using enum TournamentsMatchup::TournamentPositionIconType;
    auto stack = [](std::vector<Card> cards) {
        // The numbers on the cards count from 1, so two cards read 1/2 and 2/2.
        for (std::size_t i = 0; i < cards.size(); ++i)
            cards[i].index = int64_t(i) + 1, cards[i].cardCount = int64_t(cards.size());
        return ReminderCardView{.cards = Binding<std::vector<Card>>::constant(cards), .cardTapped = {}}
            .padding(Edge::horizontal, -corvaneHorizontal);
    };
    return previewScreen({
        stack({{.id = "1",
                .description = "You are number 2. You have 3 more to play.",
                .title = "Home run derby",
                .iconType = secondPlace},
               {.id = "2", .title = "Strikeout kings", .iconType = firstPlace}}),
        stack({{.id = "3",
                .description =
                    "Everybody who came after you has passed you by now, and two of them didn't even try. "
                    "You can't let that stand.",
                .title = "The tournament of all who have ever played here",
                .iconType = positionWithoutReward}}),
        allCaughtUp(),
    });
});

}  // namespace corvane
