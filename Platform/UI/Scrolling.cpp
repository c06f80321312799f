/*
 * Keeps an offset for a node and places its content shifted against it. Drags, glides, wheel
 * steps, snapping and scroll targets change the offset through moveTo, which holds it within
 * reach, rounds it and asks for a new arrangement. The place step then measures the content,
 * corrects the offset for rows and a refresh gap that changed above, and positions the child. What
 * has to last between these calls lies in the node's Memory, since the view's own methods are
 * const. Also here is a modifier that reports where a view with a given id lies after layout.
 */
#include "Platform/UI/Scrolling.hpp"

#include <algorithm>
#include <cmath>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Landmarks.hpp"
#include "Platform/UI/LazyLine.hpp"
#include "Platform/UI/Names.hpp"
#include "Platform/UI/Refreshing.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/ScrollIndicators.hpp"

namespace platform {

namespace {

constexpr Animation back = Animation::spring(0.4, 1);

// The nearest offset at which the content still fills the room.
Point withinReach(Point wanted, Size content, Size room) {
    // The inner maximum keeps the upper bound from falling below zero, which std::clamp doesn't
    // allow. Content 2000 high in a room of 800 can go from 0 to 1200; content 500 high stays at
    // 0.
    return {std::clamp(wanted.x, 0.0, std::max(0.0, content.width - room.width)),
            std::clamp(wanted.y, 0.0, std::max(0.0, content.height - room.height))};
}

// The rows that a scroll view may come to rest on.
void restingRows(const Node& node, Point at, std::vector<Rect>& frames) {
    // Goes down through wrappers and components to the node that holds the rows, adding up
    // positions on the way. A wrapper without a child yields no rows.
    const Node* only = &node;
    while (only->element().content() || only->element().grouping() == Element::Grouping::component) {
        at += only->position;
        if (!only->child()) return;
        only = only->child();
    }
    at += only->position;
    for (auto& child : only->children) {
        if (!child) continue;
        // A group is opened in place. Its own position is left out here because the call adds it.
        if (child->element().grouping() == Element::Grouping::group)
            restingRows(*child, at, frames);
        else
            frames.push_back({at + child->position, child->size});
    }
}

// Searches depth first, and the first match wins. The frame is in the coordinates of the node
// asked, so callers have to convert it themselves.
std::optional<Rect> frameOfId(const Node& node, const Identifier& id) {
    if (auto* named = node.as<Named>(); named && named->id == id) return Rect({}, node.size);
    if (auto* rows = node.as<LazyLine>())
        if (auto frame = rows->frameOf(node, id)) return frame;
    for (auto& child : node.children) {
        auto frame = child ? frameOfId(*child, id) : std::nullopt;
        // Each level turns the child's coordinates into its own: a frame at (10, 5) in a child at
        // (0, 120) becomes (10, 125), and then the node's transform applies.
        if (frame) return node.element().transform(node).apply(frame->offset(child->position));
    }
    return std::nullopt;
}

// Calls its action with the frame on the screen of the view named by the id, or with nothing if
// there is none, whenever that differs from what was last reported.
class FrameChange : public Modifier {
 public:
    FrameChange(View view, Identifier id, Closure<void(std::optional<Rect>)> action, Site site)
        : Modifier(std::move(view), site), id(std::move(id)), action(std::move(action)) {}

    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override {
        auto frame = frameOfId(node, id);
        if (frame) frame = node.toScreen().apply(*frame);
        auto& last = node.kept<Last>().frame;
        if (last && *last == frame) return;
        last.emplace(frame);
        // The closure holds copies of the action and the frame, so it needs neither this modifier
        // nor the kept value when it runs.
        node.scene.afterLayout(node, [action = action, frame] { action(frame); });
    }

 private:
    struct Last : Kept {
        // The outer optional is empty until something was reported, the inner one when the id
        // wasn't found. So a missing id is reported once too.
        std::optional<std::optional<Rect>> frame;
    };

