// Text fields and editors.

#include <algorithm>

#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Drawing/LetterLine.hpp"
#include "Platform/UI/Editing.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/Values/Cryptography.hpp"
#include "Platform/Values/Text.hpp"

namespace platform {

namespace {

// digits() puts this into the environment. A field that finds it keeps only digits in its text and
// shows them grouped; each X in the pattern is room for one digit.
struct DigitGroups {
    std::string pattern;
    bool operator==(const DigitGroups&) const = default;
};

// An address that was copied from a letter keeps its words apart.
std::string inOneLine(std::string text) {
    // Taking out '\r' first lets the loop find every line break at the end, and those must go
    // before the rest turn into spaces. "a\r\nb\n" becomes "a b" and not "a b ".
    std::erase(text, '\r');
    while (text.ends_with('\n')) text.pop_back();
    std::ranges::replace(text, '\n', ' ');
    return text;
}

// Places in the typed text and places in what is shown differ as soon as there are dots, groups or
// composed letters. Typing counts in the first, Paragraph in the second; written() leads from one
// to the other and placeAt() back. Editing goes through replaceSelection(), which alone writes to
// the owner's binding.
class Field : public Element {
 public:
    Field(TextField field, FieldText text, bool multiline, Site site)
        : Element(site), field(std::move(field)), text(std::move(text)), multiline(multiline) {}

    void build(Node& node) const override {
        auto& typing = node.kept<Typing>();
        SecretText now = node.listen([&] { return text.value(); });
        // The owner may keep the digits with spaces between them, so they are brought to the same
        // form as the typed text before the two are compared.
        if (groups(node)) now = digitsIn(now.reveal());
        // Only a text that differs is adopted, so a build for some other reason leaves the editing
        // as it is. While an answer is awaited, the owner's value may still be the old one and
        // would undo what was just typed.
        if (!(now == typing.text()) && !typing.answer) typing.adopt(now);
    }

    Size measure(Node& node, Proposal offer) const override {
        auto shaped = shape(node, offer.width);
        // A space is shaped to get the height of a line, so a field on one line is equally high
        // whether it is empty, filled or shows its prompt.
        double line = Paragraph::shape({{.text = " "}}, style(node))->size().height;
        // A field takes the width it is offered. Only when the offer is open does it go by its
        // text, and then by no less than 20, so that an empty one can still be hit.
        double width = offer.width == Proposal::open ? std::max(shaped->size().width, 20.0) : offer.width;
        if (!multiline) return {width, line};
        return {width, offer.height == Proposal::open ? std::max(line, shaped->size().height) : offer.height};
    }

    void draw(const Node& node, Canvas& canvas) const override {
        auto& typing = node.kept<Typing>();
        const Environment& around = node.environment();
        Color tint = around.tint.value_or(Color::blue);
        bool focused = node.scene.focused() == &node;
        auto shaped = shape(node, node.size.width);
        Rect caret = caretIn(node, *shaped);
        // The clip is wider than the field by one caret on either side, or the caret before the
        // first letter, which starts at -2, would be cut off.
        auto clipped =
            canvas.clip(Path::rectangle(Rect({}, node.size).inset({0, -caretWidth, 0, -caretWidth})));
        auto moved = canvas.translate(start(node, *shaped));
        if (focused && typing.selects()) {
            auto [from, to] = typing.selection();
            // Both ends of the selection go through written(), as the paragraph counts what is
            // shown: each dot takes three bytes there, whatever letter it stands for.
            Rect selected =
                shaped->caret(written(node, from).size()).united(shaped->caret(written(node, to).size()));
            canvas.fill(Path::rectangle(selected), tint.opacity(0.25));
        }
        {
            // Nothing written means that shape() returned the prompt, which is drawn fainter than
            // a real text.
            auto fainter = canvas.opacity(written(node).empty() ? 0.65 : 1);
            canvas.text(shaped, {}, around.foreground);
        }
        // Between the letters, touching neither; before the first there is room enough.
        double left = caret.x == 0 ? -caretWidth : caret.x - caretWidth / 2;
        // With the caret at 10 the bar reaches from 9 to 11. It is left out where the field isn't
        // focused.
        if (focused) canvas.fill(Path::rectangle({left, caret.y, caretWidth, caret.height}), tint);
    }

