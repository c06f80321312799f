/*
 * Draws a player as a tile of fixed size and marks it as chosen or not. Both cards hand their
 * lines of text to cardFrame(), which adds the picture, a badge for the game and a veil over
 * players who are unavailable. PlayerCardStyle wraps the finished card from outside: it either
 * darkens it or passes it to PlayerCardWithStats, which draws the border of the chosen one and
 * opens the statistics. stateAmongOthers() supplies the state for that.
 */
#include "CorvaneSDK/Core/Components/Sports/PlayerCard.hpp"

#include "CorvaneSDK/Core/Components/Controls/LongPress.hpp"
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Sports/PlayerStatsQuickView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"

namespace corvane {

namespace {

// Shared by the card, its veils and the button below it, so that they keep lining up when a size
// changes.
constexpr double width = 100, height = 140, radius = 10;

// Has the card's own size and corners, so it covers the tile exactly wherever it is laid over one.
View veil(double opacity) {
    return roundedRectangle(radius).fill(Color::black.opacity(opacity)).frame(width, height);
}

// --- What stands over a player's picture ---

View statsPending() {
    // The order matters: the small label gets its own ground first, then the frame widens it to
    // the whole tile, and only then does the veil go behind it.
    return text("Stats Pending")
        .lineLimit(1)
        .minimumScale(0.6)
        .foregroundColor(CorvaneColor::onCorvaneSecondary)
        .padding(Edge::horizontal, 9)
        .padding(Edge::vertical, 3)
        .background(roundedRectangle(5).fill(CorvaneColor::corvaneSecondary))
        .frame(width, height)
        .background(veil(0.5));
}

View liveStatus(const Schedule& game) {
    return hstack({.spacing = 4},
                  {
                      image("live").resizable().scaledToFit().frame(15, 12),
                      text(game.statusOrStartText()).minimumScale(0.6),
                  })
        .padding(Edge::horizontal, 6)
        .padding(Edge::vertical, 2)
        .foregroundColor(CorvaneColor::liveGameGreen)
        .background(capsule().fill(CorvaneColor::surface))
        .padding(4);
}

// The first condition that holds wins. A player who is out shows OUT even during a live game, and
// a live game whose projections are pending shows the pending label, not its status. The start
// time is what remains.
View badge(const Player& player, const Color& timeColor) {
    // The frame takes the full width to bring OUT to the right edge; the other badges follow the
    // stack's alignment at the top left.
    if (!player.isAvailable)
        return text("OUT")
            .foregroundColor(CorvaneColor::onCorvaneSecondary)
            .padding(5)
            .frame({.maxWidth = infinity, .alignment = Alignment::trailing});
    const auto& game = player.schedule;
    if (!game) return {};
    // A missing flag counts as not pending.
    if (game->projectionsPending.value_or(false)) return statsPending();
    if (game->status == Schedule::Status::inProgress) return liveStatus(*game);
    return text(game->startTimeText()).foregroundColor(timeColor).padding(5);
}

View cardFrame(const Player& player, double spacing, const Color& timeColor, const View& texts) {
    // The picture has no height of its own and takes what the texts leave of the tile's 140, so
    // longer texts make it smaller.
    View picture = PlayerHeadshotImage{.headshotUrl = player.headshotUrl}
                       .frame({.maxWidth = infinity, .maxHeight = infinity})
                       .padding(Edge::top, 12)
                       .background(CorvaneColor::corvaneSecondary)
                       .clipShape(roundedRectangle(radius));
    // Later entries lie on top: the badge stands over the picture, and the veil covers both, so
    // OUT is darkened along with the card.
    return zstack(Alignment::topLeading,
                  {
                      vstack({.spacing = spacing}, {picture, texts.padding(Edge::top, 10)}),
                      badge(player, timeColor),
                      player.isAvailable ? View() : veil(0.4),
                  })
        .lineLimit(1)
        .font(CorvaneFont::h8)
        .frame(width, height)
        .foregroundColor(CorvaneColor::onSurface)
        .background(CorvaneColor::surface)
        .clipShape(roundedRectangle(radius));
}

View line(const std::string& words) {
    return text(words).minimumScale(0.6).padding(Edge::horizontal, 5);
}

View nameOf(const Player& player) {
    // The identifier carries the short name as shown, so two players with the same short name on
    // one screen also share an identifier.
    const std::string name = shortName(player);
    return line(name).accessibilityIdentifier("player-name-" + name);
}

// --- The card among others ---

struct PlayerCardWithStats : Component<PlayerCardWithStats> {
    PlayerCardStyle style;
    View card;

