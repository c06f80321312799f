#include "CorvaneSDK/Games/Tournaments/TournamentPage.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Messages/StepCardView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentKindLabel.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentProgressView.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentAttemptView.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentLeaderboard.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentPayoutView.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentRankingCard.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<TournamentDetailViewModel>;

View poster(const TournamentsMatchup& tournament) {
    constexpr double height = 250;
    // Used twice: as the placeholder while the image is on its way and as a layer over it, so the
    // colour is there in both cases.
    View glow = linearGradient({Color::clear, CorvaneColor::corvanePrimary}, {0.7, 0.5}, {0.5, 1.5});
    return CorvaneAsyncImage{.url = tournament.iconUrl, .placeholder = glow}
        .frame({.minWidth = 0, .maxWidth = infinity})
        .frame({.height = height})
        .clipped()
        .overlay(glow)
        .overlay(TournamentProgressView{.tournament = tournament}.padding(8), Alignment::topTrailing);
}

// Facts share the width of their line evenly. A long value shrinks to as little as 0.6 of its size
// rather than wrap, which keeps the boxes equally high.
View fact(const char* name, const std::string& value) {
    return vstack({.spacing = 4},
                  {
                      text(name).font(CorvaneFont::caption).foregroundColor(CorvaneColor::onSurfaceVariant),
                      text(value).font(CorvaneFont::body(Weight::semibold)).lineLimit(1).minimumScale(0.6),
                  })
        .frame({.maxWidth = infinity});
}

View title(const Model& model, const TournamentsMatchup& tournament) {
    // Measured by the backend's clock, not the device's, like the check of the end below. With a
    // start at 1000, a clock at 900 shows the start and a clock at 1100 the expiry.
    const bool isAhead = tournament.startsAt && *tournament.startsAt > backendsTime();
    const auto& date = isAhead ? tournament.startsAt : tournament.expiresAt;
    const bool isOver = tournament.isOver(CorvaneUser::current());
    // What has ended before its time has no date that tells when.
    const bool showsDate = date && !(isOver && *date > backendsTime());
    const auto outline = roundedRectangle(16);
    // The date is read only in the branch where showsDate is true, as it may be missing. Today's
    // dates show the hour, others the day of the week.
    View facts = hstack({.spacing = 8},
                        {
                            fact("BUY IN", model->buyInText()),
                            fact("PLAYERS", std::to_string(tournament.playerCount())),
                            showsDate ? fact(isAhead  ? "STARTS"
                                             : isOver ? "ENDED"
                                                      : "ENDS",
                                             isToday(*date) ? DateFormatter::hourMinuteMeridian(*date)
                                                            : DateFormatter::weekDay(*date))
                                      : View(),
                        })
                     .padding(Edge::vertical, 12)
                     .padding(Edge::horizontal, 8)
                     .foregroundColor(CorvaneColor::onSurface)
                     .background(outline.fill(CorvaneColor::surface));
    // A missing description and an empty one are treated alike: neither takes up a line.
    const std::string description = tournament.description.value_or("");
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 8},
                  {
                      TournamentKindLabel{.tournament = tournament},
                      text(tournament.title).font(CorvaneFont::H3(Weight::bold)),
                      description.empty() ? View()
                                          : text(description)
                                                .font(CorvaneFont::body)
                                                .foregroundColor(CorvaneColor::onSurfaceVariant),
                      facts.padding(Edge::top, 8),
                  })
        .padding(Edge::horizontal, 16);
}

View howToPlay(const TournamentsMatchup& tournament) {
    // Game, criteria and instructions may each be missing, and a gap at one level passes on to the
    // next. The conditional makes a new optional, which the reference keeps alive until the
    // function returns.
    const auto& rules = tournament.game ? tournament.game->winCriteria : std::nullopt;
    const auto& steps = rules ? rules->instructions : std::nullopt;
    if (!steps || steps->empty()) return {};
    auto card = [](const GYPInstructions& step) {
        return StepCardView{.step = {.step = step.step, .text = step.text}};
    };
    // The cards are padded inside the scroll view and not around it, so they begin in line with
    // the title but can scroll out to the edges.
    return vstack(
        {.alignment = HorizontalAlignment::leading, .spacing = 16},
        {
            text("HOW TO PLAY").font(CorvaneFont::sectionHeader).padding(Edge::horizontal, 16),
            scrollView({.axis = Axis::horizontal, .indicators = false},
                       hstack({.spacing = 16}, {forEach(*steps, card)}).padding(Edge::horizontal, 16)),
        });
}

