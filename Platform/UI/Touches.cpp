#include "Platform/UI/Touches.hpp"

#include <algorithm>
#include <cmath>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Scene.hpp"

namespace platform {

namespace {

// From the node outwards; what stands above the screen hears nothing of those below it.
template <class Visit>
void outwards(Node* node, Visit visit) {
    for (; node; node = node->floats ? nullptr : node->parent)
        if (visit(*node)) return;
}

Point inNode(const Node& node, Point onScreen) {
    auto toScreen = node.toScreen();
    return toScreen.invertible() ? toScreen.inverted().apply(onScreen) : Point{-1, -1};
}

bool inside(const Node& node, Point onScreen) {
    return Rect({}, node.size).contains(inNode(node, onScreen));
}

// Much may have happened since the finger came down.
bool takesTouches(const Node& node) {
    return node.environment().enabled && node.scene.reaches(node);
}

}  // namespace

bool Touches::pointer(const PointerEvent& event) {
    switch (event.phase) {
        case PointerEvent::Phase::down:
            if (down) cancel();
            return begin(event.position, event.again);
        case PointerEvent::Phase::move:
            if (down) move(event.position);
            break;
        case PointerEvent::Phase::up:
            if (down) end(event.position);
            return std::exchange(down, false);
        case PointerEvent::Phase::cancel:
            cancel();
            break;
    }
    return down;
}

void Touches::allowOnlyDrags() {
    std::erase_if(candidates, [](auto& one) { return one.gesture.kind != Gesture::Kind::drag; });
}

bool Touches::begin(Point at, bool secondClick) {
    Node* hit = scene.hit(at);
    if (!hit) return false;
    again = secondClick;
    down = true;
    start = location = at;
    samples = {{mainQueue().now(), at}};
    candidates.clear();
    outwards(hit, [&](Node& node) {
        auto gesture = node.element().gesture(node, inNode(node, at));
        if (gesture && node.environment().enabled) candidates.push_back({&node, *gesture});
        return false;
    });
    auto caught = std::ranges::find_if(candidates, [](auto& one) { return one.gesture.catches; });
    if (caught != candidates.end()) {
        tell(caught->node, Touch::Phase::began);
        allowOnlyDrags();
    }
    // Many people click twice where once is enough. The second time isn't meant for what the first one brought there,
    // least of all when that costs money.
    auto tap = std::ranges::find(candidates, Gesture::Kind::tap, [](auto& one) { return one.gesture.kind; });
    Node* meant = tap == candidates.end() ? nullptr : tap->node;
    if (again && meant != tapped)
        allowOnlyDrags();
    else
        tapped = meant;
    for (Node* node : chosen(Gesture::Kind::tap, [](auto&) { return true; })) tell(node, Touch::Phase::began);
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        using enum Gesture::Kind;
        if (one.gesture.kind != press && one.gesture.kind != hold && one.gesture.kind != carry) continue;
        Node* node = one.node;
        one.timer = mainQueue().timer(one.gesture.duration, [this, node] { held(node); });
        tell(node, Touch::Phase::began);
    }
    startDrags();
    return true;
}

void Touches::move(Point to) {
    location = to;
    samples.push_back({mainQueue().now(), to});
    if (samples.size() > 8) samples.erase(samples.begin());
    if (load) return hover();
    startDrags();
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        if (one.over) continue;
        if (one.gesture.kind == Gesture::Kind::drag && one.active) tell(one.node, Touch::Phase::changed);
        if (strays(one)) {
            one.over = true;
            one.timer.cancel();
            tell(one.node, Touch::Phase::cancelled);
        }
    }
}

// A finger that wanders off means neither a long press nor, further out, a tap.
bool Touches::strays(const Candidate& one) const {
    switch (one.gesture.kind) {
        case Gesture::Kind::press:
        case Gesture::Kind::carry:
            return location.distance(start) > 10;
        case Gesture::Kind::tap:
        case Gesture::Kind::hold:
            // What is drawn may stick out of the frame.
            return !inside(*one.node, location) && !one.node->holds(scene.hit(location));
        default:
            return false;
    }
}

