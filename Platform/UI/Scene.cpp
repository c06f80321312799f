/*
 * Keeps a tree of nodes up to date and turns it into a picture. Changes collect in waiting, events
 * and leaving, and needsPass queues one update for them. That runs rounds of building, placing and
 * handlers until nothing is left, and then tells onChange, after which picture draws when it is
 * asked. Nodes are held elsewhere by plain pointers, so a subtree that goes stays in leaving until
 * its handlers have run, and forget strikes a node from those lists.
 */
#include "Platform/UI/Scene.hpp"

#include <algorithm>
#include <map>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Focus.hpp"
#include "Platform/UI/Touches.hpp"

namespace platform {

namespace {

// Measures that feed back into state settle after a round or two; what needs more than this never will.
constexpr int mostRounds = 50;

// Is given the whole screen and offers its view the safe part, centred there. The safe region
// tells both rectangles, so that views below can find out how far they may reach past the safe
// part.
class Root : public Modifier {
 public:
    Root(View view, Insets insets) : Modifier(std::move(view)), insets(insets) {}

    void place(Node& node, Proposal, Size size) const override {
        Node* view = node.child();
        if (!view) return;
        Rect safe = Rect({}, size).inset(insets);
        Size wanted = view->measure(safe.size());
        view->place(safe.origin() + Alignment::center.place(wanted, safe.size()), safe.size(), wanted);
    }
    std::optional<SafeRegion> safeRegion(const Node& node) const override {
        return SafeRegion{Rect({}, node.size), Rect({}, node.size).inset(insets)};
    }
    void describe(const Node&, Description& description) const override { description.kind = "screen"; }

