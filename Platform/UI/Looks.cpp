// What surrounds a view or changes how it is drawn, without taking room.

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

namespace {

// A second view in exactly the room of the first.
class Decoration : public Modifier {
 public:
    Decoration(View view, View other, Alignment alignment, Site site)
        : Modifier(std::move(view), site), other(std::move(other)), alignment(alignment) {}

    // The second view lives in slot 1, where place and the classes below look for it. The slot
    // stays empty if the view gives no node.
    void build(Node& node) const override { node.fit(1, other); }
    void place(Node& node, Proposal offer, Size size) const override {
        Modifier::place(node, offer, size);
        // The first view alone decides the size; the second is offered exactly that and aligned in
        // it. In a room of 100 by 40, a view of 20 by 20 at the bottom trailing corner stands at
        // (80, 20).
        if (Node* other = node.children[1].get())
            other->place(alignment.place(other->measure(size), size), size);
    }

 private:
    View other;
    Alignment alignment;
};

class Overlay : public Decoration {
 public:
    using Decoration::Decoration;
};

class Background : public Decoration {
 public:
    using Decoration::Decoration;
    void draw(const Node& node, Canvas& canvas) const override {
        // The second view is drawn first and so lies behind the wrapped one.
        for (auto& layer : {node.children[1].get(), node.child()})
            if (layer) layer->draw(canvas);
    }
    Node* hit(Node& node, Point at) const override {
        // The other way round than in draw: what lies in front is asked first, and the background
        // only gets what the front doesn't take.
        for (auto& layer : {node.child(), node.children[1].get()})
            if (Node* found = layer ? layer->hit(at) : nullptr) return found;
        return nullptr;
    }
};

class Mask : public Decoration {
 public:
    using Decoration::Decoration;
    void draw(const Node& node, Canvas& canvas) const override {
        // Without a mask nothing shows through, so nothing is drawn, just as without a view.
        if (!node.child() || !node.children[1]) return;
        // The result has to be held in a variable until the view is drawn, as the mask applies for
        // as long as it lives. The same goes for clip, layer and transform below.
        auto masked = canvas.mask([&] { node.children[1]->draw(canvas); });
        node.child()->draw(canvas);
    }
    // The mask shapes only the drawing. Touches go to the wrapped view alone, wherever it takes
    // them.
    Node* hit(Node& node, Point at) const override { return node.child() ? node.child()->hit(at) : nullptr; }
};

class Clip : public Modifier {
 public:
    Clip(View view, Shape shape) : Modifier(std::move(view)), shape(std::move(shape)) {}

    void draw(const Node& node, Canvas& canvas) const override {
        auto clipped = canvas.clip(shape.path(Rect({}, node.size)));
        Modifier::draw(node, canvas);
    }
    Node* hit(Node& node, Point at) const override {
        // Uses the same path as draw, so touches end where the picture ends, for instance in the
        // cut corners of a rounded shape.
        return shape.path(Rect({}, node.size)).contains(at) ? Modifier::hit(node, at) : nullptr;
    }

 private:
    Shape shape;
};

class LayerEffect : public Modifier {
 public:
    LayerEffect(View view, Layer layer) : Modifier(std::move(view)), layer(std::move(layer)) {}

    std::shared_ptr<const Element> mixed(const Element& from, double part) const override {
        // The cast is unchecked, so the caller may only pass an element of the same type.
        const Layer& before = static_cast<const LayerEffect&>(from).layer;
        Layer between = layer;
        between.opacity = std::lerp(before.opacity, layer.opacity, part);
        // A radius can only be mixed if both sides have a shadow. Otherwise the shadow of the
        // target is there, or missing, from the first step on. Apart from the radius, the shadow
        // is that of the target in either case.
        if (before.shadow && layer.shadow)
            between.shadow->radius = std::lerp(before.shadow->radius, layer.shadow->radius, part);
        return std::make_shared<LayerEffect>(*content(), between);
    }
    void draw(const Node& node, Canvas& canvas) const override {
        if (layer.opacity <= 0) return;
        auto drawnAsOne = canvas.layer(layer);
        Modifier::draw(node, canvas);
    }
    // What can't be seen can't be touched.
    Node* hit(Node& node, Point at) const override {
        return layer.opacity > 0 ? Modifier::hit(node, at) : nullptr;
    }

