/*
 * Answers the app's requests about tournaments: listing them, finding a private one by its code,
 * joining, reporting scores, and showing how a round went until the player has seen it. Handlers
 * that change something look up the tournament and check the player first, then leave the change
 * to the methods of Tournament and Backend. The JSON is built anew from the entries for each
 * answer, so places and prizes follow the current scores. A score report may begin, update and end
 * a round in one request; the news that this leaves stays until the player marks it as viewed.
 */
#include <algorithm>
#include <tuple>

#include "Platform/Values/NumberText.hpp"
#include "StandIn/Backend/Subjects.hpp"

namespace standin {

// Places count from 1, as the index is one less. An icon needs both a share for the place and a
// place among the first three, so with shares for two, the third gets the one without reward.
const char* iconOfPlace(const Tournament& tournament, int64_t place) {
    constexpr const char* icons[] = {"FIRST_PLACE", "SECOND_PLACE", "THIRD_PLACE"};
    const bool isPaid = place <= std::ssize(tournament.shares);
    return isPaid && place <= std::ssize(icons) ? icons[place - 1] : "POSITION_WITHOUT_REWARD";
}

// After each round: how it went, and whether there is another.
static JSON standingJSON(const Backend& backend, const Tournament& tournament, const std::string& playerId) {
    const auto own = std::ranges::find(tournament.entries, playerId, &Tournament::Entry::playerId);
    const bool isPresent = own != tournament.entries.end();
    // Whoever is in already needs a finished round and an attempt left, whereas a newcomer needs a
    // free seat. A full tournament thus still lets its own players go on.
    const bool mayJoin = isPresent ? tournament.hasRoundFor(*own) : tournament.hasRoom();
    Row standing{{"matchupId", tournament.id},
                 {"is_user_present", isPresent},
                 {"can_join_tournament", tournament.isOpen(backend.now()) && mayJoin},
                 {"present_to_user", isPresent && own->hasNews}};
    // Until a round has ended there is nothing to tell about it, so the answer goes without
    // "details".
    if (!isPresent || own->rounds.empty()) return toJSON(standing);

    const int64_t place = tournament.placeOf(*own);
    // The attempt being played or just ended is already counted: with three allowed, 2 remain
    // during and after the first.
    const int64_t remaining = std::max<int64_t>(0, tournament.maxAttempts - own->attempt);
    // If a round in progress has beaten all that have ended, none matches and this is the end.
    // Hence std::to_address() below, which doesn't dereference it, and no round is marked as the
    // best. Of equal rounds the first one is marked: scores of 4, 9 and 9 mark the second.
    const auto best = std::ranges::find(own->rounds, own->score, &Tournament::Round::score);
    std::vector<JSON> rounds;
    for (auto& round : own->rounds)
        rounds.push_back(JSON::object({{"attempt", rounds.size() + 1},
                                       {"closed_at", round.closedAt.toISO8601()},
                                       {"is_best", &round == std::to_address(best)},
                                       {"score", std::to_string(round.score)}}));
    const bool isOpen = tournament.isOpen(backend.now());
    // at() finds the player because prizes() has a key for each entry, also for those who win
    // nothing.
    const Decimal prize = tournament.prizes().at(playerId);
    std::string title = place == 1 ? "You are in the lead!" : "So close!";
    std::string advice = place == 1  ? "Nobody has more. Somebody is working on it."
                         : remaining ? "One good round can still turn it."
                                     : "All your rounds are played.";
    // The texts above are for a tournament that goes on; one that is over replaces both, whatever
    // the place.
    if (!isOpen) {
        title = prize > Decimal(0) ? "You have won " + moneyText(prize) : "Well played!";
        advice = prize > Decimal(0) ? "It is in your balance already." : "The next one is yours.";
    }
    // The tie count includes the player's own entry, so a tie needs more than one. A positive
    // rank_variation means a climb: from place 5 to place 2 gives 3. In a first round placeBefore
    // is 0 and the variation is null.
    standing["details"] =
        JSON::object({{"icon_type", iconOfPlace(tournament, place)},
                      {"modal_title_text", isOpen ? "ROUND COMPLETE" : "FINAL RESULTS"},
                      {"attempts_remaining", isOpen ? remaining : 0},
                      {"is_tied_result",
                       std::ranges::count(tournament.entries, own->score, &Tournament::Entry::score) > 1},
                      {"play_again_recommendation_title", title},
                      {"play_again_recommendation_text", advice},
                      {"position", place},
                      {"rank_variation", own->placeBefore ? JSON(own->placeBefore - place) : JSON()},
                      {"score_attempts", JSON::array(std::move(rounds))}});
    return toJSON(standing);
}

JSON matchupJSON(const Backend& backend, const Tournament& tournament, const std::string& currentUserId) {
    // Sorting works on a copy because the order of the entries themselves has a meaning: prizes()
    // uses it to decide who of equals came first. Here the player's id settles ties, so the order
    // of the rows doesn't change between answers.
    auto ranking = tournament.entries;
    std::ranges::sort(ranking, [](auto& a, auto& b) {
        return std::tie(b.score, a.playerId) < std::tie(a.score, b.playerId);
    });

    const auto prizes = tournament.prizes();
    const Decimal pot = tournament.pot();
    std::vector<JSON> leaderboard, currentUserPlace, groups;
    for (auto& entry : ranking) {
        // The ranking runs from high to low, so the search needs std::greater to match. For scores
        // of 9, 7, 7 and 4, either 7 finds a range of two that begins at index 1, which makes
        // place 2 and a tie, the same place as placeOf() gives.
        auto holders =
            std::ranges::equal_range(ranking, entry.score, std::greater(), &Tournament::Entry::score);
        auto place = holders.begin() - ranking.begin() + 1;
        auto player = std::ranges::find(backend.players, entry.playerId, &Player::id);
        // Such an entry gets no row, but it still counts for the places of the others and for the
        // number of participants.
        if (player == backend.players.end()) continue;
        std::string groupId = tournament.id + "/" + entry.playerId;
        JSON user = JSON::object({{"id", player->id}, {"username", player->username}});
        // The attempt is the current one while the score is the best of all, so the two needn't
        // belong together. Without a score the group below holds null instead of this object.
        JSON score = JSON::object(
            {{"attempt", entry.attempt},
             {"score", entry.score},
             {"user_finished_at", entry.finishedAt ? JSON(entry.finishedAt->toISO8601()) : JSON()},
             {"group", JSON::object({{"id", groupId}, {"matchup_id", tournament.id}})}});
        const JSON members = JSON::array({JSON::object({{"user", user}})});
        JSON group = JSON::object({{"group_score", entry.score ? score : JSON()}, {"participants", members}});
        groups.push_back(JSON::object(
            {{"id", groupId}, {"created_at", toJSON(entry.joinedAt)}, {"participants", members}}));
        // Those without a score are equals in the ranking too, so place and tie are tested against
        // the score first; otherwise they would all seem to share a last place.
        JSON row = JSON::object({{"matchup_id", tournament.id},
                                 {"place", entry.score ? JSON(place) : JSON()},
                                 {"is_tie_result", entry.score && holders.size() > 1},
                                 {"number_of_participants", ranking.size()},
                                 {"user_score", entry.score ? JSON(std::to_string(*entry.score)) : JSON()},
                                 {"user_has_score", entry.score.has_value()},
                                 {"reward_value", prizes.at(entry.playerId)},
                                 {"pool_net_amount", pot},
                                 {"pool_total_amount", pot},
                                 {"participant_group_id", groupId},
                                 {"participant_group", group}});
        leaderboard.push_back(row);
        // The player's own row is kept apart because the leaderboard is cut below: somebody at
        // place 150 still finds himself here.
        if (entry.playerId == currentUserId) currentUserPlace.push_back(row);
    }
    constexpr std::size_t asked = 100;  // by every query
    // Taking the smaller size means that resize() only ever shortens. Both lists follow the
    // ranking, so the best remain, while the count further down is still that of all entries.
    for (auto* list : {&leaderboard, &groups}) list->resize(std::min(list->size(), asked));

    std::vector<JSON> rewards;
    for (auto share : tournament.shares) {
        // This is the plain share of the pot, whoever has scored so far: a pot of 20 with shares
        // of 50, 30 and 20 shows 10, 6 and 4. What players would really win comes from prizes(),
        // which splits ties and spreads places that nobody fills, so the leaderboard may show
        // other amounts.
        const Decimal amount = (pot * share / 100).rounded(2);
        const std::size_t rank = rewards.size() + 1;
        rewards.push_back(
            JSON::object({{"place", rank},
                          {"value", share},
                          {"matchup_id", tournament.id},
                          {"tournament_totals", JSON::object({{"place", rank},
                                                              {"pool_net_amount", pot},
                                                              {"pool_total_amount", pot},
                                                              {"reward_tier_net_amount", amount},
                                                              {"reward_tier_total_amount", amount}})}}));
    }

    JSON count = JSON::object({{"aggregate", JSON::object({{"count", ranking.size()}})}});
    // A copy, since what is added here belongs to this answer and not to the tournament.
    Row details = tournament.details;
    details.insert({{"title", tournament.title},
                    {"buy_in_amount", tournament.buyIn},
                    {"max_attempts", tournament.maxAttempts},
                    {"matchup_id", tournament.id},
                    {"game", gameJSON(backend, tournament.gameId)}});
    // The time of the update is the present one until the tournament expires, and stays at the
    // expiry from then on.
    return JSON::object({{"id", tournament.id},
                         {"type", "POOL_TOURNAMENT"},
                         {"subtype", "POOL_N_WINNER"},
                         {"status", tournament.status},
                         {"reward_type", tournament.rewardType},
                         {"is_public", tournament.joinCode.empty()},
                         {"max_participants", tournament.maxParticipants},
                         {"starts_at", tournament.startsAt.toISO8601()},
                         {"expires_at", tournament.expiresAt.toISO8601()},
                         {"updated_at", std::min(backend.now(), tournament.expiresAt).toISO8601()},
                         {"participant_groups", JSON::array(std::move(groups))},
                         {"leaderboard", JSON::array(std::move(leaderboard))},
                         {"currentUserPlace", JSON::array(std::move(currentUserPlace))},
                         {"pool_tournament_rewards", JSON::array(std::move(rewards))},
                         {"participant_groups_aggregate", count},
                         {"pool_tournament_details", toJSON(details)}});
}

// The handlers keep a reference to the backend, so it has to outlive them. The two helpers are
// copied into those that use them.
void answerForTournaments(Backend& backend) {
    // This only chooses whose row goes into currentUserPlace. Whoever joins or scores is found
    // through backend.player(call) instead.
    auto currentUser = [](const Call& call) { return std::string(call["currentUserId"].text()); };

    // Returns a reference to the backend's own tournament, so that changes reach it, and callers
    // needn't test for null. An expired one is refused even before end() has closed it.
    auto open = [&backend](const JSON& id) -> Tournament& {
        Tournament* tournament = backend.findTournament(std::string(id.text()));
        if (!tournament) throw Refusal("There is no such tournament");
        if (!tournament->isOpen(backend.now())) throw Refusal("This tournament is over");
        return *tournament;
    };

    backend.on({"GetRecommendedPoolTournaments"}, [=, &backend](const Call& call) {
        const JSON& params = call["params"];
        std::vector<JSON> found;
        for (auto& tournament : backend.tournaments) {
            bool present = tournament.entryOf(call.userId);
            bool visible = tournament.joinCode.empty() || present;
            // This goes by the status alone, so a tournament past its expiry is still listed until
            // end() has run. One with a code shows up only for those who have joined it.
            if (!visible || (tournament.status != "OPEN" && params["includeClosed"] != JSON(true))) continue;
            found.push_back(JSON::object({{"matchupId", tournament.id},
                                          {"isUserPresent", present},
                                          {"matchup", matchupJSON(backend, tournament, currentUser(call))}}));
        }
        // The offset is held to the number found, so a page past the end is empty. With 12 found,
        // an offset of 10 and a limit of 5 leave the last 2. A request without a limit gets none.
        auto first = std::min<std::size_t>(found.size(), params["offset"].integer().value_or(0));
        found.erase(found.begin(), found.begin() + static_cast<std::ptrdiff_t>(first));
        found.resize(std::min<std::size_t>(found.size(), params["limit"].integer().value_or(0)));
        return JSON::object({{"get_recommended_pool_tournaments", JSON::array(std::move(found))}});
    });

    backend.on({"GetPrivateTournamentByCode"}, [=, &backend](const Call& call) {
        auto found = std::ranges::find(backend.tournaments, call["code"].text(), &Tournament::joinCode);
        // A tournament without a code isn't private, so a match with one is answered with null,
        // just like no match at all.
        if (found == backend.tournaments.end() || found->joinCode.empty()) return JSON();
        JSON answer = JSON::object(
            {{"matchupId", found->id}, {"matchup", matchupJSON(backend, *found, currentUser(call))}});
        return JSON::object({{"get_private_tournament_by_code", answer}});
    });

    backend.on({"MatchupJoinPoolTournament"}, [=, &backend](const Call& call) {
        const JSON& params = call["params"];
        Player& player = backend.player(call);
        Tournament& tournament = open(params["matchup_id"]);
        backend.requireLocation(params["geo_packet"]);
        backend.requireMayPlay(player, tournament.buyIn);
        // The payment happens in here and therefore comes last: whatever is thrown before leaves
        // balance and entries as they were.
        backend.join(tournament, player);
        return JSON::object({{"matchup_join_pool_tournament", JSON::object({{"id", tournament.id}})}});
    });

    backend.on({"UpdateUserScore"}, [=, &backend](const Call& call) {
        const JSON& params = call["params"];
        Player& player = backend.player(call);
        Tournament& tournament = open(params["matchup_id"]);
        backend.requireLocation(params["geo_packet"]);
        backend.requireOpenAccount(player);
        auto* entry = tournament.entryOf(player.id);
        if (!entry) throw Refusal("Join the tournament first");
        // These checks matter only between rounds. With attempts left, a free tournament begins
        // the next round with the first score reported after the last one ended. One with a buy-in
        // has to be joined again, which begins the round and clears finishedAt, so that reports
        // pass here.
        if (entry->finishedAt && !tournament.hasRoundFor(*entry)) throw Refusal("You have no attempts left");
        if (entry->finishedAt && tournament.buyIn > Decimal(0))
            throw Refusal("Buy in again to play another round");
        if (entry->finishedAt) tournament.beginRound(*entry);
        int64_t score = params["score"].integer().value_or(0);
        // Whoever plays before the start warms up.
        if (tournament.startsAt > backend.now()) score = 0;
        // Within a round the score may stay or rise: after 5, another 5 is accepted and a 4 is
        // refused. The comparison is with this attempt and not with the best, or a new round could
        // never start from 0.
        if (score < entry->attemptScore) throw Refusal("A better score is known already");
        tournament.setScore(*entry, score);
        // Has to follow setScore(), as endRound() records the attempt's score as it stands.
        if (params["attemptFinished"] == JSON(true)) tournament.endRound(*entry, backend.now());
        JSON answer = JSON::object({{"status", "SUCCESS"},
                                    {"matchupId", tournament.id},
                                    {"matchup", matchupJSON(backend, tournament, currentUser(call))}});
        return JSON::object({{"tournaments_update_user_score", answer}});
    });

    // Asking doesn't use up the news: present_to_user stays true until MarkScoreAsViewedMutation.
    // Tournaments that are over are answered too, for their final results.
    backend.on({"GetTournamentAttemptCompletedData"}, [&backend](const Call& call) {
        const Tournament* tournament = backend.findTournament(std::string(call["matchupId"].text()));
        return JSON::object(
            {{"get_tournament_attempt_completed_data",
              tournament ? standingJSON(backend, *tournament, backend.player(call).id) : JSON()}});
    });

    backend.on({"MarkScoreAsViewedMutation"}, [&backend](const Call& call) {
        const JSON& params = call["params"];
        // The helper that refuses closed tournaments isn't used here, because final results are to
        // be marked as viewed as well.
        Tournament* tournament = backend.findTournament(std::string(params["matchup_id"].text()));
        auto* entry = tournament ? tournament->entryOf(backend.player(call).id) : nullptr;
        if (!entry) throw Refusal("Join the tournament first");
        // Only the current attempt counts. If the player has begun round 2 and a late request
        // marks round 1, the news stays, though the answer is still SUCCESS.
        if (params["attempt"].integer() == entry->attempt) entry->hasNews = false;
        return JSON::object({{"tournaments_mark_round_as_viewed", JSON::object({{"status", "SUCCESS"}})}});
    });
}

}  // namespace standin
