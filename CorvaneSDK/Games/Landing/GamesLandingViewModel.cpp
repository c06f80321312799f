/*
 * Keeps the state behind the games page: the place, the rows of cards, the search and the joining
 * of private tournaments. Settling on a place comes first, since the rows are fetched for it: init
 * takes it from the host or the last visit, and failing both it waits for the list of locations.
 * When rows arrive, the reminders are gathered and a timer is set for the next turn, whose refresh
 * brings rows again. Search items are fetched together and filtered in memory. placeId is unset
 * until a place is decided, and empty when there is none to choose.
 */
#include "CorvaneSDK/Games/Landing/GamesLandingViewModel.hpp"

#include <map>
#include <ranges>

#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/GYPCategory.hpp"
#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "GeneratedAPI/GetPrivateTournamentByCodeQuery.hpp"
#include "GeneratedAPI/GetTenantConfigurationDataQuery.hpp"
#include "GeneratedAPI/IRLCategoriesQuery.hpp"
#include "GeneratedAPI/LocationsQuery.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/UI/Animation.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

constexpr auto logCategory = "IRLCreateContest";
// Serves as both id and name of the first search category; filteredItems knows that category by
// this name.
constexpr auto tournamentsCategory = "Tournaments";
constexpr int64_t mostTournaments = 1000;
constexpr double untilSuccessIsRead = 1;

// As the host has configured it, until a flow is opened at another place.
std::string& hostLocationId() {
    // One value for the whole process: it starts from the setting, and the constructor of a model
    // may replace it afterwards.
    struct Told {
        std::string id = settings().locationId.value_or("");
    };
    return process().part<Told>().id;
}

}  // namespace

GamesLandingViewModel::GamesLandingViewModel(const std::optional<std::string>& hostLocationId,
                                             const std::optional<std::string>& selectedGameId) {
    if (!selectedGameId.value_or("").empty()) this->selectedGameId = selectedGameId;
    // The parameter hides the function of the same name, hence the qualification. An empty place
    // leaves the earlier one standing.
    if (!hostLocationId.value_or("").empty()) corvane::hostLocationId() = *hostLocationId;
}

void GamesLandingViewModel::init() {
    const auto noGames = [](const char* what) {
        return LoggedFailure{.log = what,
                             .category = logCategory,
                             .player = "There are currently no games available. Please check back soon!"};
    };
    // The handlers are put in place before anything is loaded, so no result or failure can arrive
    // unheard.
    locations.onFailure(noGames("Failed GetLocationsQuery "));
    featuredItems.onFailure(noGames("Failed fetchGamesList "));
    searchItems.onFailure(noGames("Failed fetchGamesList "));
    locations.onSet([this](const auto&) { locationsArrived(); });
    featuredItems.onSet([this](const auto&) {
        refreshReminderCards();
        awaitNextTurn();
    });

    cancellables.push_back(assign(user->avatarImage.publisher(), userProfileImage));
    cancellables.push_back(assign(user->currentUser.publisher(), player));
    player.onSet([this](const CorvaneUser& before) {
        if (before.id != player().id) playerChanged();
    });

    // The host's place wins over the last one visited. The last one can be shown at once, while
    // for the host's place only the id is known until the locations arrive.
    if (!hostLocationId().empty()) {
        settle(hostLocationId());
    } else if (const auto last = lastLocation()) {
        location = last;
        settle(last->id);
    }
    locations.refresh();
    locationBannerUrl.refresh();
    searchItems.refresh();
}

// --- Where ---

Async<std::vector<FeaturedLocation>> GamesLandingViewModel::fetchLocations() {
    const auto data = co_await api->fetch(GraphSchema::LocationsQuery{});
    co_return models<FeaturedLocation>(data.locations());
}

Async<std::optional<std::string>> GamesLandingViewModel::fetchLocationBanner() {
    const std::string tenant = auth->tenantId.value().value_or("");
    co_return tenantLogoURL(co_await api->fetch(GraphSchema::GetTenantConfigurationDataQuery{.id = tenant}));
}

void GamesLandingViewModel::locationsArrived() {
    // With a place decided, location becomes its entry in the new list, or nothing when the list
    // lacks it, and lastLocation follows. Without one, an empty list settles for no place, and a
    // list with entries asks the player; the rows wait for the answer.
    if (placeId) {
        const auto isHere = [&](const FeaturedLocation& one) { return one.id == *placeId; };
        location = firstWhere(locations(), isHere);
        lastLocation = location();
    } else if (locations().empty()) {
        settle("");
    } else {
        selectLocation = true;
    }
}

bool GamesLandingViewModel::showLocationSelector() const {
    return hostLocationId().empty() && locations().size() > 1;
}

void GamesLandingViewModel::locationSelectorTapped() {
    locations.refresh();
    selectLocation = true;
    track("LocationSelectorTapped");
}

