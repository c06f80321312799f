#include "Platform/UI/Focus.hpp"

#include <algorithm>
#include <iterator>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/UI/ArrowKeys.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Keyboard.hpp"
#include "Platform/UI/LazyLine.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Scrolling.hpp"
#include "Platform/UI/Touches.hpp"
#include "Platform/UI/WayBack.hpp"

namespace platform {

namespace {

constexpr double aMoment = 0.5;

// All that touches and the keyboard get to, in the order in which the tab key goes on. The visit tells whether to look
// inside, too.
template <class Visit>
void visitWithinReach(Node& subtree, const Visit& visit) {
    if (!visit(subtree)) return;
    std::vector<Node*> inside;
    for (std::size_t i = 0; i < subtree.children.size(); ++i) {
        Node* child = subtree.children[i].get();
        if (child && !child->floats && subtree.element().reaches(subtree, i)) inside.push_back(child);
    }
    // A bar at the upper end comes first.
    if (subtree.element().safeRegion(subtree))
        std::ranges::stable_sort(inside, {}, [](Node* part) { return part->position.y; });
    for (Node* part : inside) visitWithinReach(*part, visit);
}

std::vector<Node*> fieldsIn(Node& subtree) {
    std::vector<Node*> found;
    visitWithinReach(subtree, [&](Node& node) {
        if (node.element().focusable(node)) found.push_back(&node);
        return true;
    });
    return found;
}

// Keeps a binding and the focus of the field inside in step.
class Focusing : public Modifier {
 public:
    Focusing(View view, Binding<bool> focused) : Modifier(std::move(view)), focused(std::move(focused)) {}

    // Only a change is a wish: where the person moved the focus, the binding may hear of it later than this is built.
    void build(Node& node) const override {
        auto& wish = node.kept<Wish>();
        bool wanted = node.listen([&] { return focused(); });
        if (std::exchange(wish.focus, wanted) != wanted) wish.open = true;
    }
    // The field may still be on its way, disabled or covered.
    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override {
        auto& wish = node.kept<Wish>();
        if (!wish.open || !canFollow(node, wish)) return;
        node.scene.afterLayout(node, [&node, &wish] {
            if (!wish.open || !canFollow(node, wish)) return;
            wish.open = false;
            if (wish.focus != node.holds(node.scene.focused()))
                node.scene.moveFocus(wish.focus ? fieldsIn(node).front() : nullptr);
        });
    }
    void tell(bool gained) const {
        if (focused() != gained) focused = gained;
    }

 private:
    struct Wish : Kept {
        bool focus = false;
        bool open = false;  // nothing has come of it yet
    };

    static bool canFollow(Node& node, const Wish& wish) {
        if (!wish.focus || node.holds(node.scene.focused())) return true;
        const auto fields = fieldsIn(node);
        return !fields.empty() && node.scene.reaches(*fields.front());
    }

    Binding<bool> focused;
};

class FocusArea : public Modifier {
 public:
    using Modifier::Modifier;

