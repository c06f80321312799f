#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/SDKUser.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// A player as the host knows them. Years may pass before somebody signs in, and then it may be somebody else.
class KnownPlayer : public Object {
 public:
    explicit KnownPlayer(SDKUser given) : given(std::move(given)) {}

    // Fills the forms of the sign-up. Throws APIError when the phone number is none; the rest is there all the same.
    Async<> validatePhoneNumber() const;
    // Waits for the sign-in, and gives the player as the backend knows them then. Throws APIError, also when it is
    // somebody else.
    Async<SDKUser> update() const;

    // What the last host to tell of this player has said of it. The player themselves have said nothing yet.
    static std::optional<Date> dateOfBirth(const std::string& playerId);

    // Both throw Abandoned from now on.
    void abandon() { isAbandoned = true; }
    bool wasAbandoned() const { return isAbandoned; }

 private:
    void requireInterest() const;
    void prefillUser(const SDKUser& known) const;
    Async<CorvaneUser> waitForSignedInUser() const;
    bool isAbout(const CorvaneUser& player) const;
    UserProfile profile(const CorvaneUser& player) const;

    const SDKUser given;
    bool isAbandoned = false;

    Injected<UserService> user;
    Injected<LoggingService> log;
    Injected<GraphQLAPI> noAuthApi{"noAuth"};
    const std::string presentId = user->currentUser.value().id;  // of whoever was there when the host told
};

}  // namespace corvane
