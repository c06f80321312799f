// Taps, presses, drags, pinches, and what takes touches at all.

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

namespace {

// Runs the action when the touch ends; a cancelled one does nothing. Focus asks for the same
// gesture at the centre of the node to find its buttons, so a view with a tap may become a stop of
// the tab key, too, unless it is disabled, empty, larger than half the screen or holds a field.
class TapGesture : public Modifier {
 public:
    TapGesture(View view, Precedence precedence, Action action, Site site)
        : Modifier(std::move(view), site), precedence(precedence), action(std::move(action)) {}

    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{.precedence = precedence};
    }
    void touched(Node&, const Touch& touch) const override {
        if (touch.phase == Touch::Phase::ended) action();
    }

 private:
    // With simultaneous, the tab key stops here only when it finds no stop inside: a row with a
    // button of its own leaves the stop to that button.
    Precedence precedence;
    Action action;
};

class PressGesture : public Modifier {
 public:
    PressGesture(View view, LongPress press, Action action, Site site)
        : Modifier(std::move(view), site), press(std::move(press)), action(std::move(action)) {}

    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{
            .kind = Gesture::Kind::press, .precedence = press.precedence, .duration = press.duration};
    }
    void touched(Node&, const Touch& touch) const override {
        // Only began says true. Any other phase says false, so a cancelled press is let go as
        // well, and on ended the false arrives before the action runs.
        press.pressing(touch.phase == Touch::Phase::began);
        if (touch.phase == Touch::Phase::ended) action();
    }

 private:
    LongPress press;
    Action action;
};

// Acts on each change that arrives while the finger is held, not at the end, so the action has to
// bear being repeated. Letting go or losing the touch calls nothing.
class HoldGesture : public Modifier {
 public:
    HoldGesture(View view, Action action, Site site)
        : Modifier(std::move(view), site), action(std::move(action)) {}

    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{.kind = Gesture::Kind::hold, .duration = 0.2};
    }
    void touched(Node&, const Touch& touch) const override {
        if (touch.phase == Touch::Phase::changed) action();
    }

 private:
    Action action;
};

class DragGesture : public Modifier {
 public:
    DragGesture(View view, Drag drag, Site site) : Modifier(std::move(view), site), drag(std::move(drag)) {}

    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{.kind = Gesture::Kind::drag,
                       .precedence = drag.precedence,
                       .distance = drag.minimumDistance,
                       .axes = drag.axis};
    }
    void touched(Node& node, const Touch& touch) const override {
        bool& drags = node.kept<Finger>().drags;
        // The flag takes its new value before any callback runs, and the old one tells a cancelled
        // drag from a touch that never became one. Began, changed, cancelled: ended is called with
        // both points at the start, so a drag from (10, 10) to (60, 10) comes out as no movement.
        // Began, cancelled: neither callback hears of it.
        bool before = std::exchange(drags, touch.phase == Touch::Phase::changed);
        if (touch.phase == Touch::Phase::changed) drag.changed(touch.drag);
        if (touch.phase == Touch::Phase::ended) drag.ended(touch.drag);
        // Who loses the finger ends where it came down.
        if (touch.phase == Touch::Phase::cancelled && before)
            drag.ended({touch.drag.start, touch.drag.start});
    }

 private:
    struct Finger : Kept {
        // Whether the last phase was a change. It is kept with the node, since the methods of the
        // modifier are const.
        bool drags = false;
    };

    Drag drag;
};

class PinchGesture : public Modifier {
 public:
    PinchGesture(View view, Pinch pinch, Site site)
        : Modifier(std::move(view), site), pinch(std::move(pinch)) {}

    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{.kind = Gesture::Kind::pinch};
    }
    void touched(Node&, const Touch& touch) const override {
        // Began and cancelled reach neither callback.
        if (touch.phase == Touch::Phase::changed) pinch.changed(touch.scale);
        if (touch.phase == Touch::Phase::ended) pinch.ended(touch.scale);
    }

 private:
    Pinch pinch;
};

class ContentShape : public Modifier {
 public:
    ContentShape(View view, Shape shape) : Modifier(std::move(view)), shape(std::move(shape)) {}
    bool solid(const Node& node, Point at) const override {
        // Takes the place of the inherited answer instead of adding to it. The path is made for
        // the present size at each question, so it follows the layout. With a circle in 100 by 100
        // points, (5, 5) is about 64 from the centre and so outside.
        return shape.path(Rect({}, node.size)).contains(at);
    }

