/*
 * Fills the home screen from publishers: init() subscribes to the player, the notifications and
 * the live contests, and the sinks write the Published fields. The welcome present runs beside
 * that: init() follows the reward amount, offerReward() compares it with the balance, and
 * rewardSeen() stores the flag that keeps a later init() from subscribing again.
 */
#include "CorvaneSDK/Contests/Home/HomeViewModel.hpp"

#include <algorithm>

#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

static constexpr auto seenKey = "hasSeenNewUserRewardPopup";

void HomeViewModel::init() {
    user->currentUser.publisher()
        .sink([this](const CorvaneUser& player) {
            isLoggedIn = !player.id.empty();
            accountStatus = player.private_ ? std::optional(player.private_->accountStatus) : std::nullopt;
        })
        .store(cancellables);
    user->notifications.publisher()
        .sink([this](const auto& news) { hasNotifications = !news.empty(); })
        .store(cancellables);
    contestService->myLiveContestsPublisher()
        .sink([this](const ContestService::Contests& live) {
            // No list leaves both fields as they were; an empty one goes on and turns
            // hasLiveEvents off.
            if (!live) return;
            auto matchups = MatchupType::corvaneMatchups(*live);
            std::ranges::stable_sort(matchups, std::greater<>(), &CorvaneMatchup::updatedAt);
            hasLiveEvents = !live->empty();
            liveContests = std::move(matchups);
        })
        .store(cancellables);

    if (userDefaults().boolean(seenKey)) return;
    reward = configuration->newUserCorvaneBucksRewardAmount.publisher().sink(
        [this](const Decimal& amount) { offerReward(amount); });
}

// Whoever still has exactly what they were given hasn't played with it yet.
void HomeViewModel::offerReward(const Decimal& amount) {
    // With a reward of 25, a balance of 25 brings the money rain and one of 24 doesn't.
    if (amount <= 0 || user->corvaneBucksBalance() != amount) return;
    analytics->trackEvent("NewUserRewardPopUpViewed");
    showMoneyRain = true;
}

std::string HomeViewModel::rewardText() const {
    return "We made it rain so you can play, here’s $" +
           configuration->newUserCorvaneBucksRewardAmount().toString() + " to get you started now!";
}

void HomeViewModel::rewardSeen() {
    userDefaults().set(seenKey, true);
    // The flag is read in init() alone, so the running subscription has to be ended here as well.
    reward.cancel();
}

void HomeViewModel::appeared() const {
    analytics->trackScreen("PublicFeed", JSON::object({{"isLoggedIn", isLoggedIn()}}));
}

}  // namespace corvane
