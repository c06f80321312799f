#include "CorvaneSDK/Games/Tournaments/TournamentDetailView.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Messages/StepCardView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentKindLabel.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentLeaderboardRow.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentProgressView.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentDetailViewModel.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentLeaderboard.hpp"
#include "CorvaneSDK/Games/Tournaments/TournamentTermsView.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<TournamentDetailViewModel>;

// --- What it is ---

View poster(const TournamentsMatchup& tournament) {
    constexpr double height = 250;
    View glow = linearGradient({Color::clear, CorvaneColor::corvanePrimary}, {0.7, 0.5}, {0.5, 1.5});
    return CorvaneAsyncImage{.url = tournament.iconUrl, .placeholder = glow}
        .frame({.minWidth = 0, .maxWidth = infinity})
        .frame({.height = height})
        .clipped()
        .overlay(glow)
        .overlay(TournamentProgressView{.tournament = tournament}.padding(8), Alignment::topTrailing);
}

View fact(const std::string& name, const std::string& value) {
    return vstack({.spacing = 4},
                  {
                      text(name).font(CorvaneFont::caption).foregroundColor(CorvaneColor::onSurfaceVariant),
                      text(value).font(CorvaneFont::body(Weight::semibold)).lineLimit(1).minimumScale(0.6),
                  })
        .frame({.maxWidth = infinity});
}

View title(const Model& model, const TournamentsMatchup& tournament) {
    const bool isAhead = tournament.startsAt && *tournament.startsAt > Date::now();
    const auto& date = isAhead ? tournament.startsAt : tournament.expiresAt;
    const auto outline = roundedRectangle(16);
    View facts = hstack({.spacing = 8},
                        {
                            fact("BUY IN", model->buyInText()),
                            fact("PLAYERS", std::to_string(tournament.participants.size())),
                            date ? fact(isAhead ? "STARTS" : "ENDS", DateFormatter::weekDay(*date)) : View(),
                        })
                     .padding(Edge::vertical, 12)
                     .padding(Edge::horizontal, 8)
                     .foregroundColor(CorvaneColor::onSurface)
                     .background(outline.fill(CorvaneColor::surface));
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
    const auto& rules = tournament.game ? tournament.game->winCriteria : std::nullopt;
    const auto& steps = rules ? rules->instructions : std::nullopt;
    if (!steps || steps->empty()) return {};
    auto card = [](const GYPInstructions& step) {
        return StepCardView{.step = {.step = step.step, .text = step.text}};
    };
    return vstack(
        {.alignment = HorizontalAlignment::leading, .spacing = 16},
        {
            text("HOW TO PLAY").font(CorvaneFont::sectionHeader).padding(Edge::horizontal, 16),
            scrollView({.axis = Axis::horizontal, .indicators = false},
                       hstack({.spacing = 16}, {forEach(*steps, card)}).padding(Edge::horizontal, 16)),
        });
}

View questions(const Model& model, const OpenURL& open) {
    return button(hstack({text("FAQ").font(CorvaneFont::H5), spacer(),
                          image("share").resizable().frame(24, 24).padding(8)})
                      .contentShape(),
                  [=] {
                      open(TournamentDetailViewModel::faqURL());
                      model->track("TournamentFAQsTapped");
                  })
        .padding(Edge::horizontal, 16);
}

View sections(const Model& model, const OpenURL& open) {
    const TournamentsMatchup& tournament = *model->tournament();
    const bool isOver = model->isTournamentComplete();
    View leaderboard = TournamentLeaderboard{.tournament = tournament, .lastUpdated = model->lastUpdated()}
                           .padding(Edge::horizontal, 16)
                           .onAppear([=] { model->track("ViewedLeaderboard"); });
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 24},
                  {
                      poster(tournament),
                      title(model, tournament),
                      leaderboard,
                      isOver ? View() : howToPlay(tournament),
                      isOver ? View() : questions(model, open),
                  })
        .padding(Edge::bottom, 24);
}

View skeleton() {
    TournamentsMatchup tournament = TournamentsMatchup::placeholder("");
    tournament.expiresAt = Date::now() + 3600;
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

// --- The way in ---

View joinBar(const Model& model) {
    if (!model->showsJoinButton()) return {};
    View price = vstack({.alignment = HorizontalAlignment::leading, .spacing = 2},
                        {
                            text(model->buyInText()).font(CorvaneFont::H5(Weight::bold)),
                            text(model->canJoin() ? model->playersText() : "Tournament Is Full")
                                .font(CorvaneFont::bodySmall)
                                .foregroundColor(CorvaneColor::onSurfaceVariant),
                        });
    View join = button(model->joinButtonTitle(),
                       [=] {
                           model->track("BuyInTapped");
                           model->confirmJoinTournament = true;
                       })
                    .buttonStyle(CorvaneButtonStyle::primary)
                    .disabled(!model->canJoin() || model->joining.isLoading())
                    .apply(paleWhenDisabled)
                    .frame({.maxWidth = 200});
    return hstack({.spacing = 16}, {price, spacer(), join})
        .padding(16)
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea());
}

View terms(const Model& model) {
    if (!model->tournament()) return {};
    return TournamentTermsView{
        .tournament = *model->tournament(),
        .tournamentNotStarted = model->isIn(TournamentsMatchup::TournamentState::notJoinedNotStarted),
        .hasEnoughFunds = model->hasEnoughFunds(),
        .confirmAction = [=] {
            model->confirmJoinTournament = false;
            if (!model->hasEnoughFunds()) {
                model->showAddFunds = true;
                return;
            }
            model->joinTournament();
            model->track("ConfirmBuyInTapped");
        }};
}

// A screen of another feature in front of this one, with all that it opens.
struct Beside : Component<Beside> {
    View screen;

