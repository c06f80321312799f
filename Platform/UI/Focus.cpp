// Who has the keyboard, and how that moves.

#include <algorithm>

#include "Platform/UI/Keyboard.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Scrolling.hpp"

namespace platform {

namespace {

// The fields of a subtree in the order in which the tab key visits them.
std::vector<Node*> fieldsIn(Node& subtree) {
    std::vector<Node*> found;
    if (subtree.element().focusable(subtree)) found.push_back(&subtree);
    for (std::size_t i = 0; i < subtree.children.size(); ++i) {
        auto& child = subtree.children[i];
        if (!child || child->floats || !subtree.element().reaches(subtree, i)) continue;
        auto inside = fieldsIn(*child);
        found.insert(found.end(), inside.begin(), inside.end());
    }
    return found;
}

// Keeps a binding and the focus of the field inside in step.
class Focusing : public Modifier {
 public:
    Focusing(View view, Binding<bool> focused) : Modifier(std::move(view)), focused(std::move(focused)) {}

    // Only a change is a wish: where the person moved the focus, the binding may hear of it later than this is built.
    void build(Node& node) const override {
        auto& wish = node.kept<Wish>();
        bool wanted = node.listen([&] { return focused(); });
        if (std::exchange(wish.focus, wanted) != wanted) wish.open = true;
        if (!wish.open) return;
        node.scene.afterLayout(node, [&node, &wish] {
            bool has = node.holds(node.scene.focused());
            auto fields = wish.focus && !has ? fieldsIn(node) : std::vector<Node*>();
            // The field may still be on its way, disabled or covered.
            if (wish.focus && !has && (fields.empty() || !node.scene.reaches(*fields.front()))) return;
            wish.open = false;
            if (wish.focus != has) node.scene.moveFocus(has ? nullptr : fields.front());
        });
    }
    void tell(bool gained) const {
        if (focused() != gained) focused = gained;
    }

 private:
    struct Wish : Kept {
        bool focus = false;
        bool open = false;  // nothing has come of it yet
    };

    Binding<bool> focused;
};

class FocusArea : public Modifier {
 public:
    using Modifier::Modifier;

    Node* hit(Node& node, Point at) const override {
        Node* met = Modifier::hit(node, at);
        Point onScreen = node.toScreen().apply(at);
        for (Node* inner = met; inner && inner != &node; inner = inner->parent)
            if (inner->element().gesture(*inner, inner->inside(onScreen))) return met;
        auto fields = Rect({}, node.size).contains(at) ? fieldsIn(node) : std::vector<Node*>();
        return fields.empty() ? met : fields.front();
    }
};

}  // namespace

View Modifiers::focusArea() const {
    return viewOf<FocusArea>(*this);
}
View Modifiers::focused(const Binding<bool>& focused) const {
    return viewOf<Focusing>(*this, focused);
}

void Scene::moveFocus(Node* node) {
    if (node == focus) return;
    Node* before = std::exchange(focus, node);
    auto tell = [](Node* field, bool gained) {
        if (!field) return;
        field->element().focusChanged(*field, gained);
        field->lookChanged();
        for (Node* around = field; around; around = around->parent)
            if (auto* follows = around->as<Focusing>()) follows->tell(gained);
    };
    tell(before, false);
    // Losing the focus may have moved it on already.
    if (focus == node) tell(node, true);
    focusRoom.reset();
    keyboard().show(focus != nullptr);
}

bool Scene::reaches(const Node& node) const {
    if (node.gone) return false;
    const Node* inner = &node;
    for (; inner->outer(); inner = inner->parent) {
        const auto& siblings = inner->parent->children;
        auto place = std::ranges::find(siblings, inner, &std::unique_ptr<Node>::get) - siblings.begin();
        if (!inner->parent->element().reaches(*inner->parent, std::size_t(place))) return false;
    }
    return inner == &frontmost();
}

// After each layout.
void Scene::attendToFocus() {
    if (!focus) return;
    if (!reaches(*focus) || !focus->element().focusable(*focus)) return moveFocus(nullptr);
    // Nobody should type into what can't be seen. A bar that comes with the keyboard may cover it once more.
    Node* whole = focus;  // with the frame around it
    const Node* around = focus;
    for (; around->outer() && !around->as<ScrollView>(); around = around->outer())
        if (around->as<FocusArea>()) whole = const_cast<Node*>(around);
    Rect room = around->frameOnScreen();
    if (focusRoom == room) return;
    focusRoom = room;
    ScrollView::reveal(*whole);
}

bool Scene::key(const KeyEvent& event) {
    if (!touchesOfNow()) return false;
    if (event.key == Key::tab) {
        auto fields = fieldsIn(frontmost());
        if (fields.empty()) return false;
        auto current = std::ranges::find(fields, focus);
        auto place =
            current == fields.end() ? (event.shift ? 0 : fields.size() - 1) : current - fields.begin();
        moveFocus(fields[(std::size_t(place) + (event.shift ? fields.size() - 1 : 1)) % fields.size()]);
        return true;
    }
    return focus && focus->element().key(*focus, event);
}

bool Scene::text(const TextEvent& event) {
    return touchesOfNow() && focus && focus->element().typed(*focus, event);
}

bool Scene::typing() const {
    return focus != nullptr;
}

Rect Scene::caret() const {
    return focus ? focus->toScreen().apply(focus->element().caret(*focus)) : Rect();
}

}  // namespace platform