 private:
    Layer layer;
};

class Turned : public Modifier {
 public:
    Turned(View view, double scaleX, double scaleY, double degrees, UnitPoint anchor)
        : Modifier(std::move(view)), scaleX(scaleX), scaleY(scaleY), degrees(degrees), anchor(anchor) {}

    std::shared_ptr<const Element> mixed(const Element& from, double part) const override {
        auto& before = static_cast<const Turned&>(from);
        // Degrees are mixed as plain numbers and not along the shorter way: halfway from 350 to 10
        // is 180. The anchor is not mixed but taken from the target at once.
        return std::make_shared<Turned>(*content(), std::lerp(before.scaleX, scaleX, part),
                                        std::lerp(before.scaleY, scaleY, part),
                                        std::lerp(before.degrees, degrees, part), anchor);
    }
    Transform transform(const Node& node) const override {
        // Rotation and scaling share this point, which therefore stays where it is. For a size of
        // 100 by 40 and the centre as anchor it is (50, 20).
        Point around = Rect({}, node.size).at(anchor);
        return Transform::rotation(degrees, around) * Transform::scale(scaleX, scaleY, around);
    }
    void draw(const Node& node, Canvas& canvas) const override {
        auto turned = canvas.transform(transform(node));
        Modifier::draw(node, canvas);
    }
    Node* hit(Node& node, Point at) const override {
        Transform turned = transform(node);
        // The view knows nothing of being turned, so the touch is taken back into its own
        // coordinates. Scaled to 0 it has no inverse, and nothing can be hit.
        return turned.invertible() ? Modifier::hit(node, turned.inverted().apply(at)) : nullptr;
    }

 private:
    double scaleX, scaleY, degrees;
    UnitPoint anchor;
};

}  // namespace

View Modifiers::background(const View& behind, Alignment alignment, Site site) const {
    return viewOf<Background>(*this, behind, alignment, site);
}
View Modifiers::overlay(const View& front, Alignment alignment, Site site) const {
    return viewOf<Overlay>(*this, front, alignment, site);
}
View Modifiers::mask(const View& mask, Alignment alignment, Site site) const {
    return viewOf<Mask>(*this, mask, alignment, site);
}
View Modifiers::clipShape(const Shape& shape) const {
    return viewOf<Clip>(*this, shape);
}
View Modifiers::clipped() const {
    return clipShape(rectangle());
}
View Modifiers::opacity(double opacity) const {
    return viewOf<LayerEffect>(*this, Layer{.opacity = opacity});
}
View Modifiers::shadow(const Shadow& shadow) const {
    constexpr double widest = 100;
    Shadow possible = shadow;
    // Keeps the radius between 0 and 100: 500 becomes 100 and -3 becomes 0. A radius that is not a
    // number fails the comparison and becomes 0 as well.
    possible.radius = shadow.radius > 0 ? std::min(shadow.radius, widest) : 0;
    return viewOf<LayerEffect>(*this, Layer{.shadow = possible});
}
View Modifiers::scale(double factor, UnitPoint anchor) const {
    return scale(factor, factor, anchor);
}
// Scaling and rotation make the same type of element, each with neutral values for what the other
// one changes.
View Modifiers::scale(double x, double y, UnitPoint anchor) const {
    return viewOf<Turned>(*this, x, y, 0.0, anchor);
}
View Modifiers::rotation(double degrees, UnitPoint anchor) const {
    return viewOf<Turned>(*this, 1.0, 1.0, degrees, anchor);
}

}  // namespace platform