 private:
    Shape shape;
};

class HitTesting : public Modifier {
 public:
    HitTesting(View view, bool allows) : Modifier(std::move(view)), allows(allows) {}
    Node* hit(Node& node, Point at) const override { return allows ? Modifier::hit(node, at) : nullptr; }
    // Has to agree with hit: Focus walks the tree by this answer, so fields and buttons inside are
    // passed by for the tab key just as they are for fingers.
    bool reaches(const Node&, std::size_t) const override { return allows; }

 private:
    bool allows;
};

class Draggable : public Modifier {
 public:
    Draggable(View view, Closure<std::string()> payload, Closure<void(bool)> carrying, Site site)
        : Modifier(std::move(view), site), payload(std::move(payload)), carrying(std::move(carrying)) {}

    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{.kind = Gesture::Kind::carry, .duration = 0.3};
    }
    // The payload is worked out only when the load is asked for, so it is that moment's value;
    // carrying is handed over uncalled.
    Load carried(Node&) const override { return {payload(), carrying}; }
    void draw(const Node& node, Canvas& canvas) const override {
        // Fades only the node from which the load was taken, told by its address; others that can
        // be dragged stay at 1.
        auto faded = canvas.opacity(node.scene.carriedFrom() == &node ? 0.4 : 1);
        Modifier::draw(node, canvas);
    }

 private:
    Closure<std::string()> payload;
    Closure<void(bool)> carrying;
};

class DropTarget : public Modifier {
 public:
    DropTarget(View view, Closure<bool(const std::string&, Point)> drop, Closure<void(bool)> targeted,
               Site site)
        : Modifier(std::move(view), site), drop(std::move(drop)), targeted(std::move(targeted)) {}

    // Whoever carries something aims at the whole of it.
    bool solid(const Node& node, Point at) const override {
        // While nothing is carried this is false throughout, so the target itself doesn't stand in
        // the way of ordinary touches.
        return node.scene.carries() && Rect({}, node.size).contains(at);
    }
    bool takesDrops() const override { return true; }
    void hovered(Node&, bool over) const override { targeted(over); }
    bool dropped(Node&, const std::string& payload, Point at) const override { return drop(payload, at); }

 private:
    Closure<bool(const std::string&, Point)> drop;
    Closure<void(bool)> targeted;
};

}  // namespace

View Modifiers::onTap(const Action& action, Site site) const {
    return onTap(Precedence::normal, action, site);
}
View Modifiers::onTap(Precedence precedence, const Action& action, Site site) const {
    return viewOf<TapGesture>(*this, precedence, action, site);
}
View Modifiers::onLongPress(const Action& action, Site site) const {
    return onLongPress({}, action, site);
}
View Modifiers::onLongPress(const LongPress& press, const Action& action, Site site) const {
    return viewOf<PressGesture>(*this, press, action, site);
}
View Modifiers::whileHeld(const Action& action, Site site) const {
    return viewOf<HoldGesture>(*this, action, site);
}
View Modifiers::onDrag(const Drag& drag, Site site) const {
    return viewOf<DragGesture>(*this, drag, site);
}
View Modifiers::onPinch(const Pinch& pinch, Site site) const {
    return viewOf<PinchGesture>(*this, pinch, site);
}
View Modifiers::contentShape(const Shape& shape) const {
    return viewOf<ContentShape>(*this, shape);
}
View Modifiers::contentShape() const {
    // The full rectangle of the node counts, gaps between its contents included.
    return contentShape(rectangle());
}
View Modifiers::allowsHitTesting(bool allows) const {
    return viewOf<HitTesting>(*this, allows);
}
View Modifiers::draggable(const Closure<std::string()>& payload, const Closure<void(bool)>& carrying,
                          Site site) const {
    return viewOf<Draggable>(*this, payload, carrying, site);
}
View Modifiers::dropTarget(const Closure<bool(const std::string&, Point)>& drop,
                           const Closure<void(bool)>& targeted, Site site) const {
    return viewOf<DropTarget>(*this, drop, targeted, site);
}

}  // namespace platform
