// A tournament list of 1 MB from its bytes to typed views and to models, beside what a plain JSON parser takes
// for the same bytes.
#include <benchmark/benchmark.h>

#include <boost/json/src.hpp>

#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"
#include "GeneratedAPI/GetRecommendedPoolTournamentsQuery.hpp"

using namespace GraphSchema;
using TournamentList = GetRecommendedPoolTournamentsQuery::Data;

namespace {

// Builds one large answer to the tournament query and times three ways of reading it. Small
// builders nest into each other, from users over leaderboard rows to whole tournaments, and
// megabyte() collects these until their text is long enough and keeps it for the rest of the
// program. All three benchmarks read this same text, so their figures compare directly. Ids start
// from ten million, so that they keep one length for every number in use: 17 gives "10000017" and
// then the fixed rest.
std::string id(size_t number) {
    return std::to_string(10'000'000 + number) + "-4c1d-4f6e-9a57-3b1f0a9c2d44";
}

JSON user(size_t number) {
    return JSON::object({{"id", id(number)},
                         {"username", "player" + std::to_string(number)},
                         {"avatar_url", "https://images.example.com/avatars/" + id(number) + ".png"},
                         {"loyalty_points", number}});
}

// The place is also the number of the user, so place 5 belongs to "player5" in every tournament.
// The matchup id is that of number 0 in each row, whichever tournament the row goes into.
JSON leaderboardRow(size_t place) {
    const JSON participant = JSON::object({{"user", user(place)}});
    return JSON::object(
        {{"matchup_id", id(0)},
         {"is_tie_result", false},
         {"number_of_participants", 250},
         {"pool_total_amount", "2500.00"},
         {"pool_fee_amount", "250.00"},
         {"pool_net_amount", "2250.00"},
         {"title", "Friday night derby"},
         {"reward_type", "POOL_TOURNAMENT_CASH_PERCENTAGE_REWARD"},
         {"place", place},
         {"user_has_score", true},
         {"user_score", "12400"},
         {"participant_group_id", id(place)},
         {"participant_group", JSON::object({{"participants", JSON::array({participant})}})}});
}

// Carries a hundred leaderboard rows, which make up most of its text. The same number goes into
// the tournament, its details and its creator, so their ids are equal.
JSON tournament(size_t number) {
    std::vector<JSON> leaderboard;
    // Places count from 1, so the rows are those of player1 to player100.
    for (size_t place = 1; place <= 100; ++place) leaderboard.push_back(leaderboardRow(place));
    const JSON details = JSON::object({{"buy_in_amount", "10.00"},
                                       {"fee", "1.00"},
                                       {"title", "Friday night derby"},
                                       {"type", "PUBLIC"},
                                       {"matchup_id", id(number)},
                                       {"metadata", JSON::object({{"theme", "night"}})}});
    // The rows are moved in, as nothing here needs the vector afterwards. The row for place 17 is
    // built a second time for currentUserPlace, with the same content as in the leaderboard.
    const JSON matchup = JSON::object({{"id", id(number)},
                                       {"max_participants", 250},
                                       {"leaderboard", JSON::array(std::move(leaderboard))},
                                       {"currentUserPlace", JSON::array({leaderboardRow(17)})},
                                       {"pool_tournament_rewards", JSON::array({})},
                                       {"starts_at", "2024-03-01T12:00:00.250+00:00"},
                                       {"expires_at", "2024-03-08T12:00:00.250+00:00"},
                                       {"creator", user(number)},
                                       {"pool_tournament_details", details},
                                       {"participant_groups_aggregate", JSON::object({})},
                                       {"status", "OPEN"},
                                       {"subtype", "POOL_N_WINNER"},
                                       {"type", "POOL_TOURNAMENT"}});
    return JSON::object({{"matchupId", id(number)}, {"isUserPresent", true}, {"matchup", matchup}});
}

// The text is built once, on the first call; later calls return a reference to the same string.
const std::string& megabyte() {
    static const std::string text = [] {
        std::vector<JSON> rows;
        std::string text;
        // Only the written text tells its length, so each round writes all rows again with one
        // more tournament. The loop ends with the first count that reaches 1,000,000 characters,
        // so the text exceeds that by less than one tournament. The number of a tournament is its
        // index, from 0.
        while (text.size() < 1'000'000) {
            rows.push_back(tournament(rows.size()));
            // The answer goes through the query's own selection before it is written, so the
            // builders may hold more fields than the query asks for.
            text = select(JSON::object({{"get_recommended_pool_tournaments", JSON::array(rows)}}),
                          TournamentList::selection)
                       .toString();
        }
        return text;
    }();
    return text;
}

// Parses the text, reads it as the query's data and asks each row for its leaderboard, but doesn't
// go through the places in it.
void typedViews(benchmark::State& state) {
    for (auto _ : state) {
        const auto list = read<TournamentList>(JSON::parse(megabyte()));
        const auto rows = list.getRecommendedPoolTournaments();
        // The rows and each matchup are dereferenced without a check, which holds because
        // tournament() always puts a matchup in.
        for (const auto& row : *rows) benchmark::DoNotOptimize(row->matchup()->leaderboard());
    }
    // Turns the time into bytes per second: the whole text counts once for each iteration.
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * megabyte().size()));
}

// Starts with the same parse and read as typedViews, then maps the list to models, so the step up
// from there is roughly what the mapping costs.
void tournamentModels(benchmark::State& state) {
    for (auto _ : state) {
        const auto list = read<TournamentList>(JSON::parse(megabyte()));
        benchmark::DoNotOptimize(corvane::recommendedTournaments(list));
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * megabyte().size()));
}

// The yardstick for the other two: it parses the same bytes and does nothing with the values.
void plainParser(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(megabyte()));
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * megabyte().size()));
}

}  // namespace

BENCHMARK(typedViews)->Unit(benchmark::kMillisecond);
BENCHMARK(tournamentModels)->Unit(benchmark::kMillisecond);
// Appears in the results under the parser's name instead of the function's.
BENCHMARK(plainParser)->Name("boost::json::parse")->Unit(benchmark::kMillisecond);
BENCHMARK_MAIN();