    Node* hit(Node& node, Point at) const override {
        Node* met = Modifier::hit(node, at);
        Point onScreen = node.toScreen().apply(at);
        for (Node* inner = met; inner && inner != &node; inner = inner->parent)
            if (inner->element().gesture(*inner, inner->inside(onScreen))) return met;
        auto fields = Rect({}, node.size).contains(at) ? fieldsIn(node) : std::vector<Node*>();
        return fields.empty() ? met : fields.front();
    }
};

std::optional<Precedence> tapOf(const Node& node) {
    auto gesture = node.element().gesture(node, Rect({}, node.size).center());
    const bool taps = gesture && gesture->kind == Gesture::Kind::tap && node.environment().enabled;
    return taps && !Rect({}, node.size).empty() ? std::optional(gesture->precedence) : std::nullopt;
}
bool isButton(const Node& node) {
    return tapOf(node).has_value();
}

// What the pages around it leave to be seen of it, on the screen and beside their bars.
Rect inSight(const Node& node) {
    Rect seen = node.frameOnScreen().intersection(Rect({}, node.scene.size()));
    for (const Node* around = node.outer(); around; around = around->outer())
        if (around->as<ScrollView>()) seen = seen.intersection(around->frameOnScreen());
    return seen;
}

// What can be tapped, too, but only as the ground on which fields and buttons stand.
bool isGround(Node& node) {
    const Size screen = node.scene.size();
    return node.size.width * node.size.height > 0.5 * screen.width * screen.height || !fieldsIn(node).empty();
}

// Where the tab key stops. Small signs inside a field, such as the one that empties it, would only be in the way.
std::vector<Node*> stopsIn(Node& subtree) {
    std::vector<Node*> found;
    visitWithinReach(subtree, [&](Node& node) {
        if (node.as<FocusArea>()) {
            std::ranges::copy(fieldsIn(node), std::back_inserter(found));
            return false;
        }
        // Who only hears of taps beside others is a button when there are no others.
        if (tapOf(node) == Precedence::simultaneous) {
            if (&node == &subtree) return true;
            auto inside = stopsIn(node);
            if (inside.empty() && !isGround(node)) inside = {&node};
            std::ranges::copy(inside, std::back_inserter(found));
            return false;
        }
        const bool takesKeys = node.element().focusable(node) || node.element().takesKeys(node);
        if (takesKeys || (isButton(node) && !isGround(node))) found.push_back(&node);
        return true;
    });
    return found;
}

class WayBack : public Modifier {
 public:
    using Modifier::Modifier;
};

class WayOn : public Modifier {
 public:
    using Modifier::Modifier;
};

// Whether there are views further on which it builds only when they come into sight.
bool buildsMore(Node& subtree, bool backwards) {
    bool more = false;
    visitWithinReach(subtree, [&](Node& node) {
        if (auto* line = node.as<LazyLine>()) more |= line->buildsMore(node, backwards);
        return &node == &subtree || !node.as<ScrollView>();
    });
    return more;
}

template <class Way>
std::vector<Node*> waysIn(Node& subtree) {
    std::vector<Node*> ways;
    visitWithinReach(subtree, [&](Node& node) {
        if (!node.as<Way>()) return true;
        visitWithinReach(node, [&](Node& inside) {
            if (!isButton(inside)) return true;
            ways.push_back(&inside);
            return false;
        });
        return false;
    });
    return ways;
}

class ArrowKeys : public Modifier {
 public:
    ArrowKeys(View view, Closure<void(int, int)> step) : Modifier(std::move(view)), step(std::move(step)) {}

    bool takesKeys(const Node& node) const override { return node.environment().enabled; }
    bool key(Node& node, const KeyEvent& event) const override {
        const int right = (event.key == Key::right) - (event.key == Key::left);
        const int down = (event.key == Key::down) - (event.key == Key::up);
        if ((right == 0 && down == 0) || !takesKeys(node)) return false;
        step(right, down);
        return true;
    }

