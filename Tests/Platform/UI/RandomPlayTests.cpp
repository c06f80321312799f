/*
 * Plays on one busy screen with random taps, drags, scrolls, text, keys and raw pointer events,
 * then closes it and checks that nothing is left alive. The screen mixes rows that have tasks and
 * subscriptions with pages, a sheet and a cover. Counting objects sit in the model, the tasks and
 * the subscriptions, so one that outlives the screen keeps the count above zero. The seed fixes
 * the choices, so the play of a failing run can be repeated.
 */
#include <random>

#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

// Counts what lives: tasks, models, and what subscriptions hold.
struct Living {
    Living() { ++count; }
    // Copies count too, and as there is no move constructor a move copies as well, so births and
    // deaths stay balanced.
    Living(const Living&) { ++count; }
    ~Living() { --count; }
    static inline int count = 0;
};
struct Score : ObservableObject {
    Published<int> points{this, 0};
    Living living;
};

// A screen with a bit of everything, played by somebody without a plan.
struct Playground : Component<Playground> {
    View body(Context& context) const {
        auto rows = context.state(std::vector<int>{1, 2, 3});
        auto words = context.state("");
        auto open = context.state(false);
        auto covered = context.state(false);
        auto page = context.state(0);
        auto next = context.state(3);
        auto score = context.owned<Score>();
        return vstack({
                          textField("Words", words).padding(4),
                          hstack({button("Add",
                                         [=] {
                                             // The number is raised before it is read, so the
                                             // first added row is 4. No number is given out twice,
                                             // which lets Drop erase its row by value.
                                             next = next() + 1;
                                             auto all = rows();
                                             all.push_back(next());
                                             rows = all;
                                         }),
                                  button("Turn",
                                         [=] {
                                             auto all = rows();
                                             std::ranges::reverse(all);
                                             rows = all;
                                         }),
                                  button("Sheet", [=] { open = true; }),
                                  button("Cover", [=] { covered = true; })}),
                          list({forEach(rows(),
                                        [=](int row) {
                                            return hstack({text(words() + std::to_string(row)), spacer(),
                                                           button("Drop",
                                                                  [=] {
                                                                      auto all = rows();
                                                                      std::erase(all, row);
                                                                      rows = all;
                                                                  })})
                                                .padding(10)
                                                .task([=]() -> Async<> {
                                                    // The counter lies in the coroutine's frame and goes
                                                    // when the frame is destroyed, so a task that
                                                    // outlives its row is found out. The loop runs as
                                                    // long as the sleep yields true.
                                                    Living task;
                                                    while (co_await sleepFor(1)) score->points = row;
                                                })
                                                .onReceive(score->points, [living = Living()](int) {})
                                                .onLongPress([=] { open = true; });
                                        })}),
                          pagedTabs(
                              page,
                              {Playing{}, textEditor(words),
                               scrollView(
                                   {.axis = Axis::horizontal, .snap = Snap::views},
                                   lazyHStack({forEach(
                                       50, [](int i) { return text(std::to_string(i)).frame(90, 90); })}))})
                              .frame({.height = 150}),
                      })
            .sheet(
                open,
                [=] {
                    // This field edits the same words as the one on the screen behind.
                    return vstack({textField("In the sheet", words), button("Shut", [=] { open = false; })});
                },
                {.fitsContent = true})
            .fullScreenCover(covered,
                             [=] { return View(Playing{}).contentShape().onTap([=] { covered = false; }); });
    }
    struct Playing : Component<Playing> {
        View body(Context& context) const {
            // The point where the circle's middle belongs; half of its 80 points is taken off to
            // get the offset. Letting go at a width of 390 stores (195, 40), which gives an offset
            // of 155 and 0.
            auto at = context.state(Point());
            return geometryReader([=](const Geometry& geometry) {
                return circle()
                    .fill(Color::red)
                    .frame(80, 80)
                    .offset(at().x - 40, at().y - 40)
                    .onDrag({
                        .changed = [=](const DragValue& drag) { at = drag.location; },
                        .ended = [=](const DragValue&) { at = Point{geometry.size.width / 2, 40}; },
                    });
            });
        }
    };
};

struct RandomPlay : ScreenTest, ::testing::WithParamInterface<unsigned> {};

TEST_P(RandomPlay, NothingBreaksAndNothingStays) {
    // This generator gives the same numbers for a seed on any platform, and draws inside braces
    // are made from left to right.
    std::mt19937 random(GetParam());
    // Gives whole numbers from 0 to end - 1, so upTo(600) - 300 lies between -300 and 299.
    auto upTo = [&](int end) { return double(random() % unsigned(end)); };
    show(Playground{});
    for (int i = 0; i < 1250; ++i) {
        Point at{upTo(390), upTo(844)};
        switch (random() % 8) {
            case 0:
            case 1:
            case 2:
                tap(at);
                break;
            case 3:
                drag(at, {upTo(600) - 300, upTo(600) - 300});
                break;
            case 4:
                scene->scroll({at, {upTo(200) - 100, upTo(400) - 200}});
                break;
            case 5:
                scene->text({std::string(1, char('a' + random() % 26)), random() % 4 == 0});
                break;
            case 6:
                scene->key({Key(1 + random() % 11), 0, random() % 3 == 0});
                break;
            default:
                // Phases come in no sensible order: a finger may lift that was never put down. The
                // clock then moves on by 0 or 1 second.
                scene->pointer({PointerEvent::Phase(random() % 4), at});
                advance(upTo(2));
        }
        if (i % 50 == 0) scene->picture();
    }
    close();
    // The two seconds give what is still ending time to finish before the counts are taken. The
    // counter is static, so something left by one seed is also seen by the next in the same
    // process.
    advance(2);
    EXPECT_EQ(Node::count(), 0);
    EXPECT_EQ(Living::count, 0);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlay, ::testing::Range(0u, 8u));

}  // namespace
}  // namespace platform
