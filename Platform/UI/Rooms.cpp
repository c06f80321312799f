// How much room a view gets, and where it stands in it.

#include <algorithm>
#include <cmath>
#include <utility>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"

namespace platform {

namespace {

// Gives its content a room of fixed or bounded lengths. Each axis is worked out alone by a Length,
// which turns the offer from outside into the one for the content (inner), and then the content's
// answer into the frame's own length (outer). A fixed length stands however large the content is;
// the content is then aligned within it, not made smaller.
class FrameElement : public Modifier {
 public:
    FrameElement(View view, const Frame& wanted) : Modifier(std::move(view)), frame(wanted) {
        // Screens compute lengths, and a share of nothing is no number.
        for (auto* length : {&frame.width, &frame.height, &frame.minWidth, &frame.idealWidth, &frame.maxWidth,
                             &frame.minHeight, &frame.idealHeight, &frame.maxHeight})
            if (*length)
                *length = std::isnan(**length) ? std::nullopt : std::optional(std::max(0.0, **length));
        // An endless width can't be a fixed one, so it moves to maxWidth, in place of what was
        // given there. With an offer of 300 and content of 80 the frame then gets max(80, 300) =
        // 300.
        if (frame.width == infinity) frame.maxWidth = std::exchange(frame.width, std::nullopt);
        if (frame.height == infinity) frame.maxHeight = std::exchange(frame.height, std::nullopt);
    }

    Size measure(Node& node, Proposal offer) const override {
        Size content = node.child() ? node.child()->measure(inner(offer)) : Size{};
        return {horizontal().outer(offer.width, content.width),
                vertical().outer(offer.height, content.height)};
    }
    void place(Node& node, Proposal offer, Size size) const override {
        if (!node.child()) return;
        // Measured with the same inner offer as in measure, so that the content is aligned by the
        // size that the frame reckoned with.
        Size content = node.child()->measure(inner(offer));
        node.child()->place(frame.alignment.place(content, size), inner(offer), content);
    }
    std::optional<double> firstBaseline(Node& node, Proposal offer) const override {
        auto baseline = Modifier::firstBaseline(node, inner(offer));
        // The content counts its baseline from its own top, so the way down to that top is added.
        // Content 20 high, centred in a frame of 40 with its baseline at 15, gives 10 + 15 = 25.
        if (baseline)
            *baseline += frame.alignment.place(node.child()->measure(inner(offer)), node.measure(offer)).y;
        return baseline;
    }

 private:
    struct Length {
        std::optional<double> fixed, minimum, ideal, maximum;

        double inner(double offer) const {
            // A fixed length is handed on whatever comes from outside. An open offer becomes the
            // ideal length, or stays open without one; other offers are brought within the bounds.
            if (fixed) return *fixed;
            if (offer == Proposal::open) return ideal.value_or(Proposal::open);
            return limited(offer);
        }
        double outer(double offer, double content) const {
            if (fixed) return *fixed;
            // An open offer leaves nothing to fill, so the ideal length counts, or else the
            // content's.
            if (offer == Proposal::open) return limited(ideal.value_or(content));
            // Without a maximum the frame keeps close to its content, and a minimum can only raise
            // it: content of 80 with a minimum of 100 gives 100.
            if (!maximum) return limited(content);
            // With both bounds the frame follows the offer, even below its content: bounds of 50
            // and 200, an offer of 120 and content of 150 give 120. With the maximum alone the
            // content counts too, and the same numbers give 150.
            return limited(minimum ? offer : std::max(content, offer));
        }
        double limited(double length) const {
            // The minimum is applied last, so it wins over a smaller maximum: 50 with a maximum of
            // 30 gives 50.
            return std::max(minimum.value_or(0), std::min(length, maximum.value_or(infinity)));
        }
    };
    Length horizontal() const { return {frame.width, frame.minWidth, frame.idealWidth, frame.maxWidth}; }
    Length vertical() const { return {frame.height, frame.minHeight, frame.idealHeight, frame.maxHeight}; }
    Proposal inner(Proposal offer) const {
        return {horizontal().inner(offer.width), vertical().inner(offer.height)};
    }

