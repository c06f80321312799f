/*
 * Builds the tournament screen: header, loaded page, the player's pinned row and a bar for
 * joining, with sheets and covers hung on flags in one shared view model. Joining runs through
 * those flags. The bar raises confirmJoinTournament, which opens the terms; confirming there
 * lowers it and either turns to adding funds or starts the join. The local builders return an
 * empty View when they have nothing to show, and callers rely on that. The previews at the end put
 * the same content around an invented tournament.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentDetailView.hpp"

#include "CorvaneSDK/Core/Components/Images/PreviewPicture.hpp"
#include "CorvaneSDK/Core/Components/Messages/TournamentBanners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"
#include "CorvaneSDK/Core/Components/Navigation/LeaveAction.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentLeaderboardRow.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentDetailViewModel.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentPage.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentPayoutView.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentResultOverlay.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentTermsView.hpp"
#include "CorvaneSDK/Games/Tournaments/WithPinnedRow.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/NumberText.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<TournamentDetailViewModel>;

// --- The way in ---

View price(const Model& model) {
    // The number of players shrinks to 0.7 of its size at the least rather than wrap, since it
    // shares the row with the join button.
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 2},
                  {
                      text(model->buyInText()).font(CorvaneFont::H5(Weight::bold)),
                      text(model->playersText())
                          .font(CorvaneFont::bodySmall)
                          .foregroundColor(CorvaneColor::onSurfaceVariant)
                          .lineLimit(1)
                          .minimumScale(0.7),
                  });
}

// The order of the tests matters. Playing again is offered first, then comes the case with nothing
// to offer, and only a player who would see the join button can be told that the tournament is
// full.
View wayIn(const Model& model) {
    // Both ways in track their own event and then only open the terms. Nothing is joined before
    // the player confirms there. The model is copied in because the handlers run after this
    // function has returned.
    auto ask = [=](const std::string& event) {
        model->track(event);
        model->confirmJoinTournament = true;
    };
    if (model->canPlayAgain())
        return PlayAgainBanner{.entryFee = model->tournament()->buyInAmount,
                               .replaysRemaining = model->replaysRemainingText(),
                               .onPlayAgain = [=] { ask("PlayAgainTapped"); }};
    if (!model->showsJoinButton()) return {};
    // The banner needs the limit and dereferences it, so canJoin may be false here only for a
    // tournament that has maxParticipants set.
    if (!model->canJoin()) return TournamentFullBanner{.maxPlayers = *model->tournament()->maxParticipants};
    View join = button(localized(model->joinButtonTitle()), [=] { ask("BuyInTapped"); })
                    .buttonStyle(CorvaneButtonStyle::primaryBold)
                    .frame({.maxWidth = 200});
    return hstack({.spacing = 16}, {price(model), spacer(), join});
}

View joinBar(const Model& model) {
    const View way = wayIn(model);
    // Without this check an empty bar would still get its padding and background, and leave a
    // coloured strip at the bottom.
    if (!way) return {};
    // While a join is under way the buttons are disabled, so a second tap can't ask for another.
    return way.disabled(model->joining.isLoading())
        .padding(16)
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea());
}

View ownRow(const Model& model) {
    // The tournament is dereferenced on the strength of the entry alone, so ownEntry may give one
    // only when a tournament is loaded.
    const auto own = model->ownEntry();
    return own ? ownLeaderboardRow(*model->tournament(), *own) : View();
}

View terms(const Model& model) {
    // The sheet's content is asked for through a closure, possibly when no tournament is loaded,
    // and the view below needs one.
    if (!model->tournament()) return {};
    return TournamentTermsView{
        .tournament = *model->tournament(),
        .tournamentNotStarted = model->isIn(TournamentsMatchup::TournamentState::notJoinedNotStarted),
        .hasEnoughFunds = model->hasEnoughFunds(),
        .confirmAction = [=] {
            // Lowered first on both paths, so the terms close before the step for funds or the
            // joining overlay comes up.
            model->confirmJoinTournament = false;
            // Asked again at the tap, since the balance may have changed after the view was given
            // its answer. Without enough funds nothing is joined and no confirmation is tracked;
            // the model's firstStep leads on from here.
            if (!model->hasEnoughFunds()) {
                model->firstStep = FirstStep::addFunds;
                return;
            }
            model->joinTournament();
            model->track("ConfirmBuyInTapped");
        }};
}

// The opener is passed in because it comes from the environment, which only the component's body
// can reach.
View aboutThePayout(const Model& model, const OpenURL& open) {
    if (!model->tournament()) return {};
    return TournamentPayoutDetails{.tournament = *model->tournament(),
                                   .action = [=] { open(TournamentDetailViewModel::faqURL()); }};
}

// The overlay's id is whether the tournament is complete. When that turns from false to true, the
// overlay counts as a new one and can appear again, which marks the final result as viewed
// separately from the result of a round.
View result(const Model& model) {
    if (!model->tournamentAttempt()) return {};
    return TournamentResultOverlay{.attempt = *model->tournamentAttempt(),
                                   .onAppearAction = [=] { model->markTournamentResultViewed(); }}
        .id(model->isTournamentComplete());  // the end is told of in its turn
}

// Gives an empty View when not shown, so the picture enters and leaves the overlay as a whole and
// its transition has something to animate.
View letsPlay(bool shown) {
    if (!shown) return {};
    return image("lets_play")
        .resizable()
        .scaledToFit()
        .accessibilityLabel("Let's play!")
        .frame({.maxWidth = infinity, .maxHeight = infinity})
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea())
        .transition(Transition::scaling(0.6).combined(Transition::opacity()));
}

// Kept apart from TournamentDetailView so that it can be given a finished model. The previews use
// this to show states without going through the screen's own set-up.
struct TournamentDetailContent : Component<TournamentDetailContent> {
    Model model;

    View body(Context& context) const {
        using Icon = FeaturedNavigationHeader::Icon;
        auto open = context.environment<OpenURL>();
        model->listener.isOn(context.owned<MoneyScreen>());

        // The same object decides the icon and serves as its action, so the arrow or the cross
        // fits what a tap does.
        const LeaveAction leave(context);
        View header =
            FeaturedNavigationHeader{
                .headers = {{.icon = leave.goesBack() ? Icon::back : Icon::close, .action = leave},
                            {.icon = Icon::spacer},
                            {.icon = Icon::title,
                             .text = model->isTournamentComplete() ? "FINAL RESULTS" : "TOURNAMENT DETAILS"},
                            {.icon = Icon::spacer},
                            {.icon = Icon::spacer}}}
                .padding(Edge::horizontal, 16)
                .padding(Edge::bottom, 8);
        // Each state of the loading has its own view: a skeleton while it runs, a sentence when
        // the tournament is gone, and the page once it is there. The header and the bar stand
        // outside it and are built in every state, so their builders must cope without a
        // tournament.
        View content = LoadedView{.of = model->tournament,
                                  .loading = TournamentPageSkeleton{},
                                  .empty = text("This tournament isn't there any more."),
                                  .content = [this] { return TournamentPage{.model = model}; }};

        // Only the page scrolls; the header, the pinned row and the bar keep their places. The
        // overlays are bound to model flags, so the builders above open them by setting a value.
        // When the account set-up reports back, its result goes straight into
        // confirmJoinTournament: true brings the terms up, false leaves them closed.
        return vstack({.spacing = 0},
                      {
                          header,
                          WithPinnedRow{.page = scrollView({.indicators = false}, content)
                                                    .frame({.maxHeight = infinity})
                                                    .apply(pullToRefresh, model->tournament),
                                        .row = ownRow(model)},
                          joinBar(model),
                      })
            .overlay(letsPlay(model->animateLetsPlay()))
            .apply(CorvanePartialSheet{.isPresented = model->confirmJoinTournament,
                                       .contentView = [this] { return terms(model); }})
            .apply(CorvaneSheet{.isPresented = model->showPayoutSheet,
                                .style = CorvaneColor::backgroundInverse,
                                .showGradientOverlay = false,
                                .contentView = [=, this] { return aboutThePayout(model, open); }})
            .apply(CorvaneFullScreenCover{.isPresented = model->shouldShowResultSheet,
                                          .backgroundStyle = CorvaneColor::backgroundDim.opacity(0.85),
                                          .allowTapToDismiss = false,
                                          .content = [this] { return result(model); }})
            .apply(ComesFirst{
                .step = model->firstStep,
                .accountSetUp = [this](bool finished) { model->confirmJoinTournament = finished; }})
            .apply(moneyOverlayWhile, model->joining.isLoading(), "Joining Tournament...")
            .apply(AlertOverlayPopup{.alert = model->alertOverlay})
            .apply(onFloodlitGround);
    }
};

}  // namespace

// The model comes from the context, made with this view's parameters, and everything below works
// on that one instance.
View TournamentDetailView::body(Context& context) const {
    return TournamentDetailContent{
        .model = context.owned<TournamentDetailViewModel>(tournamentId, tournament, launchedFromButtonAction,
                                                          tournamentUpdatedAction)};
}

// --- Previews ---

namespace {

// A tournament as it looks so many hours after its beginning, with or without the player.
TournamentsMatchup example(double hours, bool hasJoined, int rivals = 6) {
    // Dates are counted in seconds, and the tournament lasts 24 hours. With hours = 2 it began two
    // hours ago and has 22 left; with 25 it ended an hour ago; with -30 it begins in 30 hours and
    // ends in 54.
    constexpr double hour = 3600;
    // The figures have to agree with each other: the three tiers of 15, 10 and 5 add up to the pot
    // of 30.
    TournamentsMatchup tournament{
        .id = "1",
        .title = "Run for the money",
        .buyInAmount = 5,
        .potNetAmount = 30,
        .description = "Every run counts, and the best share the pot.",
        .rewardStructure = {{.position = 1, .tierNetAmount = 15},
                            {.position = 2, .tierNetAmount = 10},
                            {.position = 3, .tierNetAmount = 5}},
        .expiresAt = Date::now() + (24 - hours) * hour,
        .startsAt = Date::now() - hours * hour,
        .game = GYPGame{.id = "RUNS", .name = "Runs"},
        .maxParticipants = 100,
        .rewardType = TournamentsMatchup::RewardType::poolTournamentCashFixedReward,
        .isPublic = true,
        .maxAttempts = 3,
    };
    tournament.iconUrl = previewPicture("runs");
    tournament.game->winCriteria = GYPWinCriteria{
        .id = "1",
        .instructions = std::vector<GYPInstructions>{{.step = "1", .text = "Start a game."},
                                                     {.step = "2", .text = "Bring your runners home."}}};
    // There are six names, and the loop below indexes them by rival, so rivals must not exceed 6.
    const char* const names[] = {"casey", "ruth", "jackie_of_the_valley", "hank", "satchel", "josh"};
    // Places count up while rewards and scores fall. The first rival has place 1, reward 15 and
    // score 20; the fourth has reward 0 and score 14; from the fifth on the reward would be
    // negative and is held at 0.
    for (int i = 0; i < rivals; ++i)
        tournament.participants.push_back({.id = names[i],
                                           .username = names[i],
                                           .place = i + 1,
                                           .rewardValue = std::max(0, 15 - i * 5),
                                           .score = std::to_string(20 - i * 2)});
    // The player carries the current user's id, so the entry can be recognised as their own, and
    // comes last: place 7 behind six rivals. The preview of a finished tournament relies on this
    // being the last participant.
    if (hasJoined)
        tournament.participants.push_back({.id = CorvaneUser::current().id,
                                           .username = "you",
                                           .place = rivals + 1,
                                           .score = "4",
                                           .attempt = 1});
    return tournament;
}

// Position 7 and the score of 4 repeat what example gives a player behind six rivals, so the
// attempt and the leaderboard agree. Joining again depends on the count: ended(2) allows it and
// ended(0) doesn't.
TournamentAttempt ended(int64_t remaining) {
    TournamentAttempt attempt{.canJoinTournament = remaining > 0, .isUserPresent = true};
    attempt.details = TournamentAttempt::Details{.attemptsRemaining = remaining,
                                                 .position = 7,
                                                 .attempt = {{.attempt = 1, .isBest = true, .score = "4"}}};
    return attempt;
}

View preview(const std::optional<TournamentsMatchup>& tournament,
             const std::function<void(TournamentDetailViewModel&)>& furnish = {}) {
    // The id "1" is also the one example uses.
    auto model = make<TournamentDetailViewModel>("1", std::nullopt, false, Screen::TournamentUpdated());
    model->tournament.stop() = tournament;
    model->tournamentAttempt.stop() = std::nullopt;
    // Both flags are lowered once the values are in place, so the content shows as loaded unless a
    // preview says otherwise.
    model->tournament.isLoading = model->tournamentAttempt.isLoading = false;
    // Runs last, so that what a preview sets, such as isLoading or an attempt, isn't overwritten
    // by the defaults above.
    if (furnish) furnish(*model);
    return NavigationStackView{.root = TournamentDetailContent{.model = model}};
}

const Preview toJoin("Tournament", [] { return preview(example(2, false)); });
const Preview joined("Tournament, joined", [] { return preview(example(2, true)); });
const Preview playedOnce("Tournament, a round played", [] {
    // One attempt is made and two are left, which adds up to the example's maxAttempts of 3.
    return preview(example(2, true), [](auto& model) { model.tournamentAttempt = ended(2); });
});
const Preview over("Tournament, over", [] {
    // At 25 hours the end lies an hour back, and the player has taken part.
    TournamentsMatchup tournament = example(25, true);
    // The last participant is the player, because example adds them after the rivals. The reward
    // is set to 0 here, where example leaves it unset.
    tournament.participants.back().rewardValue = 0;
    return preview(tournament, [](auto& model) { model.tournamentAttempt = ended(0); });
});
const Preview missed("Tournament, over without the player", [] { return preview(example(25, false)); });
// A negative number of hours puts the start in the future, and only two rivals have signed up.
const Preview ahead("Tournament, before the start", [] { return preview(example(-30, false, 2)); });
// No tournament and a raised loading flag, which calls for the skeleton.
const Preview loading("Tournament, loading",
                      [] { return preview({}, [](auto& model) { model.tournament.isLoading = true; }); });
// Neither a tournament nor a load under way, so the sentence for a missing one is shown.
const Preview gone("Tournament, gone", [] { return preview({}); });
const Preview failed("Tournament, failed", [] {
    // Loading has ended without a tournament, and the message is what sets this state apart from
    // the one above.
    return preview({}, [](auto& model) {
        model.tournament.errorMessage = "Unable to load tournament. The server can't be reached.";
    });
});

}  // namespace

}  // namespace corvane
