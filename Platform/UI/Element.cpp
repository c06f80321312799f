/*
 * Gives the answers of an element that doesn't override them: layout is passed to the first child,
 * while drawing and touches go through all children in opposite orders, so that what is drawn last
 * is touched first. Priority, depth and baseline come from the child only where the element stands
 * for it.
 */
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
    for (std::size_t i = 0; i < node.children.size(); ++i) {
        const Node* child = node.children[i].get();
        // A child that no longer shows is still drawn while on its way, though hit passes it over.
        if (child && !child->floats && (shows(node, i) || child->onItsWay())) child->draw(canvas);
    }
}

double Element::layoutPriority(const Node& node) const {
    Node* child = standsForChild() ? node.child() : nullptr;
    return child ? child->element().layoutPriority(*child) : 0;
}

double Element::zIndex(const Node& node) const {
    Node* child = standsForChild() ? node.child() : nullptr;
    return child ? child->element().zIndex(*child) : 0;
}

std::optional<double> Element::firstBaseline(Node& node, Proposal offer) const {
    Node* child = standsForChild() ? node.child() : nullptr;
    return child ? child->element().firstBaseline(*child, offer) : std::nullopt;
}

Node* Element::hit(Node& node, Point at) const {
    for (std::size_t i = node.children.size(); i-- > 0;)
        if (node.children[i] && !node.children[i]->floats && shows(node, i))
            if (Node* found = node.children[i]->hit(at)) return found;
    // The node itself comes last, after its children have missed.
    return solid(node, at) ? &node : nullptr;
}

}  // namespace platform
