#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What others are invited to.
struct MatchupShareSheetOption {
    enum Kind {
        syw,      // a sports contest
        gyp,      // a game among friends
        matchup,  // a sports matchup
    };

    Kind kind;
    std::string matchupId;
    std::string teamId = {};     // of a game: the side that has room for them
    bool isForTeammate = false;  // of a game: that side is the player's own
    bool isTeamMatchup = false;  // of a sports matchup: teams stand against each other, not players
};

// Invites others by QR code, by a link that goes wherever the player likes, or through the public feed. It stands at the
// lower edge of the screen around it:
//
//     MatchupShareSheet{.matchupOption = {MatchupShareSheetOption::matchup, id}, .isPresented = model->isSharing}
struct MatchupShareSheet : Component<MatchupShareSheet> {
    MatchupShareSheetOption matchupOption;
    Binding<bool> isPresented;

    View body(Context& context) const;
};

}  // namespace corvane
