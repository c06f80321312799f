/*
 * Lets what is drawn lag behind a tree that already stands in its final state. withAnimation()
 * leaves an animation in the process's transaction, asked() turns that into an order, and a
 * Motions::Scope keeps an order in force while nodes change. Just before a change, the node's old
 * frame or look is stored in its Motion with the time. Newcomers wait for cameToRest(), and what
 * goes leaves a picture. Drawing mixes old and new by the time passed, and pictureTaken() drops
 * what has arrived.
 */
#include "Platform/UI/Motion.hpp"

#include <algorithm>
#include <functional>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/UI/Curves.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Scene.hpp"

namespace platform {
namespace {

struct Transaction {
    std::optional<Animation> animation;
    unsigned number = 0;
};

// A part beyond 1 extrapolates: from width 100 to 20, 1.5 gives -20, which is held at 0.
Rect between(const Rect& from, const Rect& to, double part) {
    return {std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part),
            std::max(0.0, std::lerp(from.width, to.width, part)),
            std::max(0.0, std::lerp(from.height, to.height, part))};
}

class Transitioning : public Modifier {
 public:
    Transitioning(View view, Transition transition)
        : Modifier(std::move(view)), transition(std::move(transition)) {}
    const Transition transition;
};

// What stands inside changes together with the value, and then it moves.
class Animating : public Modifier {
 public:
    Animating(View view, std::optional<Animation> animation, AnyValue value)
        : Modifier(std::move(view)), animates(animation), value(std::move(value)) {}

    // Runs while the node still shows the element before. The mark has to last through the build
    // and the placing after it, as both open a scope of their own.
    void replaces(Node& node, const Element& before) const override {
        auto* last = dynamic_cast<const Animating*>(&before);
        if (last && !(value == last->value)) node.kept<Changed>().changed = true;
    }
    // Null leaves the surrounding order in force. An empty animation is something else: its
    // address is returned, and the change happens at once, even within withAnimation().
    const std::optional<Animation>* animation(const Node& node) const override {
        return node.kept<Changed>().changed ? &animates : nullptr;
    }
    void place(Node& node, Proposal offer, Size size) const override {
        Modifier::place(node, offer, size);
        node.kept<Changed>().changed = false;
    }

 private:
    struct Changed : Kept {
        bool changed = false;
    };
    std::optional<Animation> animates;
    AnyValue value;
};

// How far the views that are being drawn stand from their places. What has just come isn't taken along by
// them: it comes where it will stay.
Point drift;

// The outermost views that say how they come and go.
void eachTransition(Node& node, const std::function<void(Node&, const Transition&)>& visit) {
    if (auto* element = node.as<Transitioning>()) return visit(node, element->transition);
    for (auto& child : node.children)
        if (child) eachTransition(*child, visit);
}

// Draws something in its frame as far as it is there: 0 is gone, 1 is whole.
template <class Draw>
void drawPartly(const Transition& transition, double part, const Rect& frame, Canvas& canvas, Draw draw) {
    // With part 0.25, scale 0.5 and the trailing edge of a frame 200 wide, it is drawn 150 to the
    // right at scale 0.625.
    double away = 1 - part, scale = std::lerp(transition.scale, 1.0, part);
    Point to{(contains(transition.edge, Edge::trailing) - contains(transition.edge, Edge::leading)) *
                 frame.width * away,
             (contains(transition.edge, Edge::bottom) - contains(transition.edge, Edge::top)) * frame.height *
                 away};
    auto moved =
        canvas.transform(Transform::translation(to) * Transform::scale(scale, scale, frame.center()));
    auto faded = canvas.opacity(transition.fades ? std::clamp(part, 0.0, 1.0) : 1);
    draw();
}

}  // namespace

double Motion::Way::progress() const {
    return platform::progress(animation, mainQueue().now() - start);
}
bool Motion::Way::over() const {
    return mainQueue().now() - start >= length(animation);
}

Rect Motion::frameNow(const Node& node) const {
    Rect end(node.position, node.size);
    return frame ? between(frame->first, end, frame->second.progress()) : end;
}

std::shared_ptr<const Element> Motion::lookNow(const Node& node) const {
    auto now = look ? node.element().mixed(*look->first, look->second.progress()) : nullptr;
    return now ? now : node.sharedElement();
}

