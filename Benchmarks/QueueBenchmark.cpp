// Promise: 100,000 turns of the main queue, each of which queues the next, take less than a tenth of a second. The same
// turns of Boost's event loop run beside them.

#include <benchmark/benchmark.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>

#include "Platform/Async/Async.hpp"

using namespace platform;

namespace {

constexpr int turns = 100'000;

void drainTurns(benchmark::State& state) {
    for (auto _ : state) {
        int left = turns;
        std::function<void()> next = [&] {
            if (--left > 0) mainQueue().post(next);
        };
        mainQueue().post(next);
        while (left > 0) mainQueue().drain();
    }
}
BENCHMARK(drainTurns)->Unit(benchmark::kMillisecond);

void drainTurnsOfATask(benchmark::State& state) {
    for (auto _ : state) {
        Task<> task([]() -> Async<> {
            for (int left = turns; left > 0; left--) co_await nextTurn();
        });
        while (!task.ended()) mainQueue().drain();
    }
}
BENCHMARK(drainTurnsOfATask)->Unit(benchmark::kMillisecond);

void runTurnsWithBoost(benchmark::State& state) {
    for (auto _ : state) {
        boost::asio::io_context loop;
        int left = turns;
        std::function<void()> next = [&] {
            if (--left > 0) boost::asio::post(loop, next);
        };
        boost::asio::post(loop, next);
        loop.run();
    }
}
BENCHMARK(runTurnsWithBoost)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