void GamesLandingViewModel::chooseLocation(const std::string& id) {
    selectLocation = false;
    if (placeId == id) return;
    // settle must come first. On a first choice placeId is still unset, and locationsArrived would
    // take that as undecided and open the chooser again.
    settle(id);
    locationsArrived();
}

// On another page of games they may have joined something, or gone elsewhere.
void GamesLandingViewModel::cameBack() {
    const auto last = lastLocation();
    // lastLocation can tell of a move made on another page: if this page is at A and B is stored
    // there, B is chosen and its rows loaded. Otherwise the same place is refreshed.
    if (hostLocationId().empty() && last && placeId != last->id)
        chooseLocation(last->id);
    else if (placeId)
        featuredItems.refresh();
}

void GamesLandingViewModel::settle(const std::string& placeId) {
    // fetchFeaturedItems reads placeId, so it is set before the load.
    this->placeId = placeId;
    featuredItems.load();
}

// --- What the page shows ---

Async<std::vector<GamesLandingViewModel::FeaturedRow>> GamesLandingViewModel::fetchFeaturedItems() {
    const auto items = featuredGamePageItems(
        co_await api->fetch(makeFeaturedGamesPageItemsQuery(false, placeId, user->userId())));
    // The map sorts the rows by groupOrder, and items keep their order within a row: orders 2, 0,
    // -1, 0 give a row of two for 0, then a row of one for 2.
    std::map<int64_t, FeaturedRow> groups;
    for (const FeaturedGamePageItem& item : items)
        if (item.groupOrder >= 0) groups[item.groupOrder].push_back(item);
    // No rows count as a failure, so the player gets the message set in init.
    if (groups.empty()) throw APIError("Games Is Empty");
    const auto rows = std::views::values(groups);
    co_return std::vector<FeaturedRow>(rows.begin(), rows.end());
}

void GamesLandingViewModel::update(const TournamentsMatchup& tournament) {
    // The tournament may stand in several rows, so the search goes on after a match; within a row
    // the first match is replaced.
    featuredItems.modify([&](std::vector<FeaturedRow>& rows) {
        for (FeaturedRow& row : rows) {
            const auto tile = std::ranges::find_if(row, [&](const FeaturedGamePageItem& item) {
                return item.tournament && item.tournament->id == tournament.id;
            });
            if (tile == row.end()) continue;
            // Its own page knows the first prize only, not the whole pot.
            TournamentsMatchup latest = tournament;
            latest.potTotal = tile->tournament->potTotal;
            latest.potNetAmount = tile->tournament->potNetAmount;
            tile->tournament = std::move(latest);
        }
    });
}

void GamesLandingViewModel::awaitNextTurn() {
    std::optional<Date> next;
    for (const FeaturedRow& row : featuredItems())
        for (const FeaturedGamePageItem& item : row)
            if (const auto turn = item.tournament ? item.tournament->nextTurn() : std::nullopt)
                next = std::min(next.value_or(*turn), *turn);
    // The wait runs by the backend's clock, plus one second so that the turn is past: a turn at
    // 20:00:00, seen at 19:59:30, gives 31 seconds.
    if (next) nextTurn = mainQueue().timer(*next - backendsTime() + 1, [this] { featuredItems.refresh(); });
}

void GamesLandingViewModel::refreshReminderCards() {
    std::vector<FeaturedGamePageItem::ReminderCard> cards;
    for (const FeaturedRow& row : featuredItems())
        for (const FeaturedGamePageItem& item : row)
            for (const auto& card : item.reminderCards)
                if (item.groupOrder == 0 && !dismissed->contains(card)) cards.push_back(card);
    // Numbered after the filtering, so dismissed cards leave no gaps: three that remain are 1, 2
    // and 3 of 3.
    for (std::size_t i = 0; i < cards.size(); ++i) {
        cards[i].index = int64_t(i) + 1;
        cards[i].cardCount = int64_t(cards.size());
    }
    reminderCardsList = std::move(cards);
}

// --- The search ---

Async<GamesLandingViewModel::SearchItems> GamesLandingViewModel::fetchSearchItems() {
    // Asked for in a task of its own, so the two requests needn't wait for each other; if either
    // fails, so does the whole search.
    Task asking([api = api]() -> Async<std::vector<GYPCategory>> {
        co_return GYPCategory::list(co_await api->fetch(GraphSchema::IRLCategoriesQuery{}));
    });
    const auto tournaments =
        co_await fetchRecommendedTournaments(api, false, mostTournaments, user->userId());
    const auto categories = co_await asking.value();

    SearchItems found{.categories = {{.id = tournamentsCategory, .name = tournamentsCategory}},
                      .items = {tournaments.begin(), tournaments.end()}};
    std::vector<GYPGame> games;
    for (const GYPCategory& category : categories) {
        found.categories.push_back({category.id, capitalized(category.name)});
        games.insert(games.end(), category.games.begin(), category.games.end());
    }
    // A game listed under two categories would otherwise appear twice. The filter goes by the
    // game's own categoryIds, not by where it was listed.
    games = deduped(games, &GYPGame::id);
    found.items.insert(found.items.end(), games.begin(), games.end());
    co_return found;
}

