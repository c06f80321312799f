/*
 * Fills in the variables of the tournament operations and turns the generated answers into the
 * SDK's models. The request structs pair operation(), which builds what is sent, with result(),
 * which reads what comes back; the free functions do one of the two for a query. Only
 * fetchRecommendedTournaments talks to the backend itself, page by page, and reads each page with
 * recommendedTournaments. Nothing is kept between calls.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"

namespace corvane {

namespace {

using FeaturedItem = GraphSchema::FeaturedGamesPageItemsQuery::Data::Featured_games_page_item;

// The id joins the matchup's id and the description, so two cards about one matchup stay apart:
// "m1" with "Play" gives "m1Play". A card without a matchup gets a random part, and so another id
// at each reading.
FeaturedGamePageItem::ReminderCard reminderCard(const FeaturedItem::ReminderCard& card) {
    return {
        .id = card.matchupId().value_or(UUID::random().toString()) + card.description().value_or(""),
        .action = card.action(),
        .description = card.description(),
        .matchupId = card.matchupId(),
        .title = card.title(),
        .iconType = positionIconType(card.iconType()),
    };
}

FeaturedGamePageItem featuredItem(const FeaturedItem& item) {
    const auto group = item.gameGroup();
    const auto fragment = item.game();
    // Converted once and used twice: as the tile's own game and as the game of its tournament.
    const auto game = fragment ? std::optional(GYPGame::ofTournament(*fragment)) : std::nullopt;
    // A tile is the same one when the page is loaded again.
    const auto target = item.tournamentId() ? item.tournamentId() : item.gameId();
    // The tournament's id goes before the game's. A tile that has neither gets a random id, which
    // doesn't last beyond this reading.
    return {
        .id = target ? *target : UUID::random().toString(),
        .title = group ? group->title() : std::nullopt,
        .description = group ? std::optional(group->description()) : std::nullopt,
        .groupOrder = item.groupOrder(),
        .itemOrder = item.itemOrder(),
        .tournamentId = item.tournamentId(),
        .isUserPresent = item.isUserPresent(),
        .type = item.type(),
        .gameId = item.gameId(),
        .tenantId = item.tenantId(),
        .game = game,
        .reminderCards = mapped(item.reminderCards(), reminderCard),
        .tournament = TournamentsMatchup::featured(item.tournament(), game),
        .canJoinTournament = item.canJoinTournament(),
    };
}

using AttemptDetails =
    GraphSchema::GetTournamentAttemptCompletedDataQuery::Data::Get_tournament_attempt_completed_data::Details;

// Reads the part of the standing that may be missing as a whole; tournamentAttempt calls it only
// when the details are there. A missing modal title becomes an empty string.
TournamentAttempt::Details attemptDetails(const AttemptDetails& details) {
    return {
        .attemptsRemaining = details.attemptsRemaining(),
        .isTiedResult = details.isTiedResult(),
        .playAgainRecommendedText = details.playAgainRecommendationText(),
        .playAgainRecommendedTitle = details.playAgainRecommendationTitle(),
        .position = details.position(),
        .rankVariation = details.rankVariation(),
        .attempt = mapped(details.scoreAttempts(),
                          [](const auto& round) {
                              return TournamentAttempt::Details::Attempt{
                                  .attempt = round.attempt(),
                                  .closedAt = round.closedAt(),
                                  .isBest = round.isBest(),
                                  .score = round.score(),
                              };
                          }),
        .iconType = positionIconType(details.iconType()),
        .modalTitle = details.modalTitleText().value_or(""),
    };
}

}  // namespace

// The metadata travels as one string of JSON, not as a nested object, and the user's id stands
// beside the params, not in them.
GraphSchema::UpdateUserScoreMutation UpdateUserScore::operation() const {
    return {
        .params =
            {
                .attemptFinished = attemptFinished,
                .geoPacket = geoPacket,
                .matchupId = matchupId,
                .metadataString = jsonString(metadata),
                .score = score,
            },
        .currentUserId = currentUserVariable(currentUserId),
    };
}

std::optional<TournamentsMatchup> UpdateUserScore::result(
    const GraphSchema::UpdateUserScoreMutation::Data& data) const {
    const auto update = data.tournamentsUpdateUserScore();
    // None has two sources here: the answer holds no update, or model gives none for its matchup.
    return update ? model<TournamentsMatchup>(update->matchup()) : std::nullopt;
}

GraphSchema::MatchupJoinPoolTournamentMutation MatchupJoinPoolTournament::operation() const {
    GraphSchema::JoinMatchupPoolTournamentInput params{
        .geoPacket = orNull(geoPacket),
        .latitude = nullptr,
        .longitude = nullptr,
        .matchupId = matchupId,
    };
    // Both start as null and are replaced together, so the backend gets a whole coordinate or
    // none, never half of one.
    if (place) params.latitude = place->latitude, params.longitude = place->longitude;
    return {.params = std::move(params)};
}

std::optional<std::string> MatchupJoinPoolTournament::result(
    const GraphSchema::MatchupJoinPoolTournamentMutation::Data& data) const {
    const auto joined = data.matchupJoinPoolTournament();
    return joined ? std::optional(joined->id()) : std::nullopt;
}

GraphSchema::MarkScoreAsViewedMutation MarkScoreAsViewed::operation() const {
    return {.params = {.attempt = attempt, .matchupId = matchupId}};
}

// Only the presence of the field counts; what it contains isn't looked at.
bool MarkScoreAsViewed::result(const GraphSchema::MarkScoreAsViewedMutation::Data& data) const {
    return data.tournamentsMarkRoundAsViewed().has_value();
}

// No standing gives none. A standing without details still gives an attempt, with default details,
// so a caller that has an attempt can't conclude that the backend sent details.
std::optional<TournamentAttempt> tournamentAttempt(
    const GraphSchema::GetTournamentAttemptCompletedDataQuery::Data& data) {
    const auto standing = data.getTournamentAttemptCompletedData();
    if (!standing) return std::nullopt;
    const auto known = standing->details();
    return TournamentAttempt{
        .matchupId = standing->matchupId(),
        .canJoinTournament = standing->canJoinTournament(),
        .presentToUser = standing->presentToUser(),
        .isUserPresent = standing->isUserPresent(),
        .details = known ? attemptDetails(*known) : TournamentAttempt::Details(),
    };
}

// Rows without a matchup are skipped, so the result can be shorter than the list in the answer.
// Whoever needs the number of rows must count them in the data itself.
std::vector<TournamentsMatchup> recommendedTournaments(
    const GraphSchema::GetRecommendedPoolTournamentsQuery::Data& data) {
    std::vector<TournamentsMatchup> tournaments;
    for (const auto& row : present(data.getRecommendedPoolTournaments()))
        if (const auto matchup = row.matchup()) tournaments.push_back(TournamentsMatchup::from(*matchup));
    return tournaments;
}

// Asks for overlapping pages one after another and removes the repetitions at the end. With a
// limit of 120 the pages begin at 0, 25, 50 and 75 and ask for 50, 50, 50 and 45 rows; the last
// one reaches row 120. A limit of zero or less asks nothing and gives an empty list. The api is
// held by value, which keeps it alive while the coroutine is suspended.
Async<std::vector<TournamentsMatchup>> fetchRecommendedTournaments(std::shared_ptr<GraphQLAPI> api,
                                                                   bool includeClosed, int64_t limit,
                                                                   std::optional<std::string> currentUserId) {
    // One that ends meanwhile moves the others to the page before, so the next one begins in the middle of that.
    constexpr int64_t atOnce = 50, step = atOnce / 2;
    std::vector<TournamentsMatchup> all;
    for (int64_t first = 0; first < limit; first += step) {
        GraphSchema::GetRecommendedPoolTournamentsQuery page{
            .params = {.includeClosed = includeClosed, .limit = std::min(limit - first, atOnce)},
            .currentUserId = currentUserVariable(currentUserId)};
        // The first page leaves the offset unset.
        if (first) page.params.offset = first;
        const auto data = co_await api->fetch(page);
        for (TournamentsMatchup& tournament : recommendedTournaments(data))
            all.push_back(std::move(tournament));
        const auto rows = data.getRecommendedPoolTournaments();
        // Ends when there is no list, when a page has fewer rows than were asked for, or when this
        // page has reached the limit. The raw rows are counted, since recommendedTournaments may
        // have dropped some, and a full page would then look like the last.
        if (!rows || std::ssize(*rows) < page.params.limit || first + atOnce >= limit) break;
    }
    // Necessary because of the overlap: rows 25 to 49 of an unchanged list come with the first
    // page and again with the second.
    co_return deduped(all, &TournamentsMatchup::id);
}

std::optional<TournamentsMatchup> privateTournament(
    const GraphSchema::GetPrivateTournamentByCodeQuery::Data& data) {
    const auto found = data.getPrivateTournamentByCode();
    return found ? model<TournamentsMatchup>(found->matchup()) : std::nullopt;
}

// Falls back to positionWithoutReward in three cases: there is no value, the schema's enumeration
// doesn't know it, or the model has no case of that name. The known case's number is the index
// into caseNames, so that table must keep the order of the schema's enumeration.
TournamentsMatchup::TournamentPositionIconType positionIconType(
    const std::optional<GraphSchema::SchemaEnumValue<GraphSchema::TournamentPositionIconType>>& value) {
    using IconType = TournamentsMatchup::TournamentPositionIconType;
    const auto known = value ? value->known() : std::nullopt;
    if (!known) return IconType::positionWithoutReward;
    // Both enumerations call their cases the same.
    return fromRawValue<IconType>(caseNames<GraphSchema::TournamentPositionIconType>[size_t(*known)])
        .value_or(IconType::positionWithoutReward);
}

GraphSchema::FeaturedGamesPageItemsQuery makeFeaturedGamesPageItemsQuery(
    bool includeClosedTournaments, const std::optional<std::string>& locationId,
    const std::optional<std::string>& currentUserId) {
    return {
        .filter = {.includeClosedTournaments = includeClosedTournaments, .locationId = orNull(locationId)},
        .currentUserId = currentUserVariable(currentUserId),
    };
}

// Each entry goes through featuredItem, which builds the tile with its game, tournament and cards.
std::vector<FeaturedGamePageItem> featuredGamePageItems(
    const GraphSchema::FeaturedGamesPageItemsQuery::Data& data) {
    return mapped(present(data.featuredGamesPageItems()), featuredItem);
}

std::optional<std::string> tenantLogoURL(const GraphSchema::GetTenantConfigurationDataQuery::Data& data) {
    const auto tenant = data.tenantConfigByPk();
    const auto brand = tenant ? tenant->brandConfig() : std::nullopt;
    // The brand is free JSON, so the compiler doesn't notice when one of these keys changes.
    // Without a tenant or a brand the lookup isn't reached.
    return brand ? (*brand)["styles"]["theme"]["logo_url"].string() : std::nullopt;
}

}  // namespace corvane
