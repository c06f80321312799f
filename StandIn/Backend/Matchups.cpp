/*
 * Takes matchups from the invitation to the payout and answers the calls about them. Creating one
 * holds the creator's stake and puts them into the first group; join() adds others, begin() starts
 * a game among friends, and end() or cancel() closes it and moves the money. The handlers find the
 * matchup, check who is asking and leave the change to these methods. One rule ties them together:
 * everybody in a group has paid the stake once, so whatever takes a player out or closes the
 * matchup has to settle it exactly once.
 */
#include <algorithm>

#include "StandIn/Backend/Subjects.hpp"

namespace standin {

// The pointer leads into the list of groups, so it is good only until a group is added. An unknown
// id gives null.
Matchup::Group* Matchup::group(std::string_view groupId) {
    auto found = std::ranges::find(groups, groupId, &Group::id);
    return found == groups.end() ? nullptr : &*found;
}

std::vector<std::string> Matchup::playerIds() const {
    std::vector<std::string> ids;
    for (auto& group : groups) ids.insert(ids.end(), group.playerIds.begin(), group.playerIds.end());
    // The order matters to callers: holds() searches by halves, and rearrange() compares two such
    // lists.
    std::ranges::sort(ids);
    return ids;
}

bool Matchup::holds(const std::string& playerId) const {
    return std::ranges::binary_search(playerIds(), playerId);
}

JSON matchupJSON(const Backend& backend, const Matchup& matchup, const Call& call) {
    auto user = [&](const std::string& id) {
        auto player = std::ranges::find(backend.players, id, &Player::id);
        // A player who can't be found becomes null instead of making the whole answer fail.
        return player == backend.players.end() ? JSON() : userJSON(*player, call);
    };
    const bool isSports = matchup.isOnProfessionals();
    std::vector<JSON> groups;
    JSON winner;
    for (auto& group : matchup.groups) {
        std::vector<JSON> participants;
        for (auto& id : group.playerIds) {
            // Shown only when there is a stake; a game for nothing has null as its wager.
            JSON wager = JSON::object({{"amount_to_reward", matchup.stake}});
            participants.push_back(
                JSON::object({{"user", user(id)},
                              {"cash_wager", matchup.stake == Decimal(0) ? JSON() : wager},
                              {"tenant_reward", id == matchup.creatorId ? matchup.tenantReward : JSON()}}));
        }
        // Of the three kinds of details, those that don't apply are null. A game among friends has
        // an empty object in its place, which tells it from the other kinds.
        JSON side = JSON::object(
            {{"id", group.id},
             {"created_at", toJSON(matchup.createdAt)},
             {"outcome", group.outcome.empty() ? JSON() : JSON(group.outcome)},
             {"recreational_game_details", isSports ? JSON() : JSON::object({})},
             {"professional_player_stat_details",
              group.professionalId.empty() ? JSON() : backedProfessionalJSON(backend, matchup, group)},
             {"professional_team_stat_details",
              group.team.empty() ? JSON() : backedTeamJSON(backend, matchup, group)},
             {"participants", JSON::array(std::move(participants))}});
        // Copied before the next line moves the side away. After a tie no group has won, so the
        // winner stays null.
        if (group.outcome == "WIN") winner = side;
        groups.push_back(std::move(side));
    }
    JSON extension = JSON::object({{"game_id", matchup.gameId},
                                   {"buy_in_amount", matchup.stake},
                                   {"game", gameJSON(backend, matchup.gameId)}});
    // Teams are asked about before professionals in general, because a matchup on teams counts as
    // one on professionals too.
    return JSON::object({{"id", matchup.id},
                         {"type", matchup.isOnTeams() ? "PROFESSIONAL_SPORTS_TEAM_STAT"
                                  : isSports          ? "PROFESSIONAL_SPORTS_PLAYER_STAT"
                                                      : "RECREATIONAL_GAME"},
                         {"subtype", matchup.subtype},
                         {"status", matchup.status},
                         {"reward_type", matchup.tenantReward.isNull() ? "CASH_REWARD" : "TENANT_REWARD"},
                         {"is_public", matchup.isPublic},
                         {"created_at", toJSON(matchup.createdAt)},
                         {"updated_at", toJSON(matchup.createdAt)},
                         {"creator_id", matchup.creatorId},
                         {"creator", user(matchup.creatorId)},
                         {"participant_groups", JSON::array(std::move(groups))},
                         {"winning_group", winner},
                         {"recreational_game_extension", isSports ? JSON() : extension}});
}

// --- What players do with it ---

bool Backend::join(Matchup& matchup, Player& player, std::string_view groupId) {
    constexpr std::size_t room = 20;
    requireMayPlay(player, matchup.stake);
    const bool isForAll = matchup.subtype == "FREE_FOR_ALL";
    // Without an id the first empty group is taken, never one that somebody is in. With an id it
    // has to be that group, and it must have room: for one player in a free-for-all or on
    // professionals, for 20 otherwise.
    auto group = std::ranges::find_if(matchup.groups, [&](const auto& group) {
        if (groupId.empty()) return group.playerIds.empty();
        return group.id == groupId &&
               group.playerIds.size() < (isForAll || matchup.isOnProfessionals() ? 1 : room);
    });
    // Who is in already can't join again, so nobody pays twice. No money has moved up to here, and
    // the answer is a plain false.
    if (matchup.status != "OPEN" || matchup.holds(player.id)) return false;
    if (group == matchup.groups.end()) {
        // A free-for-all grows by a group for each newcomer until there are 20. Who asked for a
        // particular group doesn't get a new one instead.
        if (!isForAll || !groupId.empty() || matchup.groups.size() >= room) return false;
        // Inserting may move all the groups, so the iterator is replaced by the one that comes
        // back.
        group = matchup.groups.insert(group, Matchup::Group());
    }
    // Negative, because it leaves the wallet. It is held only after the checks above have passed,
    // and cancel() or end() pays out from it.
    wallets.move(player, {-matchup.stake, TransactionType::matchup, TransactionMethod::hold});
    group->playerIds.push_back(player.id);
    if (Player* creator = findPlayer(matchup.creatorId); creator && creator != &player)
        notify(*creator, player.username + " is in", "Your matchup has been accepted.", matchup.id);
    // Only matchups on professionals confirm themselves once every side has somebody. A game among
    // friends stays open until its creator begins it.
    const bool isFull =
        std::ranges::none_of(matchup.groups, [](auto& side) { return side.playerIds.empty(); });
    if (matchup.isOnProfessionals() && isFull) matchup.status = "CONFIRMED";
    return true;
}

bool Backend::begin(Matchup& matchup) {
    // Sides without players are not counted: of four groups, two with somebody in them are enough
    // to begin.
    const auto sides =
        std::ranges::count_if(matchup.groups, [](auto& side) { return !side.playerIds.empty(); });
    if (!matchup.isOpen() || sides < 2) return false;
    matchup.status = "PENDING_OUTCOMES";
    return true;
}

void Backend::end(Matchup& matchup, const std::string& winnerGroupId) {
    const auto* winner = matchup.group(winnerGroupId);
    // An empty id means a tie and passes. A group without players can't win, which also keeps the
    // number of winners above zero for the division below.
    if (!winnerGroupId.empty() && (!winner || winner->playerIds.empty()))
        throw Refusal("There is no such group");
    int64_t players = 0, winners = 0;
    for (auto& group : matchup.groups) {
        group.outcome = winnerGroupId.empty() ? "TIE" : group.id == winnerGroupId ? "WIN" : "LOSS";
        players += int64_t(group.playerIds.size());
        // In a tie everybody counts as a winner, so the shares come out as the stakes that were
        // paid in.
        if (group.outcome != "LOSS") winners += int64_t(group.playerIds.size());
    }
    // Whole cents; what is left over goes to the first of them.
    const Decimal pot = matchup.stake * players;
    // Rounded down, so the shares never add up to more than the pot. A stake of 10 from five
    // players makes 50; three winners get 16.66 each, and 0.02 is left over, so the first of them
    // gets 16.68.
    const Decimal share = (pot / winners).rounded(2, Rounding::down);
    Decimal leftOver = pot - share * winners;
    for (auto& group : matchup.groups) {
        for (auto& id : group.playerIds) {
            Player& player = *findPlayer(id);
            // The exchange in the payment hands out the remainder and sets it to zero, so the
            // winners after the first get the bare share. Losers get no payment, as their stake
            // was taken when they came in.
            if (group.outcome != "LOSS")
                wallets.move(player,
                             {share + std::exchange(leftOver, 0), TransactionType::matchup,
                              group.outcome == "WIN" ? TransactionMethod::win : TransactionMethod::tie});
            notify(player, "Matchup ended",
                   group.outcome == "WIN"    ? "You have won."
                   : group.outcome == "LOSS" ? "You have lost."
                   : matchup.stake.isZero()  ? "It is a tie."
                                             : "It is a tie, and your stake is back.",
                   matchup.id);
        }
    }
    matchup.status = winnerGroupId.empty() ? "CLOSED_TIE" : "CLOSED";
}

// Doesn't ask for the status, so callers have to make sure that the matchup isn't settled yet. A
// second call would pay the stakes back again.
void Backend::cancel(Matchup& matchup, const std::string& status) {
    for (auto& id : matchup.playerIds())
        wallets.move(*findPlayer(id), {matchup.stake, TransactionType::matchup, TransactionMethod::cancel});
    matchup.status = status;
}

// Whoever has no place any more gets their stake back. Nobody comes in this way: they haven't paid.
static void rearrange(Backend& backend, Matchup& matchup, const JSON& sides) {
    // Works on a copy: a refusal halfway leaves the matchup and the wallets as they were.
    Matchup next = matchup;
    // Starts from empty groups, so a group that isn't sent ends up without players, and those who
    // appear in no other leave.
    for (auto& group : next.groups) group.playerIds.clear();
    for (auto& sent : sides.elements()) {
        auto* group = next.group(sent["group_id"].text());
        if (!group) throw Refusal("There is no such group");
        for (auto& participant : sent["participants"].elements())
            group->playerIds.emplace_back(participant["user_id"].text());
    }
    const auto before = matchup.playerIds(), after = next.playerIds();
    // Both lists are sorted, as this comparison needs, and repeats count: if Anna and Ben were in,
    // a list with Anna twice is refused. The creator has to stay, since only they can bring the
    // matchup to its end.
    if (!std::ranges::includes(before, after) || !next.holds(matchup.creatorId))
        throw Refusal("Players can only change sides or leave");
    // The stakes go back only now that the new order is accepted. Who merely changes sides neither
    // pays nor gets anything.
    for (auto& id : before)
        if (!next.holds(id))
            backend.wallets.move(*backend.findPlayer(id),
                                 {matchup.stake, TransactionType::matchup, TransactionMethod::cancel});
    matchup = next;
}

static void answerForLists(Backend& backend) {
    backend.on({"MatchupById", "MatchupByIdTrigger"}, [&backend](const Call& call) {
        std::string id(call["id"].text());
        JSON found;
        // Tournaments and matchups share this query, and tournaments are looked up first. If
        // neither has the id, the answer is null.
        if (Tournament* tournament = backend.findTournament(id))
            found = matchupJSON(backend, *tournament, std::string(call["currentUserId"].text()));
        else if (Matchup* matchup = backend.findMatchup(id))
            found = matchupJSON(backend, *matchup, call);
        return JSON::object({{"matchup_by_pk", found}});
    });

    // Two of the triggers are silent about some that their list holds.
    const std::pair<const char*, std::vector<std::string>> lists[] = {
        {"InProgressCorvaneMatchups", {"LOCKED", "PENDING_OUTCOMES"}},
        {"InProgressCorvaneMatchupsTrigger", {"LOCKED"}},
        {"ConfirmedCorvaneMatchups", {"CONFIRMED"}},
        {"ConfirmedCorvaneMatchupsTrigger", {"CONFIRMED"}},
        {"SentCorvaneMatchupInvites", {"OPEN"}},
        {"SentCorvaneMatchupInvitesTrigger", {"OPEN"}},
        {"CompletedCorvaneMatchups",
         {"CLOSED", "CLOSED_TIE", "CANCELED_PLAYER_INACTIVE", "CANCELED_GAME_CANCELED",
          "CANCELED_NOT_ACCEPTED", "CANCELED_BY_OWNER", "CANCELED_THROUGH_API"}},
        {"CompletedCorvaneMatchupsTrigger",
         {"CLOSED", "CLOSED_TIE", "CANCELED_PLAYER_INACTIVE", "CANCELED_GAME_CANCELED",
          "CANCELED_NOT_ACCEPTED", "CANCELED_BY_OWNER"}},
    };
    for (const auto& [operation, statuses] : lists) {
        // The statuses are copied into the handler, because the table is gone once this function
        // returns.
        backend.on({operation}, [&backend, statuses](const Call& call) {
            // The list belongs to the player named in the call, and matchups come before
            // tournaments in it.
            const std::string owner(call["owner_id"].text());
            const auto fits = [&](const std::string& status) {
                return std::ranges::count(statuses, status) > 0;
            };
            std::vector<JSON> found;
            for (auto& matchup : backend.matchups)
                if (matchup.holds(owner) && fits(matchup.status))
                    found.push_back(matchupJSON(backend, matchup, call));
            // An open one belongs to its makers alone.
            for (auto& tournament : backend.tournaments)
                if (tournament.status != "OPEN" && fits(tournament.status) && tournament.entryOf(owner))
                    found.push_back(matchupJSON(backend, tournament, owner));
            return JSON::object({{"matchup", JSON::array(std::move(found))}});
        });
    }
}

static void answerForInvitations(Backend& backend) {
    backend.on({"CreateRecreationalGame"}, [&backend](const Call& call) {
        const JSON& inputs = call["matchup_inputs"];
        Player& player = backend.player(call);
        // The number of teams is 2 unless given and is kept between 2 and 20, so 50 becomes 20.
        // Each group is constructed on its own and gets its own id. A missing stake counts as 0.
        Matchup matchup{.creatorId = player.id,
                        .gameId = std::string(inputs["game_id"].text()),
                        .subtype = std::string(inputs["subtype"].text()),
                        .stake = inputs["buy_in_amount"].decimal().value_or(0),
                        .tenantReward = inputs["tenant_reward"],
                        .groups = std::vector<Matchup::Group>(std::size_t(
                            std::clamp<int64_t>(inputs["teams_count"].integer().value_or(2), 2, 20))),
                        .createdAt = backend.newMoment()};
        // There is a first group in any case, because at least two are made.
        matchup.groups[0].playerIds = {player.id};
        // The checks come before the money, and the matchup isn't in the backend yet. If one of
        // them throws, nothing is left behind.
        backend.requireLocation(inputs["geo_packet"]);
        // The bounds are for real stakes; a game for nothing is allowed without them.
        if (matchup.stake != Decimal(0)) backend.requireWithinBounds(matchup.stake, "CONTEST");
        backend.requireMayPlay(player, matchup.stake);
        backend.wallets.move(player, {-matchup.stake, TransactionType::matchup, TransactionMethod::hold});
        if (!matchup.tenantReward.isNull()) backend.wallets.putUpReward(player);
        // Made before the next line moves the matchup away, after which its id could no longer be
        // relied on.
        JSON answer = JSON::object({{"matchup_id", matchup.id}});
        backend.matchups.push_back(std::move(matchup));
        return JSON::object({{"create_matchup__recreational_game", answer}});
    });

    backend.on({"AcceptRecreationMatchup"}, [&backend](const Call& call) {
        const JSON& input = call["input"];
        Player& player = backend.player(call);
        Matchup* matchup = backend.findMatchup(std::string(input["matchup_id"].text()));
        if (!matchup) throw Refusal("There is no such matchup");
        backend.requireLocation(input["geo_packet"]);
        // A matchup that is full or no longer open isn't refused with an error: the false from
        // join() is passed on as the success of the call.
        return successJSON("accept_matchup__recreational_game",
                           backend.join(*matchup, player, input["group_id"].text()));
    });

    // Invites others, and tells them.
    backend.on({"ShareContest"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        int64_t rows = 0;
        for (auto& share : call["shares"].elements()) {
            const Matchup* matchup = backend.findMatchup(std::string(share["games_matchup_id"].text()));
            // Only somebody who is in the matchup can invite to it.
            if (!matchup || !matchup->holds(player.id) || share["type"].text() != "GAMES_MATCHUP")
                throw Refusal("There is no such matchup");
            // Every share that passes the check is counted, also one to an unknown player or to
            // the sender, though neither of these is told.
            ++rows;
            Player* friendOfTheirs = backend.findPlayer(std::string(share["receiving_user_id"].text()));
            if (!friendOfTheirs || friendOfTheirs == &player) continue;
            // For a game that isn't listed, this is its id.
            const std::string game(gameJSON(backend, matchup->gameId)["name"].text());
            const std::string stake =
                matchup->stake == Decimal(0) ? "" : " for $" + matchup->stake.toString();
            backend.notify(*friendOfTheirs, player.username + " challenges you",
                           "Are you in? It is " + game + stake + ".", matchup->id);
        }
        return JSON::object({{"insert_social_shares", JSON::object({{"affected_rows", rows}})}});
    });
}

// Only who has created a matchup can change it.
static void answerForCreators(Backend& backend) {
    const auto ownMatchup = [&backend](const Call& call, const JSON& id) {
        Matchup* matchup = backend.findMatchup(std::string(id.text()));
        // Null both for a missing matchup and for somebody else's, so the handlers below answer
        // the two cases alike, with no success.
        return matchup && matchup->creatorId == backend.player(call).id ? matchup : nullptr;
    };

    backend.on({"GYPCancelMatchup"}, [=, &backend](const Call& call) {
        Matchup* matchup = ownMatchup(call, call["params"]["matchup_id"]);
        // Possible while it is open or confirmed. Once the game has begun it has to end with an
        // outcome.
        const bool canCancel = matchup && matchup->isOpen();
        if (canCancel) backend.cancel(*matchup, "CANCELED_BY_OWNER");
        return successJSON("cancel_matchup__recreational_game", canCancel);
    });

    // Who plays on which side, and that the game has begun.
    backend.on({"UpdateRecreationalMatchup"}, [=, &backend](const Call& call) {
        const JSON& input = call["input"];
        Matchup* matchup = ownMatchup(call, input["matchup_id"]);
        // The steps build on each other: players are moved first, so that begin() counts the sides
        // as they are now. Likewise a cancellation after a move pays only those who are still in,
        // because who left has already got the stake back.
        bool updated = matchup && matchup->isOpen();
        if (updated && !input["participant_groups"].isNull())
            rearrange(backend, *matchup, input["participant_groups"]);
        // If fewer than two sides have players, the game doesn't begin and the call reports no
        // success.
        if (updated && input["status"].text() == "PENDING_OUTCOMES") updated = backend.begin(*matchup);
        if (updated && input["status"].text() == "CANCELED_BY_OWNER")
            backend.cancel(*matchup, "CANCELED_BY_OWNER");
        return successJSON("update_matchup__recreational_game", updated);
    });

    backend.on({"EnterRecreationalMatchupOutcome"}, [=, &backend](const Call& call) {
        const JSON& params = call["params"];
        Matchup* matchup = ownMatchup(call, params["matchup_id"]);
        // An outcome is taken only after the game has begun, and end() changes the status, so
        // entering it again pays nobody a second time.
        bool ended = matchup && matchup->status == "PENDING_OUTCOMES";
        // An empty group id declares a tie; an unknown one is refused by end() before any money
        // moves.
        if (ended) backend.end(*matchup, std::string(params["winner_group_id"].text()));
        return successJSON("enter_outcome_matchup__recreational_game", ended);
    });
}

void answerForMatchups(Backend& backend) {
    answerForLists(backend);
    answerForInvitations(backend);
    answerForCreators(backend);
}

}  // namespace standin
