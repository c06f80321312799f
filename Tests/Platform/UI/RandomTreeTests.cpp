/*
 * Grows random trees of views, changes them step by step and compares the result with a scene
 * built anew from the same plans. A plan holds a kind, an amount and parts, and a piece turns it
 * into a view, so writing to a plan changes the scene that is already shown. After some steps the
 * motion is left to finish; then the outline, the display list and, for some seeds, the pixels
 * must agree with the fresh scene.
 */
#include <random>

#include "Tests/Platform/UI/Drawing/Difference.hpp"
#include "Tests/Platform/UI/SameLook.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {

namespace {

// A view that can change into any other.
struct Plan : ObservableObject {
    Published<int> kind{this, 0};
    Published<int> amount{this, 0};
    Published<std::vector<std::shared_ptr<Plan>>> parts{this};
};

struct Piece : Component<Piece> {
    std::shared_ptr<Plan> plan;

    // Must match the switch in body: cases 0 to 27, and the default for 28. Kinds below 5 ignore
    // their parts, which grow relies on.
    static constexpr int kinds = 29;
    View body(Context&) const;
};

View Piece::body(Context&) const {
    int amount = plan->amount();
    Views views;
    for (auto& part : plan->parts()) views.push_back(Piece{.plan = part});
    // A plan without parts still gives a view, an empty one. A change can bring this about by
    // erasing the last part or by giving a leaf another kind.
    View first = views.empty() ? View() : views.front();
    View last = views.empty() ? View() : views.back();
    // Runs from 0 to 89 in jumps: an amount of 13 gives 91 % 90 = 1. Some paddings below take 10
    // or 40 off and so turn negative.
    double length = amount * 7 % 90;
    switch (plan->kind()) {
        case 0:
            return text(std::string(std::size_t(amount % 40), 'a') + " word " + std::to_string(amount));
        case 1:
            return View(Color::blue.opacity(amount % 3 * 0.5));
        case 2:
            return circle().stroke(Color::red, amount % 5);
        case 3:
            return spacer(amount % 20);
        case 4:
            return View();
        case 5:
            return hstack({.spacing = double(amount % 12)}, views);
        case 6:
            return vstack({.alignment = HorizontalAlignment(amount % 3)}, views);
        case 7:
            return hstack({.alignment = VerticalAlignment(amount % 4)}, views);
        case 8:
            return zstack(Alignment::topLeading, views);
        case 9:
            return group(views);
        case 10:
            // The plan's address is the identity, so a shuffled part is recognised in its new
            // place.
            return forEach(plan->parts(), &std::shared_ptr<Plan>::get,
                           [](const std::shared_ptr<Plan>& part) { return Piece{.plan = part}; });
        case 11:
            return first.padding(length - 10);
        case 12:
            return first.frame(length, length * 2, Alignment::bottom);
        case 13:
            return first.frame({.maxWidth = infinity, .alignment = Alignment::leading});
        case 14:
            return first.frame({.minWidth = length, .maxHeight = length * 3});
        case 15:
            return first.fixedSize(Axis(amount % 3 + 1));
        case 16:
            return first.aspectRatio(1 + amount % 3, amount % 2 ? ContentMode::fit : ContentMode::fill);
        case 17:
            return first.offset(length, -length).zIndex(amount % 3);
        case 18:
            return first.background(last).layoutPriority(amount % 3);
        case 19:
            return first.overlay(last, Alignment::topTrailing).clipShape(roundedRectangle(length));
        case 20:
            return first.font(Font{.size = 8.0 + amount % 20}).lineLimit(amount % 3);
        case 21:
            return first.opacity(amount % 3 * 0.5).rotation(amount % 7);
        case 22:
            return first.ignoresSafeArea(Edge(amount % 16));
        case 23:
            return geometryReader([=](const Geometry& geometry) {
                return first.frame(geometry.size.width / 2, geometry.safeAreaInsets.top + 5);
            });
        case 24:
            return first.safeAreaInset(amount % 2 ? Edge::top : Edge::bottom, last);
        case 25:
            return first.mask(last).padding(length - 40);
        case 26:
            return first.shadow({.radius = length / 10, .offset = {length / 5, 3}});
        case 27:
            return scrollView(vstack(views)).when(amount % 2, [](View view) { return view.clipped(); });
        default:
            return firstThatFits(views);
    }
}

struct RandomTrees : ScreenTest, ::testing::WithParamInterface<int> {
    std::mt19937 random{unsigned(GetParam())};
    std::vector<std::shared_ptr<Plan>> plans;

