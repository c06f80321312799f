// Every preview, on one core and at scale 2: its first picture, which is to take no more than 8 ms once fonts and icons
// are there, and one live change, no more than 1 ms. Prints the slowest ten of each.
//
//     ScreenBenchmark [NAME]      of a single preview
#include <algorithm>
#include <cstdio>
#include <optional>
#include <string>
#include <vector>

#include "Benchmarks/OwnTime.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/UI.hpp"
#include "Programs/Visit.hpp"

using namespace platform;

namespace {

struct Figure {
    std::string name;
    double milliseconds;
};

// The least of several runs.
template <class Prepare, class Work>
double least(Prepare prepare, Work work) {
    constexpr int runs = 20;
    double least = infinity;
    for (int run = 0; run < runs; ++run) {
        prepare();
        const double before = ownTime();
        work();
        least = std::min(least, ownTime() - before);
    }
    return least;
}

class Feed : public ObservableObject {
 public:
    Published<int> score{this, 0};
};

struct LiveScore : Component<LiveScore> {
    std::shared_ptr<Feed> feed;
    View body(Context&) const { return text(std::to_string(feed->score())); }
};

// A window that shows one screen after the other.
struct Phone {
    explicit Phone(const Preview& preview)
        : size(preview.size.value_or(screen().size())),
          safeArea(preview.size ? Insets() : screen().safeArea()),
          surface(size, 2) {}
    void open(const View& view) {
        scene.emplace(view, size, safeArea);
        paint();
    }
    void close() {
        scene.reset();
        surface.show({});
    }
    void paint() {
        scene->update();
        surface.show(scene->picture());
    }
    Size size;
    Insets safeArea;
    Surface surface;
    std::optional<Scene> scene;
};

// The first component is the screen's own; what it reads has changed.
Node* screenIn(Node* node) {
    if (!node || node->element().grouping() == Element::Grouping::component) return node;
    for (const auto& child : node->children)
        if (Node* found = screenIn(child.get())) return found;
    return nullptr;
}

double firstPicture(const Preview& preview) {
    Phone phone(preview);
    return least([&] { phone.close(); }, [&] { phone.open(preview.view()); });
}

// A text in the middle of the screen, while the screen itself is built anew.
double liveChange(const Preview& preview) {
    const auto feed = make<Feed>();
    Phone phone(preview);
    phone.open(preview.view().overlay(LiveScore{.feed = feed}));
    mainQueue().advance(2);
    phone.paint();
    const auto change = [&] {
        feed->score = feed->score() + 1;
        if (Node* screen = screenIn(&phone.scene->frontmost())) screen->mustBuild();
    };
    return least(change, [&] { phone.paint(); });
}

void printSlowest(const char* title, double aim, std::vector<Figure> all) {
    std::ranges::sort(all, std::greater(), &Figure::milliseconds);
    const auto slow = std::ranges::count_if(all, [&](const Figure& one) { return one.milliseconds > aim; });
    std::printf("%s: %td of %zu take more than %g ms\n", title, slow, all.size(), aim);
    for (std::size_t i = 0; i < std::min<std::size_t>(all.size(), 10); ++i)
        std::printf("%8.2f ms  %s\n", all[i].milliseconds, all[i].name.c_str());
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<Figure> pictures, changes;
    for (const Preview* preview : Preview::all()) {
        if (count > 1 && preview->name != arguments[1]) continue;
        mainQueue().useTestClock();
        const Visit visit;
        pictures.push_back({preview->name, firstPicture(*preview)});
        changes.push_back({preview->name, liveChange(*preview)});
    }
    printSlowest("First picture", 8, pictures);
    printSlowest("Live change", 1, changes);
}
