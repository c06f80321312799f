/*
 * Draws a team as a square card, optionally with a small score badge on its lower edge, and a row
 * of small cards to choose one team from. The row hands each card its team and whether it is the
 * chosen one, so the card itself holds no state. Choosing goes through the picker into the owner's
 * binding. While loading, blanks of the small card's size take the row's place.
 */
#include "CorvaneSDK/Core/Components/Sports/TeamPickerCard.hpp"

#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"

namespace corvane {

View TeamPickerCard::body(Context&) const {
    const bool isSmall = style == Style::small;
    // The room for a score is padding inside the fixed frame. The card therefore stays 126 or 100
    // wide and high, and sign and name move up by 10, half of the 20.
    const double size = isSmall ? 100 : 126, roomForScore = liveGameScore.empty() ? 0 : 20;
    const CorvaneColor ground = isSelected ? CorvaneColor::corvanePrimary : CorvaneColor::corvaneSecondary;
    // Gives a view the card's ground and a text colour to match. The second argument sets how far
    // the shadow falls, 4 for the card and 0 for the score; its blur is 8 for both.
    const auto onGround = [=](const View& view, double radius) {
        const View card = view.foregroundColor(corvaneForegroundColor(ground))
                              .background(roundedRectangle(10).fill(ground));
        if (isSmall) return card;  // the row around it would cut its shadow
        return card.shadow({.color = Color::black.opacity(0.35), .radius = 8, .offset = {0, radius}});
    };
    View sign = ProfessionalTeamAbbreviationView{.team = team, .font = CorvaneFont::h24, .size = {55, 55}};
    View name = text(team.name)
                    .font(isSmall ? CorvaneFont::h8 : CorvaneFont::h3)
                    .lineLimit(1)
                    .minimumScale(0.6)
                    .padding(Edge::horizontal, 6);
    // Fixed in size, so a longer score shrinks, down to 0.6, and doesn't widen the badge.
    View score = text(liveGameScore).font(CorvaneFont::h13).minimumScale(0.6).lineLimit(1).frame(28, 28);
    // It stands on a card of its own colour, where a dark one swallows the shadow.
    const View rim = roundedRectangle(10).strokeBorder(corvaneForegroundColor(ground).opacity(0.25), 1);
    // The badge comes last to lie on top, and its offset of 8 lets it hang over the card's lower
    // edge.
    return zstack(Alignment::bottom,
                  {
                      onGround(vstack({sign, name}).padding(Edge::bottom, roomForScore).frame(size, size), 4),
                      liveGameScore.empty() ? View() : onGround(score, 0).overlay(rim).offset(0, 8),
                  });
}

View TeamFilterSelector::body(Context&) const {
    const auto row = [](const View& cards) {
        return scrollView({.axis = Axis::horizontal, .indicators = false},
                          cards.padding(Edge::horizontal, corvaneHorizontal));
    };
    // Loading wins over the teams, so the blanks show even when an older list is still there.
    if (isLoading)
        return row(hstack({forEach(4, [](int) {
            // The same 100 by 100 as a card in the small style, so the row doesn't jump when the
            // teams arrive.
            return roundedRectangle(10)
                .fill(CorvaneColor::corvaneSecondary)
                .frame(100, 100)
                .apply(shimmer, true);
        })}));
    if (!teams) return {};
    const auto chosen = selected();
    return HorizontalPicker<Team>{.options = *teams,
                                  .selected = selected,
                                  .contentInset = corvaneHorizontal,
                                  .deselectable = true,
                                  .content = [=](const Team& team) {
                                      // An empty choice equals no team, so no card is marked then.
                                      return TeamPickerCard{.team = team,
                                                            .isSelected = chosen == team,
                                                            .style = TeamPickerCard::Style::small};
                                  }};
}

static const Preview teams("Teams to choose", [] {
    const Team seals{.id = "1", .name = "Harbour Seals", .sport = Sport::baseball, .abbreviation = "HSE"};
    const Team foxes{.id = "2", .name = "Foxes", .sport = Sport::baseball, .abbreviation = "FOX"};
    const auto chosen = Binding<std::optional<Team>>::constant(seals);
    return previewScreen({hstack({TeamPickerCard{.team = seals, .liveGameScore = "12"},
                                  TeamPickerCard{.team = foxes, .isSelected = true}}),
                          TeamFilterSelector{.teams = {{seals, foxes}}, .selected = chosen},
                          TeamFilterSelector{.teams = {}, .selected = chosen, .isLoading = true}});
});

}  // namespace corvane
