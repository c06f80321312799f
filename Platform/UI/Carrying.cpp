/*
 * Moves a picture of a node about under the finger and hands its load to whatever takes it. lift()
 * records picture and load and starts a timer; move(), and the timer once it has scrolled
 * something, go on to hover(), which finds the node that would take a drop; end() clears all this
 * before it tells anyone. A filled load means that a carry goes on. The nodes are bare pointers,
 * so forget() must hear of a node before it goes.
 */
#include "Platform/UI/Carrying.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Scene.hpp"

namespace platform {

void Carrying::lift(Node& node, Point at) {
    Canvas canvas(Rect({}, scene.size()), node.environment().scheme);
    {
        auto placed = canvas.transform(node.toScreen() * Transform::translation(Point() - node.position));
        node.draw(canvas);
    }
    picture = canvas.finish();
    load = node.element().carried(node);
    origin = &node;
    start = finger = at;
    constexpr double eachFrame = 1.0 / 60;
    // A timer, so that scrolling goes on while the finger rests at an edge.
    scrolling = mainQueue().repeating(eachFrame, [this] { scrollAtEdges(); });
    hover();
    // A copy, since the call might end the carry and so empty load while its function still runs.
    auto carrying = load->carrying;
    carrying(true);
}

void Carrying::move(Point to) {
    finger = to;
    hover();
}

void Carrying::hover() {
    scene.needsDrawing();
    scene.needsPass();
    Node* over = scene.hit(finger);
    while (over && !over->element().takesDrops()) over = over->outer();
    if (over == target) return;
    Node* before = std::exchange(target, over);
    if (before) before->element().hovered(*before, false);
    if (over) over->element().hovered(*over, true);
}

// Who carries something to the edge of a list wants to see what lies beyond.
void Carrying::scrollAtEdges() {
    // Between 0 and 600 the zone is 60 wide: at 30 the step is 12 * 0.5 = 6, at 600 it is -12, and
    // in the middle 0. Short nodes use a quarter of their length, so the two zones never meet.
    auto pull = [](double at, double from, double to) {
        constexpr double fastest = 12;
        double zone = std::min(60.0, (to - from) / 4);
        if (!(zone > 0)) return 0.0;
        double above = (from + zone - at) / zone, below = (at - to + zone) / zone;
        return fastest * (std::clamp(above, 0.0, 1.0) - std::clamp(below, 0.0, 1.0));
    };
    Point at{std::clamp(finger.x, 0.0, scene.size().width - 1),
             std::clamp(finger.y, 0.0, scene.size().height - 1)};
    for (Node* around = scene.hit(at); around; around = around->outer()) {
        Rect frame = around->frameOnScreen();
        Point delta{pull(at.x, frame.x, frame.right()), pull(at.y, frame.y, frame.bottom())};
        if (!(delta == Point()) && around->element().scrolled(*around, delta)) return hover();
    }
}

void Carrying::end(bool drops) {
    if (!load) return;
    // Taken out first, so that a callback which calls end() again finds nothing to do.
    Load carried = *std::exchange(load, std::nullopt);
    Node* place = std::exchange(target, nullptr);
    origin = nullptr;
    picture = {};
    scrolling.cancel();
    scene.needsDrawing();
    scene.needsPass();
    if (place) {
        Point at = place->inside(finger);
        place->element().hovered(*place, false);
        if (drops) place->element().dropped(*place, carried.payload, at);
    }
    carried.carrying(false);
}

void Carrying::draw(Canvas& canvas) const {
    if (!load) return;
    constexpr double larger = 1.05;
    auto moved =
        canvas.transform(Transform::translation(finger - start) * Transform::scale(larger, larger, start));
    auto raised =
        canvas.layer({.opacity = 0.95,
                      .shadow = Shadow{.color = Color::black.opacity(0.35), .radius = 10, .offset = {0, 6}}});
    canvas.append(picture);
}

void Carrying::forget(const Node& node) {
    if (origin == &node) origin = nullptr;
    if (target == &node) target = nullptr;
}

}  // namespace platform
