/*
 * Builds what a host can show of the SDK: a whole flow, a single piece, or a flow in front of the
 * host's own screen. CorvaneUI::flow and CorvaneUI::component wrap a component from the anonymous
 * namespace and pass it through apartFromHost. corvaneFlow splits the host's one binding in two:
 * onlyNeedsConfirmation sends it either to a ConfirmGameCover or to a full-screen cover that shows
 * CorvaneUI::flow. The client's dismissFlow is received on each of these ways, but closes
 * something different on each.
 */
#include "CorvaneSDK/PublicClient/CorvaneUI.hpp"

#include "CorvaneSDK/Contests/Home/CreateContestButton.hpp"
#include "CorvaneSDK/Contests/Home/HeroBanner.hpp"
#include "CorvaneSDK/Contests/PublicFeed/ContestCardStandalone.hpp"
#include "CorvaneSDK/Contests/PublicFeed/MiniPublicFeed.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneSDKComponentWrapper.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Screens/Profile/UserProfilePill.hpp"
#include "CorvaneSDK/Core/Screens/Root/CorvaneSDKRootView.hpp"
#include "CorvaneSDK/Core/Screens/Root/NaughtyUserView.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

using Flow = std::optional<CorvaneFlow>;

// A game that is chosen already needs nothing but a word of confirmation, in front of the host's screen. Whoever is shut
// out gets to the flow, and to the block there.
bool onlyNeedsConfirmation(const Flow& flow) {
    // A missing gameId and an empty one count the same: createGamesMatchup with gameId "" gives
    // false and so opens the full flow.
    return flow && flow->kind == CorvaneFlow::createGamesMatchup && !flow->gameId.value_or("").empty() &&
           howNaughtyIs(CorvaneUser::current()) == HowNaughtyIsUser::nice;
}

// Leads out of the competitions by the browser. The host's style is for its own buttons.
View apartFromHost(const View& view) {
    // An address that does not parse is dropped silently.
    const auto open = [](const std::string& address) {
        if (const auto url = URL::parse(address)) container().resolve<SystemBrowser>()->open(*url);
    };
    return view.openURL(open).buttonStyle({});
}

// The host may close it, and learns when it has gone.
struct OpenedFlow : Component<OpenedFlow> {
    CorvaneFlow flow;
    std::shared_ptr<CorvaneClient> client;
    bool hideCloseButton;

    View body(Context& context) const {
        // The DismissAction is fetched while the body is built and copied into the handler, so
        // dismissFlow closes the flow through whatever surrounds it here.
        return CorvaneSDKRootView{.flow = flow, .hideCloseButton = hideCloseButton}
            .onReceive(client->dismissFlow, [dismiss = context.environment<DismissAction>()] { dismiss(); })
            .onDisappear([this] {
                // Read at the moment the flow goes, so a listener set after the opening is told as
                // well.
                if (const auto& listener = client->corvaneFlowListener) listener->flowDismissed(flow);
            });
    }
};

View piece(const CorvaneComponent& component) {
    switch (component.kind) {
        case CorvaneComponent::miniPublicFeed:
            return MiniPublicFeed{.playerIDs = component.playerIDs};
        case CorvaneComponent::contestCard:
            return ContestCardStandalone{.matchupId = component.contestId};
        case CorvaneComponent::createContestButton:
            return CreateContestButton{};
        case CorvaneComponent::userProfilePill:
            return UserProfilePill{};
        case CorvaneComponent::recommendedMatchup:
            return HeroBanner{};
    }
}

// The host may close what its player has opened from there, too.
struct ClosedByHost : Component<ClosedByHost> {
    View piece;
    std::shared_ptr<CorvaneClient> client;

    View body(Context& context) const {
        // The piece itself stays; only what was presented from it goes. The stack comes from this
        // component's own context, which HostedPiece places inside the wrapper.
        return piece.onReceive(client->dismissFlow, [stack = context.environment<NavigationStack>()] {
            stack->dismissPresented();
        });
    }
};

struct HostedPiece : Component<HostedPiece> {
    CorvaneComponent component;
    std::shared_ptr<CorvaneClient> client;
    Closure<void(Size)> onSizeChanged;

