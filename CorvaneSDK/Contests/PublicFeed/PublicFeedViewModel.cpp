#include "CorvaneSDK/Contests/PublicFeed/PublicFeedViewModel.hpp"

#include "CorvaneSDK/Contests/PublicFeed/FeedNews.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

static constexpr auto category = "PublicFeed";
static constexpr auto sortOrderKey = "publicFeedSortOrder";
static constexpr int showBackToTopItemCount = 20;

void PublicFeedViewModel::init() {
    matchups.onFailure(LoggedFailure{.log = "Public feed load error ",
                                     .category = category,
                                     .player = "Error getting more items. Please Retry"});
    matchups.onSet([this](const auto&) {
        if (std::ssize(matchups()) <= showBackToTopItemCount) matchupAppeared(0);
    });
    publicFeedSortOrder = fromRawValue<PublicFeedSortOrder>(userDefaults().string(sortOrderKey).value_or(""))
                              .value_or(PublicFeedSortOrder::newestToOldest);
    publicFeedSortOrder.onSet([this](PublicFeedSortOrder before) {
        if (before == publicFeedSortOrder()) return;
        userDefaults().set(sortOrderKey, rawValue(publicFeedSortOrder()));
        matchups.load();
    });

    auth->userId.publisher().removeDuplicates().sink([this] { matchups.load(); }).store(cancellables);
    searchText.publisher()
        .removeDuplicates()
        .dropFirst()
        .debounce(0.5)
        .sink([this] {
            if (searchText() != askedText) matchups.load();
        })
        .store(cancellables);
    followNews(matchups, category).store(cancellables);
    refreshAfterAbsence(matchups, category).store(cancellables);
}

// --- What it asks for ---

Async<Page<MatchupType>> PublicFeedViewModel::page(std::optional<std::string> from) {
    const auto only = [](const std::optional<std::string>& id) {
        return id ? std::optional(std::vector{*id}) : std::nullopt;
    };
    if (from)
        log->debug("Loading next page of data", category);
    else
        askedText = searchText();
    log->debug("Updating Matchups", category);
    const auto page = co_await feedPage({.limit = config->limitsFeedItems(),
                                         .cursor = from,
                                         .sortOrder = publicFeedSortOrder(),
                                         .searchText = askedText,
                                         .sports = only(sportFilter),
                                         .scheduleIds = only(scheduleFilter)});
    if (!page.next)
        log->debug("No next page of data available", category);
    else if (page.elements.empty())
        log->debug("No valid matchups in page so fetching next page immediately", category);
    co_return page;
}

void PublicFeedViewModel::applyFilters(const std::optional<Sport>& sport,
                                       const std::optional<Schedule>& schedule) {
    sportFilter = sport ? std::optional(sport->id) : std::nullopt;
    scheduleFilter = schedule ? std::optional(schedule->id) : std::nullopt;
    matchups.load();
}

bool PublicFeedViewModel::hasActiveFilters() const {
    return !searchText().empty() || sportFilter || scheduleFilter;
}

void PublicFeedViewModel::clearFilters() {
    searchText = "";
    applyFilters({}, {});
}

void PublicFeedViewModel::cameBack() {
    if (int64_t(matchups().size()) <= config->limitsFeedItems()) matchups.refresh();
}

// --- What is shown ---

// Whether the game has begun on which the player is, or would be.
static std::optional<bool> isLive(const CorvaneMatchup& matchup, const std::string& player) {
    const auto& sides = matchup.participantGroups;
    const auto* side = pointerToFirst(sides, [&](const auto& one) { return one.contains(player); });
    if (!side)
        side = pointerToFirst(sides, [&](const auto& one) { return !one.contains(matchup.creatorId); });
    if (!side) return std::nullopt;
    if (const auto& team = side->professionalTeamDetails)
        return team->schedule.status == Schedule::Status::inProgress;
    const auto& backed = side->professionalPlayerDetails;
    if (!backed || !backed->player.schedule) return std::nullopt;
    return backed->player.schedule->status == Schedule::Status::inProgress;
}

std::vector<MatchupType> PublicFeedViewModel::matchupsThatAre(bool live) const {
    const std::string player = CorvaneUser::current().id;
    std::vector<MatchupType> found;
    for (const MatchupType& one : matchups())
        if (one.matchup() && isLive(*one.matchup(), player) == live) found.push_back(one);
    return found;
}

std::vector<MatchupType> PublicFeedViewModel::liveMatchups() const {
    return matchupsThatAre(true);
}
std::vector<MatchupType> PublicFeedViewModel::upcomingMatchups() const {
    return matchupsThatAre(false);
}

bool PublicFeedViewModel::hasNothingToShow() const {
    const auto isShown = [player = CorvaneUser::current().id](const MatchupType& one) {
        return one.matchup() && isLive(*one.matchup(), player).has_value();
    };
    return !matchups.hasMore() && std::ranges::none_of(matchups(), isShown);
}

void PublicFeedViewModel::matchupAppeared(int position) {
    const bool isFarDown = position > showBackToTopItemCount;
    if (isFarDown != showBackToTopButton()) showBackToTopButton = isFarDown;
}

}  // namespace corvane
