/*
 * Builds the public feed's header and its rows of cards on one shared view model. The header
 * writes search text, sort order and filters into the model, which loads the list again;
 * publicFeedCards reads the result as a live and an upcoming group. Cards report their position
 * back when they appear, and from that the model decides on the button that leads back to the top.
 */
#include "CorvaneSDK/Contests/PublicFeed/PublicFeed.hpp"

#include "CorvaneSDK/Contests/PublicFeed/ContestCardStack.hpp"
#include "CorvaneSDK/Contests/PublicFeed/PublicFeedViewModel.hpp"
#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheet.hpp"
#include "CorvaneSDK/Core/Components/Controls/FilterButton.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Controls/RadioButton.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

using Model = std::shared_ptr<PublicFeedViewModel>;

// The title is the raw value itself, which the view model also stores as the saved choice.
// Rewording it makes a stored order unreadable, and the feed then falls back to newestToOldest.
static std::string titleOf(PublicFeedSortOrder order) {
    return std::string(rawValue(order));
}

// The wheel writes straight into publicFeedSortOrder; saving the choice and loading the list hang
// on that property's onSet in the view model.
static View orderWheel(const Model& model) {
    using enum PublicFeedSortOrder;
    return PickerWheel<PublicFeedSortOrder>{
        .options = {newestToOldest, startingSoonest},
        .selection = model->publicFeedSortOrder,
        .numberOfVisibleItems = 7,
        .content = [](PublicFeedSortOrder order, bool) { return text(titleOf(order)); }};
}

// One button with two jobs: with something active it clears, otherwise it opens the sheet. Search
// text alone counts as active, so after typing "Smith" a tap empties the search instead of showing
// the filters. The state is asked again at the tap, not taken from when the button was drawn.
static View filterButton(const Model& model, const State<bool>& showFilterSheet) {
    return FilterButton{
        .isActive = model->hasActiveFilters(), .action = [=] {
            container().resolve<AnalyticsService>()->trackEvent("PublicSportsFeedFiltersPressed");
            if (model->hasActiveFilters())
                model->clearFilters();
            else
                showFilterSheet = true;
        }};
}

View PublicFeedHeader::body(Context& context) const {
    // Both flags live in the context, so they outlast a new run of body. Each is shared between
    // the control that raises it and the overlay that it presents.
    const auto choosesOrder = context.state(false);
    const auto showFilterSheet = context.state(false);
    // Called at the beginning and the end of editing; only the beginning is counted.
    const auto searching = [](bool begins) {
        if (begins) container().resolve<AnalyticsService>()->trackEvent("PublicSportsFeedSearchPressed");
    };
    return vstack({.spacing = 15},
                  {
                      hstack({
                          SearchBar{.placeholder = "Search Matchups",
                                    .searchText = model->searchText,
                                    .onEditingChanged = searching},
                          filterButton(model, showFilterSheet),
                      }),
                      hstack({
                          text("Public Matchups Feed").font(CorvaneFont::h4).lineLimit(1).minimumScale(0.7),
                          spacer(),
                          DropDownClearView{.title = titleOf(model->publicFeedSortOrder()),
                                            .action = [=] { choosesOrder = true; }}
                              .fixedSize(),
                      }),
                  })
        .padding(Edge::horizontal, corvaneHorizontal)
        .padding(Edge::vertical, 15)
        .apply(CorvaneSheet{.isPresented = showFilterSheet,
                            .contentView =
                                [model = model] {
                                    return CorvaneSportsFilterSheet{
                                        .selectedFilters = [=](const FeedFilters& chosen) {
                                            // Loads the list even if the same filters are chosen
                                            // again, since applyFilters doesn't compare.
                                            model->applyFilters(chosen);
                                        }};
                                }})
        .apply(PickerWheelOverlay{.title = "Select Sort Order",
                                  .isPresented = choosesOrder,
                                  .wheel = [model = model] { return orderWheel(model); }});
}

// Takes each group once, up front, so that headings, positions and cards rest on the same two
// lists. Matchups whose state is unknown are in neither and get no card.
View publicFeedCards(const Model& model) {
    const auto live = model->liveMatchups(), upcoming = model->upcomingMatchups();
    std::vector<FeedItem> items;
    const auto add = [&](const std::string& heading, const std::vector<MatchupType>& matchups) {
        // An empty group gets no heading either.
        if (matchups.empty()) return;
        items.push_back({.heading = localized(heading)});
        for (FeedItem& item : displayableItems(matchups)) items.push_back(std::move(item));
    };
    // Must come before the loop that sets positions to 0: at that point items holds the live group
    // alone. Were the upcoming cards already in it, theirs would be lost too, and scrolling down
    // would never bring up the button.
    add("LIVE GAMES", live);
    // Whoever reads the live games isn't far down yet when others follow.
    if (!upcoming.empty())
        for (FeedItem& item : items) item.position = 0;
    add("COMING UP", upcoming);
    // The closure keeps the model alive as long as the rows that call it.
    return forEach(items, &FeedItem::identity, [model](const FeedItem& item) {
        return FeedCard{.item = item}
            .apply(AuthenticateOnTap{.analyticName = "PublicFeedPressed"})
            .onAppear([=, position = item.position] { model->matchupAppeared(position); });
    });
}

}  // namespace corvane
