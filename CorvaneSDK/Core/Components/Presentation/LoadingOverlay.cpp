/*
 * Covers a view with a card while work goes on, and keeps touches from the view. Every popup
 * function ends in waitingOverlayPopup, where an optional title switches the cover on and an
 * optional action adds a way out. The two functions that take a flag turn it into such an optional
 * first, and the money functions get their action from MoneyService. With no way out, the card
 * admits after a while that no answer has come.
 */
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"

#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Backdrop.hpp"
#include "Platform/UI/Surroundings.hpp"

namespace corvane {

namespace {

// Says so when no answer comes. Who may leave waits for somebody outside, and that takes as long as it takes.
struct LoadingCard : Component<LoadingCard> {
    std::string title;
    Action leave;

    View body(Context& context) const;
};

}  // namespace

View LoadingCard::body(Context& context) const {
    constexpr double patience = 10;
    const auto takesLong = context.state(false);
    const View doubt =
        text(localized("There is no answer yet. Perhaps the connection is gone.")).font(CorvaneFont::body);
    const View wayOut =
        leave ? button("CANCEL", leave).buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onSurface))
              : View();
    // Whoever comes back from somebody outside has waited for no answer yet.
    const auto waitForAnswer = [=]() -> Async<> {
        // The task is keyed on whether there is a way out. When that changes, the wait starts
        // anew, so the flag has to fall first; otherwise the doubt would show at once after a long
        // time outside.
        takesLong = false;
        if (co_await sleepFor(patience)) takesLong = true;
    };
    const View words = title.empty() ? View() : text(localized(title)).font(CorvaneFont::h2);
    // With a way out, its button shows however long it takes. Without one, there is nothing here
    // at first, and the doubt once patience has run out.
    return vstack({.spacing = 25}, {words, AnimatedLoadingIcon{}, takesLong() && !leave ? doubt : wayOut})
        .task(bool(leave), waitForAnswer)
        .padding(Edge::horizontal, 30)
        .padding(Edge::vertical, 38)
        .background(roundedRectangle(8).fill(CorvaneColor::surface))
        .textAlignment(TextAlignment::center)
        .foregroundColor(CorvaneColor::onSurface)
        .padding(Edge::horizontal)
        .shadow({.color = Color::black.opacity(0.5), .radius = 8, .offset = {0, 5}});
}

View waitingOverlayPopup(const View& view, const std::optional<std::string>& title, const Action& leave) {
    // Stays an empty view without a title, and then covers nothing. With one, the empty tap and
    // drag handlers further down take the touches that miss the card's button.
    View cover;
    if (title)
        cover = LoadingCard{.title = *title, .leave = leave}
                    .frame({.maxWidth = infinity, .maxHeight = infinity})
                    .background(backdrop(CorvaneColor::backgroundDim.opacity(0.85)).ignoresSafeArea())
                    .contentShape()
                    .onTap([] {})
                    .onDrag({.minimumDistance = 0});  // nobody swipes away from what isn't known yet
    // Hit testing is switched off on the view before the cover is laid over it. In the other
    // order, CANCEL on the card would be dead, too.
    const View screen =
        view.frame({.maxWidth = infinity, .maxHeight = infinity}).allowsHitTesting(!title).overlay(cover);
    return title ? screen.preference(StaysOpen{true}) : screen;
}

View loadingOverlayPopup(const View& view, const std::optional<std::string>& title) {
    return waitingOverlayPopup(view, title, {});
}

View loadingOverlayWhile(const View& view, bool isLoading, const std::string& title) {
    return loadingOverlayPopup(view, isLoading ? std::optional(title) : std::nullopt);
}

View moneyOverlayPopup(const View& view, const std::optional<std::string>& title) {
    // The service is asked only while there is a title, so an uncovered screen doesn't need it
    // resolved.
    return waitingOverlayPopup(view, title, title ? moneysWayOut() : Action());
}

View moneyOverlayWhile(const View& view, bool isMoving, const std::string& title) {
    return moneyOverlayPopup(view, isMoving ? std::optional(title) : std::nullopt);
}

Action moneysWayOut() {
    const auto& leave = container().resolve<MoneyService>()->wayOut();
    // An empty Action stands for no way out. LoadingCard tests for it to leave out CANCEL and to
    // allow the doubt.
    return leave ? Action(leave) : Action();
}

static const Preview loadingOverlay("Loading overlay", [] {
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(loadingOverlayPopup, "Saving your profile");
});
// An empty lambda is still an action, so CANCEL shows here, unlike in the other two previews.
static const Preview waitingOverlay("Loading overlay, for somebody outside", [] {
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(waitingOverlayPopup, "Opening PayPal...", [] {});
});
static const Preview longLoadingOverlay("Loading overlay, long", [] {
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(loadingOverlayPopup, "We are making sure that you may play for money where you are right now");
});

}  // namespace corvane
