// Promise: 1 MB of backend answer is read in at most twice the time that boost::json::parse takes with its
// default storage. The yardstick runs beside it.

#include <benchmark/benchmark.h>

#include <boost/json.hpp>

#include "Platform/Values/JSON.hpp"
#include "Platform/Values/NumberText.hpp"

using namespace platform;

namespace {

// A feed as the backend sends it: many alike objects with identifiers, amounts, dates and addresses of
// pictures.
const std::string& feed() {
    // Built on the first call and then shared by the four JSON benchmarks, so they all work on the
    // same bytes.
    static const std::string text = [] {
        std::string text = R"({"data":{"matchups":[)";
        // The size is checked before each object, so the text ends past 1,000,000 bytes by at most
        // one object and the closing brackets.
        for (int i = 0; text.size() < 1'000'000; ++i) {
            // Starts at 100000 so that it has six digits and no leading zero: it completes the
            // twelve characters of the last UUID group (E07FC1100000) and also stands bare as a
            // JSON number (100000.50).
            std::string id = std::to_string(100000 + i);
            if (i > 0) text += ',';
            text +=
                R"({"__typename":"matchups","id":"7C9E6679-7425-40DE-944B-E07FC1)" + id +
                R"(","status":"OPEN",)" + R"("title":"Home run derby no. )" + id + R"(","buy_in_amount":)" +
                id + R"(.50,"is_private":false,)" +
                R"("created_at":"2025-06-14T19:05:00.000Z","winner":null,"score":)" + id +
                R"(,"participants":[{"id":"0B1E6679-7425-40DE-944B-E07FC1)" + id + R"(","place":1,"user":)" +
                R"({"username":"slugger)" + id + R"(","avatar_url":"https://pictures.example.com/avatars/)" +
                id +
                R"(.jpg"}},{"id":"1B1E6679","place":2,"user":{"username":"pitcher","avatar_url":null}}]})";
        }
        return text + "]}}";
    }();
    return text;
}

void readJSON(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(JSON::parse(feed()));
    // Bytes per second make the rate comparable with the yardstick's, however many iterations each
    // one ran.
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * feed().size()));
}
BENCHMARK(readJSON)->Unit(benchmark::kMillisecond);

// Same text and same loop as readJSON, so the two times can be divided directly: the promise holds
// while readJSON takes no more than twice this one.
void readJSONWithBoost(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(feed()));
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * feed().size()));
}
BENCHMARK(readJSONWithBoost)->Unit(benchmark::kMillisecond);

// Parses and then reads every field but __typename, so work that a parser might put off until a
// field is read is counted too.
void readJSONAndEveryField(benchmark::State& state) {
    for (auto _ : state) {
        JSON answer = JSON::parse(feed());
        size_t sum = 0;
        for (const JSON& matchup : answer["data"]["matchups"].elements()) {
            for (const char* name : {"id", "status", "title", "created_at"})
                sum += matchup[name].text().size();
            // Flags add 0 or 1. The first matchup adds 0 + 0 + 1 + 100000 here: the amount isn't
            // zero, it isn't private, the winner is null, and the score is its number.
            sum += matchup["buy_in_amount"].decimal()->isZero() + matchup["is_private"].boolean().value() +
                   matchup["winner"].isNull() + static_cast<size_t>(matchup["score"].integer().value());
            for (const JSON& participant : matchup["participants"].elements()) {
                const JSON& user = participant["user"];
                // The second participant's avatar_url is null, so text() is also asked of a null
                // here.
                sum += participant["id"].text().size() +
                       static_cast<size_t>(*participant["place"].integer()) + user["username"].text().size() +
                       user["avatar_url"].text().size();
            }
        }
        // The sum ties all the reads together; without a use of it the compiler could drop them.
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(readJSONAndEveryField)->Unit(benchmark::kMillisecond);

void writeJSON(benchmark::State& state) {
    // Parsed before the loop, so only the writing is timed.
    JSON answer = JSON::parse(feed());
    for (auto _ : state) benchmark::DoNotOptimize(answer.toString());
}
BENCHMARK(writeJSON)->Unit(benchmark::kMillisecond);

void parseDecimal(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Decimal::parse("1234567.89"));
}
BENCHMARK(parseDecimal);

void addDecimals(benchmark::State& state) {
    Decimal sum = 0, amount = 12.35_decimal;
    // The sum carries over from one iteration to the next (12.35, 24.70, 37.05), so no addition
    // can be taken out of the loop.
    for (auto _ : state) benchmark::DoNotOptimize(sum += amount);
}
BENCHMARK(addDecimals);

void writeMoney(benchmark::State& state) {
    Decimal amount = 1234567.89_decimal;
    for (auto _ : state) benchmark::DoNotOptimize(numberText(amount, "$#,##0.00"));
}
BENCHMARK(writeMoney);

}  // namespace

BENCHMARK_MAIN();
