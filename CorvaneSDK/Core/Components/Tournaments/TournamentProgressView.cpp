/*
 * Shows a tournament's state as a pill with an icon and a few words. iconAndText turns the state
 * that the tournament has for the current user into a picture's name and an English phrase; body
 * localizes the phrase and draws both.
 */
#include "CorvaneSDK/Core/Components/Tournaments/TournamentProgressView.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

static std::pair<std::string, std::string> iconAndText(const TournamentsMatchup& tournament) {
    using enum TournamentsMatchup::TournamentState;
    auto away = [](const std::optional<Date>& date) { return date ? timeFromNow(*date) : ""; };
    // Every case returns and there is no default, so a state added to the enum needs its own case
    // here.
    switch (tournament.state(CorvaneUser::current())) {
        case notJoinedStarted:
        case joinedInProgress:
            return {"now_playing", "Now Playing"};
        case notJoinedNotStarted:
        case joinedNotStarted:
            return {"starting", "Starts in " + away(tournament.startsAt)};
        case notJoinedMaxParticipants:
            return {"ends_in", "Tournament Is Full"};
        case joinedCurrentUserFinished:
            return {"ends_in", "Tournament Ends In " + away(tournament.expiresAt)};
        case tournamentComplete:
            return {"verify", "Tournament Has Ended"};
        case cancelled:
            return {"verify", "Tournament Cancelled"};
    }
}

View TournamentProgressView::body(Context&) const {
    const auto [icon, words] = iconAndText(tournament);
    // One shape serves both the fill and the border, so their corners agree.
    const auto outline = roundedRectangle(24);
    // The two paddings add up: 8 above and below, 12 at the sides.
    return hstack({.spacing = 4},
                  {image(icon).resizable().frame(20, 20), text(localized(words)).font(CorvaneFont::h5)})
        .padding(8)
        .padding(Edge::horizontal, 4)
        .foregroundColor(CorvaneColor::onSurface)
        .background(outline.fill(CorvaneColor::surface.opacity(0.9)))
        .overlay(outline.strokeBorder(CorvaneColor::onSurfaceBorder.opacity(0.2)));
}

static const Preview states("Tournament progress", [] {
    const Date now = Date::now();
    const TournamentsMatchup tournament{
        .id = "1", .title = "Derby", .expiresAt = now + 7200, .startsAt = now - 60};
    // All four start as copies of a tournament that began a minute ago and lasts two more hours;
    // each then changes the one field that sets it apart.
    TournamentsMatchup later = tournament, full = tournament, complete = tournament, cancelled = tournament;
    later.startsAt = now + 26 * 3600;
    full.maxParticipants = 0;
    complete.matchupStatus = CorvaneMatchupStatus::closed;
    cancelled.matchupStatus = CorvaneMatchupStatus::canceledThroughApi;
    Views pills;
    for (const auto& one : {tournament, later, full, complete, cancelled})
        pills.push_back(TournamentProgressView{.tournament = one});
    return previewScreen(pills);
});

}  // namespace corvane
