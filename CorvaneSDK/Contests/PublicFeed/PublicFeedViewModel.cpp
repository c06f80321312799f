/*
 * Runs the full public feed: it asks for pages, remembers where each matchup was placed, and
 * splits the list into live and upcoming. Changes of user, search, order or filters start a load,
 * which comes through page; what arrives passes through matchupsChanged. Places are kept from a
 * matchup's arrival until the list starts over, so news about a game doesn't move its card. init
 * must run before anything else, as it connects all of this.
 */
#include "CorvaneSDK/Contests/PublicFeed/PublicFeedViewModel.hpp"

#include "CorvaneSDK/Contests/PublicFeed/FeedNews.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

static constexpr auto category = "PublicFeed";
static constexpr auto sortOrderKey = "publicFeedSortOrder";
// Serves as a limit both for a card's position and for the length of the list.
static constexpr int showBackToTopItemCount = 20;

void PublicFeedViewModel::init() {
    matchups.onFailure(LoggedFailure{.log = "Public feed load error ",
                                     .category = category,
                                     .player = "Error getting more items. Please Retry"});
    matchups.onSet([this](const auto&) { matchupsChanged(); });
    // Set before onSet is connected, so restoring the saved order neither writes it back nor
    // starts a load. A missing or unknown value gives newestToOldest.
    publicFeedSortOrder = fromRawValue<PublicFeedSortOrder>(userDefaults().string(sortOrderKey).value_or(""))
                              .value_or(PublicFeedSortOrder::newestToOldest);
    // The handler receives the old value; picking the same order again does nothing.
    publicFeedSortOrder.onSet([this](PublicFeedSortOrder before) {
        if (before == publicFeedSortOrder()) return;
        userDefaults().set(sortOrderKey, rawValue(publicFeedSortOrder()));
        matchups.load();
    });

    auth->userId.publisher().removeDuplicates().sink([this] { matchups.load(); }).store(cancellables);
    // Waits for half a second without typing. If a load has meanwhile taken the text, as when
    // filters are applied right after typing "ab", askedText is already "ab" and no second load
    // follows.
    searchText.publisher()
        .removeDuplicates()
        .dropFirst()
        .debounce(0.5)
        .sink([this] {
            if (searchText() != askedText) matchups.load();
        })
        .store(cancellables);
    // The first value is passed over, because it may be an event from before this model existed.
    events->event.publisher()
        .dropFirst()
        .sink([this](const std::optional<Event>& event) {
            if (event && event->kind == Event::Kind::sportsMatchupCreated) newMatchup = event->id;
        })
        .store(cancellables);
    user->lastKnownState.publisher()
        .sink([this](const LastKnownState& state) { lastKnownState = state; })
        .store(cancellables);
    followNews(matchups, category).store(cancellables);
    refreshAfterAbsence(matchups, category).store(cancellables);
}

// --- What it asks for ---

Async<Page<MatchupType>> PublicFeedViewModel::page(std::optional<std::string> from) {
    // Turns a single choice into a list of one ID, and no choice into no restriction.
    const auto only = [](const auto& chosen) {
        return chosen ? std::optional(std::vector{chosen->id}) : std::nullopt;
    };
    if (from) {
        log->debug("Loading next page of data", category);
        awaitedMatchup.reset();  // whoever reads on stays where they are
    } else {
        // A list that starts over takes the current search text and forgets the old places. Later
        // pages use the same askedText, so typing during the reading can't mix two searches in one
        // list.
        askedText = searchText();
        places.clear();
    }
    log->debug("Updating Matchups", category);
    const auto page = co_await feedPage({.limit = config->limitsFeedItems(),
                                         .cursor = from,
                                         .sortOrder = publicFeedSortOrder(),
                                         .searchText = askedText,
                                         .sports = only(filters.sport),
                                         .scheduleIds = only(filters.schedule),
                                         .teamIds = only(filters.team),
                                         .playerIds = only(filters.player)});
    if (!page.next)
        log->debug("No next page of data available", category);
    else if (page.elements.empty())
        log->debug("No valid matchups in page so fetching next page immediately", category);
    co_return page;
}

