#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/RemotePicture.hpp"

namespace corvane {

// Follows whoever is signed in. It outlives them, so it asks for their services anew each time.
class BaseUserService : public UserService {
 public:
    void init();

    std::string userId() const override { return auth->userId.value().value_or(""); }
    std::optional<Decimal> userBalance() const override;
    std::optional<Decimal> corvaneBucksBalance() const override;

    Async<CorvaneUser> updateUser(UserProfile profile) override;
    UserEligibility checkEligibility(const Decimal& amount) const override;
    Async<std::optional<CorvaneUser>> uploadAvatar(std::shared_ptr<const Picture> image) override;
    void prefill(const CorvaneUser& user) override;
    Async<> loadUser(std::string id) override;
    void refresh() override;

 private:
    void userIdChanged(const std::optional<std::string>& id);
    void subscribeUser(const std::string& id);
    void reloadUser(const std::string& id, bool tellsFailure = true);
    void loadExclusion(const std::string& id);
    void subscribeNotifications();
    void forgetUser();

    // Of two answers about the player the older one may come last. Each belongs to a numbered question.
    struct Answers {
        int asked = 0;
        int newest = 0;
    };
    struct FollowedUser;
    bool isNewest(int question);

    Async<std::optional<CorvaneUser>> fetchUser(std::string id);
    void userSuccess(const std::optional<CorvaneUser>& user);
    void userFailure(const APIError& error);
    void checkAccountStatusChange(const CorvaneUser& next) const;
    void showAvatar(const CorvaneUser& user);

    void subscribeLocationUpdates();
    Async<LastKnownState> determineLastKnownState(std::optional<Location> place);
    Async<std::optional<USState>> stateAt(Location place);

    bool isCurrent(const std::string& id) const { return auth->userId.value() == id; }

    Injected<AuthenticationService> auth;
    Injected<LoggingService> log;
    CurrentInjected<GraphQLAPI> gqlApi;
    CurrentInjected<LocationService> location;

    const std::shared_ptr<Answers> answers = std::make_shared<Answers>();
    std::shared_ptr<RemotePicture> avatar;
    std::shared_ptr<const Picture> chosenAvatar;  // by the player, until the stored one has come
    Cancellables reloading;                       // the task that fetches the user, while there is one
    AnyCancellable userIds, userUpdates, notificationUpdates, avatarUpdates, locationUpdates;
};

}  // namespace corvane
