/*
 * Shows the end of a round as a card at the bottom of the screen and reveals it piece by piece.
 * Its only state is step, which a task started with the view moves through the values of Step. The
 * body hands the current value to result and advice, and these compare it with their own steps to
 * choose opacity, scale and offset. Details missing from the attempt are left out or replaced by a
 * default.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentResultOverlay.hpp"

#include "CorvaneSDK/Core/Components/Presentation/SheetHeader.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentMedal.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentRankVariationPill.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Details = TournamentAttempt::Details;

// What is seen so far.
enum Step { nothing, rank, movedUp, recommendation, reason };

// An unknown variation gives no pill at all, unlike 0, which says that nothing has changed. The
// value counts places won: 3 gives up, 0 same and -2 down.
View rankChange(const Details& details) {
    using enum TournamentRankVariationPill::RankVariation;
    if (!details.rankVariation) return {};
    const int64_t placesWon = *details.rankVariation;
    return TournamentRankVariationPill{.rankVariation = placesWon > 0 ? up : placesWon < 0 ? down : same};
}

// The medal is there from the first moment; only the rank and the pill wait for isSeen. They are
// hidden by opacity, so their room is kept and nothing jumps when they appear. The whole block
// starts 75 lower, or 20 on a small device, stays there through rank and rises to 0 at movedUp.
View result(const Details& details, int step) {
    const bool isSeen = step >= rank;
    const std::string place =
        details.position ? localized("RANK %lld", {std::to_string(*details.position)}) : "";
    const View medal = TournamentMedal{.iconType = details.iconType, .heightBefore = 1.2};
    return vstack({.spacing = 0},
                  {
                      isSmallDevice() ? medal.scale(0.6).frame({.height = 120}) : medal,
                      vstack({.spacing = 8},
                             {
                                 place.empty()
                                     ? View()
                                     : text(place).font(CorvaneFont::largeTitle).scale(isSeen ? 1 : 1.2),
                                 rankChange(details),
                             })
                          .opacity(isSeen ? 1 : 0),
                  })
        .padding(Edge::vertical, isSmallDevice() ? 0 : 32)
        .offset(0, step >= movedUp   ? 0
                   : isSmallDevice() ? 20
                                     : 75);
}

// Title and text wait for different steps, so the title stands alone between recommendation and
// reason. A long title shrinks to no less than half its size to stay on one line.
View advice(const Details& details, int step) {
    return vstack({.spacing = 8},
                  {
                      text(details.playAgainRecommendedTitle.value_or(""))
                          .font(CorvaneFont::quote(CorvaneFont::Size::XL))
                          .lineLimit(1)
                          .minimumScale(0.5)
                          .opacity(step >= recommendation ? 1 : 0),
                      text(details.playAgainRecommendedText.value_or(""))
                          .font(CorvaneFont::quote(CorvaneFont::Size::S))
                          .opacity(step >= reason ? 1 : 0),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, 32)
        .padding(Edge::vertical, isSmallDevice() ? 12 : 32);
}

}  // namespace

View TournamentResultOverlay::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    // An int works here because Step is unscoped and its values compare by size. The lambdas below
    // copy step, and what they assign has to reach the state that step() reads.
    auto step = context.state(int(nothing));
    const Details details = attempt.details.value_or(Details());
    // An unknown number of attempts counts as none: no line about replays, and the button says
    // "Ok".
    const int64_t replays = details.attemptsRemaining.value_or(0);
    const std::string replaysText = localized("%lld Replays remaining", {std::to_string(replays)});
    auto track = [](const std::string& event) { container().resolve<AnalyticsService>()->trackEvent(event); };

    auto close = [=] {
        track("RoundCompleteSheetDismissed");
        dismiss();
    };
    auto goOn = [=] {
        dismiss();
        track("PlayAgainTapped");
    };
    // The pauses add up, so rank comes at 1, movedUp at 2.25, recommendation at 2.9 and reason at
    // 3.1. The order has to be that of Step, since each value also counts as all earlier ones. If
    // sleepFor gives false, the course ends and step stays where it is. The captures live in the
    // lambda, not in the coroutine's frame, so the lambda has to outlive the run.
    auto reveal = [=]() -> Async<> {
        constexpr std::pair<double, Step> course[] = {
            {1, rank}, {1.25, movedUp}, {0.65, recommendation}, {0.2, reason}};
        for (const auto& [pause, next] : course) {
            if (!co_await sleepFor(pause)) co_return;
            withAnimation(Animation::easeIn(0.25), [=] { step = next; });
        }
    };

    View news = vstack(
        {.spacing = 0},
        {
            SheetHeader{.title = details.modalTitle.empty() ? "RESULTS" : details.modalTitle, .close = close},
            result(details, step()),
            advice(details, step()),
        });
    // The button sits outside the scroll view and stays in reach while the news scrolls. Black
    // lies behind the gradient, because its far end is only 0.8 opaque and would let the page
    // shine through.
    View card = vstack({.spacing = 0},
                       {
                           scrollView({.indicators = false, .hugs = true}, news),
                           CorvaneDivider{.color = Color::white.opacity(0.4)}.padding(Edge::bottom, 12),
                           replays > 0 ? text(replaysText).font(CorvaneFont::body) : View(),
                           button(replays > 0 ? "Play Again" : "Ok", goOn)
                               .buttonStyle(CorvaneButtonStyle::surfaceBold)
                               .padding(Edge::horizontal, 32)
                               .padding(Edge::top, 12)
                               .padding(Edge::bottom, 40),
                       })
                    .frame({.maxWidth = infinity})
                    .foregroundColor(CorvaneColor::onCorvanePrimary)
                    .background(linearGradient(
                        {CorvaneColor::corvanePrimary, CorvaneColor::corvanePrimary.opacity(0.8)},
                        UnitPoint::bottomLeading, UnitPoint::topTrailing))
                    .background(View(Color::black))
                    .clipShape(roundedRectangle(24, Corner::top));
    // The spacer pushes the card down to the bottom edge, which is why only its top corners are
    // round.
    return vstack({.spacing = 0}, {spacer(0), card})
        .ignoresSafeArea(Edge::bottom)
        .onAppear([=, this] {
            track("RoundCompletedSheetViewed");
            onAppearAction();
        })
        .task(reveal);
}

static View preview(const std::optional<Details>& details) {
    TournamentAttempt attempt;
    attempt.details = details;
    return TournamentResultOverlay{.attempt = attempt, .onAppearAction = [] {}}.background(
        View(CorvaneColor::background).ignoresSafeArea());
}
static const Preview won("Round result, first", [] {
    return preview(Details{.attemptsRemaining = 2,
                           .playAgainRecommendedText = "Nobody has more. Somebody is working on it.",
                           .playAgainRecommendedTitle = "You are in the lead!",
                           .position = 1,
                           .rankVariation = 3,
                           .iconType = TournamentsMatchup::TournamentPositionIconType::firstPlace,
                           .modalTitle = "ROUND COMPLETE"});
});
// An empty optional makes the body fall back to default details.
static const Preview lost("Round result, nothing known", [] { return preview({}); });

}  // namespace corvane
