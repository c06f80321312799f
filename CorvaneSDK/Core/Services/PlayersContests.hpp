#pragma once

#include <string>

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Models/ContestOrder.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Values/Result.hpp"

namespace corvane {

using namespace platform;

// The four lists in which players find their contests.
enum class ViewAllMatchupsOption { inProgress, upcoming, pending, completed };

std::string titleOf(ViewAllMatchupsOption option);

// One of them, live, of whoever is signed in now; nobody's is empty.
Publisher<Result<std::vector<MatchupType>, APIError>> contestsOf(ViewAllMatchupsOption option,
                                                                 const std::optional<int64_t>& limit = {});

// One of them, live, of the player who is signed in; nobody's is empty:
//
//     PlayersContests contests{this, ViewAllMatchupsOption::completed};
//     void init() { contests.followPlayer(); }
class PlayersContests : public Loaded<std::vector<MatchupType>> {
 public:
    using Order = std::vector<MatchupType> (*)(std::vector<MatchupType>);

    PlayersContests(ObservableObject* owner, ViewAllMatchupsOption option, Order order = newestUpdateFirst,
                    std::optional<int64_t> limit = {});  // all of them without one
    using Loaded::operator=;

    // From now on, also when the next one signs in.
    void followPlayer();

    const ViewAllMatchupsOption option;

 private:
    AnyCancellable player;
};

}  // namespace corvane
