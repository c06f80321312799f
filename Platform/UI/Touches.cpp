/*
 * Follows one finger from down to up and decides which views, from the one that was hit outwards,
 * are told of it. begin() collects their gestures as candidates, innermost first; timers, moves
 * and the lifting of the finger then end them until only the meant ones are left. Whatever is over
 * hears nothing more of this touch. Scrolls and pinches take a shorter way of their own, outwards
 * from the view under them. Candidates, timers, tapped and pinched all hold plain pointers, so
 * forget() has to be called before a node goes away.
 */
#include "Platform/UI/Touches.hpp"

#include <algorithm>
#include <cmath>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/UI/Scene.hpp"

namespace platform {

namespace {

bool isOver(Point onScreen, const Node& node) {
    return Rect({}, node.size).contains(node.inside(onScreen));
}

bool takesTouches(const Node& node) {
    return node.environment().enabled && node.scene.reaches(node);
}

}  // namespace

// A second down without an up cancels the touch before it, so that its views still hear an end.
// The result says whether a touch is under way or, for an up, whether one was.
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

// The others are erased without a word, so this has to happen before they hear that a touch began.
// Only a view that catches has been told by then.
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
    // Each view on the way outwards offers one gesture at most, and disabled ones drop out here.
    // chosen() relies on this order to prefer the inner view.
    for (Node* node = hit; node; node = node->outer()) {
        auto gesture = node->element().gesture(*node, node->inside(at));
        if (gesture && node->environment().enabled) candidates.push_back({node, *gesture});
    }
    // A view that catches takes the touch from taps, presses and holds; only drags may still come
    // of it.
    auto caught = std::ranges::find_if(candidates, [](auto& one) { return one.gesture.catches; });
    if (caught != candidates.end()) {
        tell(caught->node, Touch::Phase::began);
        allowOnlyDrags();
    }
    // Many people click twice where once is enough. The second time isn't meant for what the first one brought there,
    // least of all when that costs money.
    auto tap = std::ranges::find(candidates, Gesture::Kind::tap, [](auto& one) { return one.gesture.kind; });
    Node* meant = tap == candidates.end() ? nullptr : tap->node;
    // Say the first click on a button brought another button to the same spot: the second click
    // then means a view that isn't tapped, and only drags are left. As tapped stays what it was, a
    // third click in the row comes to nothing there either.
    if (again && meant != tapped)
        allowOnlyDrags();
    else
        tapped = meant;
    for (Node* node : chosen(Gesture::Kind::tap, [](auto&) { return true; })) tell(node, Touch::Phase::began);
    // Goes by index, as in the loops further down, since a view that is told something may cause
    // nodes to be forgotten, which shortens the list meanwhile.
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        using enum Gesture::Kind;
        if (one.gesture.kind != press && one.gesture.kind != hold && one.gesture.kind != carry) continue;
        Node* node = one.node;
        // end() cancels the timer, and held() looks the node up again before it does anything.
        one.timer = mainQueue().timer(one.gesture.duration, [this, node] { held(node); });
        tell(node, Touch::Phase::began);
    }
    startDrags();
    return true;
}

void Touches::move(Point to) {
    location = to;
    samples.push_back({mainQueue().now(), to});
    // Eight samples tell how fast the finger is now; older ones would mix in how it set out.
    if (samples.size() > 8) samples.erase(samples.begin());
    // What is carried has the finger to itself, as held() cancelled all others when it was lifted.
    if (carrying.goesOn()) return carrying.move(to);
    // Covered views go first, so that startDrags() can't choose one of them.
    cancelCovered();
    startDrags();
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        if (one.over) continue;
        // Becoming active tells a drag nothing by itself. It hears of it here, in the same move
        // that made it active.
        if (one.gesture.kind == Gesture::Kind::drag && one.active) tell(one.node, Touch::Phase::changed);
        if (!strays(one)) continue;
        // Where nothing else can be dragged, whoever pulls at once means to carry, too.
        const bool isMeant = std::ranges::none_of(candidates, [](const Candidate& other) {
            return !other.over && other.gesture.kind == Gesture::Kind::drag;
        });
        if (one.gesture.kind == Gesture::Kind::carry && isMeant) return held(one.node);
        end(one, Touch::Phase::cancelled);
    }
}

