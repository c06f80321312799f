/*
 * Builds the landing page of games and joins it to the navigation. The body takes a model and the
 * navigation stack from the context, bundles them as Ways and passes that to the free functions
 * that draw the page and its sheets. Taps go either to the model, which changes its state and so
 * what is shown, or through Ways to a screen on the stack. Search replaces the page within the
 * same view, while the sheets and covers hang on state in the model, so closing one means
 * resetting that state.
 */
#include "CorvaneSDK/Games/Landing/GamesLandingView.hpp"

#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"
#include "CorvaneSDK/Games/Landing/CurrentFundsSheetOverlay.hpp"
#include "CorvaneSDK/Games/Landing/FeaturedDetails.hpp"
#include "CorvaneSDK/Games/Landing/FeaturedGameCard.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingSearchView.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingViewModel.hpp"
#include "CorvaneSDK/Games/Landing/PrivateTournamentOverlay.hpp"
#include "CorvaneSDK/Games/Landing/ReminderCard.hpp"
#include "CorvaneSDK/Games/Landing/TournamentsSelectLocationView.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Item = FeaturedGamePageItem;
using Model = GamesLandingViewModel;

// Where the page's cards lead.
struct Ways {
    // Shared pointers, so a copy of Ways held by a closure keeps the model alive after the view
    // that made it is gone.
    std::shared_ptr<Model> model;
    std::shared_ptr<NavigationStack> stack;

    void open(const TournamentsMatchup& tournament) const {
        stack->push(Screen::tournamentDetail(tournament, false, updated()));
    }
    // For when the tournament itself isn't at hand; launchedFromButton tells the detail page that
    // the player came by the join button rather than by a card.
    void open(const std::string& tournamentId, bool launchedFromButton = false) const {
        stack->push(Screen::tournamentDetail(tournamentId, launchedFromButton, updated()));
    }
    void open(const Item& item) const {
        // An item without a tournament id is a game, and setting selectedGameId raises the confirm
        // cover bound to it. Otherwise the tournament goes along if it has an id of its own;
        // failing that, the page is opened by the item's id alone.
        if (!item.tournamentId)
            model->selectedGameId = item.gameId;
        else if (item.tournament && !item.tournament->id.empty())
            open(*item.tournament);
        else
            open(*item.tournamentId);
    }

    // Whoever joins has an account with an address, and for money a proven identity.
    void join(const Item& item) const {
        // The lines below read item.tournament and item.tournamentId unchecked, so offersToJoin
        // must hold only for items that have both.
        if (!offersToJoin(item)) return open(item);
        const bool isFree = item.tournament->buyInAmount.isZero();
        // With a buy-in of 0 an email and zip are enough; with a buy-in of 5 the player must be
        // verified. Whoever passes goes straight on.
        if (isFree ? model->hasEmailAndZip() : model->isUserVerified()) return open(*item.tournamentId, true);
        // Ways is copied, not captured by this, because the flow ends after the card's callback
        // has returned. A finished flow is followed by half a second's wait before the tournament
        // is pushed; an abandoned one leads nowhere.
        auto goOn = [ways = *this, id = *item.tournamentId](bool isDone) -> Async<> {
            if (isDone && co_await sleepFor(0.5)) ways.open(id, true);
        };
        using enum CorvaneIDVerificationProcedure;
        stack->present(isFree ? Screen::accountVerification(goOn)
                              : Screen::idVerification(fullKYCVerification, goOn));
    }

 private:
    Screen::TournamentUpdated updated() const {
        // Changes made on the detail page come back to the matching tile through the model.
        return [model = model](const TournamentsMatchup& tournament) { model->update(tournament); };
    }
};

View header(const Ways& to, const DismissAction& dismiss) {
    using Icon = FeaturedNavigationHeader::Icon;
    const auto& [model, stack] = to;
    return FeaturedNavigationHeader{
        .headers = {{.icon = Icon::close, .action = dismiss},
                    {.icon = Icon::spacer},
                    {.icon = Icon::search, .action = [model] { model->searchButtonPressed(); }},
                    {.icon = Icon::addMoney, .action = [model] { model->fundsButtonPressed(); }},
                    {.icon = Icon::profile,
                     .action = [model, stack] { model->userProfileTapped(stack); },
                     .player = model->player(),
                     .picture = model->userProfileImage()}}}
        .padding(Edge::horizontal, 16)
        .padding(Edge::bottom, 8);
}

View venue(const std::shared_ptr<Model>& model) {
    const auto& location = model->location();
    // A place may be unknown, or known without a name; both fall back to the invitation to select
    // one.
    const std::string name = location ? location->displayName.value_or("") : "";
    return button(hstack({.spacing = 4},
                         {
                             image("location").resizable().frame(18, 18),
                             text(name.empty() ? localized("Select Location") : name)
                                 .font(CorvaneFont::bodySmall)
                                 .lineLimit(1)
                                 .truncation(Truncation::tail),
                         })
                      .foregroundColor(readable(CorvaneColor::corvaneTertiary))
                      .padding(Edge::vertical, 6)
                      .contentShape(),
                  [=] { model->locationSelectorTapped(); })
        .padding(Edge::horizontal, 16);
}