    std::optional<double> firstBaseline(Node& node, Proposal offer) const override {
        return shape(node, offer.width)->firstBaseline();
    }

    bool solid(const Node& node, Point at) const override { return Rect({}, node.size).contains(at); }
    std::optional<Gesture> gesture(const Node&, Point) const override { return Gesture{}; }
    void touched(Node& node, const Touch& touch) const override {
        if (touch.phase != Touch::Phase::ended) return;
        pointTo(node, touch.drag.location);
        auto& typing = node.kept<Typing>();
        // Selecting a word would show where the words of a hidden text end, so a second click
        // there selects everything.
        if (touch.again && hides())
            typing.select(0, typing.text().size());
        else if (touch.again)
            typing.selectWord(typing.caret());
    }
    void pointTo(Node& node, Point at, bool selecting = false) const {
        // The place is found before the focus moves: start() depends on the focus and on how far
        // the text was slid, and the point refers to the text as it was drawn until now.
        node.kept<Typing>().move(placeAt(node, at), selecting);
        node.scene.moveFocus(&node);
        node.lookChanged();
    }

    bool hasText(const Node& node) const { return !node.kept<Typing>().text().empty(); }

    bool focusable(const Node& node) const override { return node.environment().enabled; }
    void focusChanged(Node& node, bool gained) const override {
        // The text begins at its start again, both for a field that is left and for one that is
        // entered.
        node.kept<Typing>().slid = {};
        field.onEditingChanged(gained);
    }

    bool typed(Node& node, const TextEvent& event) const override {
        auto& typing = node.kept<Typing>();
        // Input methods learn what is composed with them.
        if (event.composing && hides()) return true;
        // What is composed takes the place of what was selected.
        if (!event.composing || (!event.text.empty() && typing.selects()))
            replaceSelection(node, event.composing ? "" : event.text);
        // Composed letters stay out of the text and out of the owner's value. written() only shows
        // them at the caret until the input method hands over the final text, which also empties
        // them here.
        typing.composed = event.composing ? event.text : std::string();
        node.sizeChanged();
        return true;
    }

    // Returns whether the key was used. Moves end in lookChanged() below, while changes of the
    // text return earlier, as replaceSelection() reports the new size itself.
    bool key(Node& node, const KeyEvent& event) const override {
        auto& typing = node.kept<Typing>();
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
                // Without a selection the letter before the caret, or with control the word, is
                // selected first and then replaced by nothing. At the start of the text nothing
                // gets selected, and replaceSelection() returns at once.
                if (!typing.selects()) stepBack(typing, event.control, true);
                replaceSelection(node, "");
                return true;
            case Key::forwardDelete:
                if (!typing.selects()) stepAhead(typing, event.control, true);
                replaceSelection(node, "");
                return true;
            case Key::left:
                stepBack(typing, event.control, event.shift);
                break;
            case Key::right:
                stepAhead(typing, event.control, event.shift);
                break;
            case Key::home:
                typing.move(0, event.shift);
                break;
            case Key::end:
                typing.move(typing.text().size(), event.shift);
                break;
            case Key::up:
            case Key::down: {
                // One line up or down is a point one caret height away from the middle of the
                // caret, looked up as if it had been touched.
                Rect line = caret(node);
                double way = event.key == Key::up ? -line.height : line.height;
                typing.move(placeAt(node, line.center() + Point{0, way}), event.shift);
                break;
            }
            case Key::character:
                // A letter without control isn't used up here; typed() is what puts text into the
                // field.
                return event.control && command(node, event.character);
            default:
                return false;
        }
        node.lookChanged();
        return true;
    }

    // In the coordinates of the node, with the sliding included, unlike caretIn(), which counts
    // from where the text begins.
    Rect caret(const Node& node) const override {
        auto shaped = shape(node, node.size.width);
        return caretIn(node, *shaped).offset(start(node, *shaped));
    }

