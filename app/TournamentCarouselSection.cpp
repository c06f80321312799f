/*
 * Draws tournaments as pages with dots to choose between them, and a notice when the connection is
 * lost. The number of the page on show lives in the view model, and pager and dots share one
 * binding to it, so a turn made in one shows in the other. A page turns its tournament into
 * entries, fills three rows from them and adds the player's own line if there is an entry for
 * them. That line remembers the last place it saw, compares it with the new one and stands out for
 * some seconds after a climb.
 */
#include "app/TournamentCarouselSection.hpp"

#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/Values/Coding.hpp"
#include "Platform/Values/NumberText.hpp"
#include "app/BaseballGame.hpp"
#include "app/GameCard.hpp"
#include "app/GameFonts.hpp"
#include "app/Leaderboard.hpp"

namespace diamondel {

using namespace platform;

namespace {
const Color faint = Color::white.opacity(0.6);
}

// --- The carousel ---

View TournamentCarouselSection::body(Context&) const {
    const View outdated = text("No connection")
                              .font(marvinRound(12))
                              .foregroundColor(Color(0xFFCC00))
                              .padding(margin)
                              .apply(gameCard);
    const Binding<int> selected = viewModel->tournaments()->shown;
    Views pages;
    // The margin is taken off inside the fixed width: with a width of 200 and a margin of 10, the
    // leaderboard gets 180.
    for (const auto& tournament : tournaments)
        pages.push_back(TournamentLeaderboardView{.tournament = tournament, .margin = margin}
                            .padding(margin)
                            .frame({.width = width})
                            .id(tournament.id));
    // Captures by copy, because the tap handler runs long after body() has returned. The padding
    // comes before contentShape() and onTap(), so a circle of 6 takes taps on 6 + 6 + 6 = 18, and
    // with no spacing in the row these areas touch.
    auto dot = [=](int page) {
        return circle()
            .fill(Color::white.opacity(page == selected() ? 1 : 0.4))
            .frame(6, 6)
            .animation(Animation::easeInOut(0.2), selected())
            .padding(6)
            .contentShape()
            .onTap([=] { selected = page; });
    };
    const auto dots = hstack({.spacing = 0},
                             {
                                 forEach(int(tournaments.size()), dot),
                                 text("Tab").font(marvinRound(12)).foregroundColor(Color::white),
                             })
                          .padding(Edge::horizontal, margin)
                          .padding(Edge::vertical, 3)
                          .apply(gameCard);
    // With one tournament or none there is nothing to turn, so an empty view stands in for the
    // dots.
    return vstack({.spacing = 8}, {
                                      pagedTabs(selected, pages)
                                          .fixedSize(Axis::vertical)
                                          .animation(Animation::spring(0.4, 1), selected()),
                                      tournaments.size() < 2 ? View() : dots,
                                      isOutdated ? outdated : View(),
                                  });
}

// --- A leaderboard ---

namespace {

Color placeColor(std::optional<std::int64_t> place) {
    // No place counts as 0 and so gets white, like the fourth and all after it.
    switch (place.value_or(0)) {
        case 1:
            return Color(0xFFCC00);
        case 2:
            return Color(0.75, 0.75, 0.75);
        case 3:
            return Color(0.88, 0.58, 0.30);
        default:
            return Color::white;
    }
}

// Who has no place yet is shown without one.
std::string placeText(const LeaderboardEntry& entry) {
    return entry.place ? std::to_string(*entry.place) + "." : "-";
}

// Name and score come in as views, so that the caller can tint them first. The name takes all the
// width left over, which pushes the score to the far edge.
View row(const std::string& place, const Color& color, const View& name, const View& score) {
    constexpr double widestPlace = 14;  // of the first three, so that the names stand below each other
    return hstack(
        {.spacing = 2},
        {
            text(place)
                .font(marvinRound(12))
                .foregroundColor(color)
                .frame({.minWidth = widestPlace, .alignment = Alignment::leading}),
            name.font(chubbyGothic(12)).frame({.maxWidth = infinity, .alignment = Alignment::leading}),
            score.font(marvinRound(12)),
        });
}

// Empty if the tournament's key matches no Stat; the score then stands without a unit.
std::string label(const corvane::TournamentsMatchup& tournament) {
    auto stat = fromRawValue<Stat>(statKey(tournament));
    return stat ? std::string(abbreviation(*stat)) : "";
}

// Where the player stands. Who climbs is told so for a while.
struct OwnPlace : Component<OwnPlace> {
    LeaderboardEntry me;
    std::string label;
    double margin;

