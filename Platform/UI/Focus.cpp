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
    for (auto& child : subtree.children) {
        if (!child) continue;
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
            // The field may still be on its way, or disabled.
            if (wish.focus && !has && fields.empty()) return;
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

}  // namespace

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
    // Nobody should type into what can't be seen.
    if (focus) ScrollView::reveal(*focus);
    keyboard().show(focus != nullptr);
}

bool Scene::key(const KeyEvent& event) {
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
    return focus && focus->element().typed(*focus, event);
}

bool Scene::typing() const {
    return focus != nullptr;
}

Rect Scene::caret() const {
    return focus ? focus->toScreen().apply(focus->element().caret(*focus)) : Rect();
}

}  // namespace platform
