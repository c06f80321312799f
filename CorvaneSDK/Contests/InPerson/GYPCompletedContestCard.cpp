/*
 * Says how a finished game went, in the strip along the lower edge of a card. The view model
 * derives the words, the colours, the arrow and the amount from the contest's status and the
 * outcome of the team that currentUserTeam() gives. body() reads them once, builds the strip and
 * hands it to GYPContestCard, which draws the rest and handles the tap.
 */
#include "CorvaneSDK/Contests/InPerson/GYPCompletedContestCard.hpp"

#include "CorvaneSDK/Contests/InPerson/GYPContestCard.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

using Model = GYPCompletedContestCardViewModel;
using Role = CorvaneColor;
using Status = GamesMatchup::Status;

// Any status but closed gives no outcome, even if the team carries one. closedTie is among them,
// so the methods below reach a tie through their last branch and not through WinState::tie.
std::optional<WinState> Model::outcome() const {
    const auto team = contest.currentUserTeam();
    return contest.status == Status::closed && team ? team->outcome : std::nullopt;
}

// Whoever only watches sees the name of the first user in the team; without a team or users it is
// "Your friend".
std::string Model::displayName() const {
    if (contest.isCurrentUserInMatchup()) return "You";
    const auto team = contest.currentUserTeam();
    return team && !team->users.empty() ? capitalized(team->users.front().user.username) : "Your friend";
}

std::pair<std::string, CorvaneColor> Model::statusTextAndColor() const {
    const std::string name = uppercased(displayName());
    switch (contest.status) {
        case Status::closed:
            if (outcome() == WinState::win) return {name + " WON", Role::corvanePrimary};
            if (outcome() == WinState::loss) return {name + " LOST", Role::corvaneSecondary};
            // A closed game whose team has no outcome ends up here too.
            return {name + " TIED", Role::corvaneTertiary};
        case Status::closedTie:
            return {name + " TIED", Role::corvaneTertiary};
        case Status::canceledTimeout:
            return {"CANCELLED TIMEOUT", Role::corvaneTertiary};
        case Status::canceledByOwner:
            return {"CANCELLED BY OWNER", Role::onBackgroundVariant};
        case Status::canceledDispute:
            return {"CANCELLED DISPUTE", Role::corvaneTertiary};
        case Status::canceledThroughApi:
            return {"CANCELLED", Role::onBackgroundVariant};
        // The statuses of games that aren't over are spelled out instead of a default, so that the
        // compiler can point here when a status is added.
        case Status::open:
        case Status::confirmed:
        case Status::pendingOutcomes:
        case Status::unknown:
            return {"UNAVAILABLE", Role::corvaneTertiary};
    }
}

CorvaneColor Model::statusTextColor() const {
    // Has to come first: cancelled games have no outcome and would otherwise get the text colour
    // that goes with the tertiary ground.
    if (statusTextAndColor().second == Role::onBackgroundVariant) return Role::background;
    if (outcome() == WinState::win) return Role::onCorvanePrimary;
    return outcome() == WinState::loss ? Role::onCorvaneSecondary : Role::onCorvaneTertiary;
}

bool Model::showsResult() const {
    return contest.isCurrentUserInMatchup() &&
           (contest.status == Status::closed || contest.status == Status::closedTie);
}

std::optional<std::string> Model::resultArrowImageName() const {
    if (outcome() == WinState::win) return "icon_arrow_up";
    if (outcome() == WinState::loss) return "icon_arrow_down";
    return std::nullopt;
}

std::string Model::amountText() const {
    const auto stake = contest.currentUserWagerAmount();
    if (!showsResult() || !stake) return "";
    // A stake of 5 reads "+$5" after a win, "-$5" after a loss and "$5" after a tie. The sign
    // comes from the outcome, hence absolute() below.
    const char* sign = outcome() == WinState::win ? "+$" : outcome() == WinState::loss ? "-$" : "$";
    return sign + stake->absolute().toString();
}

View GYPCompletedContestCard::body(Context&) const {
    const Model model{contest};
    const auto [status, ground] = model.statusTextAndColor();
    const auto arrow = model.resultArrowImageName();
    const View result =
        hstack({.spacing = 5}, {
                                   text(model.amountText()).font(CorvaneFont::h7),
                                   arrow ? View(image(*arrow).resizable().tinted().frame(9, 9)) : View(),
                               });
    // The status may shrink to 0.7 of its size to stay on one line beside the amount. Ground and
    // text colour both come from the model and have to change together.
    const View strip =
        hstack({.spacing = 5},
               {
                   text(localized(status)).font(CorvaneFont::h6).lineLimit(1).minimumScale(0.7),
                   spacer(),
                   model.showsResult() ? result : View(),
               })
            .padding(Edge::horizontal, 16)
            .apply(onBottomPanel, ground, model.statusTextColor());
    return GYPContestCard{.contest = contest,
                          .strip = strip,
                          .tapEvent = "GYPCompletedContestsCardPressed",
                          .cornerRadius = cornerRadius};
}

}  // namespace corvane
