/*
 * Goes through the drawing list of a scene and returns a line for each text that fails a check,
 * naming the first failed check only. The constructor paints the screen twice, once without its
 * texts and once with a block of ink for each, then pairs text items with the views they came
 * from, whose environments hold the exemptions. faultOf then looks at the frames of these texts,
 * at what lies below them and at the contrast between the two paintings. Items and nodes are
 * references into the scene, which has to stay unchanged meanwhile.
 */
#pragma once

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "Platform/UI/Drawing/Contrast.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Outline.hpp"
#include "Platform/UI/Scrolling.hpp"

namespace platform {

// Finds the texts that a person can't read, and says why: they are cut, stick out of what they stand on, run into one
// another, have shrunk too far or are too faint. What is meant that way says so where it is written:
//
//     text(player.name).lineLimit(1).truncation(Truncation::tail)   // has to end somewhere
//     text("Used up").apply(faded, 0.3)                             // needn't be read
//
// What is disabled may be faint, too. What stands behind something else isn't looked at.
class Legibility {
 public:
    static std::vector<std::string> faults(Scene& scene) {
        scene.update();
        Legibility seen(scene);
        std::vector<std::string> faults;
        for (const Written& text : seen.texts)
            if (std::string fault = seen.faultOf(text); !fault.empty())
                faults.push_back("\"" + text.words + "\" " + fault);
        return faults;
    }

 private:
    using Item = DisplayList::Item;
    struct Written {
        std::string words;
        Rect frame;  // of its letters
        Rect seen;   // what is left of that
        const Paragraph& shaped;
        double scale;
        const Node& node;
        std::size_t place;  // among all items
    };

    explicit Legibility(Scene& scene)
        : items(scene.picture().items),
          ground(painted(scene.size(), [](const DisplayList::Text&) { return Color::clear; })),
          inked(painted(scene.size(), inkOf)) {
        std::vector<Seen> views = seenIn(scene.frontmost());
        for (std::size_t i = 0; i < items.size(); ++i) {
            auto* text = std::get_if<DisplayList::Text>(&items[i].drawing);
            if (!text || !inkOf(*text).visible()) continue;
            std::string words;
            for (const TextRun& run : text->paragraph->text()) words += run.text;
            Rect frame = items[i].transform.apply(lettersOf(*text)),
                 seen = frame.intersection(items[i].bounds);
            // The view behind an item is found by equal words and by a frame, grown by one point,
            // that holds the item's centre.
            auto writer = std::ranges::find_if(views, [&](const Seen& one) {
                return one.description.text == words &&
                       one.frame.inset(-1).contains(items[i].bounds.center());
            });
            if (writer == views.end() || coveredBehind(i)) continue;
            texts.push_back({words, frame, seen, *text->paragraph, items[i].transform.a, *writer->node, i});
            // Each view answers for one item, so two texts with the same words aren't both judged
            // by the same environment.
            views.erase(writer);
        }
    }

    std::string faultOf(const Written& text) const {
        const Environment& around = text.node.environment();
        if (around.find<corvane::Faded>()) return {};
        if (text.shaped.truncated() && !around.mayBeCut) return "is cut";

        Axis slides = slidesAlong(text.node);
        if (!contains(slides, Axis::horizontal) && text.seen.width < text.frame.width - 1)
            return "is cut at the side";
        if (!contains(slides, Axis::vertical) && text.seen.height < text.frame.height - 1)
            return "is cut above or below";
        if (!holds(paperOf(text), text.seen)) return "sticks out of what it stands on";
        for (const Written& other : texts) {
            Rect both = text.seen.intersection(other.seen);
            // Only the text drawn later reports the clash, so a pair isn't reported twice. Equal
            // words may overlap, and so may frames by up to a point.
            if (other.place < text.place && other.words != text.words && both.width > 1 && both.height > 1)
                return "runs into \"" + other.words + "\"";
        }

        constexpr double smallest = 7.5, large = 24, largeWhenBold = 18.5;
        const Font& font = text.shaped.text()[0].font.value_or(around.text.font);
        // A 20 point font in a paragraph shrunk to 0.5 and drawn at 0.7 counts as 7 points and
        // fails. The first run's font speaks for the whole paragraph.
        double size = font.size * text.shaped.scale() * text.scale;
        if (size < smallest) return "has shrunk to " + rounded(size) + " points";
        if (text.seen.height < text.frame.height / 2) return {};  // its ink is judged where it can be read
        bool easy = size >= large || (size >= largeWhenBold && font.weight >= Weight::bold);
        double contrast = contrastIn(text.seen);
        if (around.enabled && contrast < (easy ? 3 : 4.5))
            return "is too faint: " + rounded(contrast) + " to 1";
        return {};
    }

