// What players are told while they do something else.
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Sends notifications to single players and checks that nobody else gets to see them. Each title
// contains its player's id and a number, so a title on the desktop tells whom it was meant for.
// look compares what the program keeps and what the desktop shows with whoever is signed in, while
// read opens the list and sometimes clears it.
struct Notifications : Deeds {
    explicit Notifications(Evening& evening) : Deeds(evening) {
        for (auto* player : evening.players) notify(*player);
        may("the makers have news", 2, &Notifications::tellNews);
        may("read their notifications", 3, &Notifications::read)
            .when([this] { return player() && !player()->notifications.empty(); })
            .atTheScreen();
    }

    // Nobody else has one like it.
    void notify(standin::Player& player) {
        const std::string title = "For " + player.id + ", " + std::to_string(++count);
        // The umpire knows the title before the backend has it, so it can't be overlooked wherever
        // it turns up.
        evening.umpire.keepPrivate(player.id, title);
        player.notifications.push_back(
            {{"id", standin::newId()}, {"title", title}, {"created_at", Date::now().toISO8601()}});
    }

    void tellNews() {
        notify(*chance.oneOf(evening.players));
        // The notification is in the list by now, so whoever is told to look again finds it.
        world.backend.publish();
    }

    Async<> read() {
        standin::Player& who = *player();
        // Id and title are copied, because the list may change during the waits below. The newest
        // is at the end, where notify puts it.
        const JSON id = who.notifications.back().at("id");
        const std::string newest(who.notifications.back().at("title").text());
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.tap("Notifications");
        co_await hands.see({newest});
        if (chance.happens(0.5)) co_return;
        // Only while the same player is signed in; otherwise the tap would clear somebody else's
        // list.
        co_await hands.tap("CLEAR ALL NOTIFICATIONS", [this, &who] { return player() == &who; });
        co_await hands.see({"No notifications"});
        // Looks for this one id and not for an empty list, since more news may have come in the
        // meantime.
        must(std::ranges::none_of(who.notifications, [&](auto& one) { return one.at("id") == id; }),
             "They were told that their notifications are gone");
    }

    void look() override {
        const auto user = container().resolve<corvane::UserService>();
        // With nobody signed in a single kept notification is too many.
        for (const auto& notification : user->notifications.value())
            must(player() && isForNobodyBut(*player(), notification.id),
                 "Another player's notifications are kept");
        // Titles that don't begin with "For " come from elsewhere and are let pass, but nothing
        // may stand there when nobody is signed in.
        for (const auto& title : phone.desktop)
            must(player() && (!title.starts_with("For ") || title.starts_with("For " + player()->id)),
                 "Another player's notifications stand on the desktop");
    }

    // Asks whether another player has it, not whether the reader does: one that has just been
    // cleared is in no list and still passes.
    bool isForNobodyBut(const standin::Player& reader, const std::string& notificationId) const {
        return std::ranges::none_of(world.backend.players, [&](const standin::Player& other) {
            return &other != &reader &&
                   std::ranges::any_of(other.notifications, [&](const standin::Row& row) {
                       return row.at("id").text() == notificationId;
                   });
        });
    }

    int count = 0;
};

const Registered<Notifications> notifications;

}  // namespace

}  // namespace simulation
