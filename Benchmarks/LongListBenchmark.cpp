// Promise: who scrolls through a long list while live updates arrive gets each picture in time for a display of 120 Hz,
// which is 8.3 ms; on the first way through, and also after having seen all of it. What was seen long ago takes next to
// no memory.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "Benchmarks/OwnTime.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCard.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/PublicClient/ServiceRegistrations.hpp"
#include "Platform/Async/MainQueue.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/UI.hpp"
#include "StandIn/ScriptedSite.hpp"
#include "StandIn/World.hpp"

using namespace platform;
using namespace corvane;

namespace {

// Times single pictures of long lists in the CPU time of the main thread, and the handling of a
// large live answer. scrolled() fills a Model, shows it through a Reader and then scrolls,
// exchanging the whole list now and then; it counts the pictures that take longer than frame,
// about 8.33 ms. liveAnswer() has no screen: it follows a query against a scripted site and
// measures turns of the main queue. A step of 40 for each picture is 4,800 a second at 120 Hz.
constexpr double frame = 1000.0 / 120, stepPerFrame = 40;

struct Score {
    int id;
    std::string name;
    int points;
};

// Points fall as the number rises, so the list begins in order of rank: number 3 has 89,997.
Score scoreOf(int number) {
    return {number, "player number " + std::to_string(number), 90'000 - number};
}
// Reader::updated() picks one of the two change() overloads by the element type. Each alters a
// text that the row shows, so a changed element also needs a new picture.
void change(Score& score) {
    ++score.points;
}

CorvaneMatchup matchupOf(int number) {
    // Adding to a hundred thousand million keeps the last part of the id at twelve digits for
    // every number used here.
    const std::string id = "0e0f5bdc-3d5a-4ba1-9e9c-" + std::to_string(100'000'000'000 + number);
    CorvaneMatchup matchup{.id = id, .creatorId = id, .subtype = CorvaneMatchupSubtype::freeForAll};
    // Gives two to five groups, so the cards differ in content: number 7 gets 2 + 3 = 5, with
    // player7 to player11.
    for (int i = 0; i < 2 + number % 4; ++i) {
        const std::string name = "player" + std::to_string(number + i);
        CorvaneMatchupGroup group{.id = id + name};
        group.participants.push_back({.user = {.id = name, .username = name}, .wager = 25});
        matchup.participantGroups.push_back(group);
    }
    matchup.recreationGameExtension = {.gameId = id, .buyInAmount = 25, .game = {.id = id, .name = "Darts"}};
    return matchup;
}
// Needs the game extension to be set, which matchupOf() always does. The name grows by one
// character with each change.
void change(CorvaneMatchup& matchup) {
    matchup.recreationGameExtension->game.name += "!";
}

template <class Element>
struct Model : ObservableObject {
    // The list is published as a whole: an update assigns a new one instead of changing elements
    // in place.
    Published<SharedList<Element>> all{this};
};

struct Table : Component<Table> {
    std::shared_ptr<Model<Score>> model;
    View body(Context&) const {
        return list({forEach(model->all(), [](const Score& score) {
            return hstack({text(score.name), spacer(), text(std::to_string(score.points)).bold()})
                .padding(Edge::horizontal)
                .frame({.height = 44});
        })});
    }
};

struct Feed : Component<Feed> {
    std::shared_ptr<Model<CorvaneMatchup>> model;
    View body(Context&) const {
        return scrollView(lazyVStack({.spacing = 12}, {forEach(model->all(),
                                                               [](const CorvaneMatchup& matchup) {
                                                                   return GYPMatchupCard{.matchup = matchup};
                                                               })})
                              .padding(Edge::horizontal, 20));
    }
};

// Megabytes that malloc has handed out and not got back, counted in millions of bytes.
double heap() {
    return double(mallinfo2().uordblks) / 1e6;
}

template <class Element>
struct Reader {
    // Inside the initialisers the parameter hides the member of the same name, so the pointer is
    // moved from the parameter. The surface needs the size of the scene, which therefore stays
    // declared before it.
    Reader(const View& view, std::shared_ptr<Model<Element>> model)
        : model(std::move(model)), scene(view), surface(scene.size(), 2) {
        paint();
    }
    void paint() {
        scene.update();
        benchmark::DoNotOptimize(surface.show(scene.picture()));
    }
    // A positive way goes down the list. A result of false is taken by scrolled() as the end in
    // that direction.
    bool scroll(double down) { return scene.scroll({{195, 400}, {0, -down}}); }
    // Answers are read and mapped beside the main thread, which only takes the new list over and lets the old one go.
    SharedList<Element> updated(const Element& newest) const {
        // Works on a copy, so the list on screen stays as it is until the new one is assigned.
        std::vector<Element> all(model->all().begin(), model->all().end());
        for (std::size_t i = 0; i < all.size(); i += 10) change(all[i]);
        // Dropping the last element makes up for the one put in front. From 1,000 the size goes to
        // 999 and back to 1,000, and 10,000 stays likewise; a size divisible by three grows by
        // one. An empty list is divisible too, so nothing is erased from it.
        if (all.size() % 3) all.erase(all.end() - 1);
        // A new first element moves all others down by one index, so an element can't be
        // recognised by its position.
        all.insert(all.begin(), newest);
        return all;
    }

    std::shared_ptr<Model<Element>> model;
    Scene scene;
    Surface surface;
};

// One picture after the other, with six updates a second.
template <class Shown, class Element>
void scrolled(benchmark::State& state, Element (*make)(int), int count, bool hasSeenAll) {
    // Needs the namespace, because the parameter make hides the function of that name.
    auto model = platform::make<Model<Element>>();
    std::vector<Element> all;
    for (int i = 0; i < count; ++i) all.push_back(make(i));
    model->all = std::move(all);
    Reader<Element> reader(Shown{.model = model}, model);
    // Taken after the first picture, so that "MB kept" holds only what the way through the list
    // and back adds.
    const double before = heap();
    if (hasSeenAll) {
        while (reader.scroll(700)) reader.paint();
        while (reader.scroll(-3000)) reader.paint();
    }
    state.counters["MB kept"] = heap() - before;

    double slowest = 0, late = 0, step = stepPerFrame;
    int number = 0;
    for (auto _ : state) {
        std::optional<SharedList<Element>> update;
        // Every twentieth picture, which makes six a second at 120 Hz. The list is prepared before
        // the clock starts, so it counts neither for the slowest nor for the late pictures, though
        // the library's own time includes it. Numbers from count upwards are unused so far: the
        // first new matchup of the feed is 1,020.
        if (++number % 20 == 0) update = reader.updated(make(count + number));
        const double start = ownTime();
        // Empties the optional in the same statement, so no further reference to the new list
        // remains here while the picture is made.
        if (update) model->all = *std::exchange(update, std::nullopt);
        // At an end the direction turns for the next picture; this one is painted all the same.
        if (!reader.scroll(step)) step = -step;
        reader.paint();
        const double time = ownTime() - start;
        slowest = std::max(slowest, time);
        // The comparison adds 1 for a picture over the limit and 0 otherwise.
        late += time > frame;
    }
    state.counters["slowest ms"] = slowest;
    state.counters["late"] = late;
}

void feed(benchmark::State& state, bool hasSeenAll) {
    scrolled<Feed>(state, matchupOf, 1'000, hasSeenAll);
}
void table(benchmark::State& state, bool hasSeenAll) {
    scrolled<Table>(state, scoreOf, 10'000, hasSeenAll);
}

// One change sends all of a player's matchups again. Tells the longest turn of the main queue until they are there.
void liveAnswer(benchmark::State& state) {
    standin::World world;
    useNetwork(world.network);
    const std::string ann = world.backend.add({.username = "ann"}).id;
    const std::string bob = world.backend.add({.username = "bob"}).id;
    for (int i = 0; i < 1'000; ++i)
        world.backend.matchups.push_back({.creatorId = ann,
                                          .status = "CONFIRMED",
                                          .groups = {{.playerIds = {ann}}, {.playerIds = {bob}}}});
    const ConfirmedMatchupsFiringQuery confirmed{.ownerId = ann, .currentUserId = ann};
    // Answered once, ahead of the loop, so that the work of finding and writing the matchups isn't
    // measured. The site then returns this same answer to every request.
    const standin::Answer answer =
        world.backend.answer({.url = "", .body = GraphQLRequest(confirmed.query()).body().toString()});
    standin::ScriptedSite site;
    site.answers = [&](auto&) { return answer; };
    world.network->add(standin::World::host, site);

    const auto api = container().resolve<GraphQLAPI>("noAuth");
    for (auto _ : state) {
        std::size_t arrived = 0;
        double longest = 0;
        // Lives for one iteration, so each iteration subscribes anew and has to receive the list
        // again.
        auto following =
            updates(api, confirmed).sink([&](const auto& matchups) { arrived = matchups.value().size(); });
        // Ends only when a list with at least one matchup has come; an empty answer would keep it
        // turning.
        while (arrived == 0) {
            const double start = ownTime();
            mainQueue().drain();
            longest = std::max(longest, ownTime() - start);
        }
        // The library expects seconds, while ownTime() counts in milliseconds.
        state.SetIterationTime(longest / 1e3);
        state.counters["matchups"] = double(arrived);
    }
    state.counters["MB"] = double(answer.response.body.size()) / 1e6;
}

BENCHMARK(liveAnswer)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(50);
// At 120 Hz, 1,200 pictures are ten seconds of scrolling, with 60 updates among them.
BENCHMARK_CAPTURE(feed, of_1000_live_cards, false)->Unit(benchmark::kMillisecond)->Iterations(1'200);
BENCHMARK_CAPTURE(feed, after_having_seen_all, true)->Unit(benchmark::kMillisecond)->Iterations(1'200);
BENCHMARK_CAPTURE(table, of_10000_rows, false)->Unit(benchmark::kMillisecond)->Iterations(1'200);
BENCHMARK_CAPTURE(table, after_having_seen_all, true)->Unit(benchmark::kMillisecond)->Iterations(1'200);

}  // namespace

int main(int count, char** arguments) {
    // The address is the host under which liveAnswer() adds its site, so the two have to stay the
    // same for the requests to arrive there.
    settings() = Settings({.apiURL = standin::World::host,
                           .apiKey = "none",
                           .environment = CorvaneEnvironment::develop,
                           .urlScheme = "none"});
    registerAllServices();
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
