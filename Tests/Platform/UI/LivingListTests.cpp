/*
 * A table of rows is scrolled, tapped and changed at random, and after each step the rows on the
 * screen are held against the table. Each row writes its id and its count of taps into its
 * identifier, from which the tests read back what is in sight. Order, position, height and state
 * must agree, and something must stay in place for whoever has scrolled. Now and then the whole
 * picture must also equal that of a new screen brought to the same place.
 */
#include <map>
#include <random>

#include "Tests/Platform/UI/SameLook.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

struct Entry {
    int id;
    double height;
};

struct Table : ObservableObject {
    Published<SharedList<Entry>> entries{this};
};

struct Line : Component<Line> {
    Entry entry;
    View body(Context& context) const {
        // Lives in the row, not in the table, so it shows whether a row keeps its state while
        // others move around it or while it is out of sight.
        auto taps = context.state(0);
        return text("row " + std::to_string(entry.id))
            .frame({.height = entry.height, .maxWidth = infinity})
            .contentShape()
            .onTap([=] { taps = taps() + 1; })
            .accessibilityIdentifier(std::to_string(entry.id) + " tapped " + std::to_string(taps()));
    }
};

struct Rows : Component<Rows> {
    std::shared_ptr<Table> table;
    // Reads the table in its own body, so a new list reaches the rows without the page being made
    // again.
    View body(Context&) const {
        return forEach(table->entries(), [](const Entry& entry) { return Line{.entry = entry}; });
    }
};

// The same rows in a column of their own, brought by a component, below something else, and all built at once.
constexpr int manners = 4;
View page(const std::shared_ptr<Table>& table, int manner) {
    View rows = Rows{.table = table}, title = text("title").frame(300, 100);
    switch (manner) {
        case 0:
            return list({rows});
        case 1:
            return list({title, rows.padding(Edge::horizontal, 10)});
        case 2:
            return scrollView(vstack({title, lazyVStack({rows})}));
        default:
            return scrollView(vstack({title, rows}));
    }
}

struct LivingLists : ScreenTest, ::testing::WithParamInterface<int> {
    struct Seen {
        int id, taps;
        Rect frame;
    };

    // The parameter is the seed and, by its remainder, also the manner of the page.
    std::mt19937 random{unsigned(GetParam())};
    std::shared_ptr<Table> table = make<Table>();
    int lastId = 0;

    // From 0 up to below - 1, so below must be greater than zero.
    int pick(int below) { return int(random() % unsigned(below)); }
    // Ids are never given twice, so a new row can't be mistaken for one that was removed. Heights
    // go from 30 to 140 in steps of ten.
    Entry another() { return {++lastId, 30.0 + pick(12) * 10}; }

    // The rows on the screen, from top to bottom.
    std::vector<Seen> inSight() { return inSight(*scene); }
    static std::vector<Seen> inSight(Scene& scene) {
        std::vector<Seen> rows;
        // Only identifiers with both numbers are rows, which leaves out the title and everything
        // else on the screen.
        for (auto& [node, description, frame, depth] : seenIn(scene.frontmost()))
            if (Seen row; sscanf(description.identifier.c_str(), "%d tapped %d", &row.id, &row.taps) == 2) {
                row.frame = frame;
                if (frame.intersects(Rect({}, scene.size()))) rows.push_back(row);
            }
        return rows;
    }

    // A new screen, scrolled until this row stands in the same place.
    std::unique_ptr<Scene> afresh(const Seen& row) {
        auto scene = std::make_unique<Scene>(page(table, GetParam() % manners));
        for (double down = 1; down != 0;) {
            scene->update();
            auto rows = inSight(*scene);
            auto found = std::ranges::find(rows, row.id, &Seen::id);
            // Out of sight, the row is sought 500 further down. Once found, the exact distance is
            // left: standing at 300 and wanted at 120, it is moved by 180, and the next round
            // finds 0 and ends.
            down = found == rows.end() ? 500 : found->frame.y - row.frame.y;
            scene->scroll({{200, 400}, {0, -down}});
        }
        return scene;
    }

