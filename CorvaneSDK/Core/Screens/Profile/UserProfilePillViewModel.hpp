/*
 * Keeps the values that the pill shows up to date. init() subscribes to the user, contest and
 * authentication services, and the published values start with what suits a player of whom nothing
 * is known yet.
 */
#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/ContestService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class UserProfilePillViewModel : public ObservableObject {
 public:
    Published<std::string> balance{this, "$0.00"};
    Published<bool> hasNotifications{this, false};
    Published<bool> shouldGlow{this, false};  // while a matchup is played
    Published<std::shared_ptr<const Picture>> avatarImage{this};

    void init() {
        user->currentUser.publisher()
            .sink([this](const CorvaneUser& player) {
                // The balance is in the private part of the player; without that part the amount
                // goes back to the initial one.
                balance = player.private_ ? formattedMoney(player.private_->balance) : "$0.00";
            })
            .store(cancellables);
        assign(user->avatarImage.publisher(), avatarImage).store(cancellables);
        user->notifications.publisher()
            .sink([this](const auto& unread) { hasNotifications = !unread.empty(); })
            .store(cancellables);
        // A missing list of contests and an empty one both switch the glow off.
        contests->myLiveContestsPublisher()
            .sink([this](const auto& live) { shouldGlow = live && !live->empty(); })
            .store(cancellables);
        auth->isSignedIn.publisher()
            .sink([this](bool signedIn) {
                // Only a sign-out acts here; a new picture comes through the avatar subscription
                // above.
                if (!signedIn) avatarImage = nullptr;
            })
            .store(cancellables);
    }

 private:
    Injected<UserService> user;
    Injected<ContestService> contests;
    Injected<AuthenticationService> auth;
};

}  // namespace corvane
