#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Models/CorvaneNotification.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/LastKnownState.hpp"
#include "Platform/Async/Async.hpp"

namespace platform {
class Picture;
}

namespace corvane {

using namespace platform;

// Whether a player may commit an amount now, and if not, what has to come first.
enum class UserEligibility { eligible, insufficientFunds, verificationRequired };

// What a player can say of themselves. Empty texts are sent as they are.
struct UserProfile {
    std::string firstName = {}, lastName = {}, username = {}, phoneNumber = {}, email = {};
    std::string address = {}, addressCont = {}, city = {}, state = {}, zip = {};
};

// The player who is signed in, as the backend knows them at this moment.
class UserService : public Object {
 public:
    CurrentValueSubject<CorvaneUser> currentUser;  // without an id when nobody is signed in
    CurrentValueSubject<std::shared_ptr<const Picture>> avatarImage;
    CurrentValueSubject<std::optional<APIError>> currentUserError;  // of the last attempt to load the user
    PassthroughSubject<VerificationStatus> accountStatusChanged;    // of the same player
    CurrentValueSubject<LastKnownState> lastKnownState;
    CurrentValueSubject<std::optional<Date>> excludedUntil;  // from play and deposits, by their own wish
    CurrentValueSubject<std::vector<CorvaneNotification>> notifications;  // unread ones, newest first

    // Who is signed in, also while the backend hasn't told of them yet. What is asked or changed in a player's name bears
    // this id. Empty when nobody is there.
    virtual std::string userId() const = 0;

    virtual std::optional<Decimal> userBalance() const = 0;
    virtual std::optional<Decimal> corvaneBucksBalance() const = 0;

    virtual Async<CorvaneUser> updateUser(UserProfile profile) = 0;
    virtual UserEligibility checkEligibility(const Decimal& amount) const = 0;
    // Shows the picture at once; the user with its address comes when it is stored. Throws APIError.
    virtual Async<std::optional<CorvaneUser>> uploadAvatar(std::shared_ptr<const Picture> image) = 0;

    // Publishes what the host knows of a player, for the forms of the sign-up.
    virtual void prefill(const CorvaneUser& user) = 0;

    // Publishes the user, or an error; never throws.
    virtual Async<> loadUser(std::string id) = 0;
    // Something about the player has changed, their balance above all. Tells no errors.
    virtual void refresh() = 0;
};

}  // namespace corvane
