#pragma once

#include <functional>
#include <memory>
#include <new>
#include <string>
#include <vector>

#include "Platform/Async/Publisher.hpp"
#include "Platform/UI/Drawing/DisplayList.hpp"
#include "Platform/UI/Input.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Screen.hpp"

namespace platform {

class Focus;
class Touches;

// A view over the whole screen, in the middle of the part that is free.
View screenOf(const View& view, Insets safeArea);

// A tree of views that is shown somewhere: in a window, over the game, in a picture or to a test. Every
// change is gathered; one pass on the main queue builds, measures and places again what it touched, until all
// is settled.
//
// Whoever closes it from one of its own handlers, as when a flow has ended, holds it by a std::unique_ptr: it goes when
// they have returned.
class Scene {
 public:
    explicit Scene(const View& view, Size size = screen().size(), Insets safeArea = screen().safeArea());
    ~Scene();
    Scene(const Scene&) = delete;
    static void operator delete(Scene* scene, std::destroying_delete_t);

    void show(const View& view);
    void resize(Size size, Insets safeArea);
    void setScheme(ColorScheme scheme);

    // Brings everything up to date now. Nobody has to call it: changes bring themselves.
    void update();
    // Runs when there is something new to draw.
    std::function<void()> onChange;
    const DisplayList& picture();
    // To be told before each picture that is shown, by whoever shows them.
    void nextFrame();

    // --- Input; true when something took it ---

    bool pointer(const PointerEvent& event);
    bool scroll(const ScrollEvent& event);
    bool pinch(const PinchEvent& event);
    bool key(const KeyEvent& event);
    bool text(const TextEvent& event);
    // What an input method should know: whether somebody types, or still composes, and where.
    bool typing() const;
    bool composing() const;
    Rect caret() const;

    // What a touch there would meet first.
    Node* hit(Point at);
    // The view that has the keyboard. Focus on nothing puts the keyboard away.
    Node* focused() const;
    void moveFocus(Node* node);
    // Whether touches and the keyboard get there: only what stands in front has them.
    bool reaches(const Node& node) const;
    // What a finger carries over the screen, and where it was taken from.
    bool carries() const;
    const Node* carriedFrom() const;

    // The screen itself and all that is presented above it, from back to front.
    std::vector<Node*> everything();
    Size size() const { return room; }
    Insets safeArea() const { return insets; }

    // --- For the kinds of views ---

    // Once the current pass has placed everything; dropped when the node goes first.
    void afterLayout(Node& node, std::function<void()> run);
    // Puts a child of some node above the whole screen, for as long as it lives.
    void present(Node& layer);
    // The topmost layer, or the screen itself.
    Node& frontmost() const { return layers.empty() ? *tree : *layers.back(); }
    // Takes a subtree out of the screen: its handlers have their last say, then it ends.
    void dismiss(std::unique_ptr<Node> subtree);
    // The same for what nobody would see leave.
    void dismissUnseen(std::unique_ptr<Node> subtree);
    // What must last of a view that is far out of sight; null when there is nothing.
    std::unique_ptr<Node> stateOf(std::unique_ptr<Node> subtree);
    // Whether the keyboard is there, or a sheet that was opened from there.
    bool isInUse(const Node& subtree) const;
    // Tells a subtree that it came into sight or went out of it.
    void appear(Node& subtree);
    void disappear(Node& subtree);
    // What happens while the scope lives moves that way.
    [[nodiscard]] Motions::Scope moving(const std::optional<Animation>& animation) {
        return {*motions, &animation};
    }
    // At the pace of the display, until the handle is released; where nobody looks it goes on at its own.
    [[nodiscard]] AnyCancellable everyFrame(std::function<void()> step);
    void needsPass();
    void needsDrawing();

 private:
    friend class Node;
    friend class Motions;
    struct Event {
        Node* node;
        std::function<void()> run;
    };

    std::shared_ptr<Touches> touchesOfNow();
    void enter(Node& node);
    void forget(Node& node);
    void tellAppeared(Node& node);
    void settle();
    void buildWaiting();
    void layOut();
    void runEvents();
    void withdrawEvents(const Node& node);

    View shown;
    Size room;
    Insets insets;
    std::shared_ptr<const Environment> surroundings;
    std::unique_ptr<Motions> motions;  // outlives the nodes
    std::unique_ptr<Node> tree;
    std::vector<Node*> waiting;    // to be built again
    std::vector<Node*> followers;  // of layout
    std::vector<Node*> layers;     // above the tree, from back to front
    std::vector<Event> events;
    std::vector<Event> running;  // events whose time has come
    std::vector<std::unique_ptr<Node>> leaving;
    std::shared_ptr<Touches> touches;  // what it tells may end the scene
    std::unique_ptr<Focus> focus;
    PassthroughSubject<Unit> frames;
    double lastFrame = -infinity;
    DisplayList drawn;
    bool drawnIsOld = true;
    bool passQueued = false;
    bool passRunning = false;
    std::shared_ptr<Scene*> alive = std::make_shared<Scene*>(this);
};

}  // namespace platform