    // Makes one random change and needs at least one entry. The test begins with 300 and makes at
    // most three changes in each of 60 steps, so 120 are left even if all of them remove a row.
    void change(std::vector<Entry>& all) {
        auto any = [&] { return all.begin() + pick(int(all.size())); };
        auto one = any(), other = any();
        switch (pick(6)) {
            case 0:
                all.insert(one, another());
                break;
            case 1:
                all.insert(all.begin(), another());
                break;
            case 2:
                all.erase(one);
                break;
            case 3:
                std::swap(*one, *other);
                break;
            case 4:
                // Takes the later of the two rows out and puts it in the place of the earlier one,
                // while those between move down by one: a b c d becomes a d b c. If both are the
                // same, nothing moves.
                std::rotate(std::min(one, other), std::max(one, other), std::max(one, other) + 1);
                break;
            default:
                // The id stays, so this is the same row with another height, and it must keep its
                // taps.
                one->height = another().height;
        }
    }
    void change(int times) {
        // Works on a copy and publishes it once, so the screen sees several changes as one.
        std::vector<Entry> all(table->entries().begin(), table->entries().end());
        for (; times > 0; --times) change(all);
        table->entries = all;
        mainQueue().settle();
    }
};

TEST_P(LivingLists, KeepTheirPlaceTheirStateAndTheirLook) {
    std::vector<Entry> first(300);
    for (Entry& entry : first) entry = another();
    table->entries = first;
    show(page(table, GetParam() % manners));
    std::map<int, int> taps;
    for (int step = 0; step < 60; ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        // One time in five a leap of up to 20,000 either way, otherwise a short way that more
        // often leads down.
        scroll(pick(5) == 0 ? pick(40'000) - 20'000 : pick(1200) - 500);
        auto before = inSight();
        ASSERT_FALSE(before.empty()) << outline();
        const Seen& tapped = before[std::size_t(pick(int(before.size())))];
        Rect free = Rect({}, scene->size()).inset(scene->safeArea());
        if (tapped.frame.intersects(free)) {
            // A row may be partly covered or cut off, so the tap goes to the middle of what is
            // free of it.
            tap(tapped.frame.intersection(free).center());
            ++taps[tapped.id];
        }
        change(pick(4));

        auto after = inSight();
        ASSERT_FALSE(after.empty()) << outline();
        auto entry = std::ranges::find(table->entries(), after.front().id, &Entry::id);
        // The gap is taken from the first two rows, since it differs between the manners. All
        // further rows must then follow with the same one.
        double gap = after.size() > 1 ? after[1].frame.y - after[0].frame.bottom() : 0,
               y = after.front().frame.y;
        for (const Seen& row : after) {
            ASSERT_EQ(row.id, entry->id) << "the order of the table";
            ASSERT_NEAR(row.frame.y, y, 0.01) << outline();
            ASSERT_EQ(row.frame.height, entry->height);
            ASSERT_EQ(row.taps, taps[row.id]) << "its state, wherever it has been since";
            y += entry++->height + gap;
        }
        // The rows reach the bottom of the screen, or the table has ended. Otherwise there would
        // be a hole.
        ASSERT_TRUE(y >= scene->size().height || entry == table->entries().end()) << outline();

        // Who has scrolled sees something stay, a row or its text, if it hasn't all gone and the page doesn't end here.
        auto stays = [&](const Seen& row) {
            // A row whose height has changed may keep its middle instead of its top, and then its
            // text stays where it was.
            auto now = std::ranges::find(after, row.id, &Seen::id);
            return now != after.end() && (std::abs(now->frame.y - row.frame.y) < 0.01 ||
                                          std::abs(now->frame.center().y - row.frame.center().y) < 0.01);
        };
        bool atAnEnd = entry == table->entries().end() || after.front().id == table->entries()[0].id;
        ASSERT_TRUE(atAnEnd || std::ranges::any_of(before, stays)) << outline();

        // Only steps 0, 20 and 40 go on to build a new screen.
        if (step % 20 > 0) continue;
        auto same = afresh(after.front());
        advance(2);  // the bar beside the page goes
        ASSERT_TRUE(scene->picture().items == same->picture().items) << outline() << platform::outline(*same);
    }
}

// Forty seeds over four manners give each manner ten different runs.
INSTANTIATE_TEST_SUITE_P(Seeds, LivingLists, ::testing::Range(0, 40));

}  // namespace
}  // namespace platform