View page(const Ways& to, const DismissAction& dismiss) {
    const auto& model = to.model;
    auto cards = [=](const std::vector<std::vector<Item>>& items, bool isLoading) {
        return FeaturedGameCard{.items = items,
                                .isLoading = isLoading,
                                .cardTapped = [=](const Item& item) { to.open(item); },
                                .buttonTapped = [=](const Item& item) { to.join(item); }}
            .padding(Edge::top, 8)
            .padding(Edge::bottom, 25);
    };
    View reminders = ReminderCardView{
        .cards = model->reminderCardsList, .cardTapped = [=](const Item::ReminderCard& card) {
            // A reminder without a matchup id does nothing when tapped.
            if (card.matchupId) to.open(*card.matchupId);
        }}.padding(Edge::bottom, 8);
    View content = vstack({.alignment = HorizontalAlignment::leading, .spacing = 0},
                          {
                              model->reminderCardsList().empty() ? View() : reminders,
                              model->showLocationSelector() ? venue(model) : View(),
                              LoadedView{.of = model->page(),
                                         .loading = cards(Item::placeholders(), true),
                                         .empty = View(),
                                         .content = [=] { return cards(model->featuredItems(), false); }},
                          });
    // The header stands outside the scroll view and so stays put while the content moves.
    return vstack({.spacing = 0}, {
                                      header(to, dismiss),
                                      scrollView({.indicators = false}, content)
                                          .frame({.maxHeight = infinity})
                                          .apply(pullToRefresh, model->page()),
                                  });
}

View joinCode(const Ways& to) {
    const auto& model = to.model;
    // The sheet mirrors the model: joining gives the loading state and the problem,
    // joinPrivateTournamentSuccess the success. What is found comes back through the callback,
    // which the model calls after it has closed the sheet.
    return PrivateTournamentOverlay{
        .joinCode = model->joinCode,
        .isLoading = model->joining.isLoading(),
        .success = model->joinPrivateTournamentSuccess(),
        .problem = model->joining.errorMessage,
        .submitAction =
            [=] { model->joinPrivateTournament([=](const TournamentsMatchup& found) { to.open(found); }); },
        .dismissAction = [=] { model->track("JoinCodeSheetCancelTapped"); }}
        .onAppear([=] { model->track("JoinCodeSheetViewed"); });
}

View funds(const Ways& to) {
    // Takes the function that makes the screen, not the screen, so it is made at the tap. The
    // sheet's flag is cleared first, so that the sheet gives way before the next screen is
    // presented.
    auto open = [=](Screen (*place)()) {
        return [=] {
            to.model->showFundsOverlay = false;
            to.stack->present(place());
        };
    };
    return CurrentFundsSheetOverlay{.currentFunds = to.model->balanceText(),
                                    .addAction = open(Screen::addFunds),
                                    .withdrawalAction = open(Screen::withdrawalFunds)};
}

}  // namespace

View GamesLandingView::body(Context& context) const {
    auto model = context.owned<Model>(location, selectedGameId);
    auto dismiss = context.environment<DismissAction>();
    const Ways to{model, context.environment<NavigationStack>()};

    auto search = [=] {
        return GamesLandingSearchView{.model = model, .onItemSelected = [=](const Item& item) {
                                          // The search is put away first, so going back from the
                                          // item leads to the page and not to the results.
                                          withAnimation(Animation::standard(),
                                                        [=] { model->showSearchView = false; });
                                          to.open(item);
                                      }};
    };
    auto locations = [=] {
        return TournamentsSelectLocationView{
            .locations = model->locations(),
            .locationBannerUrl = model->locationBannerUrl(),
            // Without a place there is nothing to go back to.
            .closeAction =
                [=] {
                    if (!model->location()) return dismiss();
                    model->selectLocation = false;
                },
            .setLocation = [=](const std::string& id) { model->chooseLocation(id); }};
    };

    auto showMatchup = [=](const std::string& matchupId) {
        // The cover is bound to this id; left set, it would still be asked for while the contest
        // is pushed.
        model->selectedGameId = std::nullopt;
        to.stack->push(Screen::gypContestDetails(matchupId));
    };

    return (model->showSearchView() ? search() : page(to, dismiss))
        .apply(CorvanePartialSheet{.isPresented = model->showPrivateTournamentOverlay,
                                   .interactiveDismissDisabled = model->joining.isLoading(),
                                   .contentView = [=] { return joinCode(to); }})
        .apply(CorvanePartialSheet{.isPresented = model->showFundsOverlay,
                                   .contentView = [=] { return funds(to); }})
        .apply(CorvaneFullScreenCover{.isPresented = model->selectLocation, .content = locations})
        .apply(ConfirmGameCover{
            .gameId = model->selectedGameId, .initialAtStake = initialAtStake, .created = showMatchup})
        .onChange(to.stack->presentedView().has_value(),
                  [=](bool isCovered) {
                      // Only the return matters: when a presented screen such as the profile is
                      // gone, the model refetches its tiles or follows a place chosen elsewhere.
                      if (!isCovered) model->cameBack();
                  })
        .apply(corvaneKeyboardToolbar, [] { return View(); })
        .apply(onFloodlitGround);
}

static const Preview landing("Games page", [] { return NavigationStackView{.root = GamesLandingView{}}; });
// The location given here becomes the host's place for the whole process, so a landing page opened
// later without one starts there too and hides the choice of place.
static const Preview confirming("Games page, with a game to confirm", [] {
    return NavigationStackView{.root = GamesLandingView{.location = "here", .selectedGameId = "DARTS"}};
});
static const Preview landingAtAVenue("Games page, at a venue", [] {
    return NavigationStackView{.root = GamesLandingView{.location = "here"}};
});

}  // namespace corvane
