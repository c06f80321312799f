/*
 * Holds a promotion as a plain value, together with the rules a player has to meet and the rewards
 * that follow. Nothing is computed here: the records are filled elsewhere and compared field by
 * field, with a promotion's equality reaching down into its lists. The nested type enums come with
 * tables of their text forms, so a value and its text can be matched by position.
 */
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// Something that the service gives to those who follow a link.
struct Promotion {
    enum class Status : uint8_t { subscribed, claimPending, completed, unknown };

    struct Rule {
        enum class RuleType : uint8_t {
            playContest,
            playIRLContest,
            playSportsContest,
            initiateContest,
            depositFunds,
            unknown,
        };
        // As a friend defined inside the class, it is found only through an argument of type
        // RuleType, whose value is ignored. The texts stand in the order of the enumerators:
        // playSportsContest is 2, and index 2 holds "PLAY_SPORT_CONTEST", spelled without the S. A
        // new rule type needs its text at the same index.
        friend constexpr auto rawValues(RuleType) {
            return std::array<std::string_view, 6>{
                "PLAY_CONTEST",     "PLAY_IRL_CONTEST", "PLAY_SPORT_CONTEST",
                "INITIATE_CONTEST", "DEPOSIT_FUNDS",    "unknown",
            };
        }

        RuleType type;
        std::string description;

        bool operator==(const Rule&) const = default;
    };

    struct Reward {
        enum class RewardType : uint8_t { voucher, corvaneBucks, merch, unknown };
        friend constexpr auto rawValues(RewardType) {
            return std::array<std::string_view, 4>{"VOUCHER", "CORVANE_BUCKS", "MERCH", "unknown"};
        }

        std::string id;
        RewardType type;

        bool operator==(const Reward&) const = default;
    };

    std::string id;
    Date updatedAt;
    std::string code;
    std::string name;
    std::string description = {};
    std::optional<std::string> imageUrl = {};
    // A promotion built without a status counts as unknown, not as subscribed, which is the enum's
    // zero value.
    Status status = Status::unknown;
    std::vector<Rule> rules = {};
    std::vector<Reward> rewards = {};

    bool operator==(const Promotion&) const = default;
};

}  // namespace corvane
