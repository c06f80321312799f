// Shapes, fills and pictures.

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

namespace {

// Takes the room it is offered.
class Filling : public Element {
 public:
    // Where the offer leaves a direction open, 10 points stand in.
    Size measure(Node&, Proposal offer) const override { return offer.orElse({10, 10}); }
};

// Fills an outline that is worked out anew for the node's size at each use. Without a paint of its
// own it takes the foreground around it.
class ShapeFill : public Filling {
 public:
    ShapeFill(Shape shape, std::optional<Paint> paint) : shape(std::move(shape)), paint(std::move(paint)) {}

    void draw(const Node& node, Canvas& canvas) const override {
        const Paint& used = paint ? *paint : node.environment().foreground;
        if (used.visible()) canvas.fill(shape.path(Rect({}, node.size)), used);
    }
    std::shared_ptr<const Element> mixed(const Element& from, double part) const override {
        // The cast isn't checked, so the caller has to pass another ShapeFill.
        auto& before = static_cast<const ShapeFill&>(from).paint;
        // Blends two plain colours and nothing else. With a gradient, or a paint left to the
        // surroundings, there is no element in between. The shape is the new one from the start.
        if (!paint || !before || paint->gradient() || before->gradient()) return nullptr;
        return std::make_shared<ShapeFill>(shape, before->color().mixed(paint->color(), part));
    }
    bool solid(const Node& node, Point at) const override {
        // Touches count within the outline, not the whole frame, so the corners around a circle
        // stay free. An invisible paint lets them through, while a missing one counts as visible
        // whatever the foreground is.
        return (!paint || paint->visible()) && shape.path(Rect({}, node.size)).contains(at);
    }
    void describe(const Node&, Description& description) const override { description.kind = "shape"; }

 private:
    Shape shape;
    std::optional<Paint> paint;
};

// Draws along the outline, with half of the line's width on either side of it.
class ShapeStroke : public Filling {
 public:
    ShapeStroke(Shape shape, Paint paint, Stroke stroke)
        : shape(std::move(shape)), paint(std::move(paint)), stroke(std::move(stroke)) {}

    void draw(const Node& node, Canvas& canvas) const override {
        if (paint.visible()) canvas.stroke(shape.path(Rect({}, node.size)), paint, stroke);
    }
    void describe(const Node&, Description& description) const override { description.kind = "outline"; }

 private:
    Shape shape;
    Paint paint;
    Stroke stroke;
};

}  // namespace

Shape::Shape(std::function<Path(const Rect&)> outline)
    : Modifiers([](const Modifiers& shape) {
          return viewOf<ShapeFill>(static_cast<const Shape&>(shape), std::nullopt);
      }),
      outline(std::move(outline)) {}

View Shape::fill(const Paint& paint) const {
    return viewOf<ShapeFill>(*this, paint);
}
View Shape::stroke(const Paint& paint, double width) const {
    return stroke(paint, Stroke{.width = width});
}
View Shape::stroke(const Paint& paint, const Stroke& stroke) const {
    return viewOf<ShapeStroke>(*this, paint, stroke);
}
View Shape::strokeBorder(const Paint& paint, double width) const {
    // Moves the outline in by half the line, so that its outer edge meets the frame. A width of 4
    // needs an inset of 2.
    return inset(width / 2).stroke(paint, width);
}
Shape Shape::inset(double by) const {
    // Wraps a copy of the outline, so insets add up: 2 and then 3 draw it in the room less 5 on
    // each side.
    return Shape([outline = outline, by](const Rect& room) { return outline(room.inset(by)); });
}

Shape rectangle() {
    return Shape(&Path::rectangle);
}
Shape roundedRectangle(double radius, Corner corners) {
    return Shape(
        [radius, corners](const Rect& room) { return Path::roundedRectangle(room, radius, corners); });
}
Shape capsule() {
    return Shape(&Path::capsule);
}
Shape circle() {
    return Shape(&Path::circle);
}
Shape ellipse() {
    return Shape(&Path::ellipse);
}

View View::filled(const Paint& paint) {
    return rectangle().fill(paint);
}

// --- Pictures ---

class ImageElement : public Element {
 public:
    explicit ImageElement(Image image) : image(std::move(image)) {}

    static View asView(const Modifiers& image) {
        return viewOf<ImageElement>(static_cast<const Image&>(image));
    }

    Size measure(Node& node, Proposal offer) const override {
        // The natural size is asked for with the font around, so it may follow the text. Without a
        // picture it is the size of the placeholder.
        Size natural = image.picture ? image.picture->size(node.environment().text.font) : missing;
        // A picture that doesn't resize ignores the offer and may be larger than its room.
        return image.resizes ? offer.orElse(natural) : natural;
    }
    void draw(const Node& node, Canvas& canvas) const override {
        Rect frame({}, node.size);
        const Environment& around = node.environment();
        // A redacted picture gets the same pale box as a missing one, but in its own size.
        if (!image.picture || around.redacted)
            return canvas.fill(Path::roundedRectangle(frame, 4), around.foreground.color().opacity(0.3));
        // A template is tinted even after tinted(false). Tinting goes before multiply, which
        // reaches just the pictures that keep their colours.
        bool tinted = image.tints || image.picture->isTemplate();
        if (tinted && around.foreground.gradient()) {
            // A picture takes a single colour, not a gradient. So its shape becomes a mask, and
            // the gradient is filled through it; the mask has to live until the fill is done.
            auto shaped = canvas.mask([&] { canvas.picture(image.picture, frame, Color::black); });
            canvas.fill(Path::rectangle(frame), around.foreground);
        } else if (tinted)
            canvas.picture(image.picture, frame, around.foreground.color());
        else if (around.multiply)
            canvas.picture(image.picture, frame, around.multiply, Tinting::multiply);
        else
            canvas.picture(image.picture, frame);
    }
    // The whole frame counts, the transparent parts of the picture too.
    bool solid(const Node& node, Point at) const override { return Rect({}, node.size).contains(at); }
    void describe(const Node&, Description& description) const override {
        description.kind = "image";
        description.text = image.name;
    }

 private:
    // Room for a picture that nobody has.
    static constexpr Size missing{24, 24};

    Image image;
};

Image::Image(Picture::Ref picture, std::string name)
    : Modifiers(ImageElement::asView), picture(std::move(picture)), name(std::move(name)) {}

Image Image::resizable() const {
    // Changes a copy, so the image it is called on can be used further as it was.
    Image changed = *this;
    changed.resizes = true;
    return changed;
}
Image Image::tinted(bool tinted) const {
    Image changed = *this;
    changed.tints = tinted;
    return changed;
}

Image image(const std::string& name) {
    auto picture = Picture::named(name);
    // A picture of that name goes before a symbol. The name is kept either way and serves as the
    // description's text.
    return Image(picture ? picture : Picture::symbol(name), name);
}
Image image(Picture::Ref picture) {
    return Image(std::move(picture));
}
Image symbol(const std::string& name) {
    return Image(Picture::symbol(name), name);
}

}  // namespace platform
