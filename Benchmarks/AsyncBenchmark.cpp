// What a turn of the main queue costs, alone and under a task that waits.

#include <benchmark/benchmark.h>

#include "Platform/Async/Async.hpp"

using namespace platform;

static void hundredThousandTurns(benchmark::State& state) {
    for (auto _ : state) {
        int turns = 0;
        for (int i = 0; i < 100'000; i++) mainQueue().post([&turns] { turns++; });
        while (turns < 100'000) mainQueue().drain();
    }
}
BENCHMARK(hundredThousandTurns)->Unit(benchmark::kMillisecond);

static void hundredThousandWaits(benchmark::State& state) {
    for (auto _ : state) {
        Task<> waiting([]() -> Async<> {
            for (int i = 0; i < 100'000; i++) co_await nextTurn();
        });
        while (!waiting.ended()) mainQueue().drain();
    }
}
BENCHMARK(hundredThousandWaits)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
