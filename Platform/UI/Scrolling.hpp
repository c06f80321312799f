#pragma once

#include <optional>

#include "Platform/UI/Node.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

class ScrollView : public Element {
 public:
    ScrollView(Scroll scroll, View content, Site site)
        : Element(site), scroll(std::move(scroll)), content(std::move(content)) {}

    void build(Node& node) const override;
    std::shared_ptr<const Environment> surroundings(const Environment& outside) const override;
    Size measure(Node& node, Proposal offer) const override;
    void place(Node& node, Proposal offer, Size size) const override;
    void draw(const Node& node, Canvas& canvas) const override;
    Node* hit(Node& node, Point at) const override;
    bool solid(const Node& node, Point at) const override { return Rect({}, node.size).contains(at); }
    std::optional<Gesture> gesture(const Node& node, Point at) const override;
    void touched(Node& node, const Touch& touch) const override;
    bool scrolled(Node& node, Point delta) const override;
    bool followsLayout() const override { return scroll.scrollTo.has_value(); }
    void laidOut(Node& node) const override;
    void describe(const Node& node, Description& description) const override;

    // The part of a view that the scroll view around it, or the screen, leaves to be seen; in points of the
    // view.
    static Rect visiblePart(const Node& node);
    // Moves every scroll view around it so far that the view is seen.
    static void reveal(Node& node);

    static Point offset(const Node& node);
    static void moveTo(Node& node, Point offset);

 private:
    struct Memory;
    static Rect window(const Node& node);
    static void glide(Node& node, Point to);
    static void settle(Node& node, Point way);
    void letGo(Node& node, Point pulledTo, Point flungTo) const;
    const Refresh* refresh(const Node& node) const;
    Point restingPlace(const Node& node, Point wanted) const;

    Scroll scroll;
    View content;
};

}  // namespace platform
