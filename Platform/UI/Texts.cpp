/*
 * Turns runs of styled words into a view that measures, draws and describes itself, and builds
 * such runs from strings or from a small part of Markdown. A Text is a value: its modifiers return
 * changed copies, and asView makes a TextElement of the last one. Sizes, baselines, links and
 * drawing all go through shape(), which keeps its paragraphs in the node until the next build. So
 * what was measured at a width is also what is drawn and touched at that width.
 */
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/Values/Text.hpp"

namespace platform {

class TextElement : public Element {
 public:
    explicit TextElement(const Text& text) : runs(text.runs), paint(text.paint) {}

    // The cast relies on the Modifiers being a Text, as it is where the constructor of Text hands
    // this function on.
    static View asView(const Modifiers& text) { return viewOf<TextElement>(static_cast<const Text&>(text)); }

    // Words or style may differ after a build, and shape() compares neither when it reuses a
    // paragraph, so both are dropped here.
    void build(Node& node) const override { node.kept<Shapes>() = {}; }
    Size measure(Node& node, Proposal offer) const override {
        // It bends only to a real width; asked for its limits it tells its unbroken shape.
        if (offer.width == 0) return {0, shape(node, infinity)->size().height};
        Size size = shape(node, offer.width)->size();
        // A short text grows to the height of its full line limit; a taller one keeps its own.
        if (node.environment().reservesLines) size.height = std::max(size.height, reserved(node));
        return size;
    }
    void draw(const Node& node, Canvas& canvas) const override {
        auto shaped = shape(node, node.proposal.width);
        const Environment& around = node.environment();
        // Plain colours sit in the runs. The paint is set for gradients only, and without one the
        // foreground around the text is used.
        if (!around.redacted) return canvas.text(shaped, {}, paint.value_or(around.foreground));
        if (isBlank()) return;  // it only holds the place
        Rect block({}, shaped->size());
        canvas.fill(Path::roundedRectangle(block, 4), around.foreground.color().opacity(0.3));
    }
    std::optional<double> firstBaseline(Node& node, Proposal offer) const override {
        return shape(node, offer.width)->firstBaseline();
    }
    bool solid(const Node& node, Point at) const override { return Rect({}, node.size).contains(at); }

    std::optional<Gesture> gesture(const Node& node, Point at) const override {
        if (linkAt(node, at).empty()) return std::nullopt;
        return Gesture{};
    }
    void touched(Node& node, const Touch& touch) const override {
        if (touch.phase != Touch::Phase::ended) return;
        std::string link = linkAt(node, touch.drag.start);
        // An OpenURL in the environment gets the link as it was written, and the browser is then
        // left out. The browser gets only a link that parses.
        if (auto* action = node.environment().find<OpenURL>()) return (*action)(link);
        auto browser = container().resolveIfRegistered<SystemBrowser>();
        if (auto url = URL::parse(link); browser && url) browser->open(*url);
    }

    void describe(const Node&, Description& description) const override {
        description.kind = "text";
        for (const TextRun& run : runs) description.text += run.text;
    }

 private:
    // Layout and drawing ask again and again for the same two.
    struct Shapes : Kept {
        std::shared_ptr<const Paragraph> unbroken, broken;
        double width = 0;
    };
    // Breaks lines only where it must. If the unbroken text is 120 wide, an offer of 200, or one
    // of 0, returns it as it is; an offer of 80 shapes it anew, and a second offer of 80 reuses
    // that. The reference leads into the node's own store, so shaping at another width replaces
    // what it refers to.
    const std::shared_ptr<const Paragraph>& shape(const Node& node, double width) const {
        auto& known = const_cast<Node&>(node).kept<Shapes>();
        const TextStyle& style = node.environment().text;
        if (!known.unbroken) known.unbroken = Paragraph::shape(runs, style);
        if (!(width > 0) || known.unbroken->size().width <= width) return known.unbroken;
        if (!known.broken || known.width != width) known.broken = Paragraph::shape(runs, style, width);
        known.width = width;
        return known.broken;
    }
    std::string linkAt(const Node& node, Point at) const {
        // Without a single link there is no need to shape anything just to answer a touch.
        if (std::ranges::none_of(runs, [](const TextRun& run) { return !run.link.empty(); })) return {};
        return shape(node, node.proposal.width)->link(at);
    }
    bool isBlank() const {
        return std::ranges::all_of(runs, [](const TextRun& run) { return trimmed(run.text).empty(); });
    }
    // Shapes blank lines to learn their height: a limit of 3 gives two line breaks and a space, so
    // three lines. Limits of 0 and 1 both give one line.
    static double reserved(const Node& node) {
        const TextStyle& style = node.environment().text;
        std::string lines(std::max(0, style.lineLimit - 1), '\n');
        return Paragraph::shape({{.text = lines + " "}}, style)->size().height;
    }