    View body(Context& context) const {
        const auto showsStats = context.state(false);
        // Makes an action for each way in: the button and the long press report different events
        // but set the same state, and so open the same cover.
        const auto show = [=](const std::string& event) {
            return [=] {
                container().resolve<AnalyticsService>()->trackEvent(event);
                showsStats = true;
            };
        };
        const View more = button("View Player Stats", show("SYW_PlayerStats"))
                              .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onCorvanePrimary))
                              .font(CorvaneFont::h8)
                              .lineLimit(1)
                              .minimumScale(0.6)
                              .frame({.width = width})
                              .padding(Edge::top, 8)
                              .padding(Edge::bottom, 10);
        // The padding of 2 lets the primary colour show as a border, so the chosen card grows from
        // 100 by 140 to 104 by 144, and taller still when the button is added below. Other cards
        // keep their size.
        const View framed = style.state == PlayerCardState::selected
                                ? vstack({.spacing = 0}, {card, style.showStats ? more : View()})
                                      .padding(2)
                                      .background(CorvaneColor::corvanePrimary)
                                      .clipShape(roundedRectangle(radius))
                                : card;
        // Without statistics there is neither gesture nor cover, just the card and perhaps its
        // border.
        if (!style.showStats) return framed;
        return framed.apply(corvaneLongPress, show("PlayerCardLongPressGesture"))
            .apply(CorvaneFullScreenCover{.isPresented = showsStats, .content = [this] {
                                              return PlayerStatsQuickView{.player = style.player,
                                                                          .metric = style.metric};
                                          }});
    }
};

}  // namespace

View PlayerCard::body(Context&) const {
    return cardFrame(
        player, 8, CorvaneColor::corvanePrimary,
        vstack({.spacing = 8},
               {
                   nameOf(player),
                   line(subtext).foregroundColor(CorvaneColor::onSurfaceVariant).padding(Edge::bottom, 10),
               }));
}

// A player without a team gets a blank instead of an abbreviation, which keeps the line's height
// and lets the names of neighbouring cards stand level.
View PlayerCardV2::body(Context&) const {
    return cardFrame(player, 0, CorvaneColor::onCorvaneSecondary,
                     vstack({.spacing = 3}, {
                                                text(player.team ? player.team->abbreviation : " ")
                                                    .italic()
                                                    .foregroundColor(CorvaneColor::onSurfaceVariant),
                                                nameOf(player),
                                                line(subtext).padding(Edge::bottom, 10),
                                            }));
}

// Compares ids alone, so a chosen player whose other data has changed is still recognised. With
// nobody chosen all cards are standard; once "7" is chosen, card "7" is selected and any other is
// greyed out.
PlayerCardState stateAmongOthers(const Player& player, const std::optional<Player>& chosen) {
    if (!chosen) return PlayerCardState::standard;
    return chosen->id == player.id ? PlayerCardState::selected : PlayerCardState::greyedOut;
}

View PlayerCardStyle::operator()(const View& card) const {
    // Returns before the card is wrapped, so a greyed-out card doesn't open statistics even where
    // showStats is true. On an unavailable player this veil adds to the card's own: 1 - 0.6 × 0.6
    // makes it 0.64 dark.
    if (state == PlayerCardState::greyedOut) return card.overlay(veil(0.4));
    return PlayerCardWithStats{.style = *this, .card = card};
}

// --- Previews ---

static const Preview cards("Player cards", [] {
    using enum PlayerCardState;
    const auto& players = Player::placeholders();
    const auto styled = [](const Player& player, PlayerCardState state, const std::string& subtext) {
        return PlayerCardV2{.player = player, .subtext = subtext}.apply(
            PlayerCardStyle{.state = state, .player = player});
    };
    // Copies, so that the shared placeholders stay as they are. The list needs at least four
    // players, and the second and third need a schedule, as it is written to below.
    Player out = players[0], pending = players[1], live = players[2];
    out.isAvailable = false;
    pending.isAvailable = live.isAvailable = true;
    pending.schedule->projectionsPending = true;
    // Has to be off, because badge() looks at pending projections before it looks at a live game.
    live.schedule->projectionsPending = false;
    live.schedule->status = Schedule::Status::inProgress;
    live.schedule->statusDescription = "4th Quarter";
    const Player& plain = players[3];
    return previewScreen({
        hstack({styled(out, standard, "Pitcher"), styled(pending, standard, "Projected: 12.5"),
                styled(live, standard, "Szn Avg: 3")}),
        hstack({styled(plain, selected, "Pitcher"), styled(plain, greyedOut, "Pitcher"),
                PlayerCard{.player = plain, .subtext = "Centerfielder"}}),
    });
});

}  // namespace corvane
