#include "Platform/UI/Scrolling.hpp"

#include <algorithm>
#include <cmath>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Names.hpp"
#include "Platform/UI/Rows.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Surroundings.hpp"

namespace platform {

namespace {

constexpr double pullThatRefreshes = 60;

// The nearest offset at which the content still fills the room.
Point withinReach(Point wanted, Size content, Size room) {
    return {std::clamp(wanted.x, 0.0, std::max(0.0, content.width - room.width)),
            std::clamp(wanted.y, 0.0, std::max(0.0, content.height - room.height))};
}

// The rows that a scroll view may come to rest on.
void restingRows(const Node& node, Point at, std::vector<Rect>& frames) {
    const Node* only = &node;
    while (only->element().content() || only->element().grouping() == Element::Grouping::component) {
        at += only->position;
        if (!only->child()) return;
        only = only->child();
    }
    at += only->position;
    for (auto& child : only->children) {
        if (!child) continue;
        if (child->element().grouping() == Element::Grouping::group)
            restingRows(*child, at, frames);
        else
            frames.push_back({at + child->position, child->size});
    }
}

std::optional<Rect> frameOfId(const Node& node, const Identifier& id) {
    if (auto* named = node.as<Named>(); named && named->id == id) return Rect({}, node.size);
    if (auto* rows = node.as<LazyLine>())
        if (auto frame = rows->frameOf(node, id)) return frame;
    for (auto& child : node.children) {
        auto frame = child ? frameOfId(*child, id) : std::nullopt;
        if (frame) return node.element().transform(node).apply(frame->offset(child->position));
    }
    return std::nullopt;
}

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
        node.scene.afterLayout(node, [action = action, frame] { action(frame); });
    }

 private:
    struct Last : Kept {
        std::optional<std::optional<Rect>> frame;
    };

    Identifier id;
    Closure<void(std::optional<Rect>)> action;
};

}  // namespace

struct ScrollView::Memory : Kept {
    Point offset;
    Size content;
    Point beforeDrag;
    bool dragged = false;
    double pulled = 0;
    std::optional<Identifier> target;
    int attempts = 0;  // to reach it
    AnyCancellable gliding;
    Point glidesTo;
    bool showsIndicator = false;  // while it moves, and a little longer
    AnyCancellable indicatorGoes;
};

void ScrollView::build(Node& node) const {
    node.fit(0, content);
    if (!scroll.scrollTo) return;
    if (auto target = node.listen([&] { return (*scroll.scrollTo)(); })) node.kept<Memory>().target = target;
}

Size ScrollView::measure(Node& node, Proposal offer) const {
    Size whole = Element::measure(node, offer.opened(scroll.axis));
    Size room = offer.orElse(whole);
    if (scroll.hugs) room = {std::min(room.width, whole.width), std::min(room.height, whole.height)};
    return {contains(scroll.axis, Axis::horizontal) ? room.width : whole.width,
            contains(scroll.axis, Axis::vertical) ? room.height : whole.height};
}

void ScrollView::place(Node& node, Proposal offer, Size size) const {
    auto& memory = node.kept<Memory>();
    if (!node.child()) return;
    Proposal room = offer.opened(scroll.axis);
    memory.content = node.child()->measure(room);
    memory.offset = withinReach(memory.offset, memory.content, size);
    node.child()->place(Point{} - memory.offset, room, memory.content);
}

void ScrollView::draw(const Node& node, Canvas& canvas) const {
    // What scrolls out runs on beneath the bars and to the end of the screen.
    Insets beyond = node.safeAreaInsets();
    auto clipped = canvas.clip(Path::rectangle(
        Rect({}, node.size).inset({-beyond.top, -beyond.leading, -beyond.bottom, -beyond.trailing})));
    Element::draw(node, canvas);
    const auto& memory = node.kept<Memory>();
    if (!scroll.indicators || !memory.showsIndicator || memory.content.height <= node.size.height ||
        !contains(scroll.axis, Axis::vertical))
        return;
    double length = std::max(20.0, node.size.height * node.size.height / memory.content.height);
    double way = memory.offset.y / (memory.content.height - node.size.height);
    Rect bar(node.size.width - 5, way * (node.size.height - length), 3, length);
    canvas.fill(Path::capsule(bar), Color::gray.opacity(0.5));
}

Node* ScrollView::hit(Node& node, Point at) const {
    return Rect({}, node.size).contains(at) ? Element::hit(node, at) : nullptr;
}

// Where there is nothing to scroll, the finger means what lies around.
std::optional<Gesture> ScrollView::gesture(const Node& node, Point) const {
    const auto& memory = node.kept<Memory>();
    bool moves = (contains(scroll.axis, Axis::horizontal) && memory.content.width > node.size.width) ||
                 (contains(scroll.axis, Axis::vertical) && memory.content.height > node.size.height);
    if (!moves && !node.environment().find<Refresh>()) return std::nullopt;
    constexpr double hardlyMoving = 5;
    bool glides = memory.gliding && memory.offset.distance(memory.glidesTo) > hardlyMoving;
    return Gesture{.kind = Gesture::Kind::drag, .distance = 10, .axes = scroll.axis, .catches = glides};
}

