/*
 * Keeps a tree of nodes that lasts while the elements shown in it are replaced. show() takes a new
 * element and builds, which goes down through fit() and fitted(), where old nodes are matched with
 * new views. Then measure() and place() lay the tree out from remembered results, and draw() and
 * hit() use the places. Changes travel the other way: mustBuild() queues a node with the scene,
 * and the functions ending in Changed clear what its ancestors remember before asking for a pass.
 */
#include "Platform/UI/Node.hpp"

#include <algorithm>
#include <map>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Scene.hpp"

namespace platform {

Node::Node(Scene& scene) : scene(scene) {
    ++living;
}

Node::~Node() {
    --living;
    scene.forget(*this);
}

// --- Building ---

void Node::fit(std::size_t place, const View& view) {
    if (children.size() <= place) children.resize(place + 1);
    children[place] = fitted(std::move(children[place]), view);
}

void Node::fit(const Views& views) {
    for (std::size_t place = views.size(); place < children.size(); ++place)
        scene.dismiss(std::move(children[place]));
    children.resize(views.size());
    for (std::size_t place = 0; place < views.size(); ++place) fit(place, views[place]);
}

std::unique_ptr<Node> Node::fitted(std::unique_ptr<Node> old, const View& view) {
    const auto& next = view.element();
    if (!next) {
        scene.dismiss(std::move(old));
        return nullptr;
    }
    // Takes the content out before its wrapper is dismissed. With the wrapper at (10, 20), content
    // at (5, 5) is now told from the wrapper's parent, at (15, 25).
    auto unwrap = [&] {
        auto content = std::move(old->children.front());
        if (content) content->countFrom(Point() - old->position);
        scene.dismiss(std::move(old));
        old = std::move(content);
    };
    auto wraps = [](const Node* node) { return node && node->element().content(); };
    auto goesOn = [&, identity = next->identity()](const Node* node) {
        return node->element().identity() == identity;
    };

    std::unique_ptr<Node> node;
    if (next->content()) {
        // Modifiers come and go around what they wrap, which keeps its state.
        Node* same = old.get();
        while (wraps(same) && !goesOn(same) && !same->element().identifies()) same = same->child();
        if (wraps(same) && goesOn(same)) {
            while (old.get() != same) unwrap();
            node = std::move(old);
        } else {
            // A new explicit id means a new view, so nothing of the old one may go on beneath it.
            if (next->identifies()) scene.dismiss(std::move(old));
            node = std::make_unique<Node>(scene);
            if (old) node->standAround(*old);
            node->children.push_back(std::move(old));
        }
    } else {
        // The new view wraps nothing, so old wrappers come off. One with an explicit id takes its
        // content along.
        while (wraps(old.get())) {
            if (old->element().identifies())
                scene.dismiss(std::move(old));
            else
                unwrap();
        }
        if (old && goesOn(old.get())) {
            node = std::move(old);
        } else {
            scene.dismiss(std::move(old));
            node = std::make_unique<Node>(scene);
        }
    }
    // Must come before show(), which takes the surroundings from the parent.
    node->parent = this;
    node->show(next);
    return node;
}

// What is wrapped anew hasn't moved by that.
void Node::standAround(Node& content) {
    // Content at (15, 25) hands that place to its new wrapper and then stands at (0, 0) in it.
    // With born copied too, the wrapper moves like an old node.
    position = content.position;
    size = content.size;
    everPlaced = content.everPlaced;
    born = content.born;
    content.countFrom(position);
}

void Node::countFrom(Point corner) {
    position = position - corner;
    if (!motion || !motion->frame) return;
    Rect& from = motion->frame->first;
    from = Rect(from.origin() - corner, from.size());
}

void Node::show(const std::shared_ptr<const Element>& element) {
    const auto& outside = parent ? parent->around : scene.surroundings;
    auto inside = element->surroundings(*outside);
    if (!inside) inside = outside;
    // Equal surroundings keep the old pointer, so that the comparison below, and those of the
    // nodes inside, can go by pointer.
    if (around && inside != around && *inside == *around) inside = around;
    if (shown && !waitsForBuild && inside == around && (element == shown || element->sameAs(*shown))) return;

    // Both need the old element still in place: one takes the look to start from, the other
    // compares values.
    if (shown) {
        scene.motions->lookChanges(*this, element);
        element->replaces(*this, *shown);
    }
    bool isNew = !shown;
    shown = element;
    around = std::move(inside);
    if (isNew) scene.enter(*this);
    build();
}

void Node::build() {
    waitsForBuild = false;
    if (listener) listener->forgetAll();
    forgetLayout();
    arrangedKnown = false;
    // Has to be held to the end of the build, since the order goes back to the outer one when it
    // dies. Children built meanwhile inherit it.
    auto animated = moveAsToldHere();
    if (const View* content = shown->content()) fit(0, *content);
    shown->build(*this);
}

Motions::Scope Node::moveAsToldHere() const {
    return {*scene.motions, shown->animation(*this)};
}

Reader& Node::startListening() {
    if (!listener) listener = std::make_unique<Listener>(*this);
    return *listener;
}

void Node::mustBuild() {
    if (waitsForBuild || gone) return;
    // The flag keeps a node from being queued twice, however many of its sources change.
    waitsForBuild = true;
    scene.waiting.push_back(this);
    scene.needsPass();
}

// Stands for a view of which nothing is left but that it was there.
class Trace : public Element {
 public:
    explicit Trace(const Element& element)
        : before(element.identity()), named(element.identifies()), wrapped(element.content()) {}
    Identity identity() const override { return before; }
    bool identifies() const override { return named; }
    // fitted() asks only whether there is content, so a pointer to an empty view is enough to be
    // still taken for a wrapper.
    const View* content() const override {
        static const View nothing;
        return wrapped ? &nothing : nullptr;
    }

