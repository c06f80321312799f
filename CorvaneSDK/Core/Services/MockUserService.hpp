/*
 * Answers the user service's calls from one fixed player, whom sample() builds anew each time.
 * Only prefill() and loadUser() publish to currentUser, so one of them has to run before a preview
 * that reads it can show this player.
 */
#pragma once

#include "CorvaneSDK/Core/Services/UserService.hpp"

namespace corvane {

// Always the same player, without a backend. For previews:
//
//     container().add<UserService, MockUserService>(Scope::application);
class MockUserService : public UserService {
 public:
    std::string userId() const override { return sample().id; }
    // This and the next balance repeat the numbers in sample(); change them together.
    std::optional<Decimal> userBalance() const override { return 25; }
    std::optional<Decimal> corvaneBucksBalance() const override { return 100; }
    // The profile is ignored and nothing is published.
    Async<CorvaneUser> updateUser(UserProfile) override { co_return sample(); }
    // Even an amount above the balance of 25 passes.
    UserEligibility checkEligibility(const Decimal&) const override { return UserEligibility::eligible; }
    Async<std::optional<CorvaneUser>> uploadAvatar(std::shared_ptr<const Picture>) override {
        co_return sample();
    }
    // Publishes whoever is given, while userId() stays "sample".
    void prefill(const CorvaneUser& user) override { currentUser.send(user); }
    Async<> loadUser(std::string) override { co_return currentUser.send(sample()); }
    void refresh() override {}

    static CorvaneUser sample() {
        return {.id = "sample",
                .username = "homerunner",
                .loyaltyPoints = 120,
                .private_ = PrivateInfo{.email = "homerunner@example.org",
                                        .balance = 25,
                                        .cashBalance = 25,
                                        .corvaneBucksBalance = 100,
                                        .lastName = "Runner",
                                        .firstName = "Homer",
                                        .state = "NY",
                                        .zip = "10001",
                                        .accountStatus = VerificationStatus::verified}};
    }
};

}  // namespace corvane