    void describe(const Node& node, Description& description) const override {
        description.kind = multiline ? "text editor" : field.secure ? "secure field" : "text field";
        // The dots depend on hides() here and not on secure alone: a secret text that can be read
        // on the screen is still described by dots.
        SecretText now = written(node, node.kept<Typing>().text().reveal(), hides());
        description.text = now.empty() ? field.prompt : now.reveal();
        if (node.scene.focused() == &node) description.states.push_back("focused");
        if (!node.environment().enabled) description.states.push_back("disabled");
    }

 private:
    // Lives in the node, while a Field is const and may be replaced by a new one at a build.
    // Caret, selection and an awaited answer have to outlast that.
    struct Typing : Kept, Editing {
        // To what was typed. The owner may write on a later turn, and something else; until then nothing is known.
        AnyCancellable answer;
        std::string composed;  // by an input method, not yet part of the text
        mutable Point slid;    // a long text, so that the caret is in sight
    };

    static constexpr double caretWidth = 2;

    // Then nothing leads from the field to its text but what is seen on the screen.
    bool hides() const { return field.secure || text.secret; }

    const DigitGroups* groups(const Node& node) const { return node.environment().find<DigitGroups>(); }

    // As it is seen on the screen.
    SecretText written(const Node& node, std::string_view part, bool dots) const {
        // One dot stands for each letter and not for each byte. With groups the dots are grouped
        // just as the digits would be.
        std::string hidden;
        for (std::size_t letters = dots ? characterCount(part) : 0; letters > 0; --letters) hidden += "•";
        if (auto* digits = groups(node)) return grouped(dots ? hidden : part, digits->pattern);
        return SecretText(dots ? hidden : part);
    }
    // Up to a place in the text, with what is composed at the caret.
    SecretText written(const Node& node, std::size_t end = std::string::npos) const {
        // The end counts in the text with the composed letters put in at the caret. With "ab"
        // typed, the caret after "a" and "x" composed, an end of 2 gives "ax".
        auto& typing = node.kept<Typing>();
        std::string_view text = typing.text().reveal();
        SecretText all = SecretText::joined(
            {text.substr(0, typing.caret()), typing.composed, text.substr(typing.caret())});
        return written(node, all.reveal().substr(0, end), field.secure);
    }
    // The last place that is written before the point.
    std::size_t placeAt(const Node& node, Point at) const {
        auto& typing = node.kept<Typing>();
        auto shaped = shape(node, node.size.width);
        std::size_t pointed = shaped->position(at - start(node, *shaped));
        // Letters shown as they are have the same places in both texts. The limit is needed
        // because composed letters are shown but not yet part of the text.
        if (!field.secure && !groups(node)) return std::min(pointed, typing.text().size());
        // Walks letter by letter until the written part reaches the point. In a secure "abc" a
        // point at byte 6 passes 0 and 3 bytes and stops at place 2, behind the second dot.
        std::size_t place = 0;
        while (place < typing.text().size() && written(node, place).size() < pointed)
            place = typing.after(place);
        return place;
    }

    TextStyle style(const Node& node) const {
        TextStyle style = node.environment().text;
        // The limit that the surroundings set for texts doesn't count for a field on one line,
        // whose text slides instead; prompt() sets its own.
        if (!multiline) style.lineLimit = 0;
        return style;
    }
    std::shared_ptr<const Paragraph> shape(const Node& node, double width) const {
        auto& typing = node.kept<Typing>();
        SecretText all = written(node);
        std::string_view shown = all.reveal();
        if (shown.empty()) return prompt(node, width);
        // A secret text that is shown in letters doesn't go through TextRun or Paragraph::shape(),
        // which would need it as a std::string. This return also comes before the underlining, as
        // typed() lets nothing be composed in such a field.
        if (text.secret && !field.secure) return letterLine(shown, style(node));
        std::vector<TextRun> runs{{.text = std::string(shown)}};
        // The written text is cut in three at the caret and at the end of what is composed, and
        // only the middle is underlined. All three cuts count in written bytes.
        if (!typing.composed.empty()) {
            std::size_t from = written(node, typing.caret()).size(), to = writtenCaret(node);
            runs = {{.text = std::string(shown.substr(0, from))},
                    {.text = std::string(shown.substr(from, to - from)), .underline = true},
                    {.text = std::string(shown.substr(to))}};
        }
        return Paragraph::shape(runs, style(node), multiline && width > 0 ? width : infinity);
    }