void ScrollView::touched(Node& node, const Touch& touch) const {
    auto& memory = node.kept<Memory>();
    memory.gliding.cancel();
    if (touch.phase == Touch::Phase::cancelled || touch.phase == Touch::Phase::began) return;
    if (!std::exchange(memory.dragged, true)) memory.beforeDrag = memory.offset;
    Point wanted = memory.beforeDrag - touch.drag.translation;
    memory.pulled = std::max(0.0, -wanted.y);
    moveTo(node, wanted);
    if (touch.phase != Touch::Phase::ended) return;
    memory.dragged = false;
    Point flung = memory.beforeDrag - touch.drag.predictedTranslation;
    if (scroll.snap != Snap::none)
        withAnimation(Animation::spring(0.4, 1), [&] { moveTo(node, restingPlace(node, flung)); });
    else if (!(flung == wanted))
        glide(node, flung);
    auto* refresh = node.environment().find<Refresh>();
    if (refresh && std::exchange(memory.pulled, 0) > pullThatRefreshes)
        Task([refresh = refresh->refresh]() -> Async<> { return refresh(); });
}

// Goes on after the finger has left, slower and slower.
void ScrollView::glide(Node& node, Point to) {
    constexpr double framesPerSecond = 60, slowing = 0.25;
    auto& memory = node.kept<Memory>();
    double start = mainQueue().now();
    memory.glidesTo = to;
    memory.gliding = mainQueue().repeating(1 / framesPerSecond, [&, to, start, from = memory.offset] {
        double left = std::exp((start - mainQueue().now()) / slowing);
        Point before = memory.offset;
        moveTo(node, to + (from - to) * left);
        if (left < 0.002 || memory.offset == before) memory.gliding.cancel();
    });
}

bool ScrollView::scrolled(Node& node, Point delta) const {
    const auto& memory = node.kept<Memory>();
    Point before = memory.offset;
    moveTo(node, before - Point{contains(scroll.axis, Axis::horizontal) ? delta.x : 0,
                                contains(scroll.axis, Axis::vertical) ? delta.y : 0});
    return !(memory.offset == before);
}

Point ScrollView::restingPlace(const Node& node, Point wanted) const {
    Rect seen(wanted, node.size);
    if (scroll.snap == Snap::pages)
        return {std::round(wanted.x / std::max(1.0, node.size.width)) * node.size.width,
                std::round(wanted.y / std::max(1.0, node.size.height)) * node.size.height};
    std::vector<Rect> rows;
    if (node.child()) restingRows(*node.child(), offset(node), rows);
    auto nearest = std::ranges::min_element(
        rows, {}, [&](const Rect& row) { return row.center().distance(seen.center()); });
    return nearest == rows.end() ? wanted
                                 : nearest->center() - Point{node.size.width / 2, node.size.height / 2};
}

void ScrollView::laidOut(Node& node) const {
    auto& memory = node.kept<Memory>();
    if (!memory.target) return;
    Point before = memory.offset;
    if (auto frame = node.child() ? frameOfId(*node.child(), *memory.target) : std::nullopt)
        moveTo(node, frame->at(scroll.anchor) - Rect({}, node.size).at(scroll.anchor));
    // Rows that are built on the way there may be longer than was thought, and the aim lies elsewhere then.
    constexpr int mostAttempts = 20;
    if (!(memory.offset == before) && ++memory.attempts < mostAttempts) return;
    memory.target.reset();
    memory.attempts = 0;
    node.scene.afterLayout(node, [target = *scroll.scrollTo] { target = std::nullopt; });
}

void ScrollView::describe(const Node&, Description& description) const {
    description.kind = "scroll view";
}

Rect ScrollView::visiblePart(const Node& node) {
    Rect seen({}, node.scene.size());
    for (const Node* around = node.parent; around; around = around->floats ? nullptr : around->parent)
        if (around->as<ScrollView>()) {
            seen = around->frameOnScreen();
            break;
        }
    auto toScreen = node.toScreen();
    return toScreen.invertible() ? toScreen.inverted().apply(seen) : Rect();
}

void ScrollView::reveal(Node& node) {
    for (Node* around = node.parent; around; around = around->floats ? nullptr : around->parent) {
        if (!around->as<ScrollView>()) continue;
        Rect seen = around->frameOnScreen(), frame = node.frameOnScreen();
        Point by;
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
    Point offset = withinReach(wanted, memory.content, node.size);
    // Whole pixels, or everything would shimmer on its way.
    offset = {std::round(offset.x * 2) / 2, std::round(offset.y * 2) / 2};
    if (offset == memory.offset) return;
    memory.offset = offset;
    memory.showsIndicator = true;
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