 private:
    Closure<void(int, int)> step;
};

}  // namespace

View wayBack(const View& button) {
    return viewOf<WayBack>(button);
}
View wayOn(const View& button) {
    return viewOf<WayOn>(button);
}
View arrowKeys(const View& view, const Closure<void(int, int)>& step) {
    return viewOf<ArrowKeys>(view, step);
}

View Modifiers::focusArea() const {
    return viewOf<FocusArea>(*this);
}
View Modifiers::focused(const Binding<bool>& focused) const {
    return viewOf<Focusing>(*this, focused);
}

Focus::Focus(Scene& scene, std::shared_ptr<Touches> touches)
    : scene(scene),
      touches(std::move(touches)),
      dismissals(keyboard().dismissals().sink([this] { moveTo(nullptr); })) {}

void Focus::moveTo(Node* node) {
    if (node) aimAt(nullptr);
    if (node == typedInto) return;
    endComposing();
    Node* before = std::exchange(typedInto, node);
    auto tell = [](Node* field, bool gained) {
        if (!field) return;
        field->element().focusChanged(*field, gained);
        field->lookChanged();
        for (Node* around = field; around; around = around->parent)
            if (auto* follows = around->as<Focusing>()) follows->tell(gained);
    };
    tell(before, false);
    // Losing the focus may have moved it on already.
    if (typedInto == node) tell(node, true);
    fieldRoom.reset();
    keyboard().show(typedInto != nullptr);
}

void Focus::attend() {
    if (!typedInto) return;
    if (!scene.reaches(*typedInto) || !typedInto->element().focusable(*typedInto)) return moveTo(nullptr);
    // Nobody should type into what can't be seen. A bar that comes with the keyboard may cover it once more.
    Node* whole = typedInto;  // with the frame around it
    const Node* around = typedInto;
    for (; around->outer() && !around->as<ScrollView>(); around = around->outer())
        if (around->as<FocusArea>()) whole = const_cast<Node*>(around);
    Rect room = around->frameOnScreen();
    if (fieldRoom == room) return;
    fieldRoom = room;
    ScrollView::reveal(*whole);
}

bool Focus::key(const KeyEvent& event) {
    endComposing();
    if (event.key == Key::tab) return goToNextStop(event.shift);
    if (typedInto) {
        // Whoever hits it twice answers nothing that the first one brings there.
        if (event.key == Key::enter) pressedAt = mainQueue().now();
        return typedInto->element().key(*typedInto, event);
    }
    if (event.key == Key::escape) {
        pressedAt = -infinity;  // whoever hits it twice wants to go back twice
        return pressSmallest(waysIn<WayBack>(scene.frontmost()));
    }
    Node* stop = aim();
    if (event.key == Key::enter && (!stop || !isButton(*stop)))
        return pressSmallest(waysIn<WayOn>(scene.frontmost()));
    if (!stop) return false;
    const bool presses = event.key == Key::enter || event.key == Key::space;
    return presses ? press(*stop) : stop->element().key(*stop, event);
}

// In the order in which the tab key goes on.
std::vector<Node*> Focus::stops(bool backwards) const {
    auto stops = stopsIn(scene.frontmost());
    // What something lies on is passed by; whatever is out of sight is brought there.
    std::erase_if(stops, [&, from = place()](Node* stop) {
        return stop != from && isButton(*stop) && !stop->element().focusable(*stop) && isCovered(*stop);
    });
    if (backwards) std::ranges::reverse(stops);
    return stops;
}

bool Focus::goToNextStop(bool backwards) {
    const auto isField = [](Node* stop) { return stop->element().focusable(*stop); };
    const auto following = [&]() -> Node* {
        const auto stops = this->stops(backwards);
        const Node* from = place();
        auto next = std::ranges::find(stops, from);
        if (next != stops.end())
            ++next;
        else  // it has opened up and shows buttons of its own; and whoever comes to a form wants to fill it
            next = std::ranges::find_if(stops,
                                        [&](Node* stop) { return from ? from->holds(stop) : isField(stop); });
        return next == stops.end() ? nullptr : *next;
    };
    Node* next = following();
    std::map<const Node*, Point> before;
    while (scrollOn(next, backwards ? -0.5 : 0.5, before)) next = following();
    if (next) {
        // What was searched in vain is left as it was.
        for (Node* left = place(); left && !left->holds(next); left = left->outer())
            if (auto searched = before.find(left); searched != before.end())
                ScrollView::moveTo(*left, searched->second);
    } else {
        constexpr double allPages = 1e6;
        while (scrollOn(nullptr, backwards ? allPages : -allPages, before)) continue;
        const auto stops = this->stops(backwards);
        if (stops.empty()) return false;
        next = stops.front();
    }
    pressedAt = -infinity;
    if (isField(next)) {
        moveTo(next);
    } else {
        moveTo(nullptr);
        aimAt(next);
    }
    return true;
}

// Where the way to the next stop leaves a long list of which a part isn't built yet, that part may hold a nearer one.
bool Focus::scrollOn(const Node* next, double pages, std::map<const Node*, Point>& before) {
    for (Node* left = place(); left && !left->holds(next); left = left->outer()) {
        if (!buildsMore(*left, pages < 0)) continue;
        Node* page = left;
        while (page && !page->as<ScrollView>()) page = page->outer();
        if (!page) return false;
        const Point start = ScrollView::offset(*page);
        ScrollView::moveTo(*page, start + Point{page->size.width, page->size.height} * pages);
        if (ScrollView::offset(*page) == start) continue;
        before.emplace(page, start);
        scene.update();
        return true;
    }
    return false;
}

// --- Buttons by keyboard ---

Node* Focus::aim() const {
    auto within = std::ranges::find_if(aims, [this](Node* one) { return scene.reaches(*one); });
    return within == aims.end() ? nullptr : *within;
}

void Focus::aimAt(Node* button) {
    Node* before = aim();
    if (before == button) return;
    if (before) {
        std::erase(aims, before);
        before->lookChanged();
    }
    if (!button) return;
    aims.push_back(button);
    button->lookChanged();
    ScrollView::reveal(*button);
}

// Where a finger would have to come down to mean this button.
std::optional<Point> Focus::placeToPress(const Node& button) const {
    constexpr double parts[] = {0.5, 0.25, 0.75, 0.05, 0.95};
    const Rect frame = inSight(button);
    for (double down : parts)
        for (double across : parts)
            if (Point at = frame.at({across, down}); touches->wouldTap(button, at)) return at;
    return std::nullopt;
}

bool Focus::isCovered(const Node& button) const {
    return !inSight(button).empty() && !placeToPress(button);
}

// As a finger does it, with all that stands between a finger and what it must not do, such as a second click on what the
// first one brought there.
bool Focus::press(Node& button) {
    const auto place = placeToPress(button);
    if (!place) return false;
    const double now = mainQueue().now();
    const bool again = now - std::exchange(pressedAt, now) < aMoment;
    const auto hand = touches;  // what it does may end the scene
    hand->pointer({PointerEvent::Phase::down, *place, again});
    hand->pointer({PointerEvent::Phase::up, *place});
    return true;
}

// What stands on a cover comes before the ground beside it.
bool Focus::pressSmallest(std::vector<Node*> buttons) {
    std::erase_if(buttons, [&](Node* one) { return !placeToPress(*one); });
    const auto smallest =
        std::ranges::min_element(buttons, {}, [](Node* one) { return one->size.width * one->size.height; });
    return smallest != buttons.end() && press(**smallest);
}

void Focus::draw(Canvas& canvas) const {
    const Node* stop = aim();
    if (!stop || (isButton(*stop) && !placeToPress(*stop))) return;
    const Rect screen = Rect({}, scene.size()).inset(2), frame = stop->frameOnScreen().inset(-4);
    const double left = std::max(frame.x, screen.x), top = std::max(frame.y, screen.y);
    const Path ring = Path::roundedRectangle({left, top, std::min(frame.right(), screen.right()) - left,
                                              std::min(frame.bottom(), screen.bottom()) - top},
                                             10);
    canvas.stroke(ring, Color::black, {.width = 5});
    canvas.stroke(ring, Color::white, {.width = 3});
}

bool Focus::text(const TextEvent& event) {
    const SecretText text(event.text);
    // Some input methods write it, too, when they hear that it has ended, and what is long comes in pieces.
    if (!text.empty()) {
        const SecretText copy = std::exchange(written, {});
        if (!event.composing && copy.reveal().starts_with(text.reveal()) &&
            mainQueue().now() - writtenAt < aMoment) {
            written = SecretText(copy.reveal().substr(text.reveal().size()));
            return true;
        }
    }
    if (!typedInto) return false;
    composed = event.composing ? text : SecretText();
    return typedInto->element().typed(*typedInto, event);
}

void Focus::endComposing() {
    if (composed.empty()) return;
    written = std::exchange(composed, {});
    writtenAt = mainQueue().now();
    typedInto->element().typed(*typedInto, {std::string(written.reveal())});
}

Rect Focus::caret() const {
    return typedInto ? typedInto->toScreen().apply(typedInto->element().caret(*typedInto)) : Rect();
}

}  // namespace platform