    View body(Context&) const {
        // The component's value is the identity of its piece: when contestId changes from "1" to
        // "2", the card starts afresh and keeps no state of the first.
        const View content = ClosedByHost{
            .piece = piece(component).apply(barredForNaughtyUsers).id(component), .client = client};
        // Whatever a player had open goes when they are shut out.
        return CorvaneSDKComponentWrapper{.component = content, .onSizeChanged = onSizeChanged}.id(
            int(howNaughtyIs(CorvaneUser::current())));
    }
};

}  // namespace

View CorvaneUI::component(const CorvaneComponent& component, const Closure<void(Size)>& onSizeChanged) const {
    return HostedPiece{.component = component, .client = client, .onSizeChanged = onSizeChanged}.apply(
        apartFromHost);
}

View CorvaneUI::flow(const CorvaneFlow& flow, bool hideCloseButton) const {
    // Another flow value is another identity, so a changed flow does not inherit the state of the
    // one before.
    return OpenedFlow{.flow = flow, .client = client, .hideCloseButton = hideCloseButton}.id(flow).apply(
        apartFromHost);
}

// Exactly one of the two bindings below sees a flow. With createGamesMatchup and gameId "77", a
// player who is nice gets confirming = "77" and opened = nullopt; for one who is shut out,
// confirming is empty and opened holds the flow.
View corvaneFlow(const View& view, const Binding<Flow>& flow, const std::shared_ptr<CorvaneClient>& client,
                 bool hideCloseButton) {
    using GameId = std::optional<std::string>;
    // The created matchup takes its place; then there is nothing left to close.
    Binding<GameId> confirming([=] { return onlyNeedsConfirmation(flow()) ? flow()->gameId : GameId(); },
                               [=](const GameId& gameId) {
                                   // An id that is set is ignored here. The second check keeps a
                                   // confirmation that closes late from wiping the
                                   // gamesMatchupDetails that showMatchup has just stored.
                                   if (!gameId && onlyNeedsConfirmation(flow())) flow = std::nullopt;
                               });
    // Closing the cover writes nullopt straight into the host's own binding.
    Binding<Flow> opened([=] { return onlyNeedsConfirmation(flow()) ? std::nullopt : flow(); },
                         [=](const Flow& next) { flow = next; });
    // The new kind fails onlyNeedsConfirmation, so this one assignment empties confirming and
    // fills opened: the confirmation gives way to the full-screen cover.
    auto showMatchup = [=](const std::string& matchupId) {
        flow = CorvaneFlow{.kind = CorvaneFlow::gamesMatchupDetails, .matchupId = matchupId};
    };
    const ConfirmGameCover confirmation{.gameId = confirming, .created = showMatchup};
    // Only the confirmation has to be closed from here, as the OpenedFlow inside the cover
    // receives dismissFlow itself.
    return view.apply(confirmation)
        .onReceive(client->dismissFlow, [=] { confirmation.close(); })
        .fullScreenCover(
            opened, [=](const CorvaneFlow& open) { return CorvaneUI{client}.flow(open, hideCloseButton); });
}

static CorvaneUI previewUI() {
    return make<CorvaneClient>(CorvaneClientConfig{.environment = {.apiURL = settings().apiBaseUrl,
                                                                   .apiKey = settings().authClientId,
                                                                   .environment = settings().environment,
                                                                   .urlScheme = settings().urlScheme}})
        ->ui();
}
static const Preview aFlow("Flow", [] { return previewUI().flow({CorvaneFlow::profile}); });
static const Preview components("Pieces for hosts", [] {
    const CorvaneUI ui = previewUI();
    return previewScreen({
        ui.component({CorvaneComponent::userProfilePill}),
        ui.component({CorvaneComponent::createContestButton}),
        ui.component({CorvaneComponent::recommendedMatchup}),
        ui.component({.kind = CorvaneComponent::contestCard, .contestId = "1"}),
        scrollView(ui.component({CorvaneComponent::miniPublicFeed})),
    });
});

}  // namespace corvane
