/*
 * Starts the flag client, then asks it for the switches of whoever is signed in, again at each
 * change of player or tenant. isWaitingForUser ties it together: follow sets it, a finished update
 * or a failed start clears it, and clearing it lets the callers held in isEnabled go on.
 */
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"

#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

namespace {

constexpr double patience = 10;  // seconds

std::string tier(CorvaneEnvironment environment) {
    return environment == CorvaneEnvironment::unknown ? "" : std::string(deploymentName(environment));
}

}  // namespace

void FeatureFlagService::init() {
    isWaitingForUser.onSet([this](bool) {
        // The list is taken out first, so that a caller who asks again on resuming joins a new
        // one.
        if (isWaitingForUser()) return;
        for (auto& waiting : std::exchange(waitingForUser, {})) waiting.resume();
    });
    Task(this, [this] { return start(); });
}

Async<> FeatureFlagService::start() {
    try {
        co_await client->initialize(settings().statsigSdkKey, tier(settings().environment));
    } catch (const std::exception& error) {
        log->error(error.what());
        isWaitingForUser = false;
        co_return;
    }
    player = combineLatest(userService->currentUser.publisher().map(&CorvaneUser::id),
                           authService->tenantId.publisher())
                 .removeDuplicates()
                 .sink([this](const auto& player) {
                     std::apply([this](auto&... who) { follow(who...); }, player);
                 });
}

void FeatureFlagService::follow(const std::string& userId, const std::optional<std::string>& tenantId) {
    // An update still under way is cancelled, or its answer would end the waiting for the next
    // player.
    updating.cancel();
    isWaitingForUser = true;
    // Nobody to ask for: the flag stays set, so isEnabled answers only after the full ten seconds
    // unless a player comes.
    if (userId.empty() || !tenantId) return;
    FeatureFlagUser user{userId, settings().sdkVersion, {{"tenantId", *tenantId}}};
    updating = Task(this, [this, user] { return update(user); });
}

Async<> FeatureFlagService::update(FeatureFlagUser user) {
    try {
        co_await client->updateUser(user);
    } catch (const std::exception& error) {
        log->error(error.what());
    }
    // Another player may have come meanwhile.
    if (!co_await taskCancelled()) isWaitingForUser = false;
}

bool FeatureFlagService::isEnabledNow(FeatureFlag flag) const {
    isWaitingForUser();  // a screen that asks is built again when the player's own switches have come
    return client->checkGate(std::string(rawValue(flag)));
}

Async<bool> FeatureFlagService::isEnabled(FeatureFlag flag) {
    if (isWaitingForUser())
        co_await withContinuation([this](Continuation<> answer) {
            waitingForUser.push_back(answer);
            mainQueue().after(patience, [answer] { answer.resume(); });
        });
    co_return isEnabledNow(flag);
}

}  // namespace corvane