    View body(Context& context) const;
};

View OwnPlace::body(Context& context) const {
    // Starts with the place at first showing, so opening the page is not taken for a climb.
    const auto lastPlace = context.state(me.place);
    const auto hasClimbed = context.state(false);
    // A smaller number is better: from 3 to 1 is a climb, from 1 to 3 is not. A first place after
    // none counts too, and losing the place ends the highlight. The comparison must come before
    // lastPlace is overwritten, or it would compare the place with itself.
    const auto moved = [=](std::optional<std::int64_t> place) {
        hasClimbed = place && (!lastPlace() || *place < *lastPlace());
        lastPlace = place;
    };
    // Keyed on hasClimbed, which it also resets itself; the check at the start lets the run for
    // false end at once. If the sleep does not return true, the flag stays as it is.
    const auto settleDown = [=]() -> Async<> {
        constexpr double pride = 6;
        if (hasClimbed() && co_await sleepFor(pride)) hasClimbed = false;
    };

    const std::string ordinal = me.place ? ordinalText(*me.place) : "-";
    const std::string score = std::to_string(me.score) + " " + label;
    const auto wide = hstack({.spacing = 4},
                             {
                                 text(hasClimbed() ? "Up to" : "You:").font(marvinRound(12)),
                                 text(ordinal + (hasClimbed() ? "!" : ""))
                                     .font(marvinRound(12))
                                     .foregroundColor(hasClimbed() ? Color(0x0D4033) : placeColor(me.place))
                                     .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                                 text(score).font(marvinRound(12)),
                             })
                          .frame({.maxWidth = infinity})
                          .padding(margin);
    // Stands in where the wide row does not fit. It has no words of its own for a climb, so there
    // only colors and scale tell of it.
    const auto compact = text("You: " + ordinal + " - " + score)
                             .font(arcena(12))
                             .minimumScale(0.5)
                             .frame({.maxWidth = infinity})
                             .padding(2);
    // The order matters: wide is tried before compact. The yellow ground is there at opacity 0
    // even without a climb, so that the animation can fade it instead of inserting it.
    return firstThatFits({wide, compact}, Axis::horizontal)
        .frame({.maxWidth = infinity})
        .foregroundColor(hasClimbed() ? Color(0x0D4033) : Color::white.opacity(0.9))
        .background(roundedRectangle(6).fill(Color(0xFFD45C)).padding(2).opacity(hasClimbed() ? 1 : 0))
        .apply(gameCard)
        .scale(hasClimbed() ? 1.06 : 1)
        .animation(Animation::spring(0.5, 0.5), hasClimbed())
        .onChange(me.place, moved)
        .task(hasClimbed(), settleDown);
}

}  // namespace

View TournamentLeaderboardView::body(Context&) const {
    const auto entries = leaderboardEntries(tournament);
    // Takes an index from 0, while places count from 1: with two entries, index 2 gives "3." and
    // "Waiting...". A filled row shows the place stored in its entry, not the index. The bounds
    // check must come before the access to entries.
    auto place = [&](int index) {
        if (index >= std::ssize(entries))
            return row(std::to_string(index + 1) + ".", placeColor(index + 1),
                       text("Waiting...").foregroundColor(faint), text("-").foregroundColor(faint));
        const LeaderboardEntry& entry = entries[std::size_t(index)];
        return row(placeText(entry), placeColor(entry.place), text(entry.username),
                   text(std::to_string(entry.score)));
    };
    auto card = vstack({.alignment = HorizontalAlignment::leading, .spacing = 6},
                       {
                           text(tournament.title).font(marvinRound(14)).minimumScale(0.7),
                           vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
                                  {place(0), place(1), place(2)}),
                       })
                    .padding(margin)
                    .apply(gameCard);

    // Without an entry for the player the card stands alone. Otherwise their line is added below,
    // even if they are among the first three already.
    const auto me = currentUserEntry(tournament);
    if (!me) return card.foregroundColor(Color::white);
    return vstack({.spacing = 6}, {card, OwnPlace{.me = *me, .label = label(tournament), .margin = margin}})
        .foregroundColor(Color::white);
}

namespace {

// Half a second after it is opened somebody hits a home run.
struct Climb : Component<Climb> {
    View body(Context& context) const {
        const auto isAhead = context.state(false);
        // Goes from 3 to 1 once isAhead is set. OwnPlace has to be showing with 3 before that,
        // since it only celebrates a change.
        const LeaderboardEntry me({.id = "1", .username = "hank", .place = isAhead() ? 1 : 3, .score = "15"});
        return OwnPlace{.me = me, .label = "HR", .margin = 10}
            .task([=]() -> Async<> {
                if (co_await sleepFor(0.5)) isAhead = true;
            })
            .padding(10);
    }
};

}  // namespace

static const Preview climb("Game, a better place", Size{200, 60}, [] {
    return Climb().foregroundColor(Color::white).lineLimit(1).background(Color(0x06200F));
});

static View leaderboards(bool isOutdated) {
    using Participant = corvane::TournamentsMatchup::Participant;
    // Two players for three rows, and none in the second tournament, bring up the waiting rows;
    // two tournaments bring up the dots.
    const std::vector<Participant> players{
        {.id = "1", .username = "hank", .place = 1, .score = "14"},
        {.id = "2", .username = "a_name_that_is_long", .place = 2, .score = "9"}};
    return TournamentCarouselSection{
        .tournaments = {{.id = "a", .title = "Home run derby", .participants = players},
                        {.id = "b", .title = "Strikeout kings"}},
        .width = 200,
        .margin = 10,
        .isOutdated = isOutdated,
    }
        .lineLimit(1)
        .background(Color(0x06200F));
}
static const Preview current("Game, leaderboards", Size{200, 230}, [] { return leaderboards(false); });
static const Preview outdated("Game, leaderboards without connection", Size{200, 230},
                              [] { return leaderboards(true); });

}  // namespace diamondel
