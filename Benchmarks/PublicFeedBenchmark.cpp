// The home screen with a feed of 1,000 matchups. A step of scrolling is to be within 8.3 ms, which is 120 frames a
// second, and so is the longest turn of the main queue, with its picture, when one of the matchups changes.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "Benchmarks/OwnTime.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Outline.hpp"
#include "Platform/UI/Scene.hpp"
#include "Programs/Visit.hpp"

using namespace corvane;

namespace {

constexpr int count = 1'000;

struct Reader {
    Reader() {
        container().resolve<ConfigurationService>();
        wait(2);

        auto& matchups = visit.world.backend.matchups;
        // A copy of the original matchups, so the source stays fixed while the deque grows. There
        // has to be at least one, as the index is taken modulo their number: with 30 of them,
        // matchup 31 copies number 1.
        const std::deque<standin::Matchup> some = matchups;
        for (std::size_t i = some.size(); i < count; ++i) {
            standin::Matchup copy = some[i % some.size()];
            // Copies need ids of their own, for the matchup and for each group, or they couldn't
            // be told apart from their source.
            copy.id = standin::newId();
            for (auto& group : copy.groups) group.id = standin::newId();
            matchups.push_back(copy);
        }
        scene = std::make_unique<Scene>(NavigationStackView{.root = corvane::Screen::home().view});
        surface = std::make_unique<Surface>(scene->size(), 2);
        // Gives the screen five seconds of queue turns to load before the first picture.
        wait(5);
        paint();
    }
    static void wait(double seconds) {
        // The condition never holds, so the queue runs for the whole time given.
        mainQueue().runUntil([] { return false; }, seconds);
    }
    void paint() {
        scene->update();
        benchmark::DoNotOptimize(surface->show(scene->picture()));
    }
    void scroll(double by) {
        scene->scroll({Rect({}, scene->size()).center(), {0, by}});
        mainQueue().drain();
        paint();
    }

    // Declared first, so the world is there before the constructor's body uses it and goes only
    // after the scene and the surface.
    Visit visit{{{"LIMITS_FEED_ITEMS", std::to_string(count)}}};
    std::unique_ptr<Scene> scene;
    std::unique_ptr<Surface> surface;
};

Reader& reader() {
    static auto* reader = new Reader;  // lives as long as the program
    return *reader;
}

void scrolledByAStep(benchmark::State& state) {
    Reader& person = reader();
    const double before = double(mallinfo2().uordblks);
    double at = 0, direction = -20, slowest = 0, late = 0;
    for (auto _ : state) {
        // Turns round at the top and after 200 for each matchup, 200,000 in all. The 1,200 steps
        // of 20 come to 24,000, so this run only goes down.
        if (std::abs(at += direction) > count * 200 || at > 0) direction = -direction;
        const double start = ownTime();
        person.scroll(direction);
        const double time = ownTime() - start;
        slowest = std::max(slowest, time);
        late += time > 1000.0 / 120;
    }
    state.counters["slowest ms"] = slowest;
    state.counters["late"] = late;
    state.counters["more memory in MB"] = (double(mallinfo2().uordblks) - before) / 1e6;
}

void oneMatchupChanged(benchmark::State& state) {
    Reader& person = reader();
    standin::Backend& backend = person.visit.world.backend;
    // The first of the feed: the newest of those on a game that has begun.
    const auto isFirst = [&](const standin::Matchup& one) {
        return one.isPublic && backend.gameOf(one.groups[0]).status == "IN_PROGRESS";
    };
    // Dereferenced without a check: the world must hold a public matchup whose game is in
    // progress.
    standin::Matchup& changed = *std::ranges::find_if(backend.matchups, isFirst);
    int seen = 0;
    for (auto _ : state) {
        // Alternates between two states, so every iteration brings a real change.
        changed.status = changed.status == "OPEN" ? "CANCELED_BY_OWNER" : "OPEN";
        backend.publish();
        double longest = 0;
        // Follows the change for half a second, painting after every turn, and keeps the longest
        // turn with its picture.
        for (const double end = mainQueue().now() + 0.5; mainQueue().now() < end;) {
            const double start = ownTime();
            mainQueue().drain();
            person.paint();
            longest = std::max(longest, ownTime() - start);
        }
        // Ten iterations cancel the matchup five times, so 5 is the count when the text is found
        // after each cancellation and gone after each reopening.
        seen += find(*person.scene, "Matchup cancelled") != nullptr;
        state.SetIterationTime(longest / 1e3);
    }
    state.counters["seen"] = seen;  // each second time it's there again
}

BENCHMARK(oneMatchupChanged)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);
BENCHMARK(scrolledByAStep)->Unit(benchmark::kMillisecond)->Iterations(1'200);

}  // namespace

BENCHMARK_MAIN();
