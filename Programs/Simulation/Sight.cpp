/*
 * Turns the frontmost layer of a scene into what somebody at the screen can read and touch. Each
 * seen view is assigned by touchedWith to the view that takes its touch, and touchablesIn merges
 * all that share one into a single Touchable. Its point() runs a hit test only when asked, against
 * the scene as it is then. touchablesIn and textsIn update the scene first; shows and looksTheSame
 * leave that to the caller.
 */
#include "Programs/Simulation/Sight.hpp"

#include <algorithm>
#include <cctype>
#include <unordered_map>

#include "Platform/UI/Outline.hpp"

namespace simulation {

namespace {

// The gesture is asked for at the middle of the view, or at the origin while it has no width.
bool wantsTouch(const Node& node) {
    const auto gesture =
        node.element().gesture(node, node.size.width > 0 ? Rect({}, node.size).center() : Point());
    return gesture && gesture->kind != Gesture::Kind::drag && gesture->kind != Gesture::Kind::pinch &&
           node.environment().enabled;
}

// The view itself or the nearest around it. What only names another view is touched with that.
Node* touchedWith(Node* seen, bool isName) {
    Node* named = seen;
    // Goes down only through views with a single child; at a fork no child would clearly be the
    // one that is named.
    while (isName && !wantsTouch(*named) && named->children.size() == 1 && named->child())
        named = named->child();
    if (wantsTouch(*named)) return named;
    while (seen && !wantsTouch(*seen)) seen = seen->outer();
    return seen;
}

bool isField(const std::string& kind) {
    return kind == "text field" || kind == "secure field" || kind == "text editor";
}

}  // namespace

// Tries the middle of each seen view in turn, so one covered label doesn't hide the whole. A hit
// counts if the view met holds the node or passes its touch on to it.
std::optional<Point> Touchable::point() const {
    for (const Node* aim : seen) {
        const Point middle = aim->frameOnScreen().center();
        Node* met = node->scene.hit(middle);
        if (met && (met->holds(node) || touchedWith(met, false) == node)) return middle;
    }
    return std::nullopt;
}

std::vector<Touchable> touchablesIn(Scene& scene) {
    scene.update();
    std::vector<Touchable> all;
    std::unordered_map<const Node*, std::size_t> known;
    std::vector<std::string> around;
    std::string textBefore;  // the title of a field stands above it
    for (const Seen& seen : seenIn(scene.frontmost())) {
        // Cuts off the kinds of the branch just left: after depths 0, 1, 2 a view at depth 1
        // leaves two entries, its parent's and its own.
        around.resize(std::size_t(seen.depth) + 1);
        const std::string& kind = around.back() = seen.description.kind;
        Node* node = touchedWith(seen.node, kind.empty());
        // Has to come before the views without touch are skipped, since a title is usually one of
        // them.
        const std::string before =
            std::exchange(textBefore, kind == "text" ? seen.description.text : textBefore);
        if (!node) continue;
        // An index, because references into the vector break when it grows.
        const auto [place, isNew] = known.try_emplace(node, all.size());
        if (isNew) {
            all.push_back({.node = node});
            constexpr std::size_t enoughToTell = 3;
            // Components have names that begin with a capital.
            for (std::size_t outer = around.size(), told = 0; outer-- > 0 && told < enoughToTell;)
                if (!around[outer].empty() && std::isupper(static_cast<unsigned char>(around[outer][0])))
                    all.back().place += around[outer] + " ", told++;
        }
        Touchable& touchable = all[place->second];
        touchable.seen.push_back(seen.node);
        touchable.isButton |= kind == "button" && node == seen.node;  // a disabled one isn't touched itself
        if (isField(kind) && !std::exchange(touchable.isField, true)) touchable.says += before + " ";
        if (!seen.description.text.empty()) touchable.says += seen.description.text + " ";
    }
    // Cut to 40 bytes first, then freed of digits: "$12.50" and "$7.00" both become "$.".
    for (Touchable& touchable : all)
        std::ranges::copy_if(touchable.says.substr(0, 40), std::back_inserter(touchable.place),
                             [](unsigned char letter) { return !std::isdigit(letter); });
    return all;
}

// isLoading in the umpire searches for a text between these separators, so they are part of the
// contract.
std::string textsIn(Scene& scene) {
    scene.update();
    const Rect window({}, scene.size());
    std::string texts;
    for (const Seen& seen : seenIn(scene.frontmost()))
        if (!seen.description.text.empty() && window.contains(seen.frame.center()))
            texts += seen.description.text + " | ";
    return texts;
}

bool shows(Node& layer, const std::string& component) {
    return std::ranges::any_of(seenIn(layer),
                               [&](const Seen& seen) { return seen.description.kind == component; });
}

bool shows(Scene& scene, const std::string& component) {
    return std::ranges::any_of(scene.everything(), [&](Node* layer) { return shows(*layer, component); });
}

bool looksTheSame(const DisplayList& one, const DisplayList& other) {
    return std::ranges::equal(one.items, other.items, [](const auto& a, const auto& b) {
        return a.drawing == b.drawing && a.transform == b.transform;
    });
}

}  // namespace simulation
