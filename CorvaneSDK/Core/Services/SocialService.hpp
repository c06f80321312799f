#pragma once

#include "CorvaneSDK/Core/Models/Social.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Whom the player knows, for all screens. The screens that load these lists put them here.
class SocialService : public ObservableObject {
 public:
    void init() {
        user->currentUser.publisher()
            .filter([](const CorvaneUser& player) { return !player.id.empty(); })
            .sink([this] { subscribed = true; })
            .store(cancellables);
    }

    Published<std::vector<CorvaneGroup>> publicGroups{this};
    Published<std::vector<CorvaneGroup>> groups{this};
    Published<std::vector<GroupInvite>> groupInvites{this};
    Published<std::vector<GroupInvite>> groupInvitesSent{this};
    Published<std::vector<CorvaneUser>> friends{this};
    Published<std::vector<FriendInvite>> friendInvites{this};
    Published<std::vector<FriendInvite>> friendInvitesSent{this};
    Published<std::vector<Referral>> myReferrals{this};
    Published<std::optional<CorvaneUser>> referredBy{this};

    bool subscribed = false;  // there was a player since this service was made

 private:
    Injected<UserService> user;
};

}  // namespace corvane
