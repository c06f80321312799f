/*
 * Notes where the nodes seen in one part of a page begin, and later tells how far they have moved.
 * The constructor walks the tree through find and keeps places relative to the seen part; moved
 * works out the same places anew and compares. The page is held by reference and has to outlive
 * the object.
 */
#include "Platform/UI/Landmarks.hpp"

#include <cmath>
#include <optional>

namespace platform {

Landmarks::Landmarks(const Node& page, const Rect& seen) : page(page) {
    find(page, {}, seen);
}

void Landmarks::find(const Node& node, Point at, const Rect& seen) {
    constexpr double overhang = 100;  // of what sticks out of its frame
    bool groups = node.element().grouping() != Element::Grouping::none;
    if (!groups && !Rect(at, node.size).inset(-overhang).intersects(seen)) return;
    // What begins at the same place as that which it stands in says nothing new.
    Point place = at - seen.origin();
    if (node.hasPlace() && seen.contains(at) && (all.empty() || !(all.back().place == place)))
        all.push_back({&node, place});
    for (std::size_t i = 0; i < node.children.size(); ++i) {
        const Node* child = node.children[i].get();
        if (child && !child->floats && node.element().shows(node, i))
            find(*child, at + child->position, seen);
    }
}

Point Landmarks::moved(Point from) const {
    std::optional<Point> least;
    for (const auto& [node, before] : all) {
        // The climb below ends only at the page, so a node that has left it must be passed over
        // first.
        if (node->gone || !page.holds(node)) continue;
        Point now = Point() - from;
        for (const Node* one = node; one != &page; one = one->parent) now += one->position;
        Point by = now - before;
        // Both axes are decided apart: moves of (0, 40), (5, 40) and (0, 60) give (0, 40).
        if (!least) least = by;
        if (std::abs(by.x) < std::abs(least->x)) least->x = by.x;
        if (std::abs(by.y) < std::abs(least->y)) least->y = by.y;
    }
    return least.value_or(Point());
}

}  // namespace platform
