/*
 * Shows popups as cards on a full-screen cover. OverlayPopupView draws the card from a Look and
 * closes it after an answer by lowering isPresented. OverlayPopup puts a given card on a cover.
 * FailurePopup goes through it with a card made from an optional message, while AlertOverlayPopup
 * makes its card inside the cover's content, from an optional alert. For these two the optional is
 * the only state: the card is there while it holds a value.
 */
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"

#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Async/MainQueue.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {
namespace {

// All that differs between the styles. The card's body reads its values from here and needs no
// case for a style itself, so a new style only needs a new Look.
struct Look {
    CorvaneFont title, text;
    CorvaneColor ground, ink;
    double padding, radius;
    ButtonStyle primary, secondary;
};

Look lookOf(OverlayPopupStyle style) {
    using Button = CorvaneButtonStyle;
    // Only legacy is tested for. Every other style, including one added later, gets the look
    // below.
    if (style == OverlayPopupStyle::legacy)
        return {.title = CorvaneFont::H6(Weight::bold),
                .text = CorvaneFont::bodySmall(Weight::medium),
                .ground = CorvaneColor::background,
                .ink = CorvaneColor::onBackground,
                .padding = 30,
                .radius = 8,
                .primary = Button::primary,
                .secondary = Button::secondary};
    return {.title = CorvaneFont::sectionHeader,
            .text = CorvaneFont::bodySmall(Weight::regular),
            .ground = CorvaneColor::backgroundInverse,
            .ink = CorvaneColor::onBackgroundInverse,
            .padding = 23,
            .radius = 24,
            .primary = Button::primaryBoldInverse,
            .secondary = Button::secondaryBoldInverse};
}

}  // namespace

View OverlayPopupView::body(Context&) const {
    Look look = lookOf(style);
    // For the lesser answers: the third always has it, and the second takes it as soon as there is
    // a third title. With two answers, the second has the look's secondary style instead.
    ButtonStyle plain = CorvaneButtonStyle::tertiary(look.ink);
    auto answer = [this](const std::string& title, const Action& action, const ButtonStyle& style) {
        // An answer needs both a title and an action, else it takes no room. A button that should
        // only close the popup therefore has to be given an empty lambda, not an empty Action.
        if (title.empty() || !action) return View();
        return button(title,
                      [=, this] {
                          // The action runs before the popup closes. Whatever it writes to the
                          // state behind isPresented is followed by this false, which is why
                          // AlertOverlayPopup puts its actions off.
                          action();
                          isPresented = false;
                      })
            .buttonStyle(style)
            .padding(Edge::bottom);
    };
    // Goes by the titles alone. Only a first answer without any other beside it gets wayOn below;
    // with a choice, none of the answers does.
    const bool hasChoice = !secondaryActionTitle.empty() || !tertiaryActionTitle.empty();
    const View first = answer(primaryActionTitle, primaryAction, look.primary);
    View heading = title.empty()
                       ? View()
                       : text(localized(title)).font(look.title).padding(Edge::top, 24).padding(Edge::bottom);
    // The 24 above the text belong to whichever comes first. With a title, the heading has them
    // and the message adds 0; without one, the message has them itself.
    View news = message.empty() ? View()
                                : text(localized(message))
                                      .font(look.text)
                                      .padding(Edge::top, title.empty() ? 24 : 0)
                                      .padding(Edge::bottom);
    View more = content ? content.font(look.text).padding(Edge::bottom) : View();
    // The answers stay in sight, however much there is to say.
    View told = scrollView({.hugs = true}, vstack({.spacing = 0}, {heading, news, more})
                                               .frame({.maxWidth = infinity})
                                               .padding(Edge::horizontal, look.padding));
    // The card's side padding is taken back around the scroll view and given again inside it. In
    // legacy that is 30 - 30 + 30 = 30: the words keep their margin, while the scroll view reaches
    // the card's edges. The buttons stand outside it and so don't scroll. onDismissed hangs on the
    // card's disappearing and not on an answer, so it also runs when a tap beside the card closes
    // it.
    return vstack({.spacing = 0},
                  {
                      told.padding(Edge::horizontal, -look.padding),
                      hasChoice ? first : first.apply(wayOn),
                      answer(secondaryActionTitle, secondaryAction,
                             tertiaryActionTitle.empty() ? look.secondary : plain),
                      answer(tertiaryActionTitle, tertiaryAction, plain),
                  })
        .padding(Edge::horizontal, look.padding)
        .padding(Edge::bottom, 8)
        .background(roundedRectangle(look.radius).fill(look.ground))
        .textAlignment(TextAlignment::center)
        .foregroundColor(look.ink)
        .overlay(roundedRectangle(look.radius).stroke(CorvaneColor::onBackground.opacity(0.15), 1))
        .padding(Edge::horizontal)
        .shadow({.color = Color::black.opacity(0.5), .radius = 8, .offset = {0, 5}})
        .overlay(confettiStyle ? ConfettiCannon{.style = *confettiStyle} : View())
        .onDisappear(onDismissed);
}