View questions(const Model& model, const OpenURL& open) {
    // The content shape lets the whole line take the tap, including the gap between the word and
    // the icon.
    return button(hstack({text("FAQ").font(CorvaneFont::H5), spacer(),
                          image("share").resizable().frame(24, 24).padding(8)})
                      .contentShape(),
                  [=] {
                      open(TournamentDetailViewModel::faqURL());
                      model->track("TournamentFAQsTapped");
                  })
        .padding(Edge::horizontal, 16);
}

// Where the player has ended up, or what they can win.
View head(const Model& model, const TournamentsMatchup& tournament) {
    const auto& attempt = model->tournamentAttempt();
    // The ranking needs an end, an entry and an attempt. Until the attempt has loaded, even a
    // finished tournament shows its poster.
    if (!model->isTournamentComplete() || !model->hasJoined() || !attempt) return poster(tournament);
    return TournamentRankingCard{.tournament = tournament, .attempt = *attempt}.onAppear(
        [=] { model->track("TournamentEndedSheetViewed"); });
}

View ownAttempts(const Model& model, const OpenURL& open) {
    // Somebody who wasn't in a finished tournament has no attempts to look at and can't make one
    // now.
    const bool hasMissedIt = model->isTournamentComplete() && !model->hasJoined();
    // These checks also guard what is read below: allowsMultipleAttempts() is false without a
    // tournament, and the attempt is tested here.
    if (!model->allowsMultipleAttempts() || !model->tournamentAttempt() || hasMissedIt) return {};
    auto explain = [=] {
        model->track("ReplayLearnMoreTapped");
        open(TournamentDetailViewModel::replayURL());
    };
    return TournamentAttemptView{.tournamentAttempt = *model->tournamentAttempt(),
                                 .isOver = model->tournament()->isOver(model->player()),
                                 .action = explain};
}

View payout(const Model& model, const TournamentsMatchup& tournament) {
    if (!model->showsPayout()) return {};
    // Sets the same flag as the link in the leaderboard, so both lead to one sheet. The page
    // doesn't present that sheet itself.
    auto explain = [=] {
        model->showPayoutSheet = true;
        model->track("LearnMoreTapped");
    };
    return TournamentPayoutView{.tournament = tournament, .action = explain}.onAppear(
        [=] { model->track("AboutThePayoutViewed"); });
}

}  // namespace

View TournamentPage::body(Context& context) const {
    auto open = context.environment<OpenURL>();
    // Read without a check: whoever shows this page must first see that the tournament has
    // arrived.
    const TournamentsMatchup& tournament = *model->tournament();
    const bool isOver = model->isTournamentComplete();
    View leaderboard = TournamentLeaderboard{
        .tournament = tournament, .lastUpdated = model->lastUpdated(), .action = [this] {
            model->showPayoutSheet = true;
        }}.onAppear([this] { model->track("ViewedLeaderboard"); });
    // The head gets no padding here, so that the poster can reach the edges of the screen, and
    // title() brings its own. How to play and the questions are dropped once the tournament is
    // over.
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 32},
                  {
                      head(model, tournament),
                      title(model, tournament),
                      ownAttempts(model, open).padding(Edge::horizontal, 16),
                      payout(model, tournament).padding(Edge::horizontal, 16),
                      leaderboard.padding(Edge::horizontal, 16),
                      isOver ? View() : howToPlay(tournament),
                      isOver ? View() : questions(model, open),
                  })
        .padding(Edge::bottom, 24);
}

View TournamentPageSkeleton::body(Context&) const {
    TournamentsMatchup tournament = TournamentsMatchup::placeholder("");
    // An hour ahead of the backend's clock, so that the expiry of the placeholder isn't already
    // past.
    tournament.expiresAt = backendsTime() + 3600;
    // The block on top is as high as the poster, and the leaderboard is the real component filled
    // with a placeholder. This keeps the layout close to that of the page that takes over.
    View known =
        vstack({.spacing = 24},
               {
                   View(CorvaneColor::surface).frame({.height = 250}),
                   text("The name of a tournament")
                       .font(CorvaneFont::H3)
                       .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                       .padding(Edge::horizontal, 16),
                   TournamentLeaderboard{.tournament = tournament, .lastUpdated = Date::now()}.padding(
                       Edge::horizontal, 16),
               });
    return known.apply(shimmer, true);
}

}  // namespace corvane
