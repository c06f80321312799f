/*
 * Turns a label and an action into something that can be tapped. Whether a finger is down is kept
 * in the node, since the element itself is const; touched() sets it, and build() hands it with the
 * label and the enabled state to the environment's ButtonStyle, or to plain() where there is none.
 * The button() overloads for titles make a text and end in the one that takes a View.
 */
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

namespace {

class Button : public Element {
 public:
    Button(View label, Action action, Site site)
        : Element(site), label(std::move(label)), action(std::move(action)) {}

    void build(Node& node) const override {
        ButtonFace face{label, node.kept<Finger>().down, node.environment().enabled};
        node.fit(0, node.listen([&] {
            // An empty style in the environment counts as none, so plain() takes over.
            auto* style = node.environment().find<ButtonStyle>();
            return style && *style ? (*style)(face) : plain(face, node.environment());
        }));
    }

    bool standsForChild() const override { return true; }
    // The whole label is the button, its gaps too.
    bool solid(const Node& node, Point at) const override { return Rect({}, node.size).contains(at); }
    std::optional<Gesture> gesture(const Node&, Point) const override { return Gesture{}; }
    void touched(Node& node, const Touch& touch) const override {
        bool& down = node.kept<Finger>().down;
        if (std::exchange(down, touch.phase == Touch::Phase::began) != down) node.mustBuild();
        // An empty action does nothing here: a void Closure returns at once when it holds no
        // function.
        if (touch.phase == Touch::Phase::ended) action();
    }

    void describe(const Node& node, Description& description) const override {
        description.kind = "button";
        if (!node.environment().enabled) description.states.push_back("disabled");
        if (node.kept<Finger>().down) description.states.push_back("pressed");
    }

 private:
    struct Finger : Kept {
        bool down = false;
    };
    static View plain(const ButtonFace& face, const Environment& around) {
        View tinted = around.tint ? face.label.foregroundColor(*around.tint) : face.label;
        // Disabled outweighs pressed: a disabled button held down stays at 0.4, not 0.6.
        return tinted.opacity(!face.enabled ? 0.4 : face.pressed ? 0.6 : 1);
    }

    View label;
    Action action;
};

}  // namespace

View button(const View& label, const Action& action, Site site) {
    return viewOf<Button>(label, action, site);
}
// A title says what the button does, wherever the words come from.
View button(const std::string& title, const Action& action, Site site) {
    return button(text(localized(title)), action, site);
}
View button(const char* title, const Action& action, Site site) {
    return button(text(title), action, site);
}

}  // namespace platform