std::vector<GamesLandingViewModel::FeaturedCarouselItem> GamesLandingViewModel::filteredItems() const {
    const std::string text(trimmed(searchText()));
    // A chosen category overrides the text, which is then not looked at.
    const auto& category = selectedItemCategory();
    const struct {
        const std::string& text;
        const std::optional<GamesSearchItemCategory>& category;

        bool operator()(const GYPGame& game) const {
            if (!category) return containsIgnoringCase(game.name, text);
            return std::ranges::count(game.categoryIds, category->id) > 0;
        }
        bool operator()(const TournamentsMatchup& tournament) const {
            if (!category) return containsIgnoringCase(tournament.title, text);
            // Categories other than the tournaments' own are sought in the title: with Darts
            // chosen, a tournament called "Friday darts" is found.
            return category->name == tournamentsCategory ||
                   containsIgnoringCase(tournament.title, category->name);
        }
    } matches{text, category};

    std::vector<FeaturedCarouselItem> found;
    for (const FeaturedCarouselItem& item : searchItems().items)
        if (std::visit(matches, item)) found.push_back(item);
    return found;
}

// --- Private tournaments ---

void GamesLandingViewModel::joinPrivateTournament(
    const std::function<void(const TournamentsMatchup&)>& onSuccess) {
    // While the success is being shown a second submit is ignored, so the tournament doesn't open
    // twice.
    if (joinPrivateTournamentSuccess()) return;
    joining.start([this, onSuccess]() -> Async<> {
        std::optional<TournamentsMatchup> found;
        try {
            found = privateTournament(co_await api->fetch(GraphSchema::GetPrivateTournamentByCodeQuery{
                .code = joinCode(), .currentUserId = currentUserVariable(user->userId())}));
        } catch (const APIError& error) {
            // A graphQL error leaves found empty and so ends as an invalid code below; other kinds
            // ask the player to try again.
            LoggedFailure{.category = logCategory}(error);
            // Only the backend can say that a code is wrong.
            if (error.kind() != APIError::Kind::graphQL)
                throw std::runtime_error("The code couldn't be checked. Please try again.");
        }
        if (!found) {
            track("JoinCodeInvalidViewed");
            throw std::runtime_error("Invalid join code");
        }
        joinPrivateTournamentSuccess = true;
        // The success is seen for a moment before the sheet goes. It is reset first, whether or
        // not the sheet is still up, because a submit is refused while it is set.
        openingFound = mainQueue().timer(untilSuccessIsRead, [this, onSuccess, found = *found] {
            joinPrivateTournamentSuccess = false;
            if (!showPrivateTournamentOverlay()) return;  // they have thought better of it
            showPrivateTournamentOverlay = false;
            showSearchView = false;
            joinCode = "";
            track("JoinCodeSubmitTapped");
            onSuccess(found);
        });
    });
}

// --- The player ---

// The tiles and their reminders are meant for one of them.
void GamesLandingViewModel::playerChanged() {
    if (placeId) featuredItems.load();
    searchItems.refresh();
}

std::string GamesLandingViewModel::balanceText() const {
    const auto balance = user->userBalance();
    return balance ? NumberFormatter::withDollarSymbol(*balance) : "";
}

bool GamesLandingViewModel::isUserVerified() const {
    const auto& known = user->currentUser.value().private_;
    // Details not yet known count as unverified, which sends a paying player to the verification
    // flow.
    return known && (known->accountStatus == VerificationStatus::verified ||
                     known->accountStatus == VerificationStatus::ageAssuranceVerified);
}

bool GamesLandingViewModel::hasEmailAndZip() const {
    const auto& known = user->currentUser.value().private_;
    return known && known->hasEmailAndZip();
}

// --- Taps ---

void GamesLandingViewModel::searchButtonPressed() {
    withAnimation(Animation::standard(), [this] { showSearchView = !showSearchView(); });
    track("SearchButtonPressed");
}

void GamesLandingViewModel::fundsButtonPressed() {
    track("FundsButtonPressed");
    showFundsOverlay = true;
}

void GamesLandingViewModel::userProfileTapped(const std::shared_ptr<NavigationStack>& stack) {
    track("UserProfileTapped");
    stack->present(Screen::profile());
}

void GamesLandingViewModel::privateTournamentKeyTapped() {
    showPrivateTournamentOverlay = true;
    track("PrivateTournamentKeyTapped");
}

}  // namespace corvane
