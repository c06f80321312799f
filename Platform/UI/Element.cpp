#include "Platform/UI/Element.hpp"

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"

namespace platform {

Size Element::measure(Node& node, Proposal proposal) const {
    return node.child() ? node.child()->measure(proposal) : Size{};
}

void Element::place(Node& node, Proposal proposal, Size size) const {
    if (node.child()) node.child()->place({}, proposal, size);
}

void Element::draw(const Node& node, Canvas& canvas) const {
    for (auto& child : node.children)
        if (child && !child->floats) child->draw(canvas);
}

double Element::layoutPriority(const Node& node) const {
    return node.child() ? node.child()->element().layoutPriority(*node.child()) : 0;
}

double Element::zIndex(const Node& node) const {
    return node.child() ? node.child()->element().zIndex(*node.child()) : 0;
}

std::optional<double> Element::firstBaseline(const Node& node) const {
    for (auto& child : node.children) {
        if (!child) continue;
        if (auto baseline = child->element().firstBaseline(*child)) return child->position.y + *baseline;
    }
    return std::nullopt;
}

Node* Element::hit(Node& node, Point at) const {
    for (auto child = node.children.rbegin(); child != node.children.rend(); ++child)
        if (*child && !(*child)->floats)
            if (Node* found = (*child)->hit(at)) return found;
    return solid(node, at) ? &node : nullptr;
}

}  // namespace platform
