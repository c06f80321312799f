/*
 * Offers winners three fixed rewards and answers both a claim and a wish to look at them with an
 * alert. Nothing is kept between calls: the list is built anew whenever it is asked for, and a
 * claim leaves no trace in it.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CorvaneRewardProvider.hpp"
#include "app/AlertPresenter.hpp"

// What this house gives to winners in place of money.
class GiftShop : public corvane::CorvaneRewardProvider {
 public:
    platform::Async<std::vector<corvane::CorvaneReward>> availableRewards() override {
        co_return {
            {.rewardId = "lemonade",
             .title = "A jug of lemonade",
             .descriptor = "For the whole dugout",
             .iconUrl = "",
             .disclaimer = "Good for tonight."},
            {.rewardId = "cap",
             .title = "A cap of the home team",
             .descriptor = "In your size",
             .iconUrl = ""},
            {.rewardId = "ball",
             .title = "A signed ball",
             .descriptor = "From the last inning",
             .iconUrl = ""},
        };
    }
    // Only the title goes into the alert, so the same reward can be claimed again and gets the
    // same answer.
    void claimReward(const corvane::CorvaneReward& reward) override {
        tell(reward.title, "Show this at the counter, and it is yours.");
    }
    void viewRewards() override {
        tell("The gift shop", "Lemonade, caps and signed balls are waiting for winners behind the dugout.");
    }

 private:
    // Sets the one alert of the shared presenter, so a later message takes the place of an earlier
    // one.
    static void tell(const std::string& title, const std::string& message) {
        diamondel::AlertPresenter::shared()->alert = diamondel::Alert{.title = title, .message = message};
    }
};