    int pick(int below) { return int(random() % unsigned(below)); }

    std::shared_ptr<Plan> grow(int depth) {
        auto plan = make<Plan>();
        plans.push_back(plan);
        // Above the bottom, 5 + pick(24) gives kinds 5 to 28, which use parts; at the bottom come
        // the leaves, 0 to 4. Depth falls by 1 or 2 a level, so it may reach -1, which counts as
        // the bottom too.
        plan->kind = depth > 0 ? 5 + pick(Piece::kinds - 5) : pick(5);
        plan->amount = pick(100);
        std::vector<std::shared_ptr<Plan>> parts;
        for (int i = depth > 0 ? 1 + pick(3) : 0; i > 0; --i) parts.push_back(grow(depth - 1 - pick(2)));
        plan->parts = parts;
        return plan;
    }

    void change() {
        // Plans stay in this vector after they were cut from the tree, so a change may hit one
        // that is not shown. The tree must be grown first, since pick divides by its argument.
        auto plan = plans[std::size_t(pick(int(plans.size())))];
        auto parts = plan->parts();
        switch (pick(5)) {
            case 0:
                plan->kind = pick(Piece::kinds);
                return;
            case 1:
                plan->amount = pick(100);
                return;
            case 2:
                std::ranges::shuffle(parts, random);
                break;
            case 3:
                parts.insert(parts.begin() + pick(int(parts.size()) + 1), grow(pick(3)));
                break;
            default:
                // For an empty list pick would divide by zero.
                if (!parts.empty()) parts.erase(parts.begin() + pick(int(parts.size())));
        }
        plan->parts = parts;
    }
};

// What was changed step by step must look as if it had been built like that from the start, also when it moved there.
TEST_P(RandomTrees, StepByStepEqualsAfresh) {
    auto root = grow(5);
    show(Piece{.plan = root});
    bool paints = GetParam() % 10 == 0;  // that takes much longer
    // Takes one picture after another, unlike the fresh surface below, so traces left by earlier
    // pictures would show.
    Surface kept(scene->size(), 0.5);
    for (int step = 0; step < 60; ++step) {
        auto animation = pick(2) ? std::optional(Animation::spring()) : std::nullopt;
        withAnimation(animation, [&] {
            // Counts down to 0 inclusive, so one to three changes are made.
            for (int changes = pick(3); changes >= 0; --changes) change();
        });
        mainQueue().settle();
        advance(0.1);
        const DisplayList& onItsWay = scene->picture();
        if (paints) kept.show(onItsWay);
        // In about a third of the steps the next changes come without waiting for the motion to
        // end.
        if (pick(3) == 0) continue;
        // The springs need this time to come to rest; a scene still in motion would not match one
        // that was built at its goal.
        advance(2);
        Scene afresh(Piece{.plan = root});
        std::string expected = platform::outline(afresh);
        ASSERT_EQ(outline(), expected) << "step " << step;
        ASSERT_TRUE(scene->picture().items == afresh.picture().items) << "step " << step << "\n" << expected;
        if (!paints) continue;
        Surface fresh(scene->size(), 0.5);
        kept.show(scene->picture());
        fresh.show(afresh.picture());
        ASSERT_LT(difference(kept, fresh), 40) << "step " << step << "\n" << expected;
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomTrees, ::testing::Range(0, 200));

}  // namespace
}  // namespace platform
