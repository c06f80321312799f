/*
 * Carries matchups on professionals and teams from creation to their end. Players create, accept,
 * update and cancel them through the handlers, and rivals accept or offer them through
 * rivalTakesSides. settleOnProfessionals then moves them on by the state of their games: an open
 * one is cancelled, a confirmed one is locked, and a locked one is ended. It has to run again
 * whenever the games have moved, since nothing else here does this. All of it works on the shared
 * list backend.matchups, where groups[0] is the creator's side.
 */
#include <algorithm>

#include "Platform/Async/Random.hpp"
#include "Platform/Values/Text.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"
#include "StandIn/Backend/Subjects.hpp"

// What players make of the professionals' games.
namespace standin {

// Checks what the creator has chosen, and puts up their reward.
static JSON createOnProfessionals(Backend& backend, const Call& call, const Matchup::Group& own,
                                  const Matchup::Group& other) {
    const JSON& params = call["params"];
    Player& player = backend.player(call);
    // The matchup stays a local value until all checks have passed, so a Refusal thrown on the way
    // leaves nothing half made in the backend's list.
    Matchup matchup{.creatorId = player.id,
                    .tenantReward = params["owner_tenant_reward"],
                    .groups = {own, other},
                    .createdAt = backend.newMoment(),
                    .isPublic = params["is_public"] == true};
    matchup.groups[0].playerIds = {player.id};
    backend.requireLocation(params["geo_packet"]);
    backend.requireMayPlay(player, 0);
    // Here the stake is a reward and not money from the balance, so a matchup without the id of
    // one is refused.
    if (matchup.tenantReward["intent_id"].text().empty()) throw Refusal("There is nothing at stake");
    // Both sides need the same metric, opposite spreads and different subjects. A spread of 1.5
    // goes with -1.5, while 1.5 against 1.5 is refused. A side names either a professional or a
    // team and leaves the other empty, so joining the two strings gives the subject in both cases.
    const bool areRivals = own.metric == other.metric && own.spread == -other.spread &&
                           own.professionalId + own.team != other.professionalId + other.team;
    if (!areRivals) throw Refusal("These two can't play against each other");
    if (measure(own.metric).isWithinOneEvent() && backend.gameOf(own).id != backend.gameOf(other).id)
        throw Refusal("These two don't meet in the same event");
    for (auto* side : {&own, &other}) {
        // Only a complete game is refused; one that is already being played can still be chosen.
        if (backend.gameOf(*side).status == "COMPLETE") throw Refusal("This game is over");
        // The check of expectations applies to professionals only, as a team side has no
        // professional to look up.
        if (side->team.empty() && !backend.professional(side->professionalId).expected.contains(side->metric))
            throw Refusal("They aren't measured by that");
    }
    // Comes after every check, so that no reward is put up for a matchup that is then refused.
    backend.wallets.putUpReward(player);
    // Built before the move below, after which the id could no longer be read from the matchup.
    JSON answer = JSON::object({{"matchup_id", matchup.id}});
    backend.matchups.push_back(std::move(matchup));
    return answer;
}

// --- How they go ---

static void settle(Matchup& matchup, Backend& backend) {
    // Matchups that are neither open nor locked have nothing left to settle. That is why this can
    // run over the whole list again and again.
    if (!matchup.isOpen() && matchup.status != "LOCKED") return;
    const auto &own = matchup.groups[0], &other = matchup.groups[1];
    const ProfessionalGame &ownGame = backend.gameOf(own), &otherGame = backend.gameOf(other);
    // One begun game is enough, even if the other side's game is still pending: from then on one
    // side would know more than the other.
    const bool hasBegun = ownGame.status != "PENDING" || otherGame.status != "PENDING";
    const bool isOneOver = ownGame.status == "COMPLETE" || otherGame.status == "COMPLETE";

    // An open matchup may wait while the games are running, and is only given up when one of them
    // is complete.
    if (matchup.status == "OPEN" && isOneOver) backend.cancel(matchup, "CANCELED_NOT_ACCEPTED");
    if (matchup.status == "CONFIRMED" && hasBegun) matchup.status = "LOCKED";
    // Checked after the lock above, so a single run can both lock a matchup and end it. With two
    // different games it waits until the figures of both are final.
    if (matchup.status != "LOCKED" || !isFinal(backend, ownGame) || !isFinal(backend, otherGame)) return;
    // Only the own spread is added, because the other one is its opposite and counting both would
    // double it. With 5 against 3 and a spread of -1.5 the lead is 0.5 and the own side wins; with
    // 5 against 4 it is -0.5 and the other side wins.
    Decimal lead = backend.figureOf(own) + own.spread - backend.figureOf(other);
    // Where less is better the sign is turned: 70 against 72 with no spread gives -2, which
    // becomes 2, a win for the own side.
    if (measure(own.metric).lessIsBetter()) lead = -lead;
    // A lead of exactly zero has no winner, which the empty id stands for. Whole figures with a
    // spread such as 1.5 can't lead to it.
    backend.end(matchup, lead.isZero() ? "" : lead.isNegative() ? other.id : own.id);
}

void settleOnProfessionals(Backend& backend) {
    // What settle calls must not add or remove matchups while this loop runs over them.
    for (auto& matchup : backend.matchups)
        if (matchup.isOnProfessionals()) settle(matchup, backend);
}

// --- Rivals ---

static void offer(Backend& backend, Player& rival) {
    // A game gets no further offer from here once it has this many open public ones, whoever made
    // them. The other constant is the highest stake a rival puts up.
    constexpr int enough = 4, dearest = 20;
    std::vector<const ProfessionalGame*> games;
    for (auto& game : backend.professionalGames)
        if (game.status != "COMPLETE") games.push_back(&game);
    // The balance is held against the highest stake before one is drawn, so whichever is drawn is
    // covered. The check for no games must come before the draw below, which needs at least one.
    if (games.empty() || rival.balance < dearest) return;
    const std::string& game = games[randomSource().below(games.size())]->id;
    const auto offered = std::ranges::count_if(backend.matchups, [&](const Matchup& matchup) {
        return matchup.status == "OPEN" && matchup.isPublic && matchup.isOnProfessionals() &&
               backend.gameOf(matchup.groups[0]).id == game;
    });
    std::vector<const Professional*> players;
    // Players of whom nothing is expected are left out, because the metric is drawn from the
    // expectations.
    for (auto& player : backend.professionals)
        if (player.gameId == game && !player.expected.empty()) players.push_back(&player);
    if (offered >= enough || players.size() < 2) return;

    const auto first = randomSource().below(players.size());
    // The other is the next in the list, wrapping around at its end: with 5 players and first at 4
    // it is (4 + 1) % 5 = 0. As there are at least two players, it is never the same one.
    const auto &own = *players[first], &other = *players[(first + 1) % players.size()];
    const auto metric = std::next(own.expected.begin(), long(randomSource().below(own.expected.size())));
    // Draws 0 to 6, shifts it to -3 to 3 and halves it, so the spread runs from -1.5 to 1.5 in
    // steps of 0.5.
    const Decimal spread = Decimal(int64_t(randomSource().below(7)) - 3) / 2;
    const auto side = [&](const Professional& backed, const Decimal& spread) {
        return Matchup::Group{.professionalId = backed.id, .metric = metric->first, .spread = spread};
    };
    // The stake is 20 less 0, 5, 10 or 15, so 5 at the least. The sides get the same metric and
    // opposite spreads, the same rule that createOnProfessionals enforces for players.
    Matchup& matchup =
        backend.matchups.emplace_back(Matchup{.creatorId = rival.id,
                                              .stake = dearest - 5 * int64_t(randomSource().below(4)),
                                              .groups = {side(own, spread), side(other, -spread)},
                                              .createdAt = backend.now(),
                                              .isPublic = true});
    // The groups were made without players, and joining the first one puts the rival on it.
    backend.join(matchup, rival, matchup.groups[0].id);
}

void rivalTakesSides(Backend& backend, Player& rival) {
    // In seconds. A matchup has to be older than this before a rival takes it.
    constexpr double hesitation = 10;
    for (auto& matchup : backend.matchups) {
        const bool isOffered = matchup.status == "OPEN" && matchup.isPublic && matchup.isOnProfessionals() &&
                               backend.now() - matchup.createdAt > hesitation &&
                               rival.balance >= matchup.stake;
        // Rivals only take what a person has put up, not each other's offers. The creator is
        // looked up only for matchups that passed the test above, and must exist.
        const bool isPlayers = isOffered && backend.findPlayer(matchup.creatorId)->isPerson();
        // At most one matchup is taken in a call. If joining fails the search goes on, and a new
        // offer is made only when nothing could be taken.
        if (isPlayers && backend.join(matchup, rival)) return;
    }
    offer(backend, rival);
}

// --- What players ask for ---

static void answerForFeed(Backend& backend) {
    backend.on({"PublicMatchups"}, [&backend](const Call& call) {
        std::vector<const Matchup*> all;
        for (auto& matchup : backend.matchups)
            if (matchup.isPublic && matchup.isOnProfessionals()) all.push_back(&matchup);
        if (call["order_by"].text() == "StartingSoonest")
            std::ranges::stable_sort(
                all, {}, [&backend](auto* one) { return backend.gameOf(one->groups[0]).startsAt; });
        else
            std::ranges::stable_sort(all, std::greater(), &Matchup::createdAt);

        // The cursor names the last one of the page before, which may have been taken meanwhile.
        if (const std::string last(call["cursor"].text()); !last.empty())
            all.erase(all.begin(), std::min(all.end(), std::ranges::find(all, last, &Matchup::id) + 1));

        // Filtering comes after the cut at the cursor. The other way round, a matchup taken
        // meanwhile would be gone from the list and the cursor would find nothing.
        std::erase_if(all, [&](const Matchup* matchup) {
            const ProfessionalGame& game = backend.gameOf(matchup->groups[0]);
            bool isWanted = matchup->status == "OPEN" && game.status != "COMPLETE" &&
                            isAmong(call["sports"], game.sport) && isAmong(call["schedule_ids"], game.id);
            // Each of these may be met by a different side: one can have the wanted player and the
            // other the name searched for.
            bool hasPlayer = false, hasTeam = false, isNamed = false;
            for (auto& group : matchup->groups) {
                std::vector<std::string> names = {group.team};
                if (group.team.empty()) {
                    const Professional& one = backend.professional(group.professionalId);
                    // The team has to stay last, because the test of team_ids takes the last name.
                    // For a team side the only name is the team itself.
                    names = {one.firstName, one.lastName, one.shortName(), one.team};
                }
                hasPlayer |= isAmong(call["player_ids"], group.professionalId);
                hasTeam |= isAmong(call["team_ids"], names.back());
                // Names are compared from their beginning: "smi" finds "Smith", "mith" does not.
                // An empty search text is the beginning of every name and lets all pass.
                for (auto& name : names)
                    isNamed |= lowercased(name).starts_with(lowercased(call["search_text"].text()));
            }
            return !isWanted || !hasPlayer || !hasTeam || !isNamed;
        });

        const auto count = std::min(all.size(), std::size_t(call["limit"].integer().value_or(50)));
        std::vector<JSON> page;
        // A cursor is given only if matchups remain beyond this page, so null cursors mark the
        // last page.
        for (std::size_t i = 0; i < count; ++i)
            page.push_back(JSON::object({{"matchup", matchupJSON(backend, *all[i], call)},
                                         {"cursor", count < all.size() ? JSON(all[i]->id) : JSON()}}));
        return JSON::object({{"matchup_public_feed", JSON::array(std::move(page))}});
    });

    // Looks matchups up by id whatever their status, so one that has left the feed above can still
    // be followed here.
    backend.on({"PublicMatchupsTrigger"}, [&backend](const Call& call) {
        std::vector<JSON> found;
        for (auto& matchup : backend.matchups)
            if (isAmong(call["_in"], matchup.id)) found.push_back(matchupJSON(backend, matchup, call));
        return JSON::object({{"matchup", JSON::array(std::move(found))}});
    });
}

void answerForSportsMatchups(Backend& backend) {
    answerForFeed(backend);
    // The same for players and teams, each with operations of its own.
    const struct {
        const char *create, *accept, *update, *cancel, *suffix;
        // A plain function pointer, so the functions in the table can't capture anything. They
        // turn a side as the caller sends it into a group, and a missing spread counts as 0.
        Matchup::Group (*side)(const JSON&);
    } kinds[] = {
        {"SYWCreatePlayerVsPlayerMatchup", "AcceptPVPMatchup", "UpdatePvPMatchup", "CancelPvPMatchup",
         "professional_player_stat",
         [](const JSON& side) {
             return Matchup::Group{.professionalId = std::string(side["player_id"].text()),
                                   .metric = std::string(side["metric_id"].text()),
                                   .spread = side["spread"].decimal().value_or(0)};
         }},
        {"SYWCreateTeamVsTeamMatchup", "AcceptTVTMatchup", "UpdateTvTMatchup", "CancelTvTMatchup",
         "professional_team_stat",
         [](const JSON& side) {
             // Unlike a professional, a team doesn't lead to its game, so the side has to carry
             // the game's id as well.
             return Matchup::Group{.team = std::string(side["team_id"].text()),
                                   .teamGameId = std::string(side["schedule_id"].text()),
                                   .metric = std::string(side["metric_id"].text()),
                                   .spread = side["spread"].decimal().value_or(0)};
         }},
    };
    // The table is gone when this function returns, while the handlers live on. They therefore
    // take copies of the root, the side function and the lookup, and must not refer to the table
    // entry itself.
    for (auto& kind : kinds) {
        // Puts the key of the answer together, for example
        // "create_matchup__professional_player_stat".
        const auto root = [suffix = kind.suffix](const char* action) {
            return std::string(action) + "_matchup__" + suffix;
        };
        // The common way to the matchup a call names. Matchups that aren't on professionals are
        // refused just like unknown ids, so these operations can't touch them.
        const auto named = [&backend](const Call& call) -> Matchup& {
            Matchup* matchup = backend.findMatchup(std::string(call["params"]["matchup_id"].text()));
            if (!matchup || !matchup->isOnProfessionals()) throw Refusal("There is no such matchup");
            return *matchup;
        };

        backend.on({kind.create}, [&backend, root = root("create"), side = kind.side](const Call& call) {
            const JSON& params = call["params"];
            return JSON::object({{root, createOnProfessionals(backend, call, side(params["owner_side"]),
                                                              side(params["opponent_side"]))}});
        });
        // The location is required before joining, as it is when creating. The group_id says which
        // side the player wants to be on.
        backend.on({kind.accept}, [=, &backend, root = root("accept")](const Call& call) {
            Matchup& matchup = named(call);
            backend.requireLocation(call["params"]["geo_packet"]);
            return successJSON(
                root, backend.join(matchup, backend.player(call), call["params"]["group_id"].text()));
        });
        backend.on({kind.update}, [=, &backend, root = root("update")](const Call& call) {
            Matchup& matchup = named(call);
            // Anyone but the creator gets an unsuccessful answer rather than a Refusal, and
            // nothing changes.
            const bool mayChange = matchup.creatorId == backend.player(call).id;
            // Only an explicit true makes it public; a missing value makes it private.
            if (mayChange) matchup.isPublic = call["params"]["is_public"] == true;
            return successJSON(root, mayChange);
        });
        backend.on({kind.cancel}, [=, &backend, root = root("cancel")](const Call& call) {
            Matchup& matchup = named(call);
            // Once the matchup is no longer open, not even its creator can withdraw it here.
            const bool canCancel = matchup.status == "OPEN" && matchup.creatorId == backend.player(call).id;
            if (canCancel) backend.cancel(matchup, "CANCELED_BY_OWNER");
            return successJSON(root, canCancel);
        });
    }
}

}  // namespace standin
