// Who is at the phone: signing in and out, coming and going, and what must not stay behind.
#include <algorithm>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/UI/Drawing/JPEG.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

struct Players : Deeds {
    explicit Players(Evening& evening) : Deeds(evening) {
        world.identity.tokenLifetime = chance.happens(0.5) ? 3600 : 120;
        for (auto* player : evening.players) furnish(*player);
        may("somebody signs in", 8, &Players::signIn);
        may("somebody says when they were born", 1, &Players::tellBirthDate).when([this] {
            return player();
        });
        may("somebody signs in at the screen", 4, &Players::signInAtTheScreen)
            .when([this] { return !player(); })
            .atTheScreen();
        may("sign-out", 2, &Players::signOut);
        may("the app goes to the background and comes back", 2, &Players::lookAway);
        may("the identity service forgets its sessions", 1, &Players::endSessions);
        may("the backend accepts no token that it has seen", 1, &Players::revokeTokens);
    }

    static std::shared_ptr<corvane::AuthenticationService> auth() {
        return container().resolve<corvane::AuthenticationService>();
    }

    Async<> signIn() {
        const auto& player = *chance.oneOf(evening.players);
        tell("it is " + player.username);
        co_await auth()->signInWithPasswordless(player.phoneNumber, world.identity.phoneCode);
    }
    Async<> signInAtTheScreen() {
        const auto& newcomer = *chance.oneOf(evening.players);
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.see({"Verify your phone number"});
        co_await hands.type(newcomer.phoneNumber.substr(2));
        co_await hands.see({"code"});
        co_await hands.type(world.identity.phoneCode);
        co_await sleepFor(5);
        if (player() != &newcomer) throw std::runtime_error("it didn't work");
    }
    Async<> signOut() { return auth()->signOut(); }

    void lookAway() {
        notificationCentre().post(Notification::sceneDidDeactivate);
        notificationCentre().post(Notification::sceneDidEnterBackground);
        mainQueue().after(chance.upTo(20), [] {
            notificationCentre().post(Notification::sceneWillEnterForeground);
            notificationCentre().post(Notification::sceneDidActivate);
        });
    }

    // --- What belongs to one of them ---

    // Nobody else has a picture of this size, or was born on this day.
    void furnish(standin::Player& player) {
        const int size = 20 + int(belongings.size());
        const auto picture =
            Picture::pixels(size, size, std::vector<std::uint32_t>(std::size_t(size * size), ~0u));
        const std::string path = "/avatars/" + player.username + ".jpeg";
        world.files[path] = {.headers = {{"Content-Type", "image/jpeg"}},
                             .body = jpegData(*picture, picture->size(), 90)};
        player.profile["avatar_url"] = world.backend.address + path;
        player.notifications.push_back({{"id", standin::newId()}, {"title", "For " + player.id}});
        belongings[player.id] = {picture->size(), Date(-1e9 + size * 1e6)};
    }

    void tellBirthDate() { corvane::CorvaneUser::setDateOfBirth(belongings.at(player()->id).born); }

    bool isForPlayer(const std::string& title) {
        return player() && (!title.starts_with("For ") || title == "For " + player()->id);
    }

    void look() override {
        const auto user = container().resolve<corvane::UserService>();
        for (const auto& notification : user->notifications.value())
            must(player() && isForNobodyBut(*player(), notification.id),
                 "Another player's notifications are kept");
        for (const auto& title : phone.desktop)
            must(isForPlayer(title), "Another player's notifications stand on the desktop");
        must(player() || !phone.secrets->has("clientId"), "Another player's device id is kept");
        const auto& avatar = user->avatarImage.value();
        const auto born = corvane::CorvaneUser::dateOfBirth();
        for (const auto& [id, own] : belongings) {
            if (player() && player()->id == id) continue;
            must(!avatar || avatar->size() != own.avatar, "Another player's avatar is kept");
            must(born != own.born, "Another player's birth date is kept");
        }
    }

    bool isForNobodyBut(const standin::Player& reader, const std::string& notificationId) const {
        return std::ranges::none_of(world.backend.players, [&](const standin::Player& other) {
            return &other != &reader &&
                   std::ranges::any_of(other.notifications, [&](const standin::Row& row) {
                       return row.at("id").text() == notificationId;
                   });
        });
    }

    Async<> afterwards(standin::Player& present) override {
        const auto seen = container().resolve<corvane::UserService>()->userBalance();
        must(seen == present.balance, present.username + " sees another balance than they have");
        co_return;
    }

    struct Belongings {
        Size avatar;
        Date born;
    };
    std::map<std::string, Belongings> belongings;  // by player

    // --- What the services do to them ---

    void endSessions() { world.identity.endSessions(); }
    void revokeTokens() { world.backend.revokeTokens(); }
};

const Registered<Players> players;

}  // namespace

}  // namespace simulation
