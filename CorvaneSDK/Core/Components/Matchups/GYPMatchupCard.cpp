/*
 * Draws a games matchup as a list card by filling the shared MatchupCardFrame with texts, avatars
 * and a status colour from GYPMatchupCardViewModel. The view model is built anew from the matchup
 * on each call of body(), so the card keeps no state of its own. The preview below builds matchups
 * around the signed-in user, with sides of different sizes.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCard.hpp"

#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCardViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardFrame.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

static View avatars(const GYPMatchupCardViewModel& model) {
    // Every subtype but groupVsGroup gets a single row from groupItems(), without a VS between
    // sides.
    if (model.matchup.subtype != CorvaneMatchupSubtype::groupVsGroup)
        return CorvaneAvatarHorizontalStack{.avatarSize = 48, .participants = model.groupItems()};
    // The gap may shrink from 25 to 8, which gives way to the avatars while the VS keeps its fixed
    // size.
    const View gap = View(Color::clear).frame({.height = 1, .minWidth = 8, .maxWidth = 25});  // small phones
    return hstack(
        {.spacing = 0},
        {
            CorvaneAvatarHorizontalStack{.avatarSize = 50, .participants = model.currentUserSideItems()},
            gap,
            text("VS").font(CorvaneFont::h1).fixedSize(),
            gap,
            CorvaneAvatarHorizontalStack{.avatarSize = 50, .participants = model.opponentSideItems()},
        });
}

View GYPMatchupCard::body(Context&) const {
    GYPMatchupCardViewModel model{matchup};
    // Without the extension there is no game name, and the title becomes a single space.
    const auto& extension = matchup.recreationGameExtension;
    return MatchupCardFrame{.names = model.titleText(),
                            .avatars = avatars(model),
                            .kind = model.playStyleText(),
                            .kindColor = CorvaneColor::onSurfaceVariant,
                            .title = extension ? extension->game.name : " ",
                            .leading = localized("SEE DETAILS"),
                            .trailing = model.atStakeText(),
                            .cornerRadius = cornerRadius,
                            .status = model.statusColor()};
}

// Each number in sides is the head count of one side. For {3, 2} the first side gets the player,
// Ann and bob, the second Cleo and dana. The counts must not add up to more than the eight entries
// of names, since next runs through that array unchecked.
static CorvaneMatchup sample(CorvaneMatchupSubtype subtype, const std::vector<int>& sides, const char* game) {
    // Entry 0 stays blank because the signed-in player takes that place.
    const char* const names[] = {"", "Ann", "bob", "Cleo", "dana", "Eli", "finn", "Gus"};
    CorvaneUser player = container().resolve<UserService>()->currentUser.value();
    CorvaneMatchup matchup{.id = game, .creatorId = player.id, .subtype = subtype};
    int next = 0;
    for (int count : sides) {
        // The id is the running number of the side's first participant, so {3, 2} gives "0" and
        // "3". Two sides share an id if the earlier one is empty.
        CorvaneMatchupGroup side{.id = std::to_string(next)};
        for (; count > 0; --count, ++next) {
            CorvaneUser other{.id = names[next], .username = names[next]};
            side.participants.push_back({.user = next == 0 ? player : other, .wager = 25});
        }
        matchup.participantGroups.push_back(side);
    }
    matchup.recreationGameExtension = {.gameId = game, .buyInAmount = 25, .game = {.id = game, .name = game}};
    return matchup;
}

static const Preview matchupCards("Games matchup cards", [] {
    using enum CorvaneMatchupSubtype;
    CorvaneMatchup pending = sample(groupVsGroup, {1, 1}, "Darts");
    pending.status = CorvaneMatchupStatus::pendingOutcomes;
    return previewScreen({
        GYPMatchupCard{.matchup = pending},
        GYPMatchupCard{.matchup = sample(groupVsGroup, {3, 2}, "Backyard home run derby with a tennis ball")},
        GYPMatchupCard{.matchup = sample(freeForAll, {1, 1, 1, 1, 1, 1, 1}, "Golf")},
    });
});

}  // namespace corvane
