#pragma once

#include <map>
#include <string>

#include "Platform/Async/Cancellable.hpp"
#include "StandIn/Backend/Backend.hpp"

namespace standin {

// The other players, for somebody who tries the games among friends alone. They take up challenges, challenge back,
// begin, say who has won, and complain when nobody does.
//
//     Friends friends{world.backend};
class Friends {
 public:
    explicit Friends(Backend& backend);

    // One that waits for whoever comes.
    Matchup& challenge();

 private:
    void everySecond();
    bool goOn(Matchup& matchup);
    bool isFriend(const std::string& playerId) const { return playerId == casey.id || playerId == ruth.id; }
    bool hasGuest(const Matchup& matchup) const;

    // How long a matchup has stood as it does now.
    double standingFor(const Matchup& matchup);
    struct Standing {
        std::string state;
        Date since;
    };

    Backend& backend;
    Player& casey;
    Player& ruth;
    std::map<std::string, Standing> standings;  // by matchup
    int results = 0;
    AnyCancellable clock;
};

}  // namespace standin