void Touches::end(Point at) {
    move(at);
    if (load) letGo(true);
    auto taps = chosen(Gesture::Kind::tap, [](auto&) { return true; });
    auto holds = [](const Candidate& one) {
        return one.gesture.kind == Gesture::Kind::hold && one.active && !one.over;
    };
    if (std::ranges::any_of(candidates, holds)) taps.clear();
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        if (one.over) continue;
        bool means = one.gesture.kind == Gesture::Kind::drag
                         ? one.active
                         : std::ranges::count(taps, one.node) > 0 && takesTouches(*one.node);
        one.over = true;
        one.timer.cancel();
        tell(one.node, means ? Touch::Phase::ended : Touch::Phase::cancelled);
    }
    candidates.clear();
}

void Touches::cancel() {
    if (load) letGo(false);
    cancelOthers({});
    candidates.clear();
    down = false;
}

// The one view that gets a gesture of this kind, and those that hear it as well.
template <class Accept>
std::vector<Node*> Touches::chosen(Gesture::Kind kind, Accept accept) const {
    const Candidate* winner = nullptr;
    std::vector<Node*> all;
    for (const Candidate& one : candidates) {
        if (one.over || one.gesture.kind != kind || !accept(one.gesture)) continue;
        if (one.gesture.precedence == Precedence::simultaneous)
            all.push_back(one.node);
        else if (!winner || one.gesture.precedence == Precedence::high)
            winner = &one;
    }
    if (winner) all.push_back(winner->node);
    return all;
}

void Touches::startDrags() {
    if (std::ranges::any_of(candidates, [](auto& one) { return one.active; })) return;
    Point way = location - start;
    Axis along = std::abs(way.x) > std::abs(way.y) ? Axis::horizontal : Axis::vertical;
    double distance = location.distance(start);
    auto winners = chosen(Gesture::Kind::drag, [&](const Gesture& gesture) {
        return distance >= gesture.distance && contains(gesture.axes, along);
    });
    if (winners.empty()) return;
    if (find(winners.back())->gesture.alone) winners = {winners.back()};
    for (Node* node : winners) find(node)->active = true;
    // A drag that begins with the touch itself leaves taps their chance.
    if (distance >= 10 ||
        std::ranges::any_of(winners, [this](Node* node) { return find(node)->gesture.distance > 0; }))
        cancelOthers(winners);
}

void Touches::held(Node* node) {
    Candidate* one = find(node);
    if (!one || one->over) return;
    if (one->gesture.kind == Gesture::Kind::hold) {
        one->active = true;
        constexpr double quickly = 0.1;
        one->timer = mainQueue().repeating(quickly, [this, node] { goOn(node); });
        return;
    }
    one->over = true;
    if (one->gesture.kind == Gesture::Kind::carry) return lift(*node);
    if (one->gesture.precedence != Precedence::simultaneous) cancelOthers({node});
    tell(node, Touch::Phase::ended);
}

void Touches::goOn(Node* node) {
    if (takesTouches(*node)) tell(node, Touch::Phase::changed);
}

void Touches::cancelOthers(const std::vector<Node*>& winners) {
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        if (one.over || std::ranges::count(winners, one.node)) continue;
        one.over = true;
        one.timer.cancel();
        tell(one.node, Touch::Phase::cancelled);
    }
}

// --- Carrying ---

void Touches::lift(Node& node) {
    load = node.element().carried(node);
    carrier = &node;
    Canvas canvas(Rect({}, scene.size()), node.environment().scheme);
    {
        auto placed = canvas.transform(node.toScreen() * Transform::translation(Point() - node.position));
        node.draw(canvas);
    }
    lifted = canvas.finish();
    cancelOthers({});
    constexpr double eachFrame = 1.0 / 60;
    scrolling = mainQueue().repeating(eachFrame, [this] { scrollAtEdges(); });
    hover();
    auto carrying = load->carrying;
    carrying(true);
}