    Frame frame;
};

// Takes the insets off the offer and adds them to the content's answer. Insets of 8 all round make
// an offer of 200 by 100 into 184 by 84, and content of 100 by 20 into 116 by 36.
class Padding : public Modifier {
 public:
    Padding(View view, const Insets& insets) : Modifier(std::move(view)), insets(insets) {}

    Size measure(Node& node, Proposal offer) const override {
        Size content = Modifier::measure(node, offer.less(insets.horizontal(), insets.vertical()));
        // Negative insets may take away more than the content has; the size stops at zero.
        return {std::max(0.0, content.width + insets.horizontal()),
                std::max(0.0, content.height + insets.vertical())};
    }
    void place(Node& node, Proposal offer, Size) const override {
        if (node.child())
            node.child()->place({insets.leading, insets.top},
                                offer.less(insets.horizontal(), insets.vertical()));
    }

    std::optional<double> firstBaseline(Node& node, Proposal offer) const override {
        auto baseline = Modifier::firstBaseline(node, offer.less(insets.horizontal(), insets.vertical()));
        return baseline ? std::optional(*baseline + insets.top) : std::nullopt;
    }

 private:
    Insets insets;
};

// Opens the offer along the given axes, so that the content answers with the length it would like
// there. Measuring, placing and the baseline must open it alike, or the content would be placed
// for another size than it was measured with.
class FixedSize : public Modifier {
 public:
    FixedSize(View view, Axis axes) : Modifier(std::move(view)), axes(axes) {}

    Size measure(Node& node, Proposal offer) const override {
        return Modifier::measure(node, offer.opened(axes));
    }
    void place(Node& node, Proposal offer, Size size) const override {
        Modifier::place(node, offer.opened(axes), size);
    }
    std::optional<double> firstBaseline(Node& node, Proposal offer) const override {
        return Modifier::firstBaseline(node, offer.opened(axes));
    }

 private:
    Axis axes;
};

// Shapes only the offer. The content's answer is passed on as it comes, so content that doesn't
// fill its offer may still have another shape.
class AspectRatio : public Modifier {
 public:
    AspectRatio(View view, std::optional<double> ratio, ContentMode mode)
        : Modifier(std::move(view)), ratio(ratio), mode(mode) {}

    Size measure(Node& node, Proposal offer) const override {
        return Modifier::measure(node, shaped(node, offer));
    }
    void place(Node& node, Proposal offer, Size size) const override {
        Modifier::place(node, shaped(node, offer), size);
    }

 private:
    Proposal shaped(Node& node, Proposal offer) const {
        double wanted = ratio.value_or(0);
        // Needed with a given ratio too: an offer that is open both ways takes its width from
        // here.
        Size ideal = Modifier::measure(node, {});
        // Without a given ratio the content's own counts: 400 by 200 gives 2. A height of zero
        // can't divide, so a square is taken.
        if (!ratio) wanted = ideal.height > 0 ? ideal.width / ideal.height : 1;
        // Put this way round, the test catches NaN along with zero and negative ratios.
        if (!(wanted > 0)) return offer;
        bool openWidth = offer.width == Proposal::open, openHeight = offer.height == Proposal::open;
        if (openWidth && openHeight) return ratio ? Proposal(ideal.width, ideal.width / wanted) : offer;
        if (openWidth) return {offer.height * wanted, offer.height};
        if (openHeight) return {offer.width, offer.width / wanted};
        // Asks whether the whole width fits with the height that belongs to it; filling turns the
        // choice round. A ratio of 2 in 300 by 100 would need a height of 150, so fit goes by the
        // height, 200 by 100, and fill by the width, 300 by 150.
        bool byWidth = (offer.width / wanted <= offer.height) == (mode == ContentMode::fit);
        return byWidth ? Proposal(offer.width, offer.width / wanted)
                       : Proposal(offer.height * wanted, offer.height);
    }

