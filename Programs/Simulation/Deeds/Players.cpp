// Who is at the phone: signing in and out, coming and going.
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

struct Players : Deeds {
    explicit Players(Evening& evening) : Deeds(evening) {
        world.identity.tokenLifetime = chance.happens(0.5) ? 3600 : 120;
        may("somebody signs in", 8, &Players::signIn);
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
    Async<> signOut() { return auth()->signOut(); }

    void lookAway() {
        notificationCentre().post(Notification::sceneDidEnterBackground);
        mainQueue().after(chance.upTo(20), [] {
            notificationCentre().post(Notification::sceneWillEnterForeground);
            notificationCentre().post(Notification::sceneDidActivate);
        });
    }

    void endSessions() { world.identity.endSessions(); }
    void revokeTokens() { world.backend.revokeTokens(); }
};

const Registered<Players> players;

}  // namespace

}  // namespace simulation
