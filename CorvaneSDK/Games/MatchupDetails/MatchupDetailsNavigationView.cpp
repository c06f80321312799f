/*
 * Opens a matchup of which only the id is known. The view model fetches it to learn its type;
 * until that is set the view shows a loading screen with a close button, then gives way to the
 * screen that details() picks.
 */
#include "CorvaneSDK/Games/MatchupDetails/MatchupDetailsNavigationView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/LeaveAction.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

void MatchupDetailsNavigationViewModel::init() {
    matchupType.onFailure(LoggedFailure{.log = "Failed fetchTournament ", .category = "IRLCreateContest"});
    matchupType.refresh();
}

Async<std::optional<CorvaneMatchupType>> MatchupDetailsNavigationViewModel::fetchMatchup() const {
    const auto matchup = co_await corvane::fetchMatchup(api, matchupId, CorvaneUser::current().id);
    // A matchup that isn't found yields unknown and not an empty value, so the view moves on to
    // contestDetails instead of waiting.
    co_return matchup ? matchup->type : CorvaneMatchupType::unknown;
}

// Tournaments and recreational games have screens of their own; other types, unknown among them,
// fall through to contestDetails.
static Screen details(const std::string& matchupId, CorvaneMatchupType type) {
    if (type == CorvaneMatchupType::tournament) return Screen::tournamentDetail(matchupId);
    if (type == CorvaneMatchupType::recreationalGame) return Screen::gypContestDetails(matchupId);
    return Screen::contestDetails(matchupId);
}

View MatchupDetailsNavigationView::body(Context& context) const {
    const auto model = context.owned<MatchupDetailsNavigationViewModel>(matchupId);
    if (const auto& type = model->matchupType()) return details(matchupId, *type).view;
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = LeaveAction(context)},
        .content = LoadedView{.of = model->matchupType, .content = [] { return View(); }}}
        .apply(onScreenGround);
}

}  // namespace corvane
