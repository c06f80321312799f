// Text fields and editors.

#include <algorithm>

#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/Values/Text.hpp"

namespace platform {

namespace {

std::size_t letterBefore(std::string_view text, std::size_t at) {
    return at - lastCharacters(text.substr(0, at), 1).size();
}
std::size_t letterAfter(std::string_view text, std::size_t at) {
    return at + firstCharacters(text.substr(at), 1).size();
}

class Field : public Element {
 public:
    Field(TextField field, Binding<std::string> text, bool multiline, Site site)
        : Element(site), field(std::move(field)), text(std::move(text)), multiline(multiline) {}

    void build(Node& node) const override {
        auto& editing = node.kept<Editing>();
        std::string now = node.listen([&] { return text(); });
        if (now != editing.text && !editing.answer) {
            // What was written from outside moves the caret to its end.
            editing.caret = editing.anchor = now.size();
            editing.text = std::move(now);
        }
        if (node.scene.focused() == &node && !focusable(node))
            node.scene.afterLayout(node, [&node] { node.scene.moveFocus(nullptr); });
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
        auto moved = canvas.translate(start(node, *shaped));
        bool empty = editing.shown().empty();
        if (focused && editing.caret != editing.anchor) {
            Rect other = shaped->caret(display(node, std::min(editing.caret, editing.anchor)).size());
            Rect end = shaped->caret(display(node, std::max(editing.caret, editing.anchor)).size());
            canvas.fill(Path::rectangle(other.united(end)), Color::blue.opacity(0.25));
        }
        {
            auto fainter = canvas.opacity(empty ? 0.65 : 1);
            canvas.text(shaped, {}, around.foreground);
        }
        if (focused)
            canvas.fill(Path::rectangle({caret.x, caret.y, caretWidth, caret.height}),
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
        if (!field.secure && !editing.text.empty()) {
            auto shaped = shape(node, node.size.width);
            Point at = touch.drag.location - start(node, *shaped);
            editing.caret = std::min(editing.text.size(), shaped->position(at));
        }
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
        // What is composed takes the place of what was selected.
        if (!event.composing || (!event.text.empty() && editing.caret != editing.anchor))
            replaceSelection(node, event.composing ? "" : event.text);
        editing.composed = event.composing ? event.text : std::string();
        node.sizeChanged();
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
                return event.control && command(node, event.character);
            default:
                return false;
        }
        editing.caret = std::min(to, now.size());
        if (!event.shift) editing.anchor = editing.caret;
        node.lookChanged();
        return true;
    }

    Rect caret(const Node& node) const override {
        auto shaped = shape(node, node.size.width);
        return caretIn(node, *shaped).offset(start(node, *shaped));
    }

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
        // To what was typed. The owner may write on a later turn, and something else; until then nothing is known.
        AnyCancellable answer;
        std::string composed;  // by an input method, not yet part of the text
        std::size_t caret = 0, anchor = 0;
        std::string shown() const { return text.substr(0, caret) + composed + text.substr(caret); }
    };

    static constexpr double caretWidth = 2;

    static std::string hidden(const std::string& text) {
        std::string dots;
        for (std::size_t letters = characterCount(text); letters > 0; --letters) dots += "•";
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
        auto& editing = node.kept<Editing>();
        std::string shown = display(node);
        std::vector<TextRun> runs{{.text = shown}};
        if (shown.empty()) {
            runs[0].text = field.prompt.empty() ? " " : field.prompt;
        } else if (!editing.composed.empty()) {
            std::size_t from = display(node, editing.caret).size(), to = displayedCaret(node);
            runs = {{.text = shown.substr(0, from)},
                    {.text = shown.substr(from, to - from), .underline = true},
                    {.text = shown.substr(to)}};
        }
        return Paragraph::shape(runs, style(node), multiline && width > 0 ? width : infinity);
    }
    // Where the text begins: a long one slides so that the caret stays in sight.
    Point start(const Node& node, const Paragraph& shaped) const {
        if (node.scene.focused() != &node) return {};
        Rect caret = caretIn(node, shaped);
        return {multiline ? 0 : std::min(0.0, node.size.width - caret.right() - caretWidth),
                multiline ? std::min(0.0, node.size.height - caret.bottom()) : 0};
    }
    std::size_t displayedCaret(const Node& node) const {
        auto& editing = node.kept<Editing>();
        return display(node, editing.caret + editing.composed.size()).size();
    }
    Rect caretIn(const Node& node, const Paragraph& shaped) const {
        return shaped.caret(displayedCaret(node));
    }

    // With the control key.
    bool command(Node& node, char letter) const {
        auto& editing = node.kept<Editing>();
        auto pasteboard = container().resolveIfRegistered<Pasteboard>();
        auto [from, to] = std::minmax(editing.caret, editing.anchor);
        switch (letter) {
            case 'a':
                editing.anchor = 0;
                editing.caret = editing.text.size();
                node.lookChanged();
                return true;
            case 'c':
            case 'x':
                if (!pasteboard || field.secure || from == to) return false;
                pasteboard->setString(editing.text.substr(from, to - from));
                if (letter == 'x') replaceSelection(node, "");
                return true;
            case 'v':
                if (pasteboard) replaceSelection(node, pasteboard->string());
                return pasteboard != nullptr;
            default:
                return false;
        }
    }

    void replaceSelection(Node& node, std::string with) const {
        auto& editing = node.kept<Editing>();
        if (!multiline) std::erase(with, '\n');
        auto [from, to] = std::minmax(editing.caret, editing.anchor);
        std::string next = editing.text.substr(0, from) + with + editing.text.substr(to);
        editing.caret = editing.anchor = from + with.size();
        editing.text = next;
        text = next;
        editing.answer = mainQueue().timer(0, [&] {
            editing.answer.cancel();
            node.mustBuild();
        });
        node.sizeChanged();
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