    // From the top of the capitals to the last baseline.
    static Rect lettersOf(const DisplayList::Text& text) {
        const Paragraph& shaped = *text.paragraph;
        // With the first baseline at 16 and the last at 36, the letters reach from 4 to 36, so
        // descenders don't count.
        double top = shaped.firstBaseline() * 0.25;
        Rect letters(0, top, shaped.size().width, shaped.lastBaseline() - top);
        return letters.intersection(shaped.ink()).offset(text.origin);
    }
    // Where a finger or the caret brings the rest into sight.
    static Axis slidesAlong(const Node& text) {
        int axes = text.element().focusable(text) ? int(Axis::both) : 0;
        // Scroll views add up: a horizontal one inside a vertical one excuses cuts on both axes.
        for (const Node* around = &text; around; around = around->parent)
            if (auto* scroll = around->as<ScrollView>())
                if (auto gesture = scroll->gesture(*around, {})) axes |= int(gesture->axes);
        return Axis(axes);
    }

    template <class Kind>
    bool is(std::size_t item) const {
        return std::holds_alternative<Kind>(items[item].drawing);
    }
    bool coveredBehind(std::size_t text) const {
        int masks = 0;  // their own drawing covers nothing
        // Later items are drawn on top. A Masked without a Mask before it closes a mask in which
        // the text itself lies, so the count stays at zero.
        for (std::size_t i = text + 1; i < items.size(); ++i) {
            if (is<DisplayList::Mask>(i)) ++masks;
            if (is<DisplayList::Masked>(i) && masks > 0) --masks;
            bool covers = is<DisplayList::Fill>(i) || is<DisplayList::Image>(i);
            // The centre alone decides, so a text covered only at its edge is still judged.
            if (covers && masks == 0 && items[i].bounds.contains(items[text].bounds.center())) return true;
        }
        return false;
    }
    // The nearest shape below its middle.
    Rect paperOf(const Written& text) const {
        // Walking backwards, a mask's drawing is entered at Masked and left at Mask.
        int masks = 0;
        for (std::size_t i = text.place; i-- > 0;) {
            if (is<DisplayList::Masked>(i)) ++masks;
            if (is<DisplayList::Mask>(i) && masks > 0) --masks;
            if (is<DisplayList::Fill>(i) && masks == 0 && items[i].bounds.contains(text.seen.center()))
                return items[i].bounds;
        }
        // With no shape below, the text is its own paper and holds() is true.
        return text.seen;
    }
    static bool holds(const Rect& paper, const Rect& text) {
        // The paper is grown by one point. On paper from 0 to 100, a text from 10 to 101 holds,
        // but one from 10 to 102 keeps only 91 of its 92 points and doesn't.
        Rect inside = paper.inset(-1).intersection(text);
        return inside.width >= text.width && inside.height >= text.height;
    }

    // The whole screen with plain blocks in place of its texts.
    template <class Ink>
    Surface painted(Size size, Ink ink) const {
        DisplayList blocks{items};
        for (Item& item : blocks.items)
            if (auto* text = std::get_if<DisplayList::Text>(&item.drawing)) {
                Rect block = lettersOf(*text).inset(-1);
                item.drawing = DisplayList::Fill{Path::rectangle(block), ink(*text)};
            }
        // One pixel for each point, as colorAt uses positions directly as pixel indices.
        Surface surface(size, 1);
        surface.show(std::move(blocks));
        return surface;
    }
    // Each colour of the text gets a stripe.
    static Paint inkOf(const DisplayList::Text& text) {
        if (text.paint.gradient()) return text.paint;
        const std::vector<TextRun>& runs = text.paragraph->text();
        if (runs.size() == 1) return runs[0].color.value_or(text.paint.color());
        std::vector<GradientStop> stripes;
        // Two stops at each border keep the colours from blending: red and blue give red at 0 and
        // 0.5, then blue at 0.5 and 1.
        for (std::size_t i = 0; i < runs.size(); ++i)
            for (std::size_t edge : {i, i + 1})
                stripes.push_back(
                    {runs[i].color.value_or(text.paint.color()), double(edge) / double(runs.size())});
        return linearGradient(stripes, UnitPoint::leading, UnitPoint::trailing);
    }
    // Of the fainter quarter.
    double contrastIn(const Rect& part) const {
        constexpr int columns = 16, rows = 4;
        std::vector<double> all;
        for (int column = 0; column < columns; ++column)
            for (int row = 0; row < rows; ++row) {
                Point at = part.at({(column + 0.5) / columns, (row + 0.5) / rows});
                all.push_back(contrast(colorAt(inked, at), colorAt(ground, at), ColorScheme::light));
            }
        std::ranges::sort(all);
        // Of the 64 sorted values this is the 17th lowest, so up to 16 fainter spots don't count.
        return all[all.size() / 4];
    }
    static Color colorAt(const Surface& surface, Point at) {
        int x = std::clamp(int(at.x), 0, surface.width() - 1);
        int y = std::clamp(int(at.y), 0, surface.height() - 1);
        // The stride is in bytes, four to a pixel. The mask drops the top byte and leaves the
        // colour.
        return Color(surface.pixels()[y * surface.stride() / 4 + x] & 0xFFFFFF);
    }
    static std::string rounded(double number) {
        char text[20];
        std::snprintf(text, sizeof text, "%.1f", number);
        return text;
    }

    // Has to be declared before the two surfaces, as painted() reads it while they are
    // initialised.
    const std::vector<Item>& items;
    Surface ground, inked;
    std::vector<Written> texts;
};

}  // namespace platform