void Motion::draw(const Node& node, Canvas& canvas) const {
    if (hidden) return;
    // The kinds of views draw themselves in the node's size; for the moment it has the one it is passing
    // through.
    struct Passing {
        Passing(const Node& node, const Rect& now)
            : node(const_cast<Node&>(node)), end(node.position, node.size) {
            set(now);
        }
        // Puts the final place back however the drawing ends. Layout and touches read the same
        // fields, so passing values must not outlast this call.
        ~Passing() { set(end); }
        void set(const Rect& frame) { node.position = frame.origin(), node.size = frame.size(); }
        Node& node;
        Rect end;
    } passing(node, frameNow(node));

    Point before = drift;
    // A parent drawn 30 right of its place has a drift of 30. A child entering at x = 10 is moved
    // by -20, so it appears 10 from where the parent will end, and what stands in it starts again
    // from no drift.
    drift = entrance ? Point() : drift + node.position - passing.end.origin();
    auto moved = canvas.translate(entrance ? passing.end.origin() - before : node.position);
    auto shown = lookNow(node);
    auto drawAll = [&] {
        shown->draw(node, canvas);
        auto turned = canvas.transform(shown->transform(node));
        for (const Leaving& child : leaving) child.draw(canvas);
    };
    if (entrance)
        drawPartly(entrance->transition, entrance->way.progress(), Rect({}, node.size), canvas, drawAll);
    else
        drawAll();
    drift = before;
}

void Motion::Leaving::draw(Canvas& canvas) const {
    drawPartly(transition, 1 - way.progress(), frame, canvas, [&] { canvas.append(picture); });
}

bool Motion::drifting() {
    return !(drift == Point());
}

bool Motion::arrived() {
    if (frame && frame->second.over()) frame.reset();
    if (look && look->second.over()) look.reset();
    if (entrance && entrance->way.over()) entrance.reset();
    std::erase_if(leaving, [](const Leaving& child) { return child.way.over(); });
    return !frame && !look && !entrance && leaving.empty();
}

// --- What the nodes tell ---

Motion& Motions::of(Node& node) {
    // A motion and its entry in moving are made together and, in pictureTaken(), dropped together,
    // which is why that one follows node->motion unchecked.
    if (!node.motion) {
        node.motion = std::make_unique<Motion>();
        node.listed = true;
        moving.push_back(&node);
    }
    return *node.motion;
}

// With an order of moment 5, a node born in moment 4 moves and one born in 5 stands still.
bool Motions::moves(const Node& node) const {
    return order.animation && node.born < order.moment;
}

void Motions::frameChanges(Node& node) {
    if (!node.motion && !moves(node)) return;
    // The node still has its old place here. One that is under way sets out again from where it is
    // drawn, not from the end it was heading for, so it doesn't jump.
    Rect from = node.motion ? node.motion->frameNow(node) : Rect(node.position, node.size);
    if (moves(node))
        of(node).frame = {from, {*order.animation, mainQueue().now()}};
    else
        node.motion->frame.reset();
}

void Motions::lookChanges(Node& node, const std::shared_ptr<const Element>& next) {
    if (!node.motion && !moves(node)) return;
    auto from = node.motion ? node.motion->lookNow(node) : node.sharedElement();
    const Element &before = *from, &after = *next;
    // Mixing with part 0 is a trial: a kind that returns null can't be mixed and changes at once.
    if (moves(node) && typeid(before) == typeid(after) && after.mixed(before, 0))
        of(node).look = {from, {*order.animation, mainQueue().now()}};
    else if (node.motion)
        node.motion->look.reset();
}

void Motions::enters(Node& node) {
    if (node.child()) return;  // a modifier around what was there before
    node.born = moment;
    // What comes inside a newcomer has a parent born in this same moment, for which moves() is
    // false, so the outermost alone is noted.
    if (!node.parent || !moves(*node.parent)) return;
    node.listed = true;
    entered.emplace_back(&node, *order.animation);
}

void Motions::leaves(Node& node) {
    if (!order.animation || !node.parent || node.parent->gone || !node.everPlaced || node.showsNothing())
        return;
    // An opened group has no room of its own, so the picture goes to an ancestor that has one.
    // Null means the whole screen.
    Node* home = node.floats ? nullptr : node.parent;
    while (home && home->parent && home->opens()) home = home->parent;

    std::vector<Motion::Leaving> parts;
    std::vector<Node*> apart;
    // Parts with their own transition are pictured first and hidden after that, so that the
    // picture of the rest leaves them out. The rest goes in front of them in the list and is drawn
    // beneath them.
    eachTransition(node, [&](Node& part, const Transition& transition) {
        if (!part.everPlaced) return;
        parts.push_back(pictureOf(part, home, transition.leaving ? *transition.leaving : transition));
        apart.push_back(&part);
    });
    for (Node* part : apart) of(*part).hidden = true;
    parts.insert(parts.begin(), pictureOf(node, home, Transition::opacity()));
    auto& pictures = home ? of(*home).leaving : leaving;
    std::ranges::move(parts, std::back_inserter(pictures));
}

