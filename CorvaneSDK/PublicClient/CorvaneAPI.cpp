/*
 * Carries out a host's requests about competitions without showing a screen. Reads go to one of
 * two GraphQL clients, while creating, accepting and joining pass through carryOut, where the
 * money service confirms the operation. Accepting and joining first fetch the matchup through
 * matchupToEnter, which checks the player on both sides of the wait. Scores take a path of their
 * own: account checks, then the location, then a geo packet that travels with the mutation.
 */
#include "CorvaneSDK/PublicClient/CorvaneAPI.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Authentication/BackendsTime.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"

namespace corvane {

// The host gets the answer, or hears why there is none.
template <class Operation>
static auto carryOut(std::shared_ptr<MoneyService> money, Operation operation)
    -> Async<typename MoneyAttempt<Operation>::Answer> {
    // The service is taken by value, so the coroutine itself keeps it alive until the answer is
    // there.
    const auto outcome = co_await money->confirm(std::move(operation)).send();
    co_return outcome.answer();
}

CorvaneAPI::CorvaneAPI()
    : analytics(container().resolve<AnalyticsService>()),
      auth(container().resolve<AuthenticationService>()),
      api(container().resolve<GraphQLAPI>()),
      noAuthApi(container().resolve<GraphQLAPI>("noAuth")),
      user(container().resolve<UserService>()),
      location(container().resolve<LocationService>()),
      compliance(container().resolve<ComplianceService>()),
      money(container().resolve<MoneyService>()) {}

Async<std::optional<CorvaneMatchup>> CorvaneAPI::matchup(std::string matchupId) {
    return fetchMatchup(noAuthApi, std::move(matchupId), user->userId());
}

AsyncStream<Result<std::optional<CorvaneMatchup>, APIError>> CorvaneAPI::matchupUpdates(
    std::string matchupId) {
    // The player's id is read once, at the call; a stream that is already open keeps it.
    return noAuthApi->subscriptionFiringQuery(MatchupByIdFiringQuery{std::move(matchupId), user->userId()});
}

Async<std::string> CorvaneAPI::createRecreationalGame(std::string gameTypeId, RewardType atStake,
                                                      PlayStyle playStyle) {
    // This comes before carryOut, so an account that fails the check never gets as far as the
    // money service.
    requireVerifiedAccount(user->currentUser.value());
    co_return co_await carryOut(money, CreateGame{std::move(gameTypeId), std::move(atStake), playStyle});
}

Async<> CorvaneAPI::acceptVersusRecreationalGame(std::string matchupId, std::string groupId) {
    return accept(std::move(matchupId), std::move(groupId));
}

Async<> CorvaneAPI::acceptFreeForAllRecreationalGame(std::string matchupId) {
    // There are no sides to choose from here, so no group is named.
    return accept(std::move(matchupId), std::nullopt);
}

Async<std::optional<CorvaneMatchup>> CorvaneAPI::matchupToEnter(std::string matchupId) {
    requireVerifiedAccount(user->currentUser.value());
    // Made before the fetch and asked after it: the player may sign out or change during the wait,
    // and the matchup was fetched with the id of the one who began.
    const PlayersVisit visit;
    auto matchup = co_await fetchMatchup(api, std::move(matchupId), user->userId());
    visit.requireStillHere();
    co_return matchup;
}

Async<> CorvaneAPI::accept(std::string matchupId, std::optional<std::string> groupId) {
    auto matchup = co_await matchupToEnter(std::move(matchupId));
    // Without a matchup there is nothing to build AcceptGame from, so it ends here and the money
    // service isn't asked.
    if (!matchup) throw APIError("Could not accept matchup. Please try again.");
    co_await carryOut(money, AcceptGame{std::move(*matchup), std::move(groupId)});
}

Async<> CorvaneAPI::cancelRecreationalGame(std::string matchupId) {
    // An answer that counts as false is turned into an exception; otherwise the host would take
    // the matchup for cancelled.
    if (!co_await api->mutation(GYPCancelMatchup{std::move(matchupId)}))
        throw APIError("Could not cancel matchup. Please try again.");
}

Async<std::vector<TournamentsMatchup>> CorvaneAPI::getRecommendedTournaments(bool includeClosed,
                                                                             int64_t limit) {
    co_return co_await fetchRecommendedTournaments(api, includeClosed, limit, user->userId());
}

Async<std::optional<TournamentsMatchup>> CorvaneAPI::tournamentsMatchup(std::string id) {
    requireVerifiedAccount(user->currentUser.value());
    const auto matchup = co_await fetchMatchup(api, std::move(id), user->userId());
    // Empty in two cases: there is no such matchup, or it has no tournament details.
    co_return matchup ? matchup->tournamentDetails : std::nullopt;
}

Async<> CorvaneAPI::joinTournament(std::string id) {
    analytics->trackEvent("joinTournamentTapped");
    // The id is copied here because JoinTournament still needs it below.
    const auto matchup = co_await matchupToEnter(id);
    // The join names the round to be entered: if roundsOf gives 2, it asks for round 3. Without a
    // matchup the count is 0 and it asks for round 1.
    const int64_t rounds = matchup ? roundsOf(user->userId(), *matchup) : 0;
    co_await carryOut(money, JoinTournament{.id = std::move(id), .round = rounds + 1});
}

Date CorvaneAPI::backendsTime() const {
    // The namespace is needed, since the plain name would find this method and not the free
    // function.
    return corvane::backendsTime(*auth);
}

Async<std::optional<TournamentsMatchup>> CorvaneAPI::submitUserScore(
    int64_t score, std::string tournamentID, std::map<std::string, std::string> metadata, bool isFinal) {
    // A score of the last evening may go out before the backend has told of its player.
    if (!auth->userId.value()) throw UserStateError(UserStateError::Kind::notInitialized);
    // Only a player marked private_ has to pass requireOpenAccount; the others go on to the
    // location at once.
    if (const CorvaneUser player = user->currentUser.value(); player.private_) requireOpenAccount(player);
    co_await location->requestLocation();  // scores count only where the player can be found
    // The callback refers to this call's parameters. They live in the coroutine's frame, which
    // lasts until the awaited result is back, so this must stay a co_await and not become a plain
    // return of the inner operation.
    co_return co_await compliance->withGeoPacket(LocationCheckContext::freeToPlay,
                                                 [&](std::string geoPacket) {
                                                     return api->mutation(UpdateUserScore{
                                                         .attemptFinished = isFinal,
                                                         .geoPacket = std::move(geoPacket),
                                                         .matchupId = tournamentID,
                                                         .metadata = metadata,
                                                         .score = score,
                                                         .currentUserId = user->userId(),
                                                     });
                                                 });
}

}  // namespace corvane