    // Unlike what is typed it can't be slid into sight, so it shrinks, or ends in dots.
    std::shared_ptr<const Paragraph> prompt(const Node& node, double width) const {
        TextStyle style = this->style(node);
        if (!multiline) style.lineLimit = 1;
        // A single space takes the place of a missing prompt, so that there is a line to measure
        // and to put the caret in.
        return Paragraph::shape({{.text = field.prompt.empty() ? " " : field.prompt}}, style,
                                !multiline && width > 0 ? width : infinity);
    }

    std::size_t writtenCaret(const Node& node) const {
        auto& typing = node.kept<Typing>();
        // The caret stands behind the composed letters, where the next one will appear.
        return written(node, typing.caret() + typing.composed.size()).size();
    }
    Rect caretIn(const Node& node, const Paragraph& shaped) const { return shaped.caret(writtenCaret(node)); }
    // Where the text begins: a long one slides, no further than it must, to keep the caret in sight.
    Point start(const Node& node, const Paragraph& shaped) const {
        // A prompt that has shrunk is lower than the line, so it is centred: 14 high in a field of
        // 20, it starts at 3.
        if (!multiline && written(node).empty()) return {0, (node.size.height - shaped.size().height) / 2};
        // A field without focus shows its text from the start.
        if (node.scene.focused() != &node) return {};
        Rect caret = caretIn(node, shaped);
        // Keeps the old offset as long as the caret stays in sight. With a room of 100, a length
        // of 150 and the caret from 120 to 122, an offset of 0 becomes 100 - 122 = -22. If the
        // caret then goes back to 10, the offset rises to -10, which puts the caret at the left
        // edge. It never gets above 0, so no gap opens before the text.
        auto slide = [](double before, double room, double length, double from, double to) {
            double least = std::max(-from, std::min(0.0, room - length));
            return std::max(least, std::min({before, 0.0, room - to}));
        };
        Point& slid = node.kept<Typing>().slid;
        if (multiline)
            slid.y = slide(slid.y, node.size.height, shaped.size().height, caret.y, caret.bottom());
        else
            slid.x = slide(slid.x, node.size.width, shaped.size().width + caretWidth, caret.x,
                           caret.x + caretWidth);
        return slid;
    }

    // By a letter or a word. Where the words end in a hidden text is nobody's business.
    void stepBack(Typing& typing, bool word, bool selecting) const {
        if (word)
            typing.move(hides() ? 0 : typing.wordBefore(typing.caret()), selecting);
        else
            typing.moveBack(selecting);
    }
    // In a hidden text a step by a word goes all the way to the end, as stepBack() goes to the
    // start.
    void stepAhead(Typing& typing, bool word, bool selecting) const {
        if (word)
            typing.move(hides() ? typing.text().size() : typing.wordAfter(typing.caret()), selecting);
        else
            typing.moveAhead(selecting);
    }

    // With the control key.
    bool command(Node& node, char letter) const {
        auto& typing = node.kept<Typing>();
        auto pasteboard = container().resolveIfRegistered<Pasteboard>();
        switch (letter) {
            case 'a':
                typing.select(0, typing.text().size());
                node.lookChanged();
                return true;
            case 'c':
            case 'x':
                // A hidden text is neither copied nor cut. The answer is then false, as it is
                // without a selection, so the key counts as not used.
                if (!pasteboard || hides() || !typing.selects()) return false;
                pasteboard->setString(std::string(typing.selected()));
                if (letter == 'x') replaceSelection(node, "");
                return true;
            case 'v':
                // Pasting works in hidden fields too, as it gives away nothing of what is there.
                // What is pasted passes through the same rules as what is typed.
                if (pasteboard) replaceSelection(node, pasteboard->string());
                return pasteboard != nullptr;
            default:
                return false;
        }
    }