Motion::Leaving Motions::pictureOf(Node& node, const Node* home, const Transition& transition) const {
    auto toHome = home ? home->toScreen() * home->element().transform(*home) : Transform();
    if (!toHome.invertible()) return {{}, {}, transition, {*order.animation, 0}};
    toHome = toHome.inverted();
    auto around =
        node.floats ? Transform() : node.parent->toScreen() * node.parent->element().transform(*node.parent);
    // The picture is taken in the coordinates of the home's contents, where Motion::draw() replays
    // it. When the parent is the home, the two transforms cancel out.
    Canvas canvas(toHome.apply(Rect({}, scene.size())), node.environment().scheme);
    {
        auto placed = canvas.transform(toHome * around);
        node.draw(canvas);
    }
    return {canvas.finish(),
            (toHome * around).apply(Rect(node.position, node.size)),
            transition,
            {*order.animation, mainQueue().now()}};
}

void Motions::forget(Node& node) {
    std::erase(moving, &node);
    std::erase_if(entered, [&](const auto& one) { return one.first == &node; });
}

// --- Time ---

void Motions::cameToRest() {
    // Entrances start their clock here, not when the node entered, so building and placing take no
    // time away from them.
    for (auto& [node, animation] : std::exchange(entered, {})) {
        bool ownWay = false;
        Motion::Way way{animation, mainQueue().now()};
        eachTransition(*node, [&](Node& part, const Transition& transition) {
            of(part).entrance = {transition, way};
            ownWay = true;
        });
        if (!ownWay) of(*node).entrance = {Transition::opacity(), way};
    }
    ++moment;
}

void Motions::draw(Canvas& canvas) const {
    for (const Motion::Leaving& layer : leaving) layer.draw(canvas);
}

void Motions::pictureTaken() {
    std::erase_if(moving, [](Node* node) {
        if (!node->motion->arrived()) return false;
        node->motion.reset();
        return true;
    });
    std::erase_if(leaving, [](const Motion::Leaving& layer) { return layer.way.over(); });
    if (still()) return;
    // Well before the display is ready for it, be it a quick one.
    constexpr double partOfAFrame = 1.0 / 250;
    clock = mainQueue().timer(partOfAFrame, [this] {
        scene.needsDrawing();
        if (scene.onChange) scene.onChange();
    });
}

// --- Words ---

const Motions::Order& Motions::asked() {
    const auto& transaction = process().part<Transaction>();
    // The moment is fixed when a request is first seen, so nodes born in it or later don't move.
    // The animation is read anew, because withAnimation() clears it soon after.
    if (std::exchange(request, transaction.number) != transaction.number) lastAsked.moment = moment;
    lastAsked.animation = transaction.animation;
    return lastAsked;
}

Transition Transition::asymmetric(Transition entering, Transition leaving) {
    entering.leaving = std::make_shared<const Transition>(std::move(leaving));
    return entering;
}
Transition Transition::combined(const Transition& other) const {
    Transition both = *this;
    both.fades |= other.fades;
    both.scale *= other.scale;
    if (other.edge != Edge::none) both.edge = other.edge;
    return both;
}

void withAnimation(const std::optional<Animation>& animation, const std::function<void()>& change,
                   Action completion) {
    auto& transaction = process().part<Transaction>();
    transaction.animation = animation;
    unsigned number = ++transaction.number;
    change();
    // By then the changes have been built.
    mainQueue().post([number] {
        // Of two calls in one turn, the first's task finds number 2 instead of its own 1 and
        // leaves the second animation alone.
        auto& transaction = process().part<Transaction>();
        if (transaction.number == number) transaction.animation.reset();
    });
    if (!completion) return;
    // Reckoned from the animation's length, not from what really moves. One without end would hold
    // the completion back forever, so it counts as 0 seconds.
    double seconds = animation ? length(*animation) : 0;
    mainQueue().after(seconds == infinity ? 0 : seconds, completion);
}

View Modifiers::animating(const std::optional<Animation>& animation, AnyValue value) const {
    return viewOf<Animating>(*this, animation, std::move(value));
}
View Modifiers::transition(const Transition& transition) const {
    return viewOf<Transitioning>(*this, transition);
}

}  // namespace platform
