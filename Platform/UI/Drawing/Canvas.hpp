#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "Platform/UI/Drawing/DisplayList.hpp"

namespace platform {

// Records what is drawn. Each of clip, layer, mask, transform and scheme holds until the scope that it
// returns ends:
//
//     auto clipped = canvas.clip(Path::circle(frame));
//     canvas.fill(Path::rectangle(frame), Color::red);
class Canvas {
 public:
    // Nothing outside the room is recorded. What stands further away than the overhang isn't even asked to draw.
    Canvas(const Rect& room, ColorScheme scheme, double overhang)
        : state{{}, room, scheme}, overhang(overhang) {}
    explicit Canvas(const Rect& room, ColorScheme scheme = ColorScheme::light)
        : Canvas(room, scheme, std::max(room.width, room.height)) {}
    // About so many items will come.
    void expect(std::size_t items) { list.items.reserve(items + 16); }

    void fill(const Path& path, const Paint& paint);
    void stroke(const Path& path, const Paint& paint, const Stroke& stroke);
    // The paint is for all runs without a colour of their own.
    void text(std::shared_ptr<const Paragraph> paragraph, Point origin, const Paint& paint);
    // With a tint only the picture's shape counts, or its colours are multiplied by it.
    void picture(Picture::Ref picture, const Rect& frame, std::optional<Color> tint = {},
                 Tinting = Tinting::shape);

    // What has been drawn until now. Groups that are still open end there.
    DisplayList soFar() const;
    // What was recorded before, as it was.
    void append(const DisplayList& picture);

    class [[nodiscard]] Scope {
     public:
        Scope(Scope&& other) noexcept : canvas(std::exchange(other.canvas, nullptr)) {}
        ~Scope() {
            if (canvas) canvas->pop();
        }

     private:
        friend Canvas;
        explicit Scope(Canvas* canvas) : canvas(canvas) {}
        Canvas* canvas;
    };
    Scope translate(Point by) { return transform(Transform::translation(by)); }
    Scope transform(const Transform& by);
    Scope clip(const Path& path);
    // All that is drawn in it fades or casts its shadow as one.
    Scope layer(const Layer& effect);
    Scope opacity(double opacity) { return layer({.opacity = opacity}); }
    Scope scheme(ColorScheme scheme);
    // What the first function draws is seen only where the mask has colour.
    template <class DrawMask>
    Scope mask(DrawMask drawMask) {
        beginMask();
        drawMask();
        return beginMasked();
    }

    // False when a view with that frame is so far away that nothing of it can be seen, even where it sticks out; then
    // its whole subtree is passed over.
    bool near(const Rect& frame) const {
        return !hidden() && state.transform.apply(frame).intersects(state.clip.inset(-overhang));
    }
    const Transform& transform() const { return state.transform; }

    DisplayList finish() { return std::move(list); }

 private:
    struct State {
        Transform transform;
        Rect clip;
        ColorScheme scheme;
        std::size_t group = 0;   // the item that opened it, plus one
        std::size_t masked = 0;  // in a mask the item behind it, plus one
    };
    bool hidden() const { return state.clip.empty(); }
    void add(DisplayList::Drawing drawing, const Rect& ink);
    Scope enter(std::optional<DisplayList::Drawing> group = {});
    void beginMask();
    Scope beginMasked();
    void pop();

    State state;
    double overhang;
    std::vector<State> outer;
    DisplayList list;
};

}  // namespace platform
