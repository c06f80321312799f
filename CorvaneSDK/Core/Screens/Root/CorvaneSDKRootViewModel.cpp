/*
 * Turns what the sign-in, user and configuration services publish into the state that a flow's
 * root view shows. init() makes the subscriptions, and from then on the handlers write the fields:
 * a sign-in starts loading the player, a player with another id chooses between the welcome and
 * the flow, and later news of the player settles overlays and the block. A blocked player is
 * signed out here, which comes back through signedInChanged(), so the two handlers have to agree
 * on what survives a sign-out.
 */
#include "CorvaneSDK/Core/Screens/Root/CorvaneSDKRootViewModel.hpp"

#include "CorvaneSDK/Core/Components/Messages/TermsAndConditions.hpp"
#include "CorvaneSDK/Core/Screens/Welcome/WelcomeViewModel.hpp"

namespace corvane {

static std::string reasonOf(const APIError& error) {
    switch (error.kind()) {
        case APIError::Kind::graphQL:
            return error.errors().empty() ? "Failed to retrieve data, please try again later."
                                          : error.errors().front().message;
        case APIError::Kind::custom:
            return error.errorDescription();
        case APIError::Kind::noData:
            return "No data was found.";
    }
    return {};
}

// Terms changed at the very moment of acceptance count as accepted: changed at 1000 and accepted
// at 900 gives true, accepted at 1000 gives false. A player who never accepted has to; without a
// readable date or private data nobody is asked.
static bool mustAcceptTerms(const std::string& lastChanged, const CorvaneUser& player) {
    const auto changed = momentOfTerms(lastChanged);
    if (!changed || !player.private_) return false;
    const auto& accepted = player.private_->tosAcceptTimestamp;
    return !accepted || *changed > *accepted;
}

void CorvaneSDKRootViewModel::init() {
    auth->isSignedIn.publisher()
        .removeDuplicates()
        .sink([this](bool isSignedIn) { signedInChanged(isSignedIn); })
        .store(cancellables);
    user->currentUser.publisher()
        .map(&CorvaneUser::id)
        .removeDuplicates()
        .sink([this] { playerChanged(); })
        .store(cancellables);
    user->currentUser.publisher()
        .sink([this](const CorvaneUser& player) { playerHasNews(player); })
        .store(cancellables);
    user->currentUserError.publisher()
        .sink([this](const std::optional<APIError>& error) {
            if (error) loadingFailed(*error);
        })
        .store(cancellables);
    combineLatest(config->termsAndConditionsLastChanged.publisher(), user->currentUser.publisher())
        .map([](const auto& now) { return std::apply(mustAcceptTerms, now); })
        .removeDuplicates()
        .sink([this](bool must) { isTermsAndConditionsUpdated = must; })
        .store(cancellables);
}

void CorvaneSDKRootViewModel::signedInChanged(bool isSignedIn) {
    if (!isSignedIn) {
        screenState = ScreenState::loggedOut;
        // The root view uses this number as the identity of all that is open, so a new one
        // discards it.
        visit = visit() + 1;
        loadingOverlayText = std::nullopt;
        // Who is blocked was signed out for it, and still has to read why.
        if (santasNaughtyList() == HowNaughtyIsUser::suspended) santasNaughtyList = HowNaughtyIsUser::nice;
        return;
    }
    const auto id = auth->userId.value();
    // Nothing to load without an id, or when a player is already there.
    if (!id || !user->currentUser.value().id.empty()) return;
    loadingOverlayText = "Signing you in...";
    Task(this, [this, id = *id]() -> Async<> {
        co_await user->loadUser(id);
        // Someone else may have signed in during the wait, and then the overlay is theirs.
        if (auth->userId.value() == id) loadingOverlayText = std::nullopt;
    });
}

// Later news of the same player leave them where they are.
void CorvaneSDKRootViewModel::playerChanged() {
    if (auth->isSignedIn.value())
        screenState = WelcomeViewModel::isDue() ? ScreenState::welcome : ScreenState::loggedIn;
}

void CorvaneSDKRootViewModel::playerHasNews(const CorvaneUser& player) {
    // Whatever kept them away is over.
    if (!player.id.empty()) {
        loadingOverlayText = std::nullopt;
        alertOverlay = std::nullopt;
    }
    // howNaughtyIs() takes missing private data for nice, which would lift a block still on show.
    if (!player.private_) return;
    santasNaughtyList = howNaughtyIs(player);
    if (santasNaughtyList() == HowNaughtyIsUser::blocked)
        Task([auth = auth]() -> Async<> { co_await auth->signOut(); });
}

void CorvaneSDKRootViewModel::loadingFailed(const APIError& error) {
    loadingOverlayText = std::nullopt;
    // OK sends an empty error, which the sink in init() passes over, so no second alert follows.
    alertOverlay = AlertOverlay{
        .message = "Login Error", .subtitle = reasonOf(error), .actionTitle = "OK", .action = [user = user] {
            user->currentUserError.send({});
        }};
}

}  // namespace corvane