    std::vector<TextRun> runs;
    std::optional<Paint> paint;
};

// Literals are looked up as localized words, while a std::string given to Text itself is shown as
// it is.
Text text(const char* words) {
    return Text(localized(words));
}

Text::Text(std::string text) : Modifiers(TextElement::asView), runs{{.text = std::move(text)}} {}

// Words said first stand nearer to the text and win.
template <class Change>
Text Text::changed(Change change) const {
    Text changed = *this;
    for (TextRun& run : changed.runs) change(run);
    return changed;
}

Text Text::font(const Font& font) const {
    return changed([&](TextRun& run) {
        if (!run.font) run.font = font;
    });
}
Text Text::font(const Font& font, Weight weight) const {
    Font weighted = font;
    weighted.weight = weight;
    return this->font(weighted);
}
Text Text::weight(Weight weight) const {
    return changed([&](TextRun& run) {
        if (!run.weight) run.weight = weight;
    });
}
Text Text::italic() const {
    return changed([](TextRun& run) { run.italic = true; });
}
Text Text::underline(bool underlined) const {
    return changed([&](TextRun& run) { run.underline = run.underline || underlined; });
}
Text Text::link(const std::string& url) const {
    return changed([&](TextRun& run) { run.link = url; });
}
Text Text::foregroundColor(const Paint& paint) const {
    // A gradient is kept once for the whole text; a plain colour goes into each run that has none
    // yet, so joined texts can differ in colour.
    if (paint.gradient()) {
        Text painted = *this;
        if (!painted.paint) painted.paint = paint;
        return painted;
    }
    return changed([&](TextRun& run) {
        if (!run.color) run.color = paint.color();
    });
}
Text Text::operator+(const Text& next) const {
    Text both = *this;
    both.runs.insert(both.runs.end(), next.runs.begin(), next.runs.end());
    // There is room for one gradient only. The left text's own wins, and the joined text is then
    // drawn with it.
    if (!both.paint) both.paint = next.paint;
    return both;
}

// Letters gather in plain and are added before the weight changes or a link begins, so order and
// boldness stay right. After the empty run it starts with, "a **b** [c](d)" gives "a ", a bold
// "b", " " and an underlined "c" that leads to "d". A ** that is never closed makes everything
// after it bold.
Text markdown(const std::string& source) {
    Text all("");
    std::string plain;
    bool bold = false;
    auto add = [&](const std::string& text, const std::string& link) {
        if (text.empty()) return;
        Text run = bold ? Text(text).bold() : Text(text);
        all = all + (link.empty() ? run : run.link(link).underline());
    };
    auto addPlain = [&] { add(std::exchange(plain, {}), {}); };
    for (std::size_t at = 0; at < source.size();) {
        if (source.compare(at, 2, "**") == 0) {
            addPlain();
            bold = !bold;
            at += 2;
            continue;
        }
        // A bracket without "](" and a ")" after it is an ordinary letter. What stands between the
        // brackets is taken literally, even a **.
        std::size_t middle = source[at] == '[' ? source.find("](", at) : std::string::npos;
        std::size_t end = middle == std::string::npos ? middle : source.find(')', middle);
        if (end == std::string::npos) {
            plain += source[at++];
            continue;
        }
        addPlain();
        add(source.substr(at + 1, middle - at - 1), source.substr(middle + 2, end - middle - 2));
        at = end + 1;
    }
    addPlain();
    return all;
}

// Only the outermost element is looked at, so a text wrapped in another element doesn't count.
bool View::isPlainText() const {
    return dynamic_cast<const TextElement*>(element_.get()) != nullptr;
}

}  // namespace platform
