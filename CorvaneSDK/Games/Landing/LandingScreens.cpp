/*
 * Defines the screens that lead to the games landing page. The tournament landing opens the page
 * directly, while the two for creating a matchup go through opened, which prepares a GYPState and
 * wraps the page in a GYPStack with navigation of its own. That state carries the location, the
 * chosen game and the stake from the caller to the page.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Sharing/PreselectedPlayers.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingView.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

// Keeps a close button within reach, so that the player can leave while the games are still
// loading.
View waiting(const DismissAction& dismiss) {
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .content = LoadingPlus{}.frame({.maxWidth = infinity, .maxHeight = infinity})}
        .background(View(CorvaneColor::background).ignoresSafeArea());
}

// With a stack of its own, wherever it is opened.
struct GYPStack : Component<GYPStack> {
    std::shared_ptr<GYPState> state;

    // Both conditions are needed: a reload with games already in the list keeps the page up, and a
    // load that ended with an empty list shows the page instead of waiting forever.
    View body(Context& context) const {
        // The games page can do without what didn't arrive.
        const bool isWaiting = state->featuredGamesList.isLoading() && state->featuredGamesList().empty();
        const View page = GamesLandingView{.location = state->location,
                                           .selectedGameId = state->selectedGameId(),
                                           .initialAtStake = state->ownerAtStake};
        return NavigationStackView{.root = isWaiting ? waiting(context.environment<DismissAction>()) : page}
            .environment(PreselectedPlayers{state->shareTo})
            .apply(corvaneNavigationBarHideCloseButton, false);
    }
};

// The callers fill in the game and the location first, so that they are in place when prepare
// runs.
View opened(const std::shared_ptr<GYPState>& state) {
    state->prepare();
    return GYPStack{.state = state};
}

}  // namespace

Screen Screen::tournamentLanding(const std::optional<std::string>& location) {
    return {"tournamentsLanding", GamesLandingView{.location = location}};
}

Screen Screen::gypCreateContest(const std::shared_ptr<GYPState>& state,
                                const std::optional<std::string>& selectedGameId) {
    // Without a game the caller's state keeps the one it may already hold.
    if (selectedGameId) state->selectedGameId = selectedGameId;
    return {"gypCreateContest", opened(state)};
}

Screen Screen::createGamesMatchup(const std::optional<std::string>& gameId,
                                  const std::optional<std::string>& location) {
    // The state is new here, so both values can be assigned even when they are absent.
    const auto state = make<GYPState>();
    state->selectedGameId = gameId;
    state->location = location;
    return {"createGamesMatchup", opened(state)};
}

}  // namespace corvane