void Touches::hover() {
    scene.needsDrawing();
    scene.needsPass();
    Node* over = nullptr;
    outwards(scene.hit(location), [&](Node& node) {
        if (node.element().takesDrops()) over = &node;
        return over != nullptr;
    });
    if (over == target) return;
    Node* before = std::exchange(target, over);
    if (before) before->element().hovered(*before, false);
    if (over) over->element().hovered(*over, true);
}

// Who carries something to the edge of a list wants to see what lies beyond.
void Touches::scrollAtEdges() {
    auto pull = [](double at, double from, double to) {
        constexpr double fastest = 12;
        double zone = std::min(60.0, (to - from) / 4);
        if (!(zone > 0)) return 0.0;
        double above = (from + zone - at) / zone, below = (at - to + zone) / zone;
        return fastest * (std::clamp(above, 0.0, 1.0) - std::clamp(below, 0.0, 1.0));
    };
    Point finger{std::clamp(location.x, 0.0, scene.size().width - 1),
                 std::clamp(location.y, 0.0, scene.size().height - 1)};
    bool moved = false;
    outwards(scene.hit(finger), [&](Node& node) {
        Rect frame = node.frameOnScreen();
        Point delta{pull(finger.x, frame.x, frame.right()), pull(finger.y, frame.y, frame.bottom())};
        return moved = !(delta == Point()) && node.element().scrolled(node, delta);
    });
    if (moved) hover();
}

void Touches::letGo(bool drops) {
    Load carried = *std::exchange(load, std::nullopt);
    Node* place = std::exchange(target, nullptr);
    carrier = nullptr;
    scrolling.cancel();
    lifted = {};
    scene.needsDrawing();
    scene.needsPass();
    if (place) {
        Point at = inNode(*place, location);
        place->element().hovered(*place, false);
        if (drops) place->element().dropped(*place, carried.payload, at);
    }
    carried.carrying(false);
}

void Touches::draw(Canvas& canvas) const {
    if (!load) return;
    constexpr double larger = 1.05;
    auto moved =
        canvas.transform(Transform::translation(location - start) * Transform::scale(larger, larger, start));
    auto raised =
        canvas.layer({.opacity = 0.95,
                      .shadow = Shadow{.color = Color::black.opacity(0.35), .radius = 10, .offset = {0, 6}}});
    canvas.append(lifted);
}

// --- What the views hear ---

Touches::Candidate* Touches::find(const Node* node) {
    auto found = std::ranges::find(candidates, node, &Candidate::node);
    return found == candidates.end() ? nullptr : &*found;
}

void Touches::tell(Node* node, Touch::Phase phase) {
    node->element().touched(*node, {phase, dragOf(*node), 1, again});
}

DragValue Touches::dragOf(const Node& node) const {
    DragValue drag{start, location, location - start, location - start};
    drag.start = inNode(node, start);
    drag.location = drag.start + drag.translation;
    double time = samples.back().time - samples.front().time;
    if (time > 0) {
        // A finger that flings goes on for about a quarter of a second.
        drag.predictedTranslation += (samples.back().position - samples.front().position) * (0.25 / time);
    }
    return drag;
}

bool Touches::scroll(const ScrollEvent& event) {
    bool moved = false;
    outwards(scene.hit(event.position),
             [&](Node& node) { return moved = node.element().scrolled(node, event.delta); });
    return moved;
}

bool Touches::pinch(const PinchEvent& event) {
    if (!pinched)
        outwards(scene.hit(event.position), [&](Node& node) {
            auto gesture = node.element().gesture(node, inNode(node, event.position));
            if (gesture && gesture->kind == Gesture::Kind::pinch && node.environment().enabled)
                pinched = &node;
            return pinched != nullptr;
        });
    if (!pinched) return false;
    bool ends = event.phase == PinchEvent::Phase::end;
    Node* node = ends ? std::exchange(pinched, nullptr) : pinched;
    node->element().touched(*node, {ends ? Touch::Phase::ended : Touch::Phase::changed, {}, event.scale});
    return true;
}

void Touches::forget(const Node& node) {
    std::erase_if(candidates, [&](const Candidate& one) { return one.node == &node; });
    for (Node** known : {&carrier, &target, &pinched, &tapped})
        if (*known == &node) *known = nullptr;
}

}  // namespace platform