    Identifier id;
    Closure<void(std::optional<Rect>)> action;
};

}  // namespace

struct ScrollView::Memory : Kept {
    // The point of the content, gap included, that lies at the node's top left corner. It grows as
    // the content moves up or left.
    Point offset;
    Size content;
    std::optional<Landmarks> seen;  // while the content is laid out
    // Where the drag set out from. Translations count from there, not from the last touch; empty
    // when no drag is under way.
    std::optional<Point> beforeDrag;
    // Set by build and aimed at in every layout until the layout is over.
    std::optional<Identifier> target;
    struct Glide {
        Point from, to;
        double start;
    } glide;
    AnyCancellable gliding, settling;
    Refreshing refreshing;
    double gap = 0;               // above the content, while it is pulled down or refreshed
    bool showsIndicator = false;  // while it moves, and a little longer
    AnyCancellable indicatorGoes;

    // A view at its very start has nothing to remember, as that is where a new one begins.
    Lasts lasts() const override { return offset == Point() ? Lasts::no : Lasts::asState; }
    // Drops what belongs to a layout or movement under way; the offset stays.
    void rest() override {
        seen.reset();
        beforeDrag.reset();
        gliding.cancel();
        settling.cancel();
    }
    // The content has moved, and what a finger or a fling has in mind with it.
    void follow(Point by) {
        // All places shift alike, or the next touch or frame would undo the correction. If a drag
        // began at 200, has reached 300, and 80 points come in above, both grow by 80, and the
        // next touch computes 380 again.
        for (Point* place : {&offset, &glide.from, &glide.to}) *place += by;
        if (beforeDrag) *beforeDrag += by;
    }
    Size whole() const { return {content.width, content.height + gap}; }
};

void ScrollView::build(Node& node) const {
    node.fit(0, content);
    if (!scroll.scrollTo) return;
    // An empty value leaves a target that is still waiting as it is.
    if (auto target = node.listen([&] { return (*scroll.scrollTo)(); })) node.kept<Memory>().target = target;
}

Size ScrollView::measure(Node& node, Proposal offer) const {
    // The content is measured without a limit along the scrolled axes. Content of 300 by 2000,
    // offered 390 by 800 and scrolled vertically, makes a view of 300 by 800: across the scrolling
    // it keeps the content's size.
    Size whole = Element::measure(node, offer.opened(scroll.axis));
    Size room = offer.orElse(whole);
    if (scroll.hugs) room = {std::min(room.width, whole.width), std::min(room.height, whole.height)};
    return {contains(scroll.axis, Axis::horizontal) ? room.width : whole.width,
            contains(scroll.axis, Axis::vertical) ? room.height : whole.height};
}

void ScrollView::place(Node& node, Proposal offer, Size size) const {
    auto& memory = node.kept<Memory>();
    Node* content = node.child();
    if (!content) return;
    Proposal room = offer.opened(scroll.axis);
    memory.content = content->measure(room);
    // Reads gap and offset when called, so the second call below places by the corrected values.
    auto place = [&] { content->place(Point{0, memory.gap} - memory.offset, room, memory.content); };
    // Who has scrolled goes on seeing what he sees, whatever comes, goes or grows above it.
    if (!content->isSettled()) {
        // Taken once per layout, before the content is placed anew, even if place runs several
        // times. They go when the layout ends.
        if (!memory.seen) {
            memory.seen.emplace(*content, Rect(memory.offset, size));
            node.scene.afterLayout(node, [&node] { node.kept<Memory>().seen.reset(); });
        }
        // The landmarks can tell how far they moved only once the content has its new places. An
        // axis still at zero isn't corrected, so what comes in at the very top is seen.
        place();
        Point moved = memory.seen->moved(memory.offset);
        memory.follow({memory.offset.x > 0 ? moved.x : 0, memory.offset.y > 0 ? moved.y : 0});
    }
    double gap = memory.refreshing.gap();
    // A gap that closes above scrolled content takes the offset along. From 60 to 0 at offset 200,
    // the offset becomes 140, and the content stays at -140 both times.
    if (gap < memory.gap && memory.offset.y > 0) memory.follow({0, gap - memory.gap});
    memory.gap = gap;
    // Content or room may have changed size since the last move, so the old offset can lie out of
    // reach.
    memory.offset = withinReach(memory.offset, memory.whole(), size);
    place();
}

void ScrollView::draw(const Node& node, Canvas& canvas) const {
    // Holds to the end of the method, so the refresh sign and the indicator are clipped as well.
    auto clipped = canvas.clip(Path::rectangle(window(node)));
    Element::draw(node, canvas);
    const auto& memory = node.kept<Memory>();
    if (memory.gap > 0)
        memory.refreshing.draw(canvas, {node.size.width / 2, memory.gap / 2 - memory.offset.y});
    const auto* wanted = node.environment().find<ScrollIndicators>();
    if (!scroll.indicators || (wanted && !wanted->shown) || !memory.showsIndicator ||
        memory.content.height <= node.size.height || !contains(scroll.axis, Axis::vertical))
        return;
    // The bar is to the room as the room is to the content, but at least 20 long. A room of 800
    // with content of 3200 gives 200; at offset 1200 of 2400 the bar starts halfway along the
    // remaining 600, at 300.
    double length = std::max(20.0, node.size.height * node.size.height / memory.content.height);
    double way = memory.offset.y / (memory.content.height - node.size.height);
    Rect bar(node.size.width - 5, way * (node.size.height - length), 3, length);
    canvas.fill(Path::capsule(bar), Color::gray.opacity(0.5));
}

Node* ScrollView::hit(Node& node, Point at) const {
    // Content that is drawn beyond the node, beneath the bars, can't be hit there.
    return Rect({}, node.size).contains(at) ? Element::hit(node, at) : nullptr;
}

// Where there is nothing to scroll, the finger means what lies around.
std::optional<Gesture> ScrollView::gesture(const Node& node, Point) const {
    const auto& memory = node.kept<Memory>();
    bool moves = (contains(scroll.axis, Axis::horizontal) && memory.content.width > node.size.width) ||
                 (contains(scroll.axis, Axis::vertical) && memory.content.height > node.size.height);
    // What can be refreshed takes the drag even if its content fits, since it can still be pulled.
    if (!moves && !refresh(node)) return std::nullopt;
    constexpr double hardlyMoving = 5;
    bool glides = memory.gliding && memory.offset.distance(memory.glide.to) > hardlyMoving;
    return Gesture{.kind = Gesture::Kind::drag, .distance = 10, .axes = scroll.axis, .catches = glides};
}

// The outermost vertical scroll view in what can be refreshed does so when it is pulled, and nothing inside of it.
const Refresh* ScrollView::refresh(const Node& node) const {
    // Asks the parent, because surroundings covers the Refresh with an empty one for what lies
    // inside. The test for an action below sorts out such empty ones.
    auto* given =
        contains(scroll.axis, Axis::vertical) ? node.parent->environment().find<Refresh>() : nullptr;
    return given && given->refresh ? given : nullptr;
}

std::shared_ptr<const Environment> ScrollView::surroundings(const Environment& outside) const {
    if (!contains(scroll.axis, Axis::vertical) || !outside.find<Refresh>()) return nullptr;
    auto inside = std::make_shared<Environment>(outside);
    inside->give(AnyValue::of(Refresh()));
    return inside;
}

void ScrollView::touched(Node& node, const Touch& touch) const {
    auto& memory = node.kept<Memory>();
    // Any touch stops a glide or a waiting snap, so that they don't pull against the finger.
    memory.gliding.cancel();
    memory.settling.cancel();
    if (touch.phase == Touch::Phase::began) return;
    if (touch.phase == Touch::Phase::cancelled) {
        // Equal points mean no glide, yet snapping and the closing of the gap still take place.
        if (memory.beforeDrag) letGo(node, memory.offset, memory.offset);
        return;
    }
    if (!memory.beforeDrag) memory.beforeDrag = memory.offset;
    // A finger that moves down lowers the offset. From 20, a drag of 100 down wants -80, and those
    // 80 points beyond the top are the pull.
    Point wanted = *memory.beforeDrag - touch.drag.translation;
    if (refresh(node)) {
        memory.refreshing.pull(std::max(0.0, -wanted.y));
        // At the top moveTo finds the offset unchanged and asks for nothing, so the growing gap
        // needs its own arrangement.
        node.arrangementChanged();
    }
    moveTo(node, wanted);
    if (touch.phase == Touch::Phase::ended)
        letGo(node, wanted, *memory.beforeDrag - touch.drag.predictedTranslation);
}

void ScrollView::letGo(Node& node, Point pulledTo, Point flungTo) const {
    auto& memory = node.kept<Memory>();
    memory.beforeDrag.reset();
    if (auto* refresh = this->refresh(node)) {
        auto closeGap = [&node] { withAnimation(back, [&] { node.arrangementChanged(); }); };
        memory.refreshing.release(*refresh,
                                  [=, &node](bool ended) { ended ? closeGap() : node.lookChanged(); });
        // Release comes first: the arrangement reads the gap anew, and so moves from the pulled
        // gap to what release has left of it.
        closeGap();
    }
    if (scroll.snap != Snap::none)
        withAnimation(back, [&] { moveTo(node, restingPlace(node, flungTo)); });
    else if (!(flungTo == pulledTo))
        glide(node, flungTo);
}

// Goes on after the finger has left, slower and slower.
void ScrollView::glide(Node& node, Point to) {
    // In seconds. After each such span about 37 percent of the way is left; the glide is over at
    // 0.2 percent, after some 1.55 seconds.
    constexpr double slowing = 0.25;
    auto& memory = node.kept<Memory>();
    memory.glide = {memory.offset, to, mainQueue().now()};
    memory.gliding = node.scene.everyFrame([&] {
        // Read anew in each frame, as follow may have shifted both ends meanwhile.
        const auto& [from, to, start] = memory.glide;
        double left = std::exp((start - mainQueue().now()) / slowing);
        Point before = memory.offset;
        moveTo(node, to + (from - to) * left);
        // An offset that no longer changes ends the glide too, as at the edge of the content.
        if (left < 0.002 || memory.offset == before) memory.gliding.cancel();
    });
}

bool ScrollView::scrolled(Node& node, Point delta) const {
    const auto& memory = node.kept<Memory>();
    Point before = memory.offset;
    moveTo(node, before - Point{contains(scroll.axis, Axis::horizontal) ? delta.x : 0,
                                contains(scroll.axis, Axis::vertical) ? delta.y : 0});
    if (memory.offset == before) return false;
    // Passes on the way really gone, after clamping and rounding, not the delta asked for.
    if (scroll.snap != Snap::none) settle(node, memory.offset - before);
    return true;
}

// Once the wheel rests, a little further on its way.
void ScrollView::settle(Node& node, Point way) {
    constexpr double untilRest = 0.2, further = 0.4;
    const auto ahead = [=](double step, double room) {
        // Without the test for zero, copysign would send an axis that didn't move forward as well.
        return step == 0 ? 0 : std::copysign(room * further, step);
    };
    const Point aim{ahead(way.x, node.size.width), ahead(way.y, node.size.height)};
    node.kept<Memory>().settling = mainQueue().timer(untilRest, [&node, aim] {
        // The offset is read when the timer fires and so includes later wheel steps. In a room 800
        // high, a step down aims 320 further.
        const Point rest = node.as<ScrollView>()->restingPlace(node, offset(node) + aim);
        withAnimation(back, [&] { moveTo(node, rest); });
    });
}

Point ScrollView::restingPlace(const Node& node, Point wanted) const {
    Rect seen(wanted, node.size);
    if (scroll.snap == Snap::pages)
        return {std::round(wanted.x / std::max(1.0, node.size.width)) * node.size.width,
                std::round(wanted.y / std::max(1.0, node.size.height)) * node.size.height};
    std::vector<Rect> rows;
    // Starting from the offset cancels the shift in the child's position, so the rows come out in
    // the same coordinates as the wanted point.
    if (node.child()) restingRows(*node.child(), offset(node), rows);
    auto nearest = std::ranges::min_element(
        rows, {}, [&](const Rect& row) { return row.center().distance(seen.center()); });
    // Puts the row's centre in the middle of the room: centre 1000 in a room of 800 gives 600.
    // Near the ends moveTo keeps the result within reach.
    return nearest == rows.end() ? wanted
                                 : nearest->center() - Point{node.size.width / 2, node.size.height / 2};
}

// Rows that are built on the way there may be longer than was thought, and the aim lies elsewhere then.
void ScrollView::laidOut(Node& node) const {
    auto& memory = node.kept<Memory>();
    if (!memory.target) return;
    if (auto frame = node.child() ? frameOfId(*node.child(), *memory.target) : std::nullopt)
        moveTo(node, frame->at(scroll.anchor) + Point{0, memory.gap} - Rect({}, node.size).at(scroll.anchor));
    node.scene.afterLayout(node, [&node, target = *scroll.scrollTo] {
        // Several layouts may have queued this; the exchange lets the first one alone clear the
        // binding.
        if (std::exchange(node.kept<Memory>().target, std::nullopt)) target = std::nullopt;
    });
}

void ScrollView::describe(const Node&, Description& description) const {
    description.kind = "scroll view";
}

// What scrolls out runs on beneath the bars and to the end of the screen.
Rect ScrollView::window(const Node& node) {
    Insets beyond = node.safeAreaInsets();
    return Rect({}, node.size).inset({-beyond.top, -beyond.leading, -beyond.bottom, -beyond.trailing});
}

Rect ScrollView::visiblePart(const Node& node) {
    Rect seen({}, node.scene.size());
    // The nearest scroll view decides. A floating view ends the search, and the screen counts
    // instead.
    for (const Node* around = node.parent; around; around = around->floats ? nullptr : around->parent)
        if (around->as<ScrollView>()) {
            seen = around->toScreen().apply(window(*around));
            break;
        }
    auto toScreen = node.toScreen();
    // A view scaled to nothing has no way back from the screen, so no part of it is visible.
    return toScreen.invertible() ? toScreen.inverted().apply(seen) : Rect();
}

void ScrollView::reveal(Node& node) {
    for (Node* around = node.parent; around; around = around->floats ? nullptr : around->parent) {
        if (!around->as<ScrollView>()) continue;
        Rect seen = around->frameOnScreen(), frame = node.frameOnScreen();
        Point by;
        // What sticks out on an axis is centred there; what is already seen whole doesn't move.
        if (frame.y < seen.y || frame.bottom() > seen.bottom()) by.y = frame.center().y - seen.center().y;
        if (frame.x < seen.x || frame.right() > seen.right()) by.x = frame.center().x - seen.center().x;
        if (!(by == Point{})) moveTo(*around, offset(*around) + by);
    }
}

Point ScrollView::offset(const Node& node) {
    return node.kept<Memory>().offset;
}

void ScrollView::moveTo(Node& node, Point wanted) {
    auto& memory = node.kept<Memory>();
    Point offset = withinReach(wanted, memory.whole(), node.size);
    // Whole pixels, or everything would shimmer on its way.
    offset = {std::round(offset.x * 2) / 2, std::round(offset.y * 2) / 2};
    if (offset == memory.offset) return;
    memory.offset = offset;
    // The landmarks belong to the old offset; kept, they would take this move for a shift of the
    // content and undo it.
    memory.seen.reset();
    memory.showsIndicator = true;
    // Each move sets a new timer, so the second counts from the last one.
    memory.indicatorGoes = mainQueue().timer(1, [&] {
        memory.showsIndicator = false;
        node.lookChanged();
    });
    node.arrangementChanged();
}

View scrollView(const Scroll& scroll, const View& content, Site site) {
    return viewOf<ScrollView>(scroll, content, site);
}
View scrollView(const View& content, Site site) {
    return scrollView({}, content, site);
}
View list(Views rows, Site site) {
    return scrollView(lazyVStack({.alignment = HorizontalAlignment::leading, .spacing = 0}, std::move(rows)),
                      site);
}
View Modifiers::onFrameChange(const Identifier& id, const Closure<void(std::optional<Rect>)>& action,
                              Site site) const {
    return viewOf<FrameChange>(*this, id, action, site);
}

}  // namespace platform
