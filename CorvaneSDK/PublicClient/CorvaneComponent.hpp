#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace corvane {

// A piece of the SDK for a host's own screens:
//
//     CorvaneComponent{CorvaneComponent::userProfilePill};
//     CorvaneComponent{.kind = CorvaneComponent::contestCard, .contestId = "4711"};
struct CorvaneComponent {
    enum Kind : uint8_t {
        miniPublicFeed,
        contestCard,
        createContestButton,
        userProfilePill,
        recommendedMatchup,
    };

    Kind kind;
    std::string contestId = {};                              // of contestCard
    std::optional<std::vector<std::string>> playerIDs = {};  // of miniPublicFeed: only what they play

    bool operator==(const CorvaneComponent&) const = default;
};

}  // namespace corvane
