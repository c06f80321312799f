/*
 * Walks a tree of nodes and reports those that have a name: as a list, as one match or as text. A
 * single recursive walk, visit, serves all three and hands every named node to a callback. find
 * and outline update the scene before they walk it; seenIn doesn't, so whoever calls it directly
 * gets the frames as they stand.
 */
#include "Platform/UI/Outline.hpp"

#include <cmath>

namespace platform {

namespace {

// Calls see(node, description, depth) for each view that has a name.
template <class See>
void visit(Node& node, int depth, See& see) {
    Description description;
    node.element().describe(node, description);
    // A node without a name adds no depth, so what it holds is listed at the level it would have
    // had itself.
    if (!description.kind.empty() || !description.text.empty() || !description.identifier.empty())
        see(node, description, depth++);
    for (std::size_t i = 0; i < node.children.size(); ++i) {
        Node* child = node.children[i].get();
        if (child && !child->floats && !child->showsNothing() && node.element().shows(node, i))
            visit(*child, depth, see);
    }
}

// One decimal at most: 12.345 becomes 12.300000 and then 12.3, while 7 becomes 7.0 and then 7. A
// small negative such as -0.04 rounds to -0, which is written as 0.
std::string rounded(double length) {
    std::string text = std::to_string(std::round(length * 10) / 10);
    text.erase(text.find('.') + 2);
    if (text.ends_with(".0")) text.resize(text.size() - 2);
    return text == "-0" ? "0" : text;
}

}  // namespace

std::vector<Seen> seenIn(Node& subtree) {
    std::vector<Seen> all;
    auto see = [&](Node& node, Description& description, int depth) {
        all.push_back({&node, std::move(description), node.frameOnScreen(), depth});
    };
    visit(subtree, 0, see);
    return all;
}

Node* find(Scene& scene, const std::string& name) {
    scene.update();
    Node *exact = nullptr, *containing = nullptr;
    auto see = [&](Node& node, const Description& description, int) {
        // The first match of the walk stays, so an outer view wins over one inside it.
        if (!exact && (description.identifier == name || description.text == name)) exact = &node;
        if (!containing && description.text.find(name) != std::string::npos) containing = &node;
    };
    visit(scene.frontmost(), 0, see);
    return exact ? exact : containing;
}

std::string outline(Scene& scene) {
    scene.update();
    std::string text;
    // Depth starts at 0 again in each layer, so a layer isn't indented below the one before.
    for (Node* layer : scene.everything()) {
        for (const Seen& seen : seenIn(*layer)) {
            text += std::string(std::size_t(seen.depth) * 2, ' ');
            text += seen.description.kind.empty() ? "named" : seen.description.kind;
            if (!seen.description.text.empty()) text += " \"" + seen.description.text + "\"";
            if (!seen.description.identifier.empty()) text += " #" + seen.description.identifier;
            text += " (" + rounded(seen.frame.x) + ", " + rounded(seen.frame.y) + ", " +
                    rounded(seen.frame.width) + ", " + rounded(seen.frame.height) + ")";
            for (const std::string& state : seen.description.states) text += " " + state;
            text += "\n";
        }
    }
    return text;
}

}  // namespace platform
