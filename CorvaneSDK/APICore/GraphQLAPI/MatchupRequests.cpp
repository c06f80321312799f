/*
 * Fills the generated matchup operations from the SDK's requests and turns their data back into
 * the SDK's models. Mutations go out through operation() and come back through result(); what is
 * fetched or followed live goes through query() or subscription() and comes back through map().
 * The free functions do the same for the recommendations and the public feed. Apart from
 * fetchMatchup, which also awaits the answer, the functions only convert and keep no state. Two
 * habits run through them: optional values become null inputs, and the player's id passes through
 * currentUserVariable.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"

namespace corvane {

namespace {

// No reward is sent as null. AcceptSportsMatchup doesn't use this, as it sends an empty input in
// that case.
NullableInput<GraphSchema::MatchupTenantRewardInput> rewardInput(const std::optional<CorvaneReward>& reward) {
    if (!reward) return nullptr;
    return reward->tenantRewardInput();
}

// Both queries select the same, but one may leave parts out.
template <class Item>
std::optional<RecommendedMatchup> recommended(const Item& item) {
    // The type is deduced, so a getter that gives a plain value and one that gives an optional
    // both end up as an optional. That is what lets one template read both queries. The two
    // getters on a line must deduce the same type, or it doesn't compile.
    const std::optional ownerSchedule = item.ownerSchedule(), opponentSchedule = item.opponentSchedule();
    const std::optional ownerPlayer = item.ownerPlayer(), opponentPlayer = item.opponentPlayer();
    const std::optional ownerMetric = item.ownerMetric(), opponentMetric = item.opponentMetric();
    // A recommendation needs both sides complete. If a single one of the six parts is missing, it
    // is dropped rather than shown by half.
    if (!ownerSchedule || !opponentSchedule || !ownerPlayer || !opponentPlayer || !ownerMetric ||
        !opponentMetric)
        return std::nullopt;
    return RecommendedMatchup{
        .id = item.id(),
        .title = item.title(),
        .description = item.description(),
        .isAvailable = item.isAvailable(),
        .ownerSchedule = Schedule::from(*ownerSchedule),
        .ownerPlayer = Player::from(*ownerPlayer),
        .ownerMetric = Metric::from(*ownerMetric),
        .opponentSchedule = Schedule::from(*opponentSchedule),
        .opponentPlayer = Player::from(*opponentPlayer),
        .opponentMetric = Metric::from(*opponentMetric),
        .updatedAt = item.updatedAt(),
        .createdAt = item.createdAt(),
    };
}

template <class Items>
std::vector<RecommendedMatchup> allRecommended(const Items& items) {
    std::vector<RecommendedMatchup> matchups;
    // The order stays, but the list may get shorter: of three items whose second has no
    // opponentMetric, the first and the third remain.
    for (const auto& item : items)
        if (auto matchup = recommended(item)) matchups.push_back(std::move(*matchup));
    return matchups;
}

}  // namespace

GraphSchema::CreateRecreationalGameMutation CreateRecreationalGame::operation() const {
    using GraphSchema::MatchupSubtypeEnum;
    using GraphSchema::RewardTypeEnum;
    // The cash reward alone decides the kind. With 5 in cash, buyInAmount is 5.0 and rewardType is
    // cashReward. Without cash, buyInAmount is null and rewardType is tenantReward, even if there
    // is no tenant reward either. The tenant reward itself is passed on in both cases.
    const auto& cash = atStake.cashReward;
    // The matchup starts out private; UpdateRecreationalMatchupStatus can change that later. Any
    // play style but groupVsGroup is sent as freeForAll. The count of teams is converted
    // explicitly, since braces don't allow an int64_t to become a double silently.
    return {.matchupInputs = {
                .buyInAmount = cash ? NullableInput<double>(cash->toDouble()) : nullptr,
                .gameId = gameId,
                .geoPacket = geoPacket,
                .isPublic = false,
                .latitude = place.latitude,
                .longitude = place.longitude,
                .rewardType = cash ? RewardTypeEnum::cashReward : RewardTypeEnum::tenantReward,
                .subtype = playStyle == PlayStyle::groupVsGroup ? MatchupSubtypeEnum::groupVsGroup
                                                                : MatchupSubtypeEnum::freeForAll,
                .teamsCount = double(teamsCount),
                .tenantReward = rewardInput(atStake.tenantReward),
            }};
}

std::string CreateRecreationalGame::result(
    const GraphSchema::CreateRecreationalGameMutation::Data& data) const {
    return data.createMatchup_RecreationalGame().matchupId();
}

GraphSchema::AcceptRecreationMatchupMutation AcceptRecreationMatchup::operation() const {
    // The missing group is sent as null, which is how a player joins a matchup where everybody
    // plays for themselves.
    return {.input = {
                .geoPacket = geoPacket,
                .groupId = orNull(groupId),
                .latitude = place.latitude,
                .longitude = place.longitude,
                .matchupId = matchupId,
                .tenantReward = rewardInput(tenantReward),
            }};
}

bool AcceptRecreationMatchup::result(const GraphSchema::AcceptRecreationMatchupMutation::Data& data) const {
    return data.acceptMatchup_RecreationalGame().success();
}

// Both mutations name their parameters alike, so one body serves them. Without a reward it sends
// an input with nothing filled in, not null.
template <class Mutation>
Mutation AcceptSportsMatchup<Mutation>::operation() const {
    return {.params = {
                .geoPacket = geoPacket,
                .groupId = groupId,
                .latitude = place.latitude,
                .longitude = place.longitude,
                .matchupId = matchupId,
                .tenantReward = tenantReward ? tenantReward->tenantRewardInput()
                                             : GraphSchema::MatchupTenantRewardInput(),
            }};
}

// Each mutation answers under a root field of its own, so result() can't be written once. These
// specialisations have to stand before the instantiations below.
template <>
bool AcceptPVPMatchupMutation::result(const GraphSchema::AcceptPVPMatchupMutation::Data& data) const {
    return data.acceptMatchup_ProfessionalPlayerStat().success();
}
template <>
bool AcceptTVTMatchupMutation::result(const GraphSchema::AcceptTVTMatchupMutation::Data& data) const {
    return data.acceptMatchup_ProfessionalTeamStat().success();
}
// The body of operation() is visible in this file only, so other files can link to it just for the
// mutations instantiated here. Another mutation needs a line here and its own result().
template struct AcceptSportsMatchup<GraphSchema::AcceptPVPMatchupMutation>;
template struct AcceptSportsMatchup<GraphSchema::AcceptTVTMatchupMutation>;

GraphSchema::GYPCancelMatchupMutation GYPCancelMatchup::operation() const {
    return {.params = {.matchupId = matchupId}};
}

bool GYPCancelMatchup::result(const GraphSchema::GYPCancelMatchupMutation::Data& data) const {
    return data.cancelMatchup_RecreationalGame().success();
}

GraphSchema::GYPDeclineMatchupMutation GYPDeclineMatchup::operation() const {
    // An invitation is declined by the id of its share, not by that of the matchup.
    return {.params = {.socialShareId = shareId}};
}

std::optional<bool> GYPDeclineMatchup::result(
    const GraphSchema::GYPDeclineMatchupMutation::Data& data) const {
    const auto declined = data.declineGamesMatchupInvite();
    // Gives nothing both when the root field is null and when its success is. Only a plain false
    // says that the backend refused.
    return declined ? declined->success() : std::nullopt;
}

GraphSchema::EnterRecreationalMatchupOutcomeMutation EnterRecreationalMatchupOutcome::operation() const {
    // The values go out as they are. Nothing here compares isTie with winnerGroupId, so the caller
    // has to see to it that they agree.
    return {.params = {.isTie = isTie, .matchupId = matchupId, .winnerGroupId = orNull(winnerGroupId)}};
}

bool EnterRecreationalMatchupOutcome::result(
    const GraphSchema::EnterRecreationalMatchupOutcomeMutation::Data& data) const {
    return data.enterOutcomeMatchup_RecreationalGame().success();
}

GraphSchema::UpdateRecreationalMatchupMutation UpdateRecreationalMatchupGroups::operation() const {
    // Built from the inside out: the second lambda turns a group into an input and uses this one
    // for its participants. A participant keeps the reward that was chosen, and one without a
    // reward gets null.
    const auto user = [](const CorvaneMatchupParticipant& participant) {
        return GraphSchema::UpdateParticipantUsersInput{
            .tenantReward = rewardInput(participant.tenantReward),
            .userId = participant.user.id,
        };
    };
    const auto group = [&](const CorvaneMatchupGroup& group) {
        return GraphSchema::UpdateParticipantGroupsInput{
            .groupId = group.id,
            .name = orNull(group.name),
            .participants = mapped(group.participants, user),
        };
    };
    return {.input = {.matchupId = matchupId, .participantGroups = mapped(groups, group)}};
}

bool UpdateRecreationalMatchupGroups::result(
    const GraphSchema::UpdateRecreationalMatchupMutation::Data& data) const {
    return data.updateMatchup_RecreationalGame().success();
}

GraphSchema::UpdateRecreationalMatchupMutation UpdateRecreationalMatchupStatus::operation() const {
    using GraphSchema::MatchupStatusEnum;
    const auto sent = status == CorvaneMatchupStatus::canceledByOwner   ? MatchupStatusEnum::canceledByOwner
                      : status == CorvaneMatchupStatus::pendingOutcomes ? MatchupStatusEnum::pendingOutcomes
                                                                        : MatchupStatusEnum::open;
    // Visibility and status always go out together. To change one of them, the caller has to pass
    // the present value of the other as well.
    return {.input = {.isPublic = isPublic, .matchupId = matchupId, .status = sent}};
}

bool UpdateRecreationalMatchupStatus::result(
    const GraphSchema::UpdateRecreationalMatchupMutation::Data& data) const {
    return data.updateMatchup_RecreationalGame().success();
}

GraphSchema::MatchupByIdTriggerSubscription MatchupByIdFiringQuery::subscription() const {
    // Without a player, this id and the one in query() are two different random ones.
    return {.id = id, .currentUserId = currentUserVariable(currentUserId)};
}

GraphSchema::MatchupByIdQuery MatchupByIdFiringQuery::query() const {
    return {.id = id, .currentUserId = currentUserVariable(currentUserId)};
}

std::optional<CorvaneMatchup> MatchupByIdFiringQuery::map(
    const GraphSchema::MatchupByIdQuery::Data& data) const {
    return model<CorvaneMatchup>(data.matchupByPk());
}

std::optional<TournamentsMatchup> TournamentByIdFiringQuery::map(
    const GraphSchema::MatchupByIdQuery::Data& data) const {
    // The base is named because this map hides it; a plain call would end up here again. A matchup
    // that wasn't found and one that is no tournament both give nothing.
    const auto matchup = MatchupByIdFiringQuery::map(data);
    return matchup ? matchup->tournamentDetails : std::nullopt;
}

// The parameters are taken by value because the coroutine may go on after the caller's own
// variables are gone. Its frame keeps the API and the ids until the answer is there.
Async<std::optional<CorvaneMatchup>> fetchMatchup(std::shared_ptr<GraphQLAPI> api, std::string id,
                                                  std::optional<std::string> currentUserId) {
    const MatchupByIdFiringQuery matchup{std::move(id), std::move(currentUserId)};
    co_return matchup.map(co_await api->fetch(matchup.query()));
}

std::vector<RecommendedMatchup> recommendedMatchups(
    const GraphSchema::GetRecommendedMatchupsQuery::Data& data) {
    // Here the list goes through present() first, as allRecommended reads its items without a
    // check. The other query's list can be walked as it is.
    return allRecommended(present(data.getRecommendedMatchups()));
}

std::vector<RecommendedMatchup> RecommendedMatchupsFiringQuery::map(
    const GraphSchema::PreloadRecommendedMatchupsQuery::Data& data) const {
    return allRecommended(data.recommendedMatchups());
}

GraphSchema::PublicMatchupsQuery publicMatchupsQuery(const PublicFeedPage& page) {
    using GraphSchema::OrderByEnum;
    // The first page has a null cursor. Filters that aren't set go out as null too, and live
    // schedules are always included. Any order but startingSoonest is sent as newestToOldest.
    return {
        .limit = page.limit,
        .cursor = orNull(page.cursor),
        .orderBy = page.sortOrder == PublicFeedSortOrder::startingSoonest ? OrderByEnum::startingSoonest
                                                                          : OrderByEnum::newestToOldest,
        .searchText = orNull(page.searchText),
        .sports = orNull(page.sports),
        .scheduleIds = orNull(page.scheduleIds),
        .teamIds = orNull(page.teamIds),
        .playerIds = orNull(page.playerIds),
        .includeLiveSchedules = true,
        .currentUserId = currentUserVariable(page.currentUserId),
    };
}

GraphSchema::PublicMatchupsTriggerSubscription publicMatchupsNews(
    const std::vector<std::string>& ids, const std::optional<std::string>& currentUserId) {
    return {._in = ids, .currentUserId = currentUserVariable(currentUserId)};
}

std::vector<MatchupType> publicMatchups(const GraphSchema::PublicMatchupsQuery::Data& data,
                                        std::optional<std::string>& cursor) {
    std::vector<MatchupType> matchups;
    for (const auto& entry : data.matchupPublicFeed()) {
        const auto fragment = entry ? entry->matchup() : std::nullopt;
        // Both the entry and its matchup may be null. Such an entry is skipped along with its
        // cursor.
        if (!fragment) continue;
        CorvaneMatchup matchup = CorvaneMatchup::from(*fragment);
        // Has to happen before the matchup is moved into the list. Entries of the feed therefore
        // carry no tournament details.
        matchup.tournamentDetails.reset();
        matchups.push_back(std::move(matchup));
        // The last cursor wins, and an entry without one leaves it alone: cursors "a", none, "c"
        // end at "c". If no entry has one, the caller keeps the cursor it came with.
        if (const auto next = entry->cursor()) cursor = next;
    }
    return matchups;
}

}  // namespace corvane
