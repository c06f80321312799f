#pragma once

#include <memory>
#include <vector>

#include "Platform/UI/Element.hpp"
#include "Platform/UI/Motion.hpp"

namespace platform {

class Scene;

// What a kind keeps from one build to the next.
struct Kept {
    virtual ~Kept() = default;
    // What a view needs of it when it comes back from far out of sight: nothing, so that it begins anew; what leads to
    // the state of views inside; or all, since it is state itself.
    enum class Lasts : unsigned char { no, asTheWay, asState };
    virtual Lasts lasts() const { return Lasts::no; }
    // Ends what still goes on in what lasts, when its view is that far away.
    virtual void rest() {}
};

// One place in the tree that lasts while views come and go. It ends when its place no longer shows anything
// of its kind, and with it ends all that it keeps: state, subscriptions, tasks.
class Node {
 public:
    explicit Node(Scene& scene);
    ~Node();
    Node(const Node&) = delete;
    // In the whole program; tests ask whether all have gone.
    static int count() { return living; }

    const Element& element() const { return *shown; }
    const std::shared_ptr<const Element>& sharedElement() const { return shown; }
    const Environment& environment() const { return *around; }
    template <class Kind>
    const Kind* as() const {
        return dynamic_cast<const Kind*>(shown.get());
    }
    template <class Memory>
    Memory& kept() {
        if (!memory) memory = std::make_unique<Memory>();
        return static_cast<Memory&>(*memory);
    }
    template <class Memory>
    const Memory& kept() const {
        return const_cast<Node*>(this)->kept<Memory>();
    }

    // --- Building ---

    // Shows the view in one of its child places; what was there goes on if it is the same view with new
    // values.
    void fit(std::size_t place, const View& view);
    void fit(const Views& views);
    // Shows this element here, unless nothing about it has changed.
    void show(const std::shared_ptr<const Element>& element);
    // Runs code of a screen: what it reads is noted, and a change of that builds this node again.
    template <class Code>
    auto listen(Code code) {
        Reader::Scope noting(&startListening());
        BodyScope body(shown);
        return code();
    }
    // The next pass builds it again.
    void mustBuild();
    void build();
    // Whether anything in it lasts; and lets go of all the rest. Until it is shown again it hears of no change.
    bool hasState() const;
    void keepOnlyState();

    // --- Layout ---

    Size measure(Proposal proposal);
    void place(Point at, Proposal proposal, Size size);
    void place(Point at, Proposal proposal) { place(at, proposal, measure(proposal)); }
    // What a stack arranges: groups are opened, empty places are left out.
    const std::vector<Node*>& items();
    // The same in the order in which they are drawn.
    const std::vector<Node*>& backToFront();
    bool showsNothing() const;

    // What a stack around it sees of it, besides its size.
    struct Standing {
        bool nothing, opens;
        double zIndex;
        bool operator==(const Standing&) const = default;
    };
    Standing standing() const { return {showsNothing(), opens(), shown->zIndex(*this)}; }
    // The stacks around it must look at their views again.
    void standingChanged();
    // Its size may be another now; or only the places of its children.
    void sizeChanged();
    void arrangementChanged();
    // Only its look has changed.
    void lookChanged();

    // Whether it was ever placed, and whether nothing in it has changed since then.
    bool hasPlace() const { return everPlaced; }
    bool isSettled() const { return placed; }

    // From its own points to those of the screen.
    Transform toScreen() const;
    Rect frameOnScreen() const;
    // A point of the screen in its own points.
    Point inside(Point onScreen) const;
    // How far each edge could move out before it met the end of the screen, where it touches the safe area.
    Insets safeAreaInsets() const;

    // --- Drawing and touching ---

    void draw(Canvas& canvas) const;
    // The room of all that stands in it, also where that sticks out; in its own points.
    Rect reach() const;
    // Drawn somewhere else for the moment, by itself or with what it stands in.
    bool onItsWay() const;
    Node* hit(Point inParent);

    Scene& scene;
    Node* parent = nullptr;
    std::vector<std::unique_ptr<Node>> children;
    // Whether the other is this node or stands somewhere below it.
    bool holds(const Node* other) const;
    Node* child() const { return children.empty() ? nullptr : children.front().get(); }
    // What stands around it. What is presented above the screen hears nothing of those below.
    Node* outer() const { return floats ? nullptr : parent; }

    Point position;  // in the parent
    Size size;
    Proposal proposal;
    bool floats = false;  // stands on the screen itself, not in its parent
    bool gone = false;    // has left the tree and only waits for its last words

 private:
    struct Listener : Reader {
        explicit Listener(Node& node) : node(node) {}
        void sourceChanged() override { node.mustBuild(); }
        Node& node;
    };
    struct Measured {
        Proposal proposal;
        Size size;
    };

    Reader& startListening();
    std::unique_ptr<Node> fitted(std::unique_ptr<Node> old, const View& view);
    void standAround(Node& content);
    // Its place is told from another corner from now on.
    void countFrom(Point corner);
    void forgetLayout();
    Motions::Scope moveAsToldHere() const;
    bool opens() const;
    void collect(std::vector<Node*>& items);

    inline static int living = 0;

    std::shared_ptr<const Element> shown;
    std::shared_ptr<const Environment> around;
    std::unique_ptr<Kept> memory;
    std::unique_ptr<Listener> listener;
    std::unique_ptr<Motion> motion;
    std::vector<Measured> measured;
    std::vector<Node*> arranged;
    std::vector<Node*> layered;  // empty when nothing stands out of the order
    unsigned char oldestMeasured = 0;
    bool arrangedKnown = false;
    bool placed = false;
    mutable std::optional<Rect> reached;
    bool everPlaced = false;
    unsigned born = 0;  // the moment of its screen's motions
    bool waitsForBuild = false;
    bool inSight = false;  // has heard that it appeared
    bool listed = false;   // the scene knows of it in one of its lists
    friend class Motions;
    friend class Scene;
};

}  // namespace platform