    std::optional<double> ratio;
    ContentMode mode;
};

// Moves the content only when it is placed. Measuring stays as it was, so the views around it are
// arranged as if it hadn't moved.
class Offset : public Modifier {
 public:
    Offset(View view, Point by) : Modifier(std::move(view)), by(by) {}

    void place(Node& node, Proposal offer, Size size) const override {
        if (node.child()) node.child()->place(by, offer, size);
    }

 private:
    Point by;
};

// A number for whoever arranges this node to ask for; nothing here changes the content's size or
// place.
class LayoutPriority : public Modifier {
 public:
    LayoutPriority(View view, double priority) : Modifier(std::move(view)), priority(priority) {}
    double layoutPriority(const Node&) const override { return priority; }

 private:
    double priority;
};

class ZIndex : public Modifier {
 public:
    ZIndex(View view, double index) : Modifier(std::move(view)), index(index) {}
    double zIndex(const Node&) const override { return index; }

 private:
    double index;
};

// Lets the content grow over the chosen edges into the safe area beside them, which can take a
// second round: place uses the reach kept from before, laidOut finds the present one, and a
// difference asks for another arrangement. Measuring knows nothing of the reach, so the growth
// doesn't change the size that this node reports.
class IgnoresSafeArea : public Modifier {
 public:
    IgnoresSafeArea(View view, Edge edges) : Modifier(std::move(view)), edges(edges) {}

    void place(Node& node, Proposal, Size size) const override {
        if (!node.child()) return;
        Insets out = node.kept<Reach>().out;
        // Negative insets make the rectangle larger. A size of 400 by 700 with a reach of 50 at
        // the top gives a room that begins at -50 and is 750 high.
        Rect room = Rect({}, size).inset({-out.top, -out.leading, -out.bottom, -out.trailing});
        Size content = node.child()->measure(room.size());
        node.child()->place(room.origin() + Alignment::center.place(content, room.size()), room.size(),
                            content);
    }
    // Only when all stands in its place is it certain which edges it touches.
    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override {
        // Compares and stores in one step. An unchanged reach asks for nothing, which lets the
        // rounds of the scene end.
        if (Insets out = reach(node); out != std::exchange(node.kept<Reach>().out, out))
            node.arrangementChanged();
    }

 private:
    struct Reach : Kept {
        Insets out;
    };
    Insets reach(const Node& node) const {
        Insets free = node.safeAreaInsets();
        return {contains(edges, Edge::top) ? free.top : 0, contains(edges, Edge::leading) ? free.leading : 0,
                contains(edges, Edge::bottom) ? free.bottom : 0,
                contains(edges, Edge::trailing) ? free.trailing : 0};
    }

    Edge edges;
};

// Lays a bar along one edge and gives the content the rest. The bar is the child at index 1. Its
// thickness and the spacing come off the content's offer and are added to its answer: a bar of 50
// with a spacing of 8 leaves 642 of 700.
class SafeAreaInset : public Modifier {
 public:
    SafeAreaInset(View view, Edge edge, View bar, double spacing, Site site)
        : Modifier(std::move(view), site), edge(edge), bar(std::move(bar)), spacing(spacing) {}

