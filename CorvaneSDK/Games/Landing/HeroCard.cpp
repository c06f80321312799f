/*
 * Builds the large card at the head of the games page for a featured tournament or game. The item
 * is boiled down to FeaturedDetails, and body lays out picture, texts and one action at the
 * bottom. That action is the player's own leaderboard row if they take part in the tournament, and
 * a button otherwise. A tap ends in one of the two closures the owner passes in, and as long as
 * shimmer is set neither is called. Who takes part and what the button says are read from the
 * current player each time the card is built.
 */
#include "CorvaneSDK/Games/Landing/HeroCard.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Images/PreviewPicture.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentKindLabel.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentLeaderboardRow.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentProgressView.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Games/Landing/FeaturedDetails.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Screen.hpp"

namespace corvane {

namespace {

// The picture's height is an upper limit, while the card itself is fixed at 435, so the parts
// below the picture share at least 195 with their spacing and padding.
constexpr double height = 435, pictureHeight = 240, margins = 32;

// On a screen that lies on its side, the card is no wider than on one that stands.
double width() {
    // Taking the smaller side makes the result independent of rotation: 390 by 844 and 844 by 390
    // both give 390 - 32 = 358.
    const Size size = screen().size();
    return std::min(size.width, size.height) - margins;
}

// The order of the checks matters. An item without an id or without a loaded tournament is treated
// as a game, and a tournament that is over says so before anyone asks whether it can be joined.
// The result is the untranslated text: body localizes it for the label but hands it to agreesTo as
// it is.
std::string buttonTitle(const FeaturedGamePageItem& item) {
    if (!item.tournamentId || !item.tournament) return "Create Matchup";
    const CorvaneUser& player = CorvaneUser::current();
    if (item.tournament->isOver(player)) return "Tournament Ended";
    if (!offersToJoin(item)) return "See Details";
    // Only reached when the item offers to join, so the one question left is whether the
    // tournament has started.
    const bool isAhead =
        item.tournament->state(player) == TournamentsMatchup::TournamentState::notJoinedNotStarted;
    return isAhead ? "Reserve Your Spot" : "Join Tournament";
}

// Gives way to a title that needs two lines.
View picture(const FeaturedDetails& details) {
    // Stands in for the image as the placeholder of CorvaneAsyncImage.
    View glow = linearGradient({Color::clear, CorvaneColor::corvanePrimary}, {0.7, 0.5}, {0.5, 1.5});
    View whole = CorvaneAsyncImage{.url = details.image, .placeholder = glow}.frame(
        {.minWidth = 0, .maxWidth = infinity, .minHeight = 0, .maxHeight = pictureHeight});
    // A tournament's picture runs to the edges of the card, whose own clip shape rounds the
    // corners. A game's picture is set in by 12 at the sides and the top, and so needs rounded
    // corners of its own.
    if (details.isTournament) return whole.clipped();
    return whole.clipShape(roundedRectangle(24)).padding(Edge::horizontal, 12).padding(Edge::top, 12);
}

// Whoever takes part sees how they stand.
View ownPlace(const TournamentsMatchup& tournament) {
    const auto own = firstWhere(tournament.participants, [](const TournamentsMatchup::Participant& one) {
        return one.id == CorvaneUser::current().id;
    });
    // An empty View means that the player isn't among the participants. The body tests for exactly
    // that to decide whether to show a button instead.
    return own ? ownLeaderboardRow(tournament, *own) : View();
}

}  // namespace

View HeroCard::body(Context&) const {
    const FeaturedDetails details = FeaturedDetails::of(item);
    const auto outline = roundedRectangle(16);
    // The function has to be written as corvane::shimmer, because inside this struct the plain
    // name is the bool member, which is passed as its argument.
    auto line = [this](const View& view) {
        return view.apply(corvane::shimmer, shimmer).padding(Edge::horizontal, 12);
    };
    auto words = [](const std::string& words, const CorvaneFont& font, int lines = 1) {
        return text(words).font(font).lineLimit(lines).minimumScale(0.6).truncation(Truncation::tail);
    };
    // With a loaded tournament the line is a summary made for the current player. Otherwise it
    // falls back to the item's own description, or to nothing.
    const std::string subtitle = details.isTournament && item.tournament
                                     ? item.tournament->summaryText(CorvaneUser::current())
                                     : item.description.value_or("");
    // Guards each use of *item.tournament below. Being described as a tournament isn't enough,
    // since the optional may still be empty.
    const bool hasTournament = details.isTournament && item.tournament;
    View action = hasTournament ? ownPlace(*item.tournament) : View();
    // A View converts to false when it is empty. The leaderboard row opens the card's details like
    // the rest of the card, while the button has a closure of its own. Both look at shimmer when
    // they are tapped.
    if (action)
        action = action.contentShape().onTap([this] {
            if (!shimmer) cardTappedAction(item);
        });
    else
        action = button(text(localized(buttonTitle(item))).font(CorvaneFont::body(Weight::medium)),
                        [this] {
                            if (!shimmer) buttonTappedAction(item);
                        })
                     .buttonStyle(CorvaneButtonStyle::primary)
                     .apply(agreesTo, buttonTitle(item));

    // The spacer takes up whatever height the texts leave and so keeps the action at the bottom.
    // Its priority of -1 lets the other parts claim their room first.
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 6},
                  {
                      picture(details).apply(corvane::shimmer, shimmer),
                      hasTournament ? line(TournamentKindLabel{.tournament = *item.tournament}) : View(),
                      line(words(details.title, CorvaneFont::H3(Weight::medium), 2)),
                      details.description.empty() ? View()
                                                  : line(words(subtitle, CorvaneFont::body(Weight::medium))),
                      spacer(0).layoutPriority(-1),
                      line(action).padding(Edge::bottom, 16),
                  })
        .frame({.maxWidth = width()})
        .frame({.height = height})
        .overlay(hasTournament ? TournamentProgressView{.tournament = *item.tournament}.padding(8) : View(),
                 Alignment::topTrailing)
        .foregroundColor(CorvaneColor::onSurface)
        .background(View(CorvaneColor::surface))
        .clipShape(outline)
        .overlay(outline.stroke(CorvaneColor::onSurfaceBorder.opacity(0.08)).allowsHitTesting(false))
        .contentShape(outline)
        .onTap([=, this] {
            // Runs long after body has returned, which is why details is captured by value.
            if (shimmer || !details.isTournament) return;  // a game has its button only
            cardTappedAction(item);
            container().resolve<AnalyticsService>()->trackEvent("TournamentCardTapped");
        })
        .onAppear([] { container().resolve<AnalyticsService>()->trackEvent("ViewedTournamentCard"); });
}

static const Preview longTitles("Large tournament cards, long title", Size{390, 950}, [] {
    TournamentsMatchup tournament{
        .id = "1",
        .title = "The Riverside Regulars' Annual Home Run Derby",
        .potNetAmount = 1250,
        .description = "Every run counts.",
        .expiresAt = Date::now() + 3600,
        .rewardType = TournamentsMatchup::RewardType::poolTournamentCashFixedReward,
        .isPublic = true,
    };
    tournament.iconUrl = previewPicture("home_runs");
    const auto card = [](const TournamentsMatchup& tournament) {
        return HeroCard{.item = {.tournamentId = tournament.id, .tournament = tournament}};
    };
    // Built before the participants are filled in. The item holds a copy of the tournament, so
    // this card keeps its button, while the second one shows the player in place 2.
    const View toJoin = card(tournament);
    tournament.participants = {
        {.id = CorvaneUser::current().id, .username = "you", .place = 2, .score = "7"}};
    return previewScreen({toJoin, card(tournament)});
});

}  // namespace corvane
