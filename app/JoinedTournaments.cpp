/*
 * Keeps the tournaments of one player in step with the backend. A call to fetch() is answered from
 * the list while that is fresh; otherwise request() asks the backend, tells the book what it
 * learned and stores the result. Setting the list runs the handler from init(), which corrects the
 * shown leaderboard. Meanwhile changed() can put in a newer tournament, and its counter tells a
 * running request to ask again. The player may sign out during a wait, so an answer from the
 * backend is stored only if hasLeft() says no.
 */
#include "app/JoinedTournaments.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Corvane.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace ::corvane;

namespace {

constexpr double freshFor = 30;  // seconds
constexpr std::int64_t mostTournaments = 1000;

}  // namespace

JoinedTournaments::JoinedTournaments(std::optional<std::string> userID, std::shared_ptr<ScoreBook> book)
    : userID(std::move(userID)), book(std::move(book)) {}

void JoinedTournaments::init() {
    // Others may come and go: the leaderboard that is looked at stays.
    list.onSet([this](const List& before) {
        const auto index = std::size_t(shown());
        // With B shown at 1 of [A, B], a new list [C, A, B] moves shown to 2. If B is gone, shown
        // keeps its number and turnLeaderboards(0) brings it into range.
        const auto found = index < before.size()
                               ? std::ranges::find(list(), before[index].id, &TournamentsMatchup::id)
                               : list().end();
        if (found != list().end()) shown = int(found - list().begin());
        turnLeaderboards(0);
    });
}

// --- The leaderboards ---

void JoinedTournaments::turnLeaderboards(int pages) {
    const int last = int(list().size()) - 1;
    // An empty list gives last = -1; max() lifts the upper bound to 0, because clamp() needs its
    // bounds in order.
    shown = std::clamp(shown() + pages, 0, std::max(0, last));
}

void JoinedTournaments::changed(const TournamentsMatchup& tournament) {
    changes++;
    list.modify([&](List& all) {
        std::ranges::replace_if(all, [&](auto& known) { return known.id == tournament.id; }, tournament);
    });
}

// --- Asking for them ---

bool JoinedTournaments::hasLeft() const {
    return diamondel::corvane().userID() != userID;
}

Async<JoinedTournaments::List> JoinedTournaments::fetch(bool force) {
    QelmLogger::shared()->log(std::string("Start Tournaments Fetch Force:") + (force ? "true" : "false"));
    // A request begun at 100 serves calls until just before 130. A failed one leaves lastFetch
    // alone, so it makes nothing fresh.
    if (!force && lastFetch && mainQueue().now() - *lastFetch < freshFor) co_return list();
    co_return co_await fetching.run([self = weakly(this).lock()] { return self->request(); });
}

Async<JoinedTournaments::List> JoinedTournaments::request() {
    auto& logger = *QelmLogger::shared();
    try {
        List joined;
        double began = 0;
        int changesBefore = 0;
        // An answer that a score has overtaken is older than what is known already.
        do {
            // Taken before the question, so that the age counts from the asking and not from the
            // answer.
            began = mainQueue().now();
            changesBefore = changes;
            // Without a player an empty list is stored as fetched, and the backend isn't asked.
            if (!userID) break;
            const auto api = diamondel::corvane().client->api();
            joined = co_await api->getRecommendedTournaments(false, mostTournaments);
            std::erase_if(joined, [this](auto& tournament) { return !tournament.contains(*userID); });
            for (const auto& tournament : joined)
                if (!hasLeft() && book->mustAskFor(*userID, tournament))
                    co_await askWhenJoined(tournament.id);
            if (hasLeft()) co_return List();
            book->listed(*userID, joined, began);
        } while (changes != changesBefore);
        list = joined;
        lastFetch = began;
        logger.log("Tournaments " + std::to_string(joined.size()) + " Fetched " +
                   DateFormatter::dateAndTime(Date::now()));
        co_return joined;
    } catch (const std::exception& error) {
        if (hasLeft()) co_return List();
        const std::string message = std::string("Tournaments Fetch failed ") + error.what();
        logger.log(message);
        logger.recordError(message, "fetchTournaments");
    }
    // The banner is for an empty list only; otherwise the old tournaments are returned and just
    // the logger hears of the failure.
    if (list().empty())
        BannerPresenter::shared()->show(
            {BannerState::error,
             "Failed to fetch tournaments. Check your network connection and try again.",
             {{"Retry", [] {
                   // Whoever is here by then.
                   Task([]() -> Async<> { co_await GameStatsViewModel::shared()->fetchTournaments(false); });
               }}}});
    co_return list();
}

// Where many take part, the backend names only some of them.
Async<> JoinedTournaments::askWhenJoined(std::string tournamentID) {
    const auto matchup = co_await diamondel::corvane().client->api()->matchup(tournamentID);
    if (!matchup) co_return;
    for (const auto& group : matchup->participantGroups)
        if (group.contains(*userID)) book->joined(*userID, tournamentID, group.createdAt);
}

}  // namespace diamondel
