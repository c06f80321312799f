// Text fields and editors.

#include <algorithm>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

namespace {

bool continuesLetter(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

std::size_t letterBefore(const std::string& text, std::size_t at) {
    if (at == 0) return 0;
    do --at;
    while (at > 0 && continuesLetter(text[at]));
    return at;
}
std::size_t letterAfter(const std::string& text, std::size_t at) {
    if (at >= text.size()) return text.size();
    do ++at;
    while (at < text.size() && continuesLetter(text[at]));
    return at;
}

class Field : public Element {
 public:
    Field(TextField field, Binding<std::string> text, bool multiline, Site site)
        : Element(site), field(std::move(field)), text(std::move(text)), multiline(multiline) {}

    void build(Node& node) const override {
        auto& editing = node.kept<Editing>();
        std::string now = node.listen([&] { return text(); });
        // What was written from outside moves the caret to its end.
        if (now != editing.text) editing.caret = editing.anchor = now.size();
        editing.text = std::move(now);
    }

    Size measure(Node& node, Proposal offer) const override {
        auto shaped = shape(node, offer.width);
        double line = Paragraph::shape({{.text = " "}}, style(node))->size().height;
        double width = offer.width == Proposal::open ? std::max(shaped->size().width, 20.0) : offer.width;
        if (!multiline) return {width, line};
        return {width, offer.height == Proposal::open ? std::max(line, shaped->size().height) : offer.height};
    }

    void draw(const Node& node, Canvas& canvas) const override {
        auto& editing = node.kept<Editing>();
        const Environment& around = node.environment();
        bool focused = node.scene.focused() == &node;
        auto shaped = shape(node, node.size.width);
        Rect caret = caretIn(node, *shaped);
        auto clipped = canvas.clip(Path::rectangle(Rect({}, node.size)));
        // A long line slides so that the caret stays in sight.
        double slid = multiline || !focused ? 0 : std::max(0.0, caret.right() - node.size.width);
        auto moved = canvas.translate({-slid, 0});
        bool empty = editing.shown().empty();
        if (focused && editing.caret != editing.anchor) {
            Rect other = shaped->caret(display(node, std::min(editing.caret, editing.anchor)).size());
            Rect end = shaped->caret(display(node, std::max(editing.caret, editing.anchor)).size());
            canvas.fill(Path::rectangle(other.united(end)), Color::blue.opacity(0.25));
        }
        {
            auto fainter = canvas.opacity(empty ? 0.6 : 1);
            canvas.text(shaped, {}, around.foreground);
        }
        if (focused)
            canvas.fill(Path::rectangle({caret.x, caret.y, 2, caret.height}),
                        around.tint.value_or(Color::blue));
    }

    std::optional<double> firstBaseline(Node& node, Proposal offer) const override {
        return shape(node, offer.width)->firstBaseline();
    }
    bool solid(const Node& node, Point at) const override { return Rect({}, node.size).contains(at); }
    std::optional<Gesture> gesture(const Node&, Point) const override { return Gesture{}; }
    void touched(Node& node, const Touch& touch) const override {
        if (touch.phase != Touch::Phase::ended) return;
        auto& editing = node.kept<Editing>();
        if (!field.secure && !editing.text.empty())
            editing.caret =
                std::min(editing.text.size(), shape(node, node.size.width)->position(touch.drag.location));
        editing.anchor = editing.caret;
        node.scene.moveFocus(&node);
        node.lookChanged();
    }

    bool focusable(const Node& node) const override { return node.environment().enabled; }
    void focusChanged(Node& node, bool gained) const override {
        auto& editing = node.kept<Editing>();
        editing.composed.clear();
        field.onEditingChanged(gained);
    }

    bool typed(Node& node, const TextEvent& event) const override {
        auto& editing = node.kept<Editing>();
        editing.composed = event.composing ? event.text : std::string();
        if (event.composing)
            node.sizeChanged();
        else
            replaceSelection(node, event.text);
        return true;
    }

    bool key(Node& node, const KeyEvent& event) const override {
        auto& editing = node.kept<Editing>();
        const std::string& now = editing.text;
        std::size_t to = editing.caret;
        switch (event.key) {
            case Key::enter:
                if (multiline)
                    replaceSelection(node, "\n");
                else
                    submit(node);
                return true;
            case Key::escape:
                node.scene.moveFocus(nullptr);
                return true;
            case Key::backspace:
                if (editing.caret == editing.anchor) editing.anchor = letterBefore(now, editing.caret);
                replaceSelection(node, "");
                return true;
            case Key::forwardDelete:
                if (editing.caret == editing.anchor) editing.anchor = letterAfter(now, editing.caret);
                replaceSelection(node, "");
                return true;
            case Key::left:
                to = letterBefore(now, editing.caret);
                break;
            case Key::right:
                to = letterAfter(now, editing.caret);
                break;
            case Key::home:
                to = 0;
                break;
            case Key::end:
                to = now.size();
                break;
            case Key::up:
            case Key::down: {
                auto shaped = shape(node, node.size.width);
                Rect caret = shaped->caret(editing.caret);
                to = shaped->position(
                    {caret.x, caret.center().y + (event.key == Key::up ? -1 : 1) * caret.height});
                break;
            }
            case Key::character:
                if (!event.control || event.character != 'a') return false;
                editing.anchor = 0;
                editing.caret = now.size();
                node.lookChanged();
                return true;
            default:
                return false;
        }
        editing.caret = std::min(to, now.size());
        if (!event.shift) editing.anchor = editing.caret;
        node.lookChanged();
        return true;
    }

    Rect caret(const Node& node) const override { return caretIn(node, *shape(node, node.size.width)); }

    void describe(const Node& node, Description& description) const override {
        description.kind = multiline ? "text editor" : field.secure ? "secure field" : "text field";
        const std::string& now = node.kept<Editing>().text;
        description.text = now.empty() ? field.prompt : field.secure ? hidden(now) : now;
        if (node.scene.focused() == &node) description.states.push_back("focused");
        if (!node.environment().enabled) description.states.push_back("disabled");
    }

 private:
    struct Editing : Kept {
        std::string text;
        std::string composed;  // by an input method, not yet part of the text
        std::size_t caret = 0, anchor = 0;
        std::string shown() const { return text.substr(0, caret) + composed + text.substr(caret); }
    };

    static std::string hidden(const std::string& text) {
        std::string dots;
        for (char byte : text)
            if (!continuesLetter(byte)) dots += "•";
        return dots;
    }
    // The text as it is drawn, up to a place in it.
    std::string display(const Node& node, std::size_t end = std::string::npos) const {
        std::string part = node.kept<Editing>().shown().substr(0, end);
        return field.secure ? hidden(part) : part;
    }
    TextStyle style(const Node& node) const {
        TextStyle style = node.environment().text;
        if (!multiline) style.lineLimit = 0;
        return style;
    }
    std::shared_ptr<const Paragraph> shape(const Node& node, double width) const {
        std::string shown = display(node);
        if (shown.empty()) shown = field.prompt.empty() ? " " : field.prompt;
        return Paragraph::shape({{.text = shown}}, style(node), multiline && width > 0 ? width : infinity);
    }
    Rect caretIn(const Node& node, const Paragraph& shaped) const {
        auto& editing = node.kept<Editing>();
        return shaped.caret(display(node, editing.caret + editing.composed.size()).size());
    }

    void replaceSelection(Node& node, std::string with) const {
        auto& editing = node.kept<Editing>();
        if (!multiline) std::erase(with, '\n');
        auto [from, to] = std::minmax(editing.caret, editing.anchor);
        std::string next = editing.text.substr(0, from) + with + editing.text.substr(to);
        editing.caret = editing.anchor = from + with.size();
        editing.text = next;
        text = next;
        // The owner may have taken something else than what was typed.
        node.mustBuild();
    }
    void submit(Node& node) const {
        if (auto* action = node.environment().find<Submit>()) (*action)();
        node.scene.moveFocus(nullptr);
    }

    TextField field;
    Binding<std::string> text;
    bool multiline;
};

}  // namespace

View textField(const TextField& field, const Binding<std::string>& text, Site site) {
    return viewOf<Field>(field, text, false, site);
}
View textField(const std::string& prompt, const Binding<std::string>& text, Site site) {
    return textField(TextField{.prompt = prompt}, text, site);
}
View secureField(const std::string& prompt, const Binding<std::string>& text, Site site) {
    return textField(TextField{.prompt = prompt, .secure = true}, text, site);
}
View textEditor(const Binding<std::string>& text, Site site) {
    return viewOf<Field>(TextField{}, text, true, site);
}

}  // namespace platform