// A finger that wanders off means neither a long press nor, further out, a tap.
bool Touches::strays(const Candidate& one) const {
    // A press or carry may move up to 10 from where it started, wherever the view ends. A tap or
    // hold may move any distance as long as it stays on the view or on something the view holds.
    switch (one.gesture.kind) {
        case Gesture::Kind::press:
        case Gesture::Kind::carry:
            return location.distance(start) > 10;
        case Gesture::Kind::tap:
        case Gesture::Kind::hold:
            // What is drawn may stick out of the frame.
            return !isOver(location, *one.node) && !one.node->holds(scene.hit(location));
        default:
            return false;
    }
}

void Touches::end(Point at) {
    // The last position counts as a move first: a finger that has left the button by now loses its
    // tap, and a quick drag can still start before it ends.
    move(at);
    carrying.drop();
    auto taps = chosen(Gesture::Kind::tap, [](auto&) { return true; });
    auto holds = [](const Candidate& one) {
        return one.gesture.kind == Gesture::Kind::hold && one.active && !one.over;
    };
    // A hold that already repeats has had its effect, so lifting the finger doesn't tap as well.
    if (std::ranges::any_of(candidates, holds)) taps.clear();
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        if (one.over) continue;
        // Presses, holds and carries that are still open here get cancelled, as taps holds only
        // views that take taps. A press that lasted long enough is over already.
        bool means =
            one.gesture.kind == Gesture::Kind::drag ? one.active : std::ranges::count(taps, one.node) > 0;
        end(one, means ? Touch::Phase::ended : Touch::Phase::cancelled);
    }
    candidates.clear();
}

void Touches::cancel() {
    carrying.giveUp();
    cancelOthers({});
    candidates.clear();
    down = false;
}

// The one view that gets a gesture of this kind, and those that hear it as well.
template <class Accept>
std::vector<Node*> Touches::chosen(Gesture::Kind kind, Accept accept) const {
    // The innermost view wins unless one further out has high precedence; of several such the
    // outermost wins. Simultaneous views are added in any case. The winner is put last, which
    // startDrags() makes use of.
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
    // A hold that repeats is active too, so no drag starts under it.
    if (std::ranges::any_of(candidates, [](auto& one) { return one.active; })) return;
    Point way = location - start;
    // A tie counts as vertical, and so does no movement at all. A drag that goes only sideways
    // therefore can't start with the touch itself, even with a distance of 0.
    Axis along = std::abs(way.x) > std::abs(way.y) ? Axis::horizontal : Axis::vertical;
    double distance = location.distance(start);
    auto winners = chosen(Gesture::Kind::drag, [&](const Gesture& gesture) {
        return distance >= gesture.distance && contains(gesture.axes, along);
    });
    if (winners.empty()) return;
    // If the winner wants to be alone, those that would have heard the drag beside it are left
    // out.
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
    // A hold isn't finished after its first wait: the repeating timer takes the place of the first
    // one, and goOn() speaks to the view at every tick.
    if (one->gesture.kind == Gesture::Kind::hold) {
        constexpr double quickly = 0.1;
        one->timer = mainQueue().repeating(quickly, [this, node] { goOn(node); });
        return;
    }
    // Set before the others are cancelled, so that cancelOthers({}) passes over this one, which is
    // still to be lifted.
    one->over = true;
    if (one->gesture.kind == Gesture::Kind::carry) {
        cancelOthers({});
        return carrying.lift(*node, location);
    }
    if (one->gesture.precedence != Precedence::simultaneous) cancelOthers({node});
    tell(node, Touch::Phase::ended);
}

void Touches::goOn(Node* node) {
    find(node)->active = true;  // whoever leaves earlier has tapped, if slowly
    // A view that was covered or disabled meanwhile gets no ticks; the next move cancels it.
    if (takesTouches(*node)) tell(node, Touch::Phase::changed);
}

