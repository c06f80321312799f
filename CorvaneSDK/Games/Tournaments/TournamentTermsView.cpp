/*
 * Lists what joining a tournament costs and demands, above a button to confirm or to add funds.
 * The body gathers its rows in order, buy-in first, then a notice if the tournament hasn't
 * started, then its terms, and puts dividers between them at the end. Whether the tournament has
 * started and whether the money suffices is decided by the caller; the view only words it.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentTermsView.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Presentation/SheetHeader.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

static View divider() {
    return CorvaneDivider{.color = CorvaneColor::onSurfaceVariant.opacity(0.4)};
}

static View paragraph(const Text& title, const View& words) {
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 8},
                  {
                      title.font(CorvaneFont::H5),
                      words.font(CorvaneFont::body).foregroundColor(CorvaneColor::onBackgroundVariant),
                  })
        .frame({.maxWidth = infinity, .alignment = Alignment::leading});
}

View TournamentTermsView::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    const bool isFree = tournament.buyInAmount.isZero();

    View buyIn = hstack({
        text("Buy in").font(CorvaneFont::H5),
        spacer(),
        text(isFree ? localized("Free") : formattedMoney(tournament.buyInAmount))
            .font(CorvaneFont::H5(Weight::bold)),
    });

    Views rows{buyIn};
    if (tournamentNotStarted) {
        // The three texts are joined into one, so they flow as a single paragraph while only the
        // first sentence has the warning colour.
        rows.push_back(paragraph(
            text("Tournament Start"),
            text("This tournament has not started yet. ").foregroundColor(CorvaneColor::warning) +
                text(isFree ? "Joining early" : "Buying in early") +
                text(" secures your spot. Scores will only be recorded once the tournament begins.")));
    }
    // A tournament without terms adds no rows. Title and description fall back separately, so a
    // term may bring its own title and still get the standard description.
    for (const auto& term : tournament.terms.value_or(std::vector<TournamentsMatchup::Terms>()))
        rows.push_back(paragraph(
            term.title ? text(*term.title) : text("Automated Scores Tracking"),
            term.description
                ? text(*term.description)
                : text("Your score will be tracked automatically and updated on the leaderboard.")));
    // Goes from the back, so that an insertion moves only rows already dealt with. Three rows a,
    // b, c get a divider before c at 2, then before b at 1, which makes five entries. The buy-in
    // is always there, so size() - 1 can't wrap below zero, and stopping before 0 leaves no
    // divider at the top.
    for (std::size_t i = rows.size() - 1; i > 0; --i)
        rows.insert(rows.begin() + std::ptrdiff_t(i), divider());

    // The same confirmAction serves both "Confirm" and "Add Funds", so the caller has to tell by
    // hasEnoughFunds which one was meant. The view doesn't dismiss itself on that button; only the
    // header does.
    return vstack({.spacing = 16},
                  {
                      SheetHeader{.title = "TERMS", .close = dismiss},
                      scrollView({.hugs = true}, vstack({.spacing = 16}, rows).padding(Edge::horizontal, 16)),
                      divider(),
                      hasEnoughFunds ? View()
                                     : text("You have insufficient funds")
                                           .font(CorvaneFont::body(Weight::medium))
                                           .foregroundColor(CorvaneColor::error),
                      button(hasEnoughFunds ? "Confirm" : "Add Funds", confirmAction)
                          .buttonStyle(CorvaneButtonStyle::primary)
                          .padding(Edge::horizontal, 32)
                          .apply(agreesTo, hasEnoughFunds),
                  })
        .padding(Edge::bottom, 16)
        .foregroundColor(CorvaneColor::onBackground);
}

static View preview(const Decimal& buyIn, bool notStarted, bool hasEnoughFunds, int terms) {
    TournamentsMatchup tournament{.id = "1", .title = "Derby", .buyInAmount = buyIn};
    // Makes the given number of empty terms, which show the fallback words. With more than one,
    // the first is filled in, so both kinds appear together.
    tournament.terms.emplace(std::size_t(terms));
    if (terms > 1)
        tournament.terms->front() = {.title = "Fair play",
                                     .description =
                                         "One player, one pair of hands. Whoever lets others or "
                                         "machines play for them leaves without a refund."};
    return previewScreen({TournamentTermsView{.tournament = tournament,
                                              .tournamentNotStarted = notStarted,
                                              .hasEnoughFunds = hasEnoughFunds,
                                              .confirmAction = [] {}}});
}
static const Preview paid("Tournament terms", [] { return preview(5, false, true, 2); });
static const Preview early("Tournament terms, before the start", [] { return preview(0, true, true, 1); });
// Buy-in, notice and eight terms make ten rows, or nineteen entries with their dividers, enough to
// try the scrolling.
static const Preview poor("Tournament terms, no money", [] { return preview(2500, true, false, 8); });

}  // namespace corvane
