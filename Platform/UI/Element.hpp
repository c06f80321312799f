#pragma once

#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

#include "Platform/UI/Environment.hpp"
#include "Platform/UI/View.hpp"

namespace platform {

class Canvas;
class Node;
struct KeyEvent;
struct TextEvent;

// The room that is offered. An open axis asks for the size that the view would like best.
struct Proposal {
    static constexpr double open = -1;

    double width = open;
    double height = open;

    Proposal() = default;
    Proposal(double width, double height) : width(width), height(height) {}
    Proposal(Size size) : width(size.width), height(size.height) {}
    bool operator==(const Proposal&) const = default;

    // The offer, or the given size where the axis is open.
    Size orElse(Size ideal) const {
        return {width == open ? ideal.width : width, height == open ? ideal.height : height};
    }
    // The offer with these axes open.
    Proposal opened(Axis axes) const {
        return {contains(axes, Axis::horizontal) ? open : width,
                contains(axes, Axis::vertical) ? open : height};
    }
    // The offer less what something around the view takes.
    Proposal less(double horizontal, double vertical) const {
        return {width == open ? open : std::max(0.0, width - horizontal),
                height == open ? open : std::max(0.0, height - vertical)};
    }
};

// How a view wants to be touched.
struct Gesture {
    enum class Kind : unsigned char { tap, press, hold, drag, pinch, carry };
    Kind kind = Kind::tap;
    Precedence precedence = Precedence::normal;
    double duration = 0;  // until a press, a hold or a carry counts
    double distance = 0;  // of a drag, until it begins
    Axis axes = Axis::both;
    bool catches = false;  // what still moves: the finger only stops it, and taps nothing
    bool alone = false;    // nobody hears a drag beside it
};
// What has become of it.
struct Touch {
    enum class Phase : unsigned char {
        began,      // a finger is down on it
        cancelled,  // it left, or another gesture was meant
        changed,    // drags and pinches; a hold goes on
        ended,      // tapped, pressed long enough, dragged to its end
    };
    Phase phase = Phase::began;
    DragValue drag = {};
    double scale = 1;
    bool again = false;  // a double click
};

// What a finger takes along.
struct Load {
    std::string payload;
    Closure<void(bool carried)> carrying = {};
};

// What the outline and the tests know of a view.
struct Description {
    std::string kind;
    std::string text;
    std::vector<std::string> states;  // "disabled", "focused"
    std::string identifier;
};

// What makes a view the same one as before, whatever its values are now.
struct Identity {
    std::type_index kind;
    Site site;
    std::type_index component = typeid(void);
    std::optional<Identifier> id = {};
    bool operator==(const Identity&) const = default;
};

// One kind of view or modifier with its values. It is shared and never changes; everything that lasts from
// one build to the next is kept in the node. A new kind is one such class and one word that makes it.
class Element : public std::enable_shared_from_this<Element> {
 public:
    explicit Element(Site site = Site::anywhere()) : site(site) {}
    virtual ~Element() = default;

    // A node goes on with an element that has the same one.
    virtual Identity identity() const { return {typeid(*this), site}; }
    // An explicit id: without the same one nothing inside goes on.
    virtual bool identifies() const { return false; }
    // Equal values that need not be built again.
    virtual bool sameAs(const Element&) const { return false; }

    // The view that a modifier wraps.
    virtual const View* content() const { return nullptr; }
    // A group gives its children to the stack around it; a component does when its body is a group.
    enum class Grouping : unsigned char { none, group, component };
    virtual Grouping grouping() const { return Grouping::none; }
    // Makes and fits the children, except the content.
    virtual void build(Node&) const {}
    // What its children take over; null leaves all as it is.
    virtual std::shared_ptr<const Environment> surroundings(const Environment&) const { return nullptr; }

    // Whether the first child gives it its priority, depth and baseline.
    virtual bool standsForChild() const { return content() || grouping() == Grouping::component; }
    // Unless a kind knows better, its first child answers.
    virtual Size measure(Node&, Proposal) const;
    virtual void place(Node&, Proposal, Size) const;
    virtual void draw(const Node&, Canvas&) const;
    virtual double layoutPriority(const Node&) const;
    virtual double zIndex(const Node&) const;
    // How far below its top the first line of text stands, if it is offered this much.
    virtual std::optional<double> firstBaseline(Node&, Proposal) const;

    // Some keep children that can't be seen now.
    virtual bool shows(const Node&, std::size_t /*child*/) const { return true; }
    // Whether touches and the keyboard may get to it.
    virtual bool reaches(const Node& node, std::size_t child) const { return shows(node, child); }
    // The deepest node that a touch at this point of the node meets. Children are asked from front to back.
    virtual Node* hit(Node&, Point) const;
    // Whether the node itself, not its children, stops a touch there.
    virtual bool solid(const Node&, Point) const { return false; }
    virtual std::optional<Gesture> gesture(const Node&, Point) const { return std::nullopt; }
    virtual void touched(Node&, const Touch&) const {}
    // True when it moved; else the next one around it is asked.
    virtual bool scrolled(Node&, Point) const { return false; }
    // What is carried away from here, and whether something may be dropped here.
    virtual Load carried(Node&) const { return {}; }
    virtual bool takesDrops() const { return false; }
    virtual void hovered(Node&, bool) const {}
    virtual bool dropped(Node&, const std::string&, Point) const { return false; }

    // The tab key stops there, too, although nobody types.
    virtual bool takesKeys(const Node&) const { return false; }
    // Only the focused node is asked, or the one at which the tab key has stopped.
    virtual bool focusable(const Node&) const { return false; }
    virtual void focusChanged(Node&, bool) const {}
    virtual bool key(Node&, const KeyEvent&) const { return false; }
    virtual bool typed(Node&, const TextEvent&) const { return false; }
    virtual Rect caret(const Node&) const { return {}; }

    // Takes another's place in a node, before it is built.
    virtual void replaces(Node&, const Element& /*before*/) const {}
    // How that moves which changes inside just now; null leaves it to what surrounds it.
    virtual const std::optional<Animation>* animation(const Node&) const { return nullptr; }
    // A look on the way from another of its kind; null when it has to jump.
    virtual std::shared_ptr<const Element> mixed(const Element& /*from*/, double /*part*/) const {
        return nullptr;
    }

    // How the children are turned or scaled, besides their position.
    virtual Transform transform(const Node&) const { return {}; }

    // The room around which the device or a bar leaves a part free, in points of the node.
    struct SafeRegion {
        Rect whole, safe;
    };
    virtual std::optional<SafeRegion> safeRegion(const Node&) const { return std::nullopt; }

    // Once it is in the tree and has its place, and when it has left the tree for good or scrolled out of
    // sight.
    virtual void appeared(Node&) const {}
    virtual void disappeared(Node&) const {}
    // After each layout, for those who depend on where they stand.
    virtual bool followsLayout() const { return false; }
    virtual void laidOut(Node&) const {}
    virtual bool hearsAppearance() const { return false; }

    virtual void describe(const Node&, Description&) const {}

    const Site site;
};

// What wraps one view.
class Modifier : public Element {
 public:
    explicit Modifier(View content, Site site = Site::anywhere())
        : Element(site), wrapped(std::move(content)) {}
    const View* content() const override { return &wrapped; }

 private:
    View wrapped;
};

template <class Kind, class... Arguments>
View viewOf(Arguments&&... arguments) {
    return View(std::make_shared<const Kind>(std::forward<Arguments>(arguments)...));
}

}  // namespace platform