    View body(Context& context) const {
        return NavigationStackView{.stack = context.owned<NavigationStack>(), .root = screen};
    }
};

View letsPlay(bool shown) {
    if (!shown) return {};
    return image("lets_play")
        .resizable()
        .scaledToFit()
        .frame({.maxWidth = infinity, .maxHeight = infinity})
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea())
        .transition(Transition::scaling(0.6).combined(Transition::opacity()));
}

struct TournamentDetailContent : Component<TournamentDetailContent> {
    Model model;

    View body(Context& context) const {
        using Icon = FeaturedNavigationHeader::Icon;
        auto stack = context.environment<NavigationStack>();
        auto dismiss = context.environment<DismissAction>();
        auto open = context.environment<OpenURL>();

        auto leave = [=] { stack->currentView() ? stack->pop() : dismiss(); };
        View header =
            FeaturedNavigationHeader{
                .headers = {{.icon = stack->currentView() ? Icon::back : Icon::close, .action = leave},
                            {.icon = Icon::spacer},
                            {.icon = Icon::title,
                             .text = model->isTournamentComplete() ? "FINAL RESULTS" : "TOURNAMENT DETAILS"},
                            {.icon = Icon::spacer},
                            {.icon = Icon::spacer}},
                .animate = false}
                .padding(Edge::horizontal, 16)
                .padding(Edge::bottom, 8);
        View content = LoadedView{.of = model->tournament,
                                  .loading = skeleton(),
                                  .empty = text("This tournament isn't there any more."),
                                  .content = [=, this] { return sections(model, open); }};

        return vstack({.spacing = 0},
                      {
                          header,
                          scrollView({.indicators = false}, content)
                              .frame({.maxHeight = infinity})
                              .apply(pullToRefresh, model->tournament),
                          joinBar(model),
                      })
            .overlay(letsPlay(model->animateLetsPlay()))
            .apply(CorvanePartialSheet{.isPresented = model->confirmJoinTournament,
                                       .contentView = [this] { return terms(model); }})
            .apply(
                CorvaneFullScreenCover{.isPresented = model->showAddFunds,
                                       .allowTapToDismiss = false,
                                       .content = [] { return Beside{.screen = Screen::addFunds().view}; }})
            .apply(CorvaneFullScreenCover{
                .isPresented = model->accountVerificationPresented,
                .allowTapToDismiss = false,
                .content =
                    [this] {
                        auto finished = [this](bool isDone) { model->accountVerified(isDone); };
                        return Beside{.screen = Screen::accountVerification(finished).view};
                    }})
            .onChange(
                model->showKYC(),
                [=, this](bool shown) {
                    if (!shown) return;
                    model->showKYC = false;
                    stack->push(Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification));
                })
            .apply(loadingOverlayPopup, model->joining.isLoading()
                                            ? std::optional<std::string>("Joining Tournament...")
                                            : std::nullopt)
            .apply(AlertOverlayPopup{.alert = model->alertOverlay})
            .foregroundColor(CorvaneColor::onBackground)
            .apply(floodlit, CorvaneColor::background, CorvaneColor::corvanePrimary);
    }
};

}  // namespace

View TournamentDetailView::body(Context& context) const {
    return TournamentDetailContent{
        .model = context.owned<TournamentDetailViewModel>(tournamentId, tournament, launchedFromButtonAction,
                                                          tournamentUpdatedAction)};
}

// --- Previews ---

namespace {

// A tournament as it looks so many hours after its beginning, with or without the player.
TournamentsMatchup example(double hours, bool hasJoined, int rivals = 6) {
    constexpr double hour = 3600;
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
    tournament.game->winCriteria = GYPWinCriteria{
        .id = "1",
        .instructions = std::vector<GYPInstructions>{{.step = "1", .text = "Start a game."},
                                                     {.step = "2", .text = "Bring your runners home."}}};
    const char* const names[] = {"casey", "ruth", "jackie_of_the_valley", "hank", "satchel", "josh"};
    for (int i = 0; i < rivals; ++i)
        tournament.participants.push_back({.id = names[i],
                                           .username = names[i],
                                           .place = i + 1,
                                           .rewardValue = std::max(0, 15 - i * 5),
                                           .score = std::to_string(20 - i * 2)});
    if (hasJoined)
        tournament.participants.push_back({.id = CorvaneUser::current().id,
                                           .username = "you",
                                           .place = rivals + 1,
                                           .score = "4",
                                           .attempt = 1});
    return tournament;
}

View preview(const std::optional<TournamentsMatchup>& tournament,
             const std::function<void(TournamentDetailViewModel&)>& furnish = {}) {
    auto model = make<TournamentDetailViewModel>("1", std::nullopt, false, Screen::TournamentUpdated());
    model->tournament.stop() = tournament;
    model->tournamentAttempt.stop() = std::nullopt;
    model->tournament.isLoading = model->tournamentAttempt.isLoading = false;
    if (furnish) furnish(*model);
    return NavigationStackView{.stack = make<NavigationStack>(),
                               .root = TournamentDetailContent{.model = model}};
}

const Preview toJoin("Tournament", [] { return preview(example(2, false)); });
const Preview joined("Tournament, joined", [] { return preview(example(2, true)); });
const Preview ahead("Tournament, before the start", [] { return preview(example(-30, false, 2)); });
const Preview loading("Tournament, loading",
                      [] { return preview({}, [](auto& model) { model.tournament.isLoading = true; }); });
const Preview gone("Tournament, gone", [] { return preview({}); });
const Preview failed("Tournament, failed", [] {
    return preview({}, [](auto& model) {
        model.tournament.errorMessage = "Unable to load tournament. The server can't be reached.";
    });
});

}  // namespace

}  // namespace corvane
