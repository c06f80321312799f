/*
 * Provides the rewards of the neighbourhood, with pictures that are found below a base address
 * given at construction. The competitions' list and the shop's own screen both come from
 * rewards(), so they show the same things. Claims are answered with an alert and aren't recorded.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CorvaneRewardProvider.hpp"
#include "app/AlertPresenter.hpp"
#include "app/PortraitWindowPresenter.hpp"

// What this house gives to winners in place of money.
class GiftShop : public corvane::CorvaneRewardProvider {
 public:
    explicit GiftShop(std::string pictures) : pictures(std::move(pictures)) {}

    platform::Async<std::vector<corvane::CorvaneReward>> availableRewards() override { co_return rewards(); }
    void claimReward(const corvane::CorvaneReward& reward) override {
        tell(reward.title, "Show this at the counter, and it is yours.");
    }
    void viewRewards() override;

 private:
    std::vector<corvane::CorvaneReward> rewards() const {
        return {
            reward("lemonade", "A jug of lemonade", "For the whole dugout"),
            reward("cap", "A cap of the home team", "In your size"),
            reward("ball", "A signed ball", "From the last inning"),
        };
    }
    corvane::CorvaneReward reward(const std::string& id, const std::string& title,
                                  const std::string& descriptor) const {
        // The id is also the file's name: "cap" leads to pictures + "/cap.png". Whoever renames an
        // id must rename the picture with it. The icon and the banner share this one file.
        const std::string picture = pictures + "/" + id + ".png";
        return {.rewardId = id,
                .title = title,
                .descriptor = descriptor,
                .iconUrl = picture,
                .bannerIconUrl = picture,
                .disclaimer = "Good for tonight."};
    }
    // In front of the game, which the competitions hide.
    static void tell(const std::string& title, const std::string& message) {
        // The alert is set after the flow window is dismissed, because it would otherwise appear
        // behind the competitions.
        diamondel::PortraitWindowPresenter::shared()->dismiss(
            diamondel::PortraitWindowPresenter::flowWindowTag);
        diamondel::AlertPresenter::shared()->alert = diamondel::Alert{.title = title, .message = message};
    }

    const std::string pictures;  // where they are on the web
};