void PublicFeedViewModel::applyFilters(const FeedFilters& chosen) {
    filters = chosen;
    matchups.load();
}

bool PublicFeedViewModel::hasActiveFilters() const {
    return !searchText().empty() || filters;
}

void PublicFeedViewModel::clearFilters() {
    // Emptied before the load, so that page asks with the empty text. The delayed search then
    // finds askedText equal and stays quiet.
    searchText = "";
    applyFilters({});
}

void PublicFeedViewModel::cameBack() {
    // Hands the new matchup over and empties newMatchup, so that a second return doesn't wait for
    // it again.
    awaitedMatchup = std::exchange(newMatchup, std::nullopt);
    // Refreshes for a created matchup, or if no more than one page has been read. With a limit of
    // 25, a list of 25 is refreshed, while one of 50 keeps its place.
    if (awaitedMatchup || int64_t(matchups().size()) <= config->limitsFeedItems()) matchups.refresh();
}

// --- What is shown ---

// Whether the game has begun on which the player is, or would be.
static std::optional<bool> isLive(const CorvaneMatchup& matchup, const std::string& player) {
    const auto& sides = matchup.participantGroups;
    const auto* side = pointerToFirst(sides, [&](const auto& one) { return one.contains(player); });
    // A player on neither side is judged by the first side without the creator, the one that is
    // open to them.
    if (!side)
        side = pointerToFirst(sides, [&](const auto& one) { return !one.contains(matchup.creatorId); });
    if (!side) return std::nullopt;
    // Team details decide first; a player's own schedule counts only without them. With no
    // schedule at all the answer is unknown, not false.
    if (const auto& team = side->professionalTeamDetails)
        return team->schedule.status == Schedule::Status::inProgress;
    const auto& backed = side->professionalPlayerDetails;
    if (!backed || !backed->player.schedule) return std::nullopt;
    return backed->player.schedule->status == Schedule::Status::inProgress;
}

std::optional<bool> PublicFeedViewModel::stoodLive(const MatchupType& matchup) const {
    if (!matchup.matchup()) return std::nullopt;
    // A remembered place wins over the present state, even if what was remembered is "unknown".
    const auto place = places.find(matchup.id());
    return place != places.end() ? place->second : isLive(*matchup.matchup(), CorvaneUser::current().id);
}

void PublicFeedViewModel::matchupsChanged() {
    // A list of 20 or fewer can't be scrolled far down, so the button is taken away.
    if (std::ssize(matchups()) <= showBackToTopItemCount) matchupAppeared(0);
    for (const MatchupType& one : matchups()) {
        // try_emplace leaves known IDs alone: a matchup that came as upcoming stays there after
        // its game begins.
        places.try_emplace(one.id(), stoodLive(one));
        // The exchange clears awaitedMatchup, so createdMatchup is announced once. Without an
        // awaited ID the comparison is false for every matchup.
        if (one.id() == awaitedMatchup) createdMatchup = std::exchange(awaitedMatchup, std::nullopt);
    }
}

std::vector<MatchupType> PublicFeedViewModel::matchupsThatAre(bool live) const {
    std::vector<MatchupType> found;
    for (const MatchupType& one : matchups())
        if (stoodLive(one) == live) found.push_back(one);
    return found;
}

std::vector<MatchupType> PublicFeedViewModel::liveMatchups() const {
    return matchupsThatAre(true);
}
std::vector<MatchupType> PublicFeedViewModel::upcomingMatchups() const {
    return matchupsThatAre(false);
}

bool PublicFeedViewModel::hasNothingToShow() const {
    // Judges by what would get a card: a list full of unknown matchups still counts as nothing,
    // but only after the last page.
    return !matchups.hasMore() && std::ranges::none_of(matchups(), [this](const MatchupType& one) {
        return stoodLive(one).has_value();
    });
}

void PublicFeedViewModel::matchupAppeared(int position) {
    const bool isFarDown = position > showBackToTopItemCount;
    // Written only on a change, since this runs for each card that appears and a write to a
    // published value can redraw the views.
    if (isFarDown != showBackToTopButton()) showBackToTopButton = isFarDown;
}

}  // namespace corvane
