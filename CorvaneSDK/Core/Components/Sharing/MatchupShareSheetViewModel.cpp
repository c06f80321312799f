/*
 * Gets the invitation link and decides what a tap on DONE leads to. init() starts the loading, and
 * a link that arrives starts a timer after which the code counts as shown around. That timer and
 * sendTextInvites() both set hasProbablySharedContest, which submit() reads to choose between
 * closing and asking.
 */
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheetViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SharingRequests.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

static constexpr double untilScanned = 5;

void MatchupShareSheetViewModel::init() {
    url.onFailure(LoggedFailure{.player = "Failed to create share link. Please Try again."});
    // Whoever has had the code in front of them for a while has shown it around.
    url.onSet([this](const auto&) {
        // A result without a link starts no timer, as there is no code that anyone could have
        // scanned.
        if (!url()) return;
        assumption = mainQueue().timer(untilScanned, [this] {
            hasProbablySharedContest = true;
            analytics->trackEvent("ShareViaQRCodeAssumed");
        });
    });
    // Comes last, so that both handlers are in place before the first result.
    url.refresh();
}

Async<std::optional<std::string>> MatchupShareSheetViewModel::makeLink() {
    const CorvaneUser player = user->currentUser.value();
    ReferralDeeplink link{.code = player.id, .referredByDisplayName = player.username};
    // Only a gyp names a side as well as the game. The other two kinds both put their id into
    // contestId, even where it is a matchup's.
    if (option.kind == Option::gyp) {
        link.gamesMatchupId = option.matchupId;
        link.teamId = option.teamId;
    } else {
        link.contestId = option.matchupId;
    }
    co_return co_await deeplinks->makeDeeplink(link);
}

std::string MatchupShareSheetViewModel::inviteTitle() const {
    return option.isForTeammate ? "Invite your teammate!" : "Invite your opponent!";
}

void MatchupShareSheetViewModel::sendTextInvites() {
    // Opening the system sheet already counts as sharing, whatever the player does there, so DONE
    // then closes without a question.
    hasProbablySharedContest = true;
    showShareSheet = true;
    analytics->trackEvent("GYP_SendTextInvites");
}

void MatchupShareSheetViewModel::submit() {
    if (option.kind == Option::gyp && url()) analytics->trackEvent("GYP_InvitesDone");
    // The question comes up only when the box is unticked and nothing suggests that the link was
    // shared.
    if (!shareToPublicFeed()) {
        if (hasProbablySharedContest) return close();
        showAreYouSure = true;
        return;
    }
    publishing.start([this]() -> Async<> {
        // An answer of false becomes an exception, so that it counts as a failure like any other
        // and close() is reached only after success.
        if (!co_await makePublic())
            throw std::runtime_error("This couldn't be shared to the public feed. Please try again.");
        close();
    });
}

Async<bool> MatchupShareSheetViewModel::makePublic() {
    if (option.kind == Option::syw) co_return co_await api->mutation(SetContestToPublic{option.matchupId});
    if (option.isTeamMatchup)
        co_return co_await api->mutation(UpdateTvTMatchupMutation{option.matchupId, true});
    co_return co_await api->mutation(UpdatePvPMatchupMutation{option.matchupId, true});
}

void MatchupShareSheetViewModel::sharedViaQRCode() {
    analytics->trackEvent("ShareViaQRCodePopupPressed");
    close();
}

}  // namespace corvane
