/*
 * Changes a spread by steps or by typing. The selector and its sheet write to the same binding and
 * are given the same range, so neither has a value of its own to hand back. The sheet is attached
 * only when a player and a metric are known, as it shows both.
 */
#include "CorvaneSDK/Contests/Sports/Create/SpreadSelector.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

static void track(const std::string& event) {
    container().resolve<AnalyticsService>()->trackEvent(event);
}

View SpreadSelector::body(Context& context) const {
    const auto showSpreadSheet = context.state(false);
    // Clamping keeps the buttons usable at the ends: with a range of -10 to 10, a step of 1 from
    // 9.5 stops at 10.
    const auto change = [this](const Decimal& by) { amount = range.clamp(amount() + by); };
    // A tap moves the spread by 0.5, holding by twice that, 1, at a time. The long press changes
    // nothing itself: it runs beside the hold so that holding is tracked once and not with each
    // change.
    const auto step = [=](const std::string& sign, const std::string& name, const std::string& event,
                          const Decimal& by) {
        const auto tap = [=] {
            track(event);
            change(by);
        };
        return button(text(sign).font(CorvaneFont::h1).frame(62, 44).contentShape(), tap)
            .whileHeld([=] { change(by * 2); })
            .onLongPress({.duration = 0.3, .precedence = Precedence::simultaneous}, [=] { track(event); })
            .accessibilityLabel(name);
    };
    // The buttons are pushed to both ends of the capsule, because the pill lies over its middle.
    View steps = hstack({
                            step("-", "Less", "CACDecreaseSpreadPressed", -0.5_decimal),
                            spacer(),
                            step("+", "More", "CACIncreaseSpreadPressed", 0.5_decimal),
                        })
                     .background(capsule().fill(CorvaneColor::corvaneSecondary.opacity(0.6)));
    const auto type = [=] {
        track("CACCustomSpreadPressed");
        showSpreadSheet = true;
    };
    // Zero has no text of its own and is shown as EVEN. Only the figure opens the typing, not the
    // word before it.
    View pill =
        hstack({.spacing = 0},
               {
                   text("Spread: "),
                   text(nonZeroText(amount()).value_or("EVEN")).underline().contentShape().onTap(type),
               })
            .frame(180, 50)
            .background(capsule().fill(CorvaneColor::corvaneSecondary));
    const View selector = zstack({steps, pill})
                              .frame({.maxWidth = infinity})
                              .font(CorvaneFont::h7)
                              .foregroundColor(CorvaneColor::onCorvaneSecondary);
    // Past this line both are known, which is what lets the sheet's content read them unchecked.
    if (!ownerPlayer || !metric) return selector;
    return selector.apply(CorvaneFullScreenCover{
        .isPresented = showSpreadSheet, .backgroundStyle = CorvaneColor::background, .content = [=, this] {
            return CACSetSpreadSheet{.range = range,
                                     .player = *ownerPlayer,
                                     .metric = *metric,
                                     .spread = amount,
                                     .isPresented = showSpreadSheet};
        }});
}

View CACSetSpreadSheet::body(Context&) const {
    // Both DONE and the close button run this. Closing doesn't undo anything, since the field
    // works on the selector's own spread and no earlier value is kept.
    const auto done = [this] {
        keyboard().dismiss();
        isPresented = false;
    };
    // Made from the same range that limits the field, so the text and what can be typed agree.
    const std::string bounds = localized("From ") + spreadText(range.lower) + localized(" to ") +
                               spreadText(range.upper) + " " + metric.pluralDisplayName;
    View content =
        vstack({.spacing = 20},
               {
                   text(player.firstName + " " + player.lastName).font(CorvaneFont::h2),
                   text(capitalized(projectionOrSeasonAvg(player, metric, {.interval = 1})))
                       .font(CorvaneFont::h7),
                   DecimalTextField{.amount = spread,
                                    .range = range,
                                    .format = DecimalTextFieldFormat::spread,
                                    .style = DecimalTextFieldStyle::bigly}
                       .accessibilityIdentifier("spread")
                       .padding(Edge::vertical, 20),
                   text(bounds).font(CorvaneFont::h8).foregroundColor(CorvaneColor::onBackgroundVariant),
                   spacer(),
                   button("DONE", done).buttonStyle(CorvaneButtonStyle::primaryBold),
               })
            .textAlignment(TextAlignment::center)
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::vertical, 30);
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = done}, .title = NavText{.text = "SET SPREAD"}, .content = content}
        .foregroundColor(CorvaneColor::onBackground);
}

// --- Previews ---

static const Preview selector("Spread", [] {
    // The bindings are constant, so pressing the buttons here leaves the spread as it is. The two
    // values show the pill once with EVEN and once with a figure.
    const auto shown = [](const Decimal& spread) {
        return SpreadSelector{.amount = Binding<Decimal>::constant(spread), .range = {-10, 10}};
    };
    return previewScreen({shown(0), shown(-1.5_decimal)});
});
// The sheet stands alone here, without the cover that presents it, and so gets its background from
// onScreenGround.
static const Preview sheet("Spread, typed", [] {
    return CACSetSpreadSheet{.range = {-10, 10},
                             .player = Player::placeholders().front(),
                             .metric = Metric::points,
                             .spread = Binding<Decimal>::constant(1.5_decimal),
                             .isPresented = Binding<bool>::constant(true)}
        .apply(onScreenGround);
});

}  // namespace corvane