 private:
    Identity before;
    bool named, wrapped;
};

bool Node::hasState() const {
    return (memory && memory->lasts() == Kept::Lasts::asState) ||
           std::ranges::any_of(children, [](auto& child) { return child && child->hasState(); });
}

void Node::keepOnlyState() {
    for (auto& child : children) {
        if (!child) continue;
        if (child->hasState())
            child->keepOnlyState();
        else
            scene.dismissUnseen(std::move(child));
    }
    shown = std::make_shared<const Trace>(*shown);
    scene.withdrawEvents(*this);  // they may rely on what goes now
    if (memory && memory->lasts() == Kept::Lasts::no) memory.reset();
    if (memory) memory->rest();
    listener.reset();
    forgetLayout();
    measured = {};
    arranged = layered = {};
    arrangedKnown = false;
    // Whoever shows it builds it, whatever has changed.
    if (waitsForBuild) std::erase(scene.waiting, this);
    // Set without an entry in the queue: mustBuild() now returns at once, and show() can't take
    // its shortcut even for an equal element.
    waitsForBuild = true;
}

// --- Layout ---

void Node::forgetLayout() {
    measured.clear();
    placed = false;
    reached.reset();
    scene.needsDrawing();
}

void Node::sizeChanged() {
    for (Node* node = this; node; node = node->parent) node->forgetLayout();
    scene.needsPass();
}

void Node::standingChanged() {
    for (Node* node = parent; node; node = node->parent) node->arrangedKnown = false;
}

void Node::arrangementChanged() {
    // Sizes stay known, but the ancestors must be marked as well: place() ends early at one that
    // is still placed and wouldn't get down here.
    for (Node* node = this; node; node = node->parent) node->placed = false;
    scene.needsDrawing();
    scene.needsPass();
}

void Node::lookChanged() {
    scene.needsDrawing();
    scene.needsPass();
}

Size Node::measure(Proposal proposal) {
    for (const Measured& known : measured)
        if (known.proposal == proposal) return known.size;
    Size size = shown->measure(*this, proposal);
    // One view that computes nonsense shall not take the others along.
    auto possible = [](double length, double offer) {
        // NaN fails the first comparison and becomes 0, as a negative length does. Infinity is
        // accepted just where infinity was offered.
        return length >= 0 && (length < infinity || offer == infinity) ? length : 0;
    };
    size = {possible(size.width, proposal.width), possible(size.height, proposal.height)};
    // Nested stacks ask for the same few sizes again and again; without this memory their number explodes.
    constexpr std::size_t remembered = 8;
    if (measured.size() < remembered) {
        if (measured.empty()) measured.reserve(4);
        measured.push_back({proposal, size});
    } else {
        // A ring of eight: in a new node the ninth proposal replaces the first. The counter wraps
        // at 256, a multiple of 8, so the turn isn't broken.
        measured[oldestMeasured++ % remembered] = {proposal, size};
    }
    return size;
}

void Node::place(Point at, Proposal proposal, Size size) {
    auto animated = moveAsToldHere();
    // Told before the position is overwritten, as the motion starts from it. A first placing is no
    // move.
    if (everPlaced && !(at == position && size == this->size)) scene.motions->frameChanges(*this);
    everPlaced = true;
    position = at;
    // If just the position differs, the children can stay, since their places are told from this
    // node.
    if (placed && proposal == this->proposal && size == this->size) return;
    this->proposal = proposal;
    this->size = size;
    placed = true;
    reached.reset();
    shown->place(*this, proposal, size);
}

bool Node::showsNothing() const {
    if (shown->content()) return !child() || child()->showsNothing();
    if (shown->grouping() == Element::Grouping::none) return false;
    return std::ranges::all_of(children, [](auto& child) { return !child || child->showsNothing(); });
}

// A group, or a component that shows one, has no room of its own: its views stand in that of the stack.
bool Node::opens() const {
    auto grouping = shown->grouping();
    return grouping == Element::Grouping::group ||
           (grouping == Element::Grouping::component && child() && child()->opens());
}

void Node::collect(std::vector<Node*>& items) {
    if (opens()) {
        // Its children get their places from the stack around it, so an offset of its own would
        // shift them twice.
        position = {};
        placed = false;
        for (auto& child : children)
            if (child) child->collect(items);
    } else if (!showsNothing()) {
        items.push_back(this);
    }
}

const std::vector<Node*>& Node::items() {
    if (arrangedKnown) return arranged;
    arranged.clear();
    layered.clear();
    for (auto& child : children)
        if (child) child->collect(arranged);
    auto depth = [](Node* item) { return item->shown->zIndex(*item); };
    if (!std::ranges::is_sorted(arranged, {}, depth)) {
        // A multimap keeps equal keys in the order they came: depths 0, 1, 0 for A, B, C give A,
        // C, B.
        std::multimap<double, Node*> order;
        for (Node* item : arranged) order.emplace(depth(item), item);
        for (auto& [depth, item] : order) layered.push_back(item);
    }
    arrangedKnown = true;
    return arranged;
}

const std::vector<Node*>& Node::backToFront() {
    items();
    return layered.empty() ? arranged : layered;
}

Rect Node::frameOnScreen() const {
    if (!opens()) return toScreen().apply(Rect({}, size));
    Rect all;
    for (auto& child : children)
        if (child && !child->showsNothing()) all = all.united(child->frameOnScreen());
    return all;
}

bool Node::holds(const Node* other) const {
    while (other && other != this) other = other->parent;
    return other;
}

Transform Node::toScreen() const {
    auto here = Transform::translation(position);
    // The rightmost transform applies first: from this node into its parent's contents, through
    // the parent's transform, then on to the screen.
    return parent && !floats ? parent->toScreen() * parent->shown->transform(*parent) * here : here;
}

Point Node::inside(Point onScreen) const {
    Transform toScreen = this->toScreen();
    // Without an inverse no point fits, so it gets one outside the frame.
    return toScreen.invertible() ? toScreen.inverted().apply(onScreen) : Point{-1, -1};
}

Insets Node::safeAreaInsets() const {
    for (const Node* node = parent; node; node = node->parent) {
        auto region = node->shown->safeRegion(*node);
        if (!region) continue;
        auto toScreen = node->toScreen();
        Rect whole = toScreen.apply(region->whole), safe = toScreen.apply(region->safe),
             here = frameOnScreen();
        constexpr double touching = 0.01;
        // With the whole from 0 to 800 and the safe part from 50 to 780, a view from 50 to 780
        // gets 50 at the top and 20 at the bottom. One that begins at 60 doesn't touch the safe
        // edge and gets 0 there.
        return {here.y <= safe.y + touching ? std::max(0.0, here.y - whole.y) : 0,
                here.x <= safe.x + touching ? std::max(0.0, here.x - whole.x) : 0,
                here.bottom() >= safe.bottom() - touching ? std::max(0.0, whole.bottom() - here.bottom()) : 0,
                here.right() >= safe.right() - touching ? std::max(0.0, whole.right() - here.right()) : 0};
    }
    return {};
}

// --- Drawing and touching ---

void Node::draw(Canvas& canvas) const {
    // Comes before the test for nearness, because that goes by the final place and a moving node
    // may be drawn elsewhere.
    if (motion) return motion->draw(*this, canvas);
    if (!canvas.near(reach().offset(position))) return;
    if (position == Point()) return shown->draw(*this, canvas);
    auto moved = canvas.translate(position);
    shown->draw(*this, canvas);
}

Rect Node::reach() const {
    if (reached) return *reached;
    Rect inside;
    for (auto& child : children)
        if (child && !child->floats) inside = inside.united(child->reach().offset(child->position));
    Rect all = Rect({}, size).united(shown->transform(*this).apply(inside));
    // Nobody places what has opened: its views stand in the stack around it, and may move unheard.
    if (!opens()) reached = all;
    return all;
}

bool Node::onItsWay() const {
    return motion || Motion::drifting();
}

Node* Node::hit(Point inParent) {
    return shown->hit(*this, inParent - position);
}

}  // namespace platform