    void build(Node& node) const override { node.fit(1, bar); }
    Size measure(Node& node, Proposal offer) const override {
        Size taken = barSize(node, offer);
        Size content = Modifier::measure(node, offer.less(taken.width, taken.height));
        return {content.width + taken.width, content.height + taken.height};
    }
    void place(Node& node, Proposal offer, Size size) const override {
        Rect free = contentRoom(node, offer, size);
        if (Node* bar = node.children[1].get()) {
            bool lies = contains(Edge::vertical, edge);
            // The bar gets the full length of its edge, and is open across it to choose its own
            // thickness.
            Proposal room =
                lies ? Proposal(size.width, Proposal::open) : Proposal(Proposal::open, size.height);
            Size wanted = bar->measure(room);
            // Centred both ways at first; then the one coordinate that ties it to its edge is
            // overwritten.
            Point at = Alignment::center.place(wanted, size);
            if (edge == Edge::top) at.y = 0;
            if (edge == Edge::bottom) at.y = size.height - wanted.height;
            if (edge == Edge::leading) at.x = 0;
            if (edge == Edge::trailing) at.x = size.width - wanted.width;
            bar->place(at, room, wanted);
        }
        if (node.child()) node.child()->place(free.origin(), free.size());
    }
    std::optional<SafeRegion> safeRegion(const Node& node) const override {
        Insets out = node.safeAreaInsets();
        // The outer rectangle goes past the node by the safe area around it, the inner one is what
        // the bar leaves. For a node 700 high with 34 around its bottom and 58 taken by a bottom
        // bar, they end at 734 and 642.
        return SafeRegion{Rect({}, node.size).inset({-out.top, -out.leading, -out.bottom, -out.trailing}),
                          contentRoom(const_cast<Node&>(node), node.proposal, node.size)};
    }

 private:
    Size barSize(Node& node, Proposal offer) const {
        // What leaves while this is built is drawn once more, and asks for its room before the bar is there.
        Node* bar = node.children.size() > 1 ? node.children[1].get() : nullptr;
        // A bar that shows nothing takes no spacing either, so no gap stays behind.
        if (!bar || bar->showsNothing()) return {};
        if (contains(Edge::vertical, edge))
            return {0, bar->measure({offer.width, Proposal::open}).height + spacing};
        return {bar->measure({Proposal::open, offer.height}).width + spacing, 0};
    }
    // Used for placing and for the safe region, so that both speak of the same room.
    Rect contentRoom(Node& node, Proposal offer, Size size) const {
        Size taken = barSize(node, offer);
        return Rect({}, size).inset(
            {edge == Edge::top ? taken.height : 0, edge == Edge::leading ? taken.width : 0,
             edge == Edge::bottom ? taken.height : 0, edge == Edge::trailing ? taken.width : 0});
    }

    Edge edge;
    View bar;
    double spacing;
};

}  // namespace

// Wraps the view as it is so far, so the order of modifiers counts. A frame of 100 by 40 and then
// a padding of 8 takes 116 by 56; the other way round it takes 100 by 40, and the view inside is
// offered 84 by 24.
View Modifiers::frame(const Frame& frame) const {
    return viewOf<FrameElement>(*this, frame);
}
View Modifiers::frame(double width, double height, Alignment alignment) const {
    return frame({.width = width, .height = height, .alignment = alignment});
}
View Modifiers::padding(double length) const {
    return padding(Insets(Edge::all, length));
}
View Modifiers::padding(Edge edges, double length) const {
    return padding(Insets(edges, length));
}
View Modifiers::padding(const Insets& insets) const {
    return viewOf<Padding>(*this, insets);
}
View Modifiers::fixedSize(Axis axes) const {
    return viewOf<FixedSize>(*this, axes);
}
View Modifiers::aspectRatio(double ratio, ContentMode mode) const {
    return viewOf<AspectRatio>(*this, ratio, mode);
}
// Without a ratio the element takes it from the content's ideal size.
View Modifiers::scaledToFit() const {
    return viewOf<AspectRatio>(*this, std::nullopt, ContentMode::fit);
}
View Modifiers::scaledToFill() const {
    return viewOf<AspectRatio>(*this, std::nullopt, ContentMode::fill);
}
View Modifiers::layoutPriority(double priority) const {
    return viewOf<LayoutPriority>(*this, priority);
}
View Modifiers::offset(double x, double y) const {
    return viewOf<Offset>(*this, Point{x, y});
}
View Modifiers::zIndex(double index) const {
    return viewOf<ZIndex>(*this, index);
}
View Modifiers::ignoresSafeArea(Edge edges) const {
    return viewOf<IgnoresSafeArea>(*this, edges);
}
View Modifiers::safeAreaInset(Edge edge, const View& bar, double spacing, Site site) const {
    return viewOf<SafeAreaInset>(*this, edge, bar, spacing, site);
}

}  // namespace platform