void Touches::cancelOthers(const std::vector<Node*>& winners) {
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        if (!one.over && !std::ranges::count(winners, one.node)) end(one, Touch::Phase::cancelled);
    }
}

// Something may have come in front since the finger came down, or have been disabled.
void Touches::cancelCovered() {
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        Candidate& one = candidates[i];
        if (!one.over && !takesTouches(*one.node)) end(one, Touch::Phase::cancelled);
    }
}

// Everything is settled before the view is told, since its answer may lead to forget(), which
// erases the candidate. After tell() the reference mustn't be used.
void Touches::end(Candidate& one, Touch::Phase phase) {
    one.over = true;
    one.timer.cancel();
    tell(one.node, phase);
}

Touches::Candidate* Touches::find(const Node* node) {
    auto found = std::ranges::find(candidates, node, &Candidate::node);
    return found == candidates.end() ? nullptr : &*found;
}

void Touches::tell(Node* node, Touch::Phase phase) {
    node->element().touched(*node, {phase, dragOf(*node), 1, again});
}

DragValue Touches::dragOf(const Node& node) const {
    DragValue drag{start, location, location - start, location - start};
    // The start is put into the view's own coordinates, while the way gone stays as measured on
    // the screen and is added to it.
    drag.start = node.inside(start);
    drag.location = drag.start + drag.translation;
    double time = samples.back().time - samples.front().time;
    // Without time between the samples there is no speed to reckon with. Otherwise 40 points in
    // 0.1 seconds add 40 * 0.25 / 0.1 = 100 to the way.
    if (time > 0) {
        // A finger that flings goes on for about a quarter of a second.
        drag.predictedTranslation += (samples.back().position - samples.front().position) * (0.25 / time);
    }
    return drag;
}

// Goes the way of a real tap but tells nobody. A button that taps alone has to win by the rule of
// chosen(); a simultaneous one counts as long as no such tap was found inside of it.
bool Touches::wouldTap(const Node& button, Point at) const {
    const Node* meant = nullptr;
    for (Node* node = scene.hit(at); node; node = node->outer()) {
        auto gesture = node->element().gesture(*node, node->inside(at));
        if (!gesture || gesture->kind != Gesture::Kind::tap || !node->environment().enabled) continue;
        const bool beside = gesture->precedence == Precedence::simultaneous;
        if (beside && node == &button) return !meant;
        if (!beside && (!meant || gesture->precedence == Precedence::high)) meant = node;
    }
    return meant == &button;
}

bool Touches::scroll(const ScrollEvent& event) {
    // The first view that takes the scroll ends the search; one that returns false leaves it to
    // the next one around it.
    for (Node* node = scene.hit(event.position); node; node = node->outer())
        if (node->element().scrolled(*node, event.delta)) return true;
    return false;
}

bool Touches::pinch(const PinchEvent& event) {
    // The view is looked for only while none is known, so later events go to the same one even if
    // the fingers have left it. If it is forgotten midway, the next event looks anew.
    for (Node* node = pinched ? nullptr : scene.hit(event.position); node && !pinched; node = node->outer()) {
        auto gesture = node->element().gesture(*node, node->inside(event.position));
        if (gesture && gesture->kind == Gesture::Kind::pinch && node->environment().enabled) pinched = node;
    }
    if (!pinched) return false;
    bool ends = event.phase == PinchEvent::Phase::end;
    Node* node = ends ? std::exchange(pinched, nullptr) : pinched;
    node->element().touched(*node, {ends ? Touch::Phase::ended : Touch::Phase::changed, {}, event.scale});
    return true;
}

void Touches::forget(const Node& node) {
    std::erase_if(candidates, [&](const Candidate& one) { return one.node == &node; });
    // A new node could come to lie at the same address and pass for the one that was tapped.
    if (tapped == &node) tapped = nullptr;
    if (pinched == &node) pinched = nullptr;
    carrying.forget(node);
}

}  // namespace platform
