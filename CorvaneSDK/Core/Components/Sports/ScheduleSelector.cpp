/*
 * Shows games as a carousel of cards and writes the tapped one into the binding that the owner
 * passed in. The body first settles which of three states holds: no list yet, an empty list, or
 * games to show. For the last it hands the carousel a function that draws a game's card. Which
 * card is highlighted isn't stored here but worked out from the binding at each build.
 */
#include "CorvaneSDK/Core/Components/Sports/ScheduleSelector.hpp"

#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CorvaneLoadingCard.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"

namespace corvane {

namespace {

// Shared by the cards and the loading card, so the row keeps its height when the games arrive.
constexpr double cardHeight = 130;

// A game may lack a team; a spacer then takes the column, so the row keeps its three parts.
View team(const std::optional<Team>& team) {
    if (!team) return spacer();
    return vstack({.spacing = 10},
                  {
                      ProfessionalTeamAbbreviationView{
                          .team = *team, .font = CorvaneFont::h24, .size = {55, 55}},
                      text(team->name).font(CorvaneFont::h12).lineLimit(1).minimumScale(0.6),
                  })
        .frame({.maxWidth = infinity});
}

View card(const Schedule& game, bool isSelected) {
    const CorvaneColor ground = isSelected ? CorvaneColor::corvanePrimary : CorvaneColor::corvaneSecondary;
    // Kept at its natural size, so in a narrow card the team names shrink, down to 0.6, and not
    // the time.
    View when = vstack({.spacing = 5},
                       {
                           text(DateFormatter::weekDay(game.date)),
                           image("vs_icon_2").resizable().scaledToFit().frame(26.7, 16),
                           text(DateFormatter::hourMinuteMeridian(game.date)),
                       })
                    .font(CorvaneFont::h8)
                    .fixedSize();
    return hstack({team(game.homeTeam), when, team(game.awayTeam)})
        .padding(16)
        .frame({.height = cardHeight})
        .foregroundColor(corvaneForegroundColor(ground))
        .background(roundedRectangle(8).fill(ground));
}

}  // namespace

View SYWScheduleSelector::body(Context&) const {
    // No list means that it still loads, which differs from a list without games below.
    if (!schedules) return CorvaneLoadingCard{}.frame({.height = cardHeight});
    if (schedules->empty())
        return ErrorBannerView{.text = "No games found. Please adjust your search criteria."}.padding(
            Edge::horizontal, corvaneHorizontal);
    const auto chosen = selectedSchedule();
    return SnappyHStack<Schedule>{
        .contentInset = 25, .spacing = 10, .options = *schedules, .content = [=, this](const Schedule& game) {
            // Games are matched by id, so a chosen game stays marked even if the list brings it
            // back with another date.
            return card(game, chosen && chosen->id == game.id).contentShape().onTap([=, this] {
                // The choice is written inside the animation, so the change of highlight that
                // follows from it is animated.
                withAnimation(Animation::standard(), [=, this] { selectedSchedule = game; });
            });
        }};
}

static const Preview games("Games to choose", [] {
    const auto selector = [](const std::optional<std::vector<Schedule>>& games) {
        // The list is tested for being empty first, since front() of an empty vector is undefined.
        const auto chosen = games && !games->empty() ? std::optional(games->front()) : std::nullopt;
        return SYWScheduleSelector{.schedules = games,
                                   .selectedSchedule = Binding<std::optional<Schedule>>::constant(chosen)}
            .padding(Edge::horizontal, -corvaneHorizontal);
    };
    return previewScreen(
        {selector(Schedule::placeholders()), selector(std::vector<Schedule>()), selector(std::nullopt)});
});

}  // namespace corvane
