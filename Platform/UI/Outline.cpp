#include "Platform/UI/Outline.hpp"

#include <cmath>

namespace platform {

namespace {

void collect(Node& node, int depth, std::vector<Seen>& all) {
    Description description;
    node.element().describe(node, description);
    if (!description.kind.empty() || !description.text.empty() || !description.identifier.empty())
        all.push_back({&node, std::move(description), node.frameOnScreen(), depth++});
    for (std::size_t i = 0; i < node.children.size(); ++i) {
        Node* child = node.children[i].get();
        if (child && !child->floats && !child->showsNothing() && node.element().shows(node, i))
            collect(*child, depth, all);
    }
}

std::string rounded(double length) {
    std::string text = std::to_string(std::round(length * 10) / 10);
    text.erase(text.find('.') + 2);
    if (text.ends_with(".0")) text.resize(text.size() - 2);
    return text == "-0" ? "0" : text;
}

}  // namespace

std::vector<Seen> seenIn(Node& subtree) {
    std::vector<Seen> all;
    collect(subtree, 0, all);
    return all;
}

Node* find(Scene& scene, const std::string& name) {
    scene.update();
    const std::vector<Seen> all = seenIn(scene.frontmost());
    for (const Seen& one : all)
        if (one.description.identifier == name || one.description.text == name) return one.node;
    for (const Seen& one : all)
        if (one.description.text.find(name) != std::string::npos) return one.node;
    return nullptr;
}

std::string outline(Scene& scene) {
    scene.update();
    std::string text;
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
