#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace corvane {

// A journey through the SDK's screens that a host can open:
//
//     CorvaneFlow{CorvaneFlow::profile};
//     CorvaneFlow{.kind = CorvaneFlow::gamesMatchupDetails, .matchupId = "4711"};
struct CorvaneFlow {
    enum Kind : uint8_t {
        onboarding,
        verifyIdentity,
        addFunds,
        withdrawFunds,
        createGamesMatchup,
        createSportsMatchup,
        profile,
        publicFeed,
        sportsContestDetails,
        gamesMatchupDetails,
        myMatchups,
        matchupDetails,
        tournamentDetails,
    };

    Kind kind;
    std::string matchupId = {};                // what the flows with details are about
    std::optional<std::string> gameId = {};    // of createGamesMatchup
    std::optional<std::string> location = {};  // of createGamesMatchup

    // Those that need nothing to start with.
    static std::vector<CorvaneFlow> allCases();

    std::string displayName() const;

    bool operator==(const CorvaneFlow&) const = default;
};

// For hosts that want to know when a flow has gone.
class CorvaneFlowListener {
 public:
    virtual ~CorvaneFlowListener() = default;

    virtual void flowDismissed(const CorvaneFlow& flow) = 0;
};

}  // namespace corvane
