// The home screen with a feed of 1,000 matchups: a step of scrolling. To be within 8.3 ms, which
// is 120 frames a second.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Scene.hpp"
#include "Programs/Visit.hpp"

using namespace corvane;

namespace {

constexpr int count = 1'000;

struct Reader {
    Reader() {
        container().resolve<ConfigurationService>();
        mainQueue().advance(5);

        auto& matchups = visit.world.backend.matchups;
        const std::deque<standin::Matchup> some = matchups;
        for (std::size_t i = some.size(); i < count; ++i) {
            standin::Matchup copy = some[i % some.size()];
            copy.id = standin::newId();
            for (auto& group : copy.groups) group.id = standin::newId();
            matchups.push_back(copy);
        }
        scene = std::make_unique<Scene>(
            NavigationStackView{.stack = make<NavigationStack>(), .root = corvane::Screen::home().view});
        surface = std::make_unique<Surface>(scene->size(), 2);
        mainQueue().advance(5);
        paint();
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

    Visit visit{{{"LIMITS_FEED_ITEMS", std::to_string(count)}}};
    std::unique_ptr<Scene> scene;
    std::unique_ptr<Surface> surface;
};

Reader& reader() {
    static auto* reader = [] {
        mainQueue().useTestClock();
        return new Reader;  // lives as long as the program
    }();
    return *reader;
}

void scrolledByAStep(benchmark::State& state) {
    Reader& person = reader();
    const double before = double(mallinfo2().uordblks);
    double at = 0, direction = -20;
    for (auto _ : state) {
        if (std::abs(at += direction) > count * 200 || at > 0) direction = -direction;
        person.scroll(direction);
    }
    state.counters["more memory in MB"] = (double(mallinfo2().uordblks) - before) / 1e6;
}

BENCHMARK(scrolledByAStep)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
