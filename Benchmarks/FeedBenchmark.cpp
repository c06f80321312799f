// A feed of 100 matchup cards on a phone's screen: how long until it is first seen, until one changed text
// is, and what a still screen costs.
#include <benchmark/benchmark.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/UI.hpp"

using namespace platform;

namespace {

// Times how a screen of matchup cards is built, changed, scrolled and left alone. Every benchmark
// puts a view into a Phone, whose paint() updates the scene and then shows its picture on a
// surface at scale 2; the constructor paints once, so a Phone starts with a finished first
// picture. Feed is the shared state: a write to its text is what the changing benchmarks do before
// they paint again.
class Feed : public ObservableObject {
 public:
    Published<std::string> first{this, "Matchup 0"};
};

struct Card : Component<Card> {
    std::shared_ptr<Feed> feed;
    int number;
    // Ends the texts of a card: empty where they may repeat, or " 0", " 1" and so on where each
    // round needs texts of its own.
    std::string round;

    View body(Context&) const {
        // Only card 0 reads the feed, so a write to it concerns one card of the hundred. Card 7
        // with the round " 3" is "Matchup 7 3", while card 0 shows the feed's text without any
        // round.
        std::string title = number ? "Matchup " + std::to_string(number) + round : feed->first();
        Color quiet(0xBBAAFF);
        return hstack({.spacing = 14},
                      {
                          circle().fill(Color::white).frame(36, 36),
                          vstack({.alignment = HorizontalAlignment::leading, .spacing = 2},
                                 {
                                     text(title).font(Font{.size = 15}, Weight::bold),
                                     text("You against opponent number " + std::to_string(number) + round)
                                         .font(Font{.size = 12})
                                         .foregroundColor(quiet)
                                         .lineLimit(1)
                                         .frame({.maxWidth = 200, .alignment = Alignment::leading}),
                                     text("Starts in " + std::to_string(number) + " min" + round)
                                         .font(Font{.size = 11})
                                         .foregroundColor(quiet),
                                 }),
                          spacer(),
                          text("$" + std::to_string(number * 5 + 5) + round)
                              .font(Font{.size = 17}, Weight::bold),
                      })
            .padding(Edge::horizontal, 12)
            .frame({.height = 70, .maxWidth = infinity})
            .foregroundColor(Color::white)
            .background(roundedRectangle(12).fill(linearGradient({Color(0x332299), Color(0x1A0D4D)})))
            .overlay(roundedRectangle(12).strokeBorder(Color(0x8866EE)));
    }
};

View feedOf(const std::shared_ptr<Feed>& feed, const std::string& round, bool lazy) {
    // The closure copies the shared pointer and the string, so it doesn't depend on the caller's
    // arguments, one of which may be a temporary.
    View cards =
        forEach(100, [=](int number) { return Card{.feed = feed, .number = number, .round = round}; });
    View column = lazy ? lazyVStack({.spacing = 8}, {cards}) : vstack({.spacing = 8}, {cards});
    return scrollView(column.padding(Edge::horizontal, 16)).background(Color(0x0D0441)).ignoresSafeArea();
}

struct Phone {
    // The surface takes its size from the scene, so scene has to stay declared before surface:
    // members are initialised in that order.
    explicit Phone(const View& view) : scene(view), surface(scene.size(), 2) { paint(); }
    void paint() {
        scene.update();
        benchmark::DoNotOptimize(surface.show(scene.picture()));
    }
    Scene scene;
    Surface surface;
};

// The time covers the views, the scene, the surface and the first paint, which the constructor of
// Phone does. With newTexts the round counts up, so what was kept for the texts of an earlier
// iteration is of no use to the next.
void firstPicture(benchmark::State& state, bool lazy, bool newTexts) {
    auto feed = make<Feed>();
    for (int round = 0; auto _ : state) {
        auto phone =
            std::make_unique<Phone>(feedOf(feed, newTexts ? " " + std::to_string(round++) : "", lazy));
        // Taking the scene and surface down isn't part of the time to a first picture, so the
        // clock stands still meanwhile.
        state.PauseTiming();
        phone.reset();
        state.ResumeTiming();
    }
}

// The whole column exists and is painted before the loop, so an iteration holds just the write and
// the picture after it. The counter makes each text differ from the one before; an equal text
// would leave nothing to change.
void changedText(benchmark::State& state) {
    auto feed = make<Feed>();
    Phone phone(feedOf(feed, "", false));
    for (int change = 0; auto _ : state) {
        feed->first = "Changed " + std::to_string(change++);
        phone.paint();
    }
}

void scrolledList(benchmark::State& state) {
    auto feed = make<Feed>();
    Phone phone(list(
        {forEach(10'000, [=](int number) { return Card{.feed = feed, .number = number, .round = ""}; })}));
    for (auto _ : state) {
        // Moves by 20 with each picture, less than a third of a card's height of 70, so most of
        // the rows in view stay the same from one picture to the next.
        phone.scene.scroll({{195, 400}, {0, -20}});
        phone.paint();
    }
}

// Something small turns on a card that throws a shadow.
void movedOnAShadowedCard(benchmark::State& state) {
    struct Waiting : Component<Waiting> {
        std::shared_ptr<Feed> feed;
        View body(Context&) const {
            // The changing text has a fixed frame of 100 by 40 and the card one of 340 by 300, so
            // a new number changes no size and the shadow keeps its shape.
            return vstack({text("Please wait"), text(feed->first()).frame(100, 40)})
                .frame(340, 300)
                .background(roundedRectangle(16).fill(Color::white))
                .shadow({.color = Color::black.opacity(0.5), .radius = 8, .offset = {0, 5}});
        }
    };
    auto feed = make<Feed>();
    Phone phone(Waiting{.feed = feed});
    for (int change = 0; auto _ : state) {
        // Runs from "0" to "99" and begins again, so after a hundred iterations no text is new,
        // unlike in changedText.
        feed->first = std::to_string(change++ % 100);
        phone.paint();
    }
}

// Nothing writes to the feed here, so what is left is a turn of the queue, an update and a show
// without a change of the benchmark's own.
void stillScreen(benchmark::State& state) {
    Phone phone(feedOf(make<Feed>(), "", false));
    for (auto _ : state) {
        mainQueue().drain();
        phone.paint();
    }
}

// The two flags are lazy and newTexts, in this order.
BENCHMARK_CAPTURE(firstPicture, all_100_cards, false, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(firstPicture, all_100_cards_with_new_texts, false, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(firstPicture, lazy_rows, true, false)->Unit(benchmark::kMillisecond);
BENCHMARK(changedText)->Unit(benchmark::kMillisecond);
BENCHMARK(scrolledList)->Unit(benchmark::kMillisecond);
BENCHMARK(movedOnAShadowedCard)->Unit(benchmark::kMillisecond);
BENCHMARK(stillScreen)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
