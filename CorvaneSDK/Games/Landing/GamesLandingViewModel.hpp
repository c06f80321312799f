#pragma once

#include <functional>
#include <variant>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "CorvaneSDK/Core/Models/FeaturedLocation.hpp"
#include "CorvaneSDK/Core/Models/Values/CodableAppStorage.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Games/Landing/DismissedReminders.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class NavigationStack;

// Behind the games landing and its search: where the player is, and what there is to play.
class GamesLandingViewModel : public ObservableObject {
 public:
    using FeaturedRow = std::vector<FeaturedGamePageItem>;
    using FeaturedCarouselItem = std::variant<TournamentsMatchup, GYPGame>;

    struct SearchItems {
        std::vector<GamesSearchItemCategory> categories = {};
        std::vector<FeaturedCarouselItem> items = {};

        bool empty() const { return items.empty(); }
    };

    // A host that knows where its players are says so. From then on nobody in this program is asked. A game that is
    // given is to be confirmed at once.
    explicit GamesLandingViewModel(const std::optional<std::string>& hostLocationId = {},
                                   const std::optional<std::string>& selectedGameId = {});
    void init();

    // --- Where ---

    Loaded<std::vector<FeaturedLocation>> locations{this, [this] { return fetchLocations(); }};
    Loaded<std::optional<std::string>> locationBannerUrl{this, [this] { return fetchLocationBanner(); }};
    Published<std::optional<FeaturedLocation>> location{this};
    Published<bool> selectLocation{this, false};  // the player is to say where they are

    bool showLocationSelector() const;
    void locationSelectorTapped();
    void chooseLocation(const std::string& id);
    // The player looks at it again, after something that stood in front.
    void cameBack();

    // --- What the page shows ---

    // A row may be empty.
    Loaded<std::vector<FeaturedRow>> featuredItems{this, [this] { return fetchFeaturedItems(); }};
    Published<std::vector<FeaturedGamePageItem::ReminderCard>> reminderCardsList{this};

    Published<std::optional<std::string>> selectedGameId{this};  // waits for a word of confirmation

    // What the page waits for: as long as nobody knows where the player is, nothing is featured.
    std::shared_ptr<Loading> page() {
        const bool isAsking = !placeId && locations().empty();
        return isAsking ? std::shared_ptr<Loading>(locations) : std::shared_ptr<Loading>(featuredItems);
    }
    void update(const TournamentsMatchup& tournament);

    // --- The search ---

    Published<bool> showSearchView{this, false};
    Published<std::string> searchText{this};
    Published<std::optional<GamesSearchItemCategory>> selectedItemCategory{this};
    Loaded<SearchItems> searchItems{this, [this] { return fetchSearchItems(); }};

    std::vector<FeaturedCarouselItem> filteredItems() const;

    // --- Private tournaments ---

    Published<bool> showPrivateTournamentOverlay{this, false};
    Published<std::string> joinCode{this};
    Submission joining{this};
    Published<bool> joinPrivateTournamentSuccess{this, false};

    // Looks for the one with the join code, and hands it over once the player has read that it is there.
    void joinPrivateTournament(const std::function<void(const TournamentsMatchup&)>& onSuccess);

    // --- The player ---

    Published<std::shared_ptr<const Picture>> userProfileImage{this};
    Published<CorvaneUser> player{this};
    Published<bool> showFundsOverlay{this, false};

    std::string balanceText() const;
    bool isUserVerified() const;
    bool hasEmailAndZip() const;

    // --- Taps ---

    void searchButtonPressed();
    void fundsButtonPressed();
    void userProfileTapped(const std::shared_ptr<NavigationStack>& stack);
    void privateTournamentKeyTapped();
    void track(const std::string& event) const { analytics->trackEvent(event); }

 private:
    Async<std::vector<FeaturedLocation>> fetchLocations();
    Async<std::optional<std::string>> fetchLocationBanner();
    Async<std::vector<FeaturedRow>> fetchFeaturedItems();
    Async<SearchItems> fetchSearchItems();

    void locationsArrived();
    void settle(const std::string& placeId);
    void refreshReminderCards();
    void playerChanged();
    void awaitNextTurn();

    Injected<AnalyticsService> analytics;
    Injected<AuthenticationService> auth;
    Injected<GraphQLAPI> api;
    Injected<UserService> user;
    Injected<DismissedReminders> dismissed;

    std::optional<std::string> placeId;  // an empty one is anywhere
    AnyCancellable openingFound;
    AnyCancellable nextTurn;  // of a tournament that is shown
    const CodableAppStorage<FeaturedLocation> lastLocation{"lastLocation"};
};

}  // namespace corvane