 private:
    Insets insets;
};

template <class Visit>
void visit(Node& node, const Visit& each) {
    // A node comes before its children, and places without a child are passed over.
    each(node);
    for (auto& child : node.children)
        if (child) visit(*child, each);
}

}  // namespace

View screenOf(const View& view, Insets safeArea) {
    return viewOf<Root>(view, safeArea);
}

Scene::Scene(const View& view, Size size, Insets safeArea)
    : room(size),
      insets(safeArea),
      surroundings(std::make_shared<const Environment>()),
      motions(std::make_unique<Motions>(*this)),
      tree(std::make_unique<Node>(*this)),
      touches(std::make_shared<Touches>(*this)),
      focus(std::make_unique<Focus>(*this, touches)) {
    show(view);
}

// The tree goes through dismiss, so its views still hear that they disappear, while touches and
// focus are there. The pass that dismiss queues finds the scene gone and does nothing.
Scene::~Scene() {
    dismiss(std::move(tree));
    runEvents();
}

// A destroying delete has to call the destructor and free the memory itself. During a pass it does
// neither yet, since update and settle still use the members when the handler returns. The scene
// is handed to the main queue instead and ends when that lets go of the task.
void Scene::operator delete(Scene* scene, std::destroying_delete_t) {
    const auto end = [](Scene* scene) {
        scene->~Scene();
        ::operator delete(scene);
    };
    if (!scene->passRunning) return end(scene);
    // Whoever owned the scene has given it up, so the rest of the pass tells nobody.
    scene->onChange = nullptr;
    mainQueue().post([kept = std::shared_ptr<Scene>(scene, end)] {});
}

void Scene::show(const View& view) {
    shown = view;
    tree->show(screenOf(view, insets).element());
    needsPass();
}

void Scene::resize(Size size, Insets safeArea) {
    if (size == room && safeArea == insets) return;
    room = size;
    insets = safeArea;
    show(shown);
}

void Scene::setScheme(ColorScheme scheme) {
    if (surroundings->scheme == scheme) return;
    // The environment is shared and const, so a changed copy takes its place.
    auto changed = std::make_shared<Environment>(*surroundings);
    changed->scheme = scheme;
    surroundings = std::move(changed);
    show(shown);
}

// --- The pass ---

void Scene::needsPass() {
    // A running pass needs no other: settle looks at the lists again after each round. The posted
    // task holds the scene weakly, as it may end first, and does nothing when an update has
    // already come before it.
    if (passQueued || passRunning) return;
    passQueued = true;
    mainQueue().post([scene = std::weak_ptr(alive)] {
        if (auto living = scene.lock(); living && (*living)->passQueued) (*living)->update();
    });
}

void Scene::needsDrawing() {
    drawnIsOld = true;
}

void Scene::update() {
    // A handler that calls update during a pass comes back at once, and the running pass takes up
    // its changes.
    if (std::exchange(passRunning, true)) return;
    passQueued = false;
    try {
        settle();
    } catch (...) {  // by a body; the next pass shall run all the same
        passRunning = false;
        throw;
    }
    passRunning = false;
    // The pass is over by now, so a change made in onChange queues a new one.
    if (drawnIsOld && onChange) onChange();
}

void Scene::settle() {
    int round = 0;
    do {
        Motions::Scope animated(*motions, motions->asked());
        buildWaiting();
        layOut();
        // Goes on to the loop's condition. Focus and handlers must wait until everything is built
        // and placed, or they would see an arrangement that is about to change.
        if (!waiting.empty() || !tree->placed) continue;
        focus->attend();
        motions->cameToRest();
        runEvents();
    } while ((!waiting.empty() || !tree->placed || !events.empty() || !leaving.empty()) &&
             ++round < mostRounds);
    // The count goes up only while work is left. A screen that settles in its 50th round leaves it
    // at 49, and nothing is logged.
    if (round == mostRounds)
        logError("A screen doesn't come to rest: it changes what it was built from.", "UI");
}

void Scene::buildWaiting() {
    if (waiting.empty()) return;
    // Topmost first: what stands above may do away with what stands below, or give it new values.
    std::multimap<int, Node*> order;
    for (Node* node : waiting) {
        int depth = 0;
        for (Node* above = node->parent; above; above = above->parent) ++depth;
        order.emplace(depth, node);
    }
    // The pointers in order may be of nodes that have ended meanwhile. They are looked up in
    // waiting by address before they are used, and forget has taken the ended ones out of there.
    for (auto& [depth, node] : order) {
        // An earlier one may have built it already, or ended it.
        if (std::ranges::find(waiting, node) == waiting.end()) continue;
        // Taken out before it is built, so that a change during the build can put it in again for
        // the next round.
        std::erase(waiting, node);
        if (!node->waitsForBuild || node->gone) continue;
        auto before = node->standing();
        node->build();
        node->sizeChanged();
        if (before.opens || !(before == node->standing())) node->standingChanged();
    }
}

void Scene::layOut() {
    for (Node* layer : everything()) layer->place({}, room, room);
    // Goes by index, as laidOut may change the list.
    for (std::size_t i = 0; i < followers.size(); ++i)
        // Some stand in no arrangement now, and so nowhere; others have gone, perhaps after what they stood in.
        if (followers[i]->placed && !followers[i]->gone) followers[i]->element().laidOut(*followers[i]);
}

void Scene::nextFrame() {
    lastFrame = mainQueue().now();
    frames.send({});
    // What the steps have just changed gets into the picture that is about to be shown.
    if (passQueued) update();
}

AnyCancellable Scene::everyFrame(std::function<void()> step) {
    constexpr double pace = 1.0 / 60;
    auto shown = frames.publisher().sink(step);
    // Steps in when no picture has been shown for more than 4/60 of a second, about 0.067.
    // lastFrame begins at minus infinity, so a scene that nobody shows is stepped by this timer
    // from the start. It uses the scene by plain pointer, so the handle must be released before
    // the scene ends.
    auto alone = mainQueue().repeating(pace, [this, step] {
        if (mainQueue().now() - lastFrame > 4 * pace) step();
    });
    return AnyCancellable([shown, alone]() mutable { shown.cancel(), alone.cancel(); });
}

const DisplayList& Scene::picture() {
    if (drawnIsOld) {
        motions->pictureTaken();
        // What moves is drawn somewhere else than where it stands, perhaps as far away as the screen is large.
        constexpr double overhang = 100;  // of shadows, lines and letters
        // In a room of 400 by 800 the margin is 100 at rest and 800 while something moves.
        Canvas canvas(Rect({}, room), surroundings->scheme,
                      motions->still() ? overhang : std::max(room.width, room.height));
        canvas.expect(drawn.items.size());
        for (Node* layer : everything()) layer->draw(canvas);
        motions->draw(canvas);
        touches->carrying.draw(canvas);
        focus->draw(canvas);
        drawn = canvas.finish();
        drawnIsOld = passQueued;  // then it isn't the last word
    }
    return drawn;
}

// What is presented covers all below it, its gaps too.
Node* Scene::hit(Point at) {
    return frontmost().hit(at);
}

std::vector<Node*> Scene::everything() {
    std::vector<Node*> all{tree.get()};
    all.insert(all.end(), layers.begin(), layers.end());
    return all;
}

bool Scene::carries() const {
    return touches->carrying.goesOn();
}
const Node* Scene::carriedFrom() const {
    return touches->carrying.from();
}

// A touch means what is true now; what a button was built from may have gone since.
std::shared_ptr<Touches> Scene::touchesOfNow() {
    std::weak_ptr kept = touches;
    if (passQueued) update();
    return kept.lock();  // nothing when that has ended the scene
}

bool Scene::pointer(const PointerEvent& event) {
    // Comes before the update, so that what it changes is in the same pass.
    if (event.phase == PointerEvent::Phase::down) focus->endComposing();
    // A finger on its way comes by more often than there are pictures.
    auto touches = event.phase == PointerEvent::Phase::move ? this->touches : touchesOfNow();
    // The scene may have ended, and then no member can be used any more, focus included. The local
    // pointer keeps the touches alive while their handlers run.
    if (!touches) return false;
    if (event.phase == PointerEvent::Phase::down) focus->leaveButton();
    return touches->pointer(event);
}
bool Scene::scroll(const ScrollEvent& event) {
    auto touches = touchesOfNow();
    return touches && touches->scroll(event);
}
bool Scene::pinch(const PinchEvent& event) {
    auto touches = touchesOfNow();
    return touches && touches->pinch(event);
}
bool Scene::key(const KeyEvent& event) {
    // Without touches the scene is gone, and the && keeps it from asking focus.
    return touchesOfNow() && focus->key(event);
}
bool Scene::text(const TextEvent& event) {
    return touchesOfNow() && focus->text(event);
}
bool Scene::typing() const {
    return focused() != nullptr;
}
bool Scene::composing() const {
    return focus->composing();
}
Rect Scene::caret() const {
    return focus->caret();
}
Node* Scene::focused() const {
    return focus->field();
}
void Scene::moveFocus(Node* node) {
    focus->moveTo(node);
}

// Climbs to the top of the node's own layer and asks each parent on the way whether the child at
// that place can be reached. With a sheet in front, the climb from a view below it doesn't end at
// the frontmost layer, so the answer is false.
bool Scene::reaches(const Node& node) const {
    if (node.gone) return false;
    const Node* inner = &node;
    for (; inner->outer(); inner = inner->parent) {
        const auto& siblings = inner->parent->children;
        auto place = std::ranges::find(siblings, inner, &std::unique_ptr<Node>::get) - siblings.begin();
        if (!inner->parent->element().reaches(*inner->parent, std::size_t(place))) return false;
    }
    return inner == &frontmost();
}

// --- Coming and going ---

void Scene::present(Node& layer) {
    layer.floats = true;
    layer.listed = true;
    // What it presents from the beginning is there before it, and stands above it.
    layers.insert(std::ranges::find_if(layers, [&](const Node* other) { return layer.holds(other); }),
                  &layer);
}

void Scene::enter(Node& node) {
    motions->enters(node);
    if (node.element().followsLayout()) {
        node.listed = true;
        followers.push_back(&node);
    }
    tellAppeared(node);
}

void Scene::appear(Node& subtree) {
    visit(subtree, [this](Node& node) { tellAppeared(node); });
}

void Scene::tellAppeared(Node& node) {
    if (!node.element().hearsAppearance() || node.inSight) return;
    // Two calls may both queue this before the first has run, so the handler looks at inSight
    // again and the view hears it once.
    afterLayout(node, [&node] {
        if (std::exchange(node.inSight, true)) return;
        node.element().appeared(node);
    });
}

void Scene::disappear(Node& subtree) {
    visit(subtree, [this](Node& node) {
        if (!node.inSight) return;
        node.inSight = false;
        afterLayout(node, [&node] { node.element().disappeared(node); });
    });
}

void Scene::dismiss(std::unique_ptr<Node> subtree) {
    if (!subtree) return;
    motions->leaves(*subtree);
    visit(*subtree, [this](Node& node) {
        // Nodes marked as gone are no longer built or told of layout, though they live on in
        // leaving.
        node.gone = true;
        // What hasn't happened yet won't any more.
        if (node.listed) std::erase_if(events, [&](const Event& event) { return event.node == &node; });
        if (focused() == &node) moveFocus(nullptr);
        if (node.floats) std::erase(layers, &node);
    });
    // Must follow the visit above, which would otherwise strike out the very events that are
    // queued here.
    disappear(*subtree);
    leaving.push_back(std::move(subtree));
    needsPass();
}

void Scene::dismissUnseen(std::unique_ptr<Node> subtree) {
    // Has to live until dismiss returns: leaving without an animation lasts as long as this scope.
    auto still = moving(std::nullopt);
    dismiss(std::move(subtree));
}

std::unique_ptr<Node> Scene::stateOf(std::unique_ptr<Node> subtree) {
    if (subtree->hasState())
        subtree->keepOnlyState();
    else
        dismissUnseen(std::move(subtree));
    // Null after dismissUnseen, as the pointer was moved away.
    return subtree;
}

bool Scene::isInUse(const Node& subtree) const {
    return subtree.holds(focus->place()) ||
           std::ranges::any_of(layers, [&](const Node* layer) { return subtree.holds(layer); });
}

void Scene::afterLayout(Node& node, std::function<void()> run) {
    node.listed = true;
    events.push_back({&node, std::move(run)});
    needsPass();
}

void Scene::runEvents() {
    // The handlers read their state for the last time; only then does it go.
    auto ending = std::exchange(leaving, {});
    // Handlers may queue events and dismiss more; those go into the emptied lists and wait for the
    // next round.
    running = std::exchange(events, {});
    // Each handler is moved out before it runs, so that withdrawing its event meanwhile doesn't
    // destroy it while it works.
    for (std::size_t i = 0; i < running.size(); ++i)
        if (auto run = std::exchange(running[i].run, {})) run();
    running.clear();
}

// Events in running are emptied rather than erased, so that the indexes of the loop in runEvents
// stay right.
void Scene::withdrawEvents(const Node& node) {
    std::erase_if(events, [&](const Event& event) { return event.node == &node; });
    for (Event& event : running)
        if (event.node == &node) event.run = {};
}

void Scene::forget(Node& node) {
    if (node.waitsForBuild) std::erase(waiting, &node);
    if (touches) touches->forget(node);
    if (focus) focus->forget(node);
    // Spares most nodes the searches below. Whoever puts a node into followers, layers or events
    // must set listed, or its pointer would stay there after it has ended.
    if (!node.listed) return;
    motions->forget(node);
    std::erase(followers, &node);
    std::erase(layers, &node);
    withdrawEvents(node);
}

}  // namespace platform
