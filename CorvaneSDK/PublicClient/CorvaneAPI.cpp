#include "CorvaneSDK/PublicClient/CorvaneAPI.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"

namespace corvane {

namespace {

const std::string insufficientFunds = "Insufficient funds.";  // also the backend's own words

// The backend may find out later than we that there isn't enough money; the host hears the same in both cases.
template <class T>
Async<T> namingMissingFunds(Async<T> work) {
    try {
        co_return co_await work;
    } catch (const std::exception& error) {
        if (error.what() == insufficientFunds) throw UserStateError(UserStateError::Kind::insufficientFunds);
        throw;
    }
}

bool isBarred(VerificationStatus status) {
    using enum VerificationStatus;
    return status == closed || status == closedPending || status == blocked || status == suspended;
}

}  // namespace

const char* UserStateError::what() const noexcept {
    switch (kind) {
        case Kind::notInitialized:
            return "Please sign in first.";
        case Kind::unverified:
            return "Please verify your identity first.";
        case Kind::notAllowed:
            return "Your account can't be used to play.";
        case Kind::insufficientFunds:
            return insufficientFunds.c_str();
    }
}

CorvaneAPI::CorvaneAPI()
    : analytics(container().resolve<AnalyticsService>()),
      auth(container().resolve<AuthenticationService>()),
      api(container().resolve<GraphQLAPI>()),
      noAuthApi(container().resolve<GraphQLAPI>("noAuth")),
      user(container().resolve<UserService>()),
      location(container().resolve<LocationService>()),
      compliance(container().resolve<ComplianceService>()) {}

std::string CorvaneAPI::userId() const {
    return auth->userId.value().value_or("");
}

void CorvaneAPI::validateUserState() const {
    const auto& profile = user->currentUser.value().private_;
    if (!profile) throw UserStateError(UserStateError::Kind::notInitialized);
    if (isBarred(profile->accountStatus)) throw UserStateError(UserStateError::Kind::notAllowed);
    if (profile->accountStatus != VerificationStatus::verified)
        throw UserStateError(UserStateError::Kind::unverified);
}

Async<std::optional<CorvaneMatchup>> CorvaneAPI::matchup(std::string matchupId) {
    return fetchMatchup(noAuthApi, std::move(matchupId), userId());
}

AsyncStream<Result<std::optional<CorvaneMatchup>, APIError>> CorvaneAPI::matchupUpdates(
    std::string matchupId) {
    return noAuthApi->subscriptionFiringQuery(MatchupByIdFiringQuery{std::move(matchupId), userId()});
}

Async<std::string> CorvaneAPI::createRecreationalGame(std::string gameTypeId, RewardType atStake,
                                                      PlayStyle playStyle) {
    validateUserState();
    if (atStake.cashReward) {
        const UserEligibility eligibility = user->checkEligibility(*atStake.cashReward);
        if (eligibility == UserEligibility::insufficientFunds)
            throw UserStateError(UserStateError::Kind::insufficientFunds);
        if (eligibility != UserEligibility::eligible) throw UserStateError(UserStateError::Kind::unverified);
    }
    const Location here = co_await location->requestLocation();
    const std::string matchupId =
        co_await compliance->withGeoPacket(LocationCheckContext::gamesYouPlay, [&](std::string geoPacket) {
            return api->mutation(CreateRecreationalGame{
                .gameId = gameTypeId,
                .atStake = atStake,
                .playStyle = playStyle,
                .place = here.coordinate,
                .geoPacket = std::move(geoPacket),
            });
        });
    if (matchupId.empty()) throw APIError("Could not create matchup. Please try again.");
    co_return matchupId;
}

Async<> CorvaneAPI::acceptVersusRecreationalGame(std::string matchupId, std::string groupId) {
    return namingMissingFunds(accept(std::move(matchupId), std::move(groupId)));
}

Async<> CorvaneAPI::acceptFreeForAllRecreationalGame(std::string matchupId) {
    return namingMissingFunds(accept(std::move(matchupId), std::nullopt));
}

Async<> CorvaneAPI::accept(std::string matchupId, std::optional<std::string> groupId) {
    validateUserState();
    const Location here = co_await location->requestLocation();
    co_await compliance->withGeoPacket(
        LocationCheckContext::gamesYouPlay, [&](std::string geoPacket) -> Async<> {
            const auto matchup = co_await fetchMatchup(api, matchupId, userId());
            const CorvaneReward* reward = matchup ? matchup->creatorTenantReward() : nullptr;
            const bool accepted = co_await api->mutation(AcceptRecreationMatchup{
                .matchupId = matchupId,
                .groupId = groupId,
                .place = here.coordinate,
                .geoPacket = std::move(geoPacket),
                .tenantReward = reward ? std::optional(*reward) : std::nullopt,
            });
            if (!accepted) throw APIError("Could not accept matchup. Please try again.");
        });
}

Async<> CorvaneAPI::cancelRecreationalGame(std::string matchupId) {
    if (!co_await api->mutation(GYPCancelMatchup{std::move(matchupId)}))
        throw APIError("Could not cancel matchup. Please try again.");
}

Async<std::vector<TournamentsMatchup>> CorvaneAPI::getRecommendedTournaments(bool includeClosed,
                                                                             int64_t limit) {
    co_return recommendedTournaments(co_await api->fetch(GraphSchema::GetRecommendedPoolTournamentsQuery{
        .params = {.includeClosed = includeClosed, .limit = limit},
        .currentUserId = currentUserVariable(userId()),
    }));
}

Async<std::optional<TournamentsMatchup>> CorvaneAPI::tournamentsMatchup(std::string id) {
    validateUserState();
    const auto matchup = co_await namingMissingFunds(fetchMatchup(api, std::move(id), userId()));
    co_return matchup ? matchup->tournamentDetails : std::nullopt;
}

Async<> CorvaneAPI::joinTournament(std::string id) {
    analytics->trackEvent("joinTournamentTapped");
    validateUserState();
    const Location here = co_await location->requestLocation();
    co_await namingMissingFunds(
        compliance->withGeoPacket(LocationCheckContext::gamesYouPlay, [&](std::string geoPacket) -> Async<> {
            const auto joined = co_await api->mutation(MatchupJoinPoolTournament{
                .matchupId = id,
                .geoPacket = std::move(geoPacket),
                .place = here.coordinate,
            });
            if (!joined) throw APIError("Could not join tournament. Please try again.");
        }));
}

Async<std::optional<TournamentsMatchup>> CorvaneAPI::submitUserScore(
    int64_t score, std::string tournamentID, std::map<std::string, std::string> metadata, bool isFinal) {
    const auto profile = user->currentUser.value().private_;
    if (profile && isBarred(profile->accountStatus)) throw UserStateError(UserStateError::Kind::notAllowed);
    co_await location->requestLocation();  // scores count only where the player can be found
    co_return co_await compliance->withGeoPacket(LocationCheckContext::freeToPlay,
                                                 [&](std::string geoPacket) {
                                                     return api->mutation(UpdateUserScore{
                                                         .attemptFinished = isFinal,
                                                         .geoPacket = std::move(geoPacket),
                                                         .matchupId = tournamentID,
                                                         .metadata = metadata,
                                                         .score = score,
                                                         .currentUserId = userId(),
                                                     });
                                                 });
}

}  // namespace corvane