    // Typing, deleting, cutting and pasting all end here: what comes in is fitted to the field,
    // put in place of the selection, and handed to the owner. Without a selection and without new
    // text the owner hears nothing.
    void replaceSelection(Node& node, std::string with) const {
        auto& typing = node.kept<Typing>();
        if (with.empty() && !typing.selects()) return;
        if (!multiline) with = inOneLine(std::move(with));
        if (auto* digits = groups(node)) {
            auto places = std::size_t(std::ranges::count(digits->pattern, 'X'));
            // What is selected makes room for the new digits. With 8 places, 6 digits and 2 of
            // them selected, 4 are taken and 4 more may come.
            std::size_t taken = typing.text().size() - typing.selected().size();
            SecretText fitting = digitsIn(with, places - std::min(places, taken));
            // A letter hit by mistake doesn't delete what is selected.
            if (fitting.empty() && !with.empty()) return wipe(with);
            typing.replaceSelection(fitting.reveal());
        } else {
            typing.replaceSelection(with);
        }
        wipe(with);
        // The owner gets the bare text, without groups, dots or composed letters.
        text.value = typing.text();
        // A turn later the answer counts as given: cancelling it lets build() adopt again, and the
        // build asked for here then takes over whatever the owner has made of the text.
        typing.answer = mainQueue().timer(0, [&] {
            typing.answer.cancel();
            node.mustBuild();
        });
        node.sizeChanged();
    }
    void submit(Node& node) const {
        // Without a Submit in the environment the enter key still gives up the focus.
        if (auto* action = node.environment().find<Submit>()) (*action)();
        node.scene.moveFocus(nullptr);
    }

    TextField field;
    FieldText text;
    bool multiline;
};

// A drag along the line selects; one across it means what lies around, such as the page.
class Selecting : public Modifier {
 public:
    using Modifier::Modifier;

    std::optional<Gesture> gesture(const Node& node, Point) const override {
        // An empty field has nothing to select, so a drag on it is left to the views around.
        if (!field(node).hasText(*node.child())) return std::nullopt;
        return Gesture{.kind = Gesture::Kind::drag, .distance = 10, .axes = Axis::horizontal, .alone = true};
    }
    void touched(Node& node, const Touch& touch) const override {
        bool& selecting = node.kept<Finger>().selects;
        bool goesOn = touch.phase == Touch::Phase::changed;
        // The first change sets the caret to where the finger came down, and from there the line
        // below stretches the selection. The last event of the drag still moves its end before the
        // flag is reset.
        if (goesOn && !std::exchange(selecting, true)) field(node).pointTo(*node.child(), touch.drag.start);
        if (selecting) field(node).pointTo(*node.child(), touch.drag.location, true);
        selecting = goesOn;
    }

 private:
    struct Finger : Kept {
        bool selects = false;
    };
    // The cast holds because fieldOf() puts a Selecting directly around a Field; nothing may come
    // between the two.
    static const Field& field(const Node& node) { return static_cast<const Field&>(node.child()->element()); }
};

// The one place where prompts are localized, so those who call it pass them on as they got them.
View fieldOf(TextField field, FieldText text, bool multiline, Site site) {
    field.prompt = localized(field.prompt);
    return viewOf<Selecting>(viewOf<Field>(std::move(field), std::move(text), multiline, site));
}

}  // namespace

// Lets an owner that keeps a std::string be used like one that keeps a SecretText, by converting
// on each read and each write. The owner's own copy remains an ordinary string.
Binding<SecretText> FieldText::plain(const Binding<std::string>& text) {
    return {[text] { return SecretText(text()); },
            [text](const SecretText& next) { text = std::string(next.reveal()); }};
}

View textField(const TextField& field, const FieldText& text, Site site) {
    return fieldOf(field, text, false, site);
}
View textField(const std::string& prompt, const FieldText& text, Site site) {
    return textField(TextField{.prompt = prompt}, text, site);
}
View secureField(const std::string& prompt, const FieldText& text, Site site) {
    return textField(TextField{.prompt = prompt, .secure = true}, text, site);
}
View textEditor(const Binding<std::string>& text, Site site) {
    return fieldOf(TextField{}, text, true, site);
}

// Reaches fields through the environment, so it can be said of a view that holds several of them.
// "XXXX XXXX" gives each of them room for 8 digits.
View Modifiers::digits(const std::string& groups) const {
    return environment(DigitGroups{groups});
}

}  // namespace platform