View OverlayPopup::operator()(const View& screen) const {
    // The content closure holds its own copy of the popup. Tapping to dismiss is passed on only
    // here; AlertOverlayPopup leaves it at the cover's default.
    return screen.apply(CorvaneFullScreenCover{.isPresented = popup.isPresented,
                                               .allowTapToDismiss = allowTapToDismiss,
                                               .content = [popup = popup] { return popup; },
                                               .site = site});
}

View FailurePopup::operator()(const View& screen) const {
    // The empty text is used only while there is no problem, and then isPresent keeps the popup
    // away. The primary action is an empty lambda, because OverlayPopupView leaves out a button
    // without an action; closing is all that this one does.
    return screen.apply(OverlayPopup{.popup = {.style = style,
                                               .title = title,
                                               .message = problem().value_or(""),
                                               .primaryActionTitle = answer,
                                               .primaryAction = [] {},
                                               .isPresented = isPresent(problem)},
                                     .site = site});
}

View AlertOverlayPopup::operator()(const View& screen) const {
    // Holds the binding and not the alert, so each call reads what is current. When one alert
    // replaces another, the cover shows the new one.
    auto popup = [alert = alert]() -> View {
        std::optional<AlertOverlay> shown = alert();
        // The content can still be asked for when the alert has just been taken away, and then
        // there is nothing to draw.
        if (!shown) return View();
        // It acts once the alert is gone, so that what it raises isn't taken for the answered one.
        auto later = [](const Action& action) -> Action {
            // On a tap, OverlayPopupView runs this wrapper first, which only queues the action,
            // and then lowers the flag. When the queue comes to the action, the old alert is gone,
            // and a new one that it raises stays. The wrapper is never empty, so here the title
            // alone decides whether a button shows.
            return [action] { mainQueue().post([action] { action(); }); };
        };
        return OverlayPopupView{.style = OverlayPopupStyle::legacy,
                                .title = shown->message,
                                .message = shown->subtitle.value_or(""),
                                .primaryActionTitle = shown->actionTitle,
                                .primaryAction = later(shown->action),
                                .secondaryActionTitle = shown->secondaryActionTitle.value_or(""),
                                .secondaryAction = later(shown->secondaryAction),
                                .isPresented = isPresent(alert)}
            .id(shown->message);  // a finger that rests on one alert doesn't answer the next
    };
    return screen.apply(
        CorvaneFullScreenCover{.isPresented = isPresent(alert), .content = popup, .site = site});
}

static const char* const longText =
    "The tournament ended before all players had finished. Their entry fees went back to their accounts, and "
    "the prizes are shared among those who played all nine innings.";

// The first card has two answers, so the second one keeps the look's secondary style. The other
// has three, which makes the second and third plain.
static const Preview newPopup("Popup", [] {
    return previewScreen({OverlayPopupView{
                              .title = "MATCHUP ACCEPTED",
                              .message = "Good luck!",
                              .primaryActionTitle = "LET'S PLAY",
                              .primaryAction = [] {},
                              .secondaryActionTitle = "NOT NOW",
                              .secondaryAction = [] {},
                              .isPresented = Binding<bool>::constant(true),
                          },
                          OverlayPopupView{
                              .title = "YOU HAVE BEEN INVITED TO A TOURNAMENT OF FRIENDS",
                              .message = longText,
                              .primaryActionTitle = "JOIN",
                              .primaryAction = [] {},
                              .secondaryActionTitle = "See the rules",
                              .secondaryAction = [] {},
                              .tertiaryActionTitle = "Decline",
                              .tertiaryAction = [] {},
                              .isPresented = Binding<bool>::constant(true),
                          }});
});
static const Preview longPopup("Popup, small phone", Size(320, 568), [] {
    // The text is there twice, on a small screen, to show the words scrolling above answers that
    // stay in sight. longText is a plain character pointer, so one side has to become a
    // std::string before + can join them.
    return previewScreen({}).apply(OverlayPopup{{
        .title = "YOU HAVE BEEN INVITED TO A TOURNAMENT OF FRIENDS",
        .message = std::string(longText) + " " + longText,
        .primaryActionTitle = "JOIN",
        .primaryAction = [] {},
        .secondaryActionTitle = "NOT NOW",
        .secondaryAction = [] {},
        .isPresented = Binding<bool>::constant(true),
    }});
});
// The constant binding keeps the alert in place, so an answer doesn't close it here.
static const Preview alertPopup("Popup, alert", [] {
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(AlertOverlayPopup{Binding<std::optional<AlertOverlay>>::constant(AlertOverlay{
            .message = "Insufficient funds",
            .subtitle = longText,
            .actionTitle = "ADD FUNDS",
            .secondaryActionTitle = "CANCEL",
        })});
});

}  // namespace corvane
