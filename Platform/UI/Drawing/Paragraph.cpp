/*
 * Lays text out with Pango and records lines, ink and glyphs for drawing and for finding places in
 * it. Paragraph::shape asks a cache for the text on unbroken lines and only when that is too wide
 * for a version broken at the given width. A LaidOutText is finished by its constructor: fit picks
 * a font scale by dressing the layout, then placeLines walks the lines and take gathers the glyphs
 * of each run. Afterwards the layout must stay as it is, because caret, position and link still
 * ask it and its lines.
 */
#include "Platform/UI/Drawing/Paragraph.hpp"

#include <hb-ot.h>

#include <cmath>

#include "Platform/UI/Drawing/Pango.hpp"
#include "Platform/UI/Drawing/ShapedText.hpp"

namespace platform {
namespace {

// Pango counts in 1024ths of a unit: 1536 is 1.5 points.
double points(int pangoUnits) {
    return double(pangoUnits) / PANGO_SCALE;
}

// Looks at bytes as unsigned, since a signed char above 0x7F would compare as negative.
bool mayCombine(std::string_view text) {
    return std::ranges::any_of(text, [](unsigned char byte) { return byte >= firstCombining; });
}
// Turns off the font feature that composes glyphs from several characters, for texts that have
// nothing to compose. The attribute covers the whole text. All layouts share this list, so whoever
// adds to it must copy it first.
PangoAttrList* withoutCombining() {
    static PangoAttrList* list = [] {
        PangoAttrList* list = pango_attr_list_new();
        pango_attr_list_insert(list, pango_attr_font_features_new("ccmp=0"));
        return list;
    }();
    return list;
}

// Pango reads a word to its end for each line that it fills: one of 10,000 letters takes as long as a book. It reads no
// further than to where an attribute begins or ends.
constexpr std::size_t longWord = 200;  // in bytes

// Counts bytes since the last space or line break. A word of exactly 200 bytes is not yet long.
bool hasLongWord(std::string_view text) {
    std::size_t length = 0;
    return std::ranges::any_of(text, [&](char byte) {
        length = byte == ' ' || byte == '\n' ? 0 : length + 1;
        return length > longWord;
    });
}

// What belongs to one character stays together.
std::size_t nextLetter(std::string_view text, std::size_t at) {
    const auto isLetter = [&] {
        const auto letter = g_utf8_get_char_validated(&text[at], gssize(text.size() - at));
        // Marks and joiners belong to the character before them, so they are passed over. For
        // broken UTF-8 the function returns values above 0x110000, which are passed over as well.
        return letter < 0x80 || (letter < 0x110000 && g_unichar_isalnum(letter));
    };
    while (at < text.size() && !isLetter()) ++at;
    // The start may already lie past the end, as divide adds 200 without looking.
    return std::min(at, text.size());
}

// Lays attributes that change nothing over every other stretch of about 200 bytes, so that Pango
// meets a boundary at least that often. 500 plain letters get one from 200 to 400 and an empty one
// at the end.
void divide(PangoAttrList* attributes, std::string_view text) {
    for (std::size_t at = 0; at < text.size();) {
        PangoAttribute* nothing = pango_attr_letter_spacing_new(0);
        nothing->start_index = unsigned(nextLetter(text, at + longWord));
        at = nextLetter(text, nothing->start_index + longWord);
        nothing->end_index = unsigned(at);
        pango_attr_list_insert(attributes, nothing);
    }
}

// "D. Quint" stays on one line.
void keepInitialsWithNames(PangoAttrList* attributes, std::string_view text) {
    for (std::size_t dot = text.find(". "); dot != std::string::npos; dot = text.find(". ", dot + 1)) {
        // Only a single capital from A to Z counts, at the start of the text or after a space.
        // "etc. " and "USA. " don't.
        const bool isInitial =
            dot > 0 && g_ascii_isupper(text[dot - 1]) && (dot == 1 || text[dot - 2] == ' ');
        // With nothing behind the space there is no name to hold on to, and the step to the next
        // character below would leave the text.
        if (!isInitial || dot + 2 == text.size()) continue;
        PangoAttribute* whole = pango_attr_allow_breaks_new(FALSE);
        whole->start_index = unsigned(dot - 1);
        // Up to the end of the name's first character is enough: in "D. Quint" the range is 0 to
        // 4, which covers the space.
        whole->end_index = unsigned(g_utf8_next_char(&text[dot + 2]) - text.data());
        pango_attr_list_insert(attributes, whole);
    }
}

class LaidOutText final : public ShapedText {
 public:
    explicit LaidOutText(const TextRequest& request)
        : ShapedText(request), layout(pango_layout_new(typesetting())) {
        std::string text;
        for (const TextRun& run : runs) text += run.text;
        pango_layout_set_text(layout.get(), text.data(), int(text.size()));
        pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
        // An infinite width can't become an int, so none is set and Pango breaks only at line
        // breaks in the text. A negative one must not get through either, since Pango reads -1 as
        // "no width".
        if (width != infinity) pango_layout_set_width(layout.get(), std::max(0, int(width * PANGO_SCALE)));
        if (style.lineLimit > 0 && width != infinity) {
            // A negative height is a number of lines, but for each paragraph of the text. A text
            // with line breaks of its own can still have more, which cut and placeLines take care
            // of.
            pango_layout_set_height(layout.get(), -style.lineLimit);
            pango_layout_set_ellipsize(layout.get(),
                                       style.truncation == Truncation::tail     ? PANGO_ELLIPSIZE_END
                                       : style.truncation == Truncation::middle ? PANGO_ELLIPSIZE_MIDDLE
                                                                                : PANGO_ELLIPSIZE_START);
        }
        // The size has to be settled first: placeLines keeps pointers to lines that a new font or
        // new attributes would throw away.
        fit();
        placeLines(text.empty());
    }

    Rect caret(std::size_t position) const override {
        int index = 0, x = 0;
        pango_layout_index_to_line_x(layout.get(), int(position), FALSE, &index, &x);
        // Keeps to the lines that were placed, as the layout may have more than the limit allows.
        // A position in a dropped line gets the last one's height and top.
        const Line& line = placed[std::size_t(std::clamp(index, 0, int(placed.size()) - 1))];
        return {line.x + points(x), line.top, 0, line.height};
    }

    std::size_t position(Point at) const override { return find(at).first; }

    std::string link(Point at) const override {
        auto [position, inside] = find(at);
        return inside ? runAt(position).link : "";
    }

 private:
    // The line belongs to the layout and lives only as long as that isn't changed.
    struct Line {
        double x, top, height;
        PangoLayoutLine* line;
    };

    // Sets fonts and attributes for one scale. fit calls it several times, and each call replaces
    // what the last one set.
    void dress(double scale) {
        scale_ = scale;
        Font first = fontOf(runs[0]);
        pango_layout_set_font_description(layout.get(), describe(first, scale).get());
        const std::string_view text = pango_layout_get_text(layout.get());
        const bool isLong = hasLongWord(text), mayHoldInitials = text.find(". ") != std::string::npos;
        // A single plain run needs no attributes for its font, and its colour needn't be told from
        // another's. This spares most of the work for simple texts.
        if (runs.size() == 1 && !first.monospacedDigits && !isLong && !mayHoldInitials) {
            if (!mayCombine(text)) pango_layout_set_attributes(layout.get(), withoutCombining());
            return;
        }
        PangoAttrList* attributes =
            mayCombine(text) ? pango_attr_list_new() : pango_attr_list_copy(withoutCombining());
        unsigned start = 0;
        for (const TextRun& run : runs) {
            Font font = fontOf(run);
            auto add = [&](PangoAttribute* attribute) {
                attribute->start_index = start, attribute->end_index = start + unsigned(run.text.size());
                pango_attr_list_insert(attributes, attribute);
            };
            add(pango_attr_font_desc_new(describe(font, scale).get()));
            if (font.monospacedDigits) add(pango_attr_font_features_new("tnum=1"));
            // Runs of equal font would be shaped as one, and then nobody could tell their colours apart.
            if (run.color || run.underline || !run.link.empty())
                add(pango_attr_foreground_new(guint16(&run - runs.data()), 0, 0));
            start += unsigned(run.text.size());
        }
        if (isLong) divide(attributes, text);
        if (mayHoldInitials) keepInitialsWithNames(attributes, text);
        pango_layout_set_attributes(layout.get(), attributes);
        // The layout holds a reference of its own by now.
        pango_attr_list_unref(attributes);
    }

    // The second test finds texts that Pango didn't shorten: those with several paragraphs, or
    // with a line limit but no width.
    bool cut() const {
        return pango_layout_is_ellipsized(layout.get()) ||
               (style.lineLimit > 0 && pango_layout_get_line_count(layout.get()) > style.lineLimit);
    }

    // Takes the largest size, down to the allowed one, at which nothing is cut. There are few of them, since a font takes
    // long to load at a size that no other text has.
    void fit() {
        dress(1);
        if (style.minimumScale >= 1 || !cut()) return;
        constexpr int sizes = 50;
        // Counts in fiftieths: a minimum of 0.5 is 25. The small deduction keeps a product that
        // rounding left a hair above 25 from becoming 26.
        int fits = int(std::ceil(style.minimumScale * sizes - 0.001)), tooLarge = sizes;
        // tooLarge is known to be cut, while fits starts as the smallest allowed size without
        // being tried. From 25 and 50 it tries 37 first and is done after at most five layouts. If
        // nothing fits, the smallest size stays and the text is cut.
        while (tooLarge - fits > 1) {
            const int middle = (fits + tooLarge) / 2;
            dress(double(middle) / sizes);
            (cut() ? tooLarge : fits) = middle;
        }
        // The last size tried may have been too large, so the chosen one is set once more.
        dress(double(fits) / sizes);
    }

    void placeLines(bool empty) {
        truncated_ = cut();
        int count = pango_layout_get_line_count(layout.get());
        if (style.lineLimit > 0) count = std::min(count, style.lineLimit);
        lines_ = count;
        // Asking for each by its number would take longer the more there are.
        std::vector<PangoLayoutLine*> lines;
        for (GSList* next = pango_layout_get_lines_readonly(layout.get()); std::ssize(lines) < count;
             next = next->next)
            lines.push_back(static_cast<PangoLayoutLine*>(next->data));
        // A round of its own for the width, because centred and trailing lines are placed within
        // the widest one. That has to be known before the first is placed.
        for (PangoLayoutLine* line : lines) {
            PangoRectangle logical;
            pango_layout_line_get_extents(line, nullptr, &logical);
            size_.width = std::max(size_.width, upToHalf(points(logical.width)));
        }
        double top = 0, spacing = std::max(style.lineSpacing, style.font.lineSpacing);
        for (PangoLayoutLine* line : lines) {
            PangoRectangle ink, logical;
            pango_layout_line_get_extents(line, &ink, &logical);
            double free = size_.width - points(logical.width);
            // Beside a line of 80, one of 60 has 20 free and starts at 0, 10 or 20.
            double x = style.alignment == TextAlignment::leading  ? 0
                       : style.alignment == TextAlignment::center ? free / 2
                                                                  : free;
            double height = upToHalf(points(logical.height));
            // Pango measures from the baseline, so the top of the line is negative. The distance
            // is rounded to half points: 10.3 becomes 10.5.
            double baseline = top + std::round(points(-logical.y) * 2) / 2;
            if (line == lines.front()) firstBaseline_ = baseline;
            lastBaseline_ = baseline;
            placed.push_back({x, top, height, line});
            // The ink can reach beyond the line's box, as in slanted letters, and so is gathered
            // apart from the size.
            ink_ = ink_.united(
                {x + points(ink.x), baseline + points(ink.y), points(ink.width), points(ink.height)});
            double pen = x;
            for (GSList* run = line->runs; run; run = run->next)
                pen += take(*static_cast<PangoGlyphItem*>(run->data), pen, baseline);
            top += height + spacing;
        }
        // Takes off the spacing added after the last line. An empty text has no height but still
        // has a placed line, which caret and find rely on.
        size_.height = empty ? 0 : top - spacing;
    }

    // Turns one run of equal font into a stretch of glyphs with places in the whole text, and
    // returns how far the pen moves on.
    double take(const PangoGlyphItem& item, double x, double baseline) {
        PangoFont* font = item.item->analysis.font;
        hb_font_t* letters = pango_font_get_hb_font(font);
        hb_face_t* face = hb_font_get_face(letters);
        Stretch stretch{pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font)),
                        letters,
                        runIndex(item.item->offset),
                        0,
                        {},
                        {},
                        hb_ot_color_has_png(face) || hb_ot_color_has_layers(face)};
        double pen = x;
        for (int i = 0; i < item.glyphs->num_glyphs; ++i) {
            const PangoGlyphInfo& glyph = item.glyphs->glyphs[i];
            if (glyph.glyph != PANGO_GLYPH_EMPTY) {
                // Characters that the font lacks carry a flag instead of a glyph number. They
                // become glyph 0, which fonts reserve for a missing one.
                unsigned long index = glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG ? 0 : glyph.glyph;
                stretch.glyphs.push_back({index, pen + points(glyph.geometry.x_offset),
                                          baseline + points(glyph.geometry.y_offset)});
            }
            // Outside the test above, since an empty glyph draws nothing but still takes its
            // width.
            pen += points(glyph.geometry.width);
        }
        stretch.width = pen - x;
        if (runs.at(stretch.run).underline) {
            PangoOwned<PangoFontMetrics> metrics(pango_font_get_metrics(font, nullptr));
            double thickness =
                std::max(0.5, points(pango_font_metrics_get_underline_thickness(metrics.get())));
            // Pango counts the position upwards from the baseline, so a line below it is negative.
            // The sign is turned because y runs downwards here.
            double below = -points(pango_font_metrics_get_underline_position(metrics.get()));
            stretch.underline = {x, baseline + std::round(below * 2) / 2, pen - x, thickness};
            ink_ = ink_.united(stretch.underline);
        }
        // A run without glyphs leaves nothing to draw, yet its width is returned all the same.
        if (stretch.font && !stretch.glyphs.empty()) stretches.push_back(std::move(stretch));
        return pen - x;
    }

    // An offset on a boundary belongs to the later run: with "ab" and "cd", 2 gives run 1. Runs
    // without text are skipped, and an offset past the end gives the last run.
    std::size_t runIndex(int offset) const {
        std::size_t index = 0, start = 0;
        while (index + 1 < runs.size() && std::size_t(offset) >= start + runs[index].text.size())
            start += runs[index++].text.size();
        return index;
    }
    const TextRun& runAt(std::size_t position) const { return runs[runIndex(int(position))]; }

    // The second value tells whether the point lies on the text itself.
    std::pair<std::size_t, bool> find(Point at) const {
        // Takes the last line that begins at or above the point. Points above the text go to the
        // first line, and those in the spacing to the line before it, though not as inside.
        const Line* line = &placed.front();
        for (const Line& next : placed)
            if (at.y >= next.top) line = &next;
        int index = 0, trailing = 0;
        // Beside the line Pango returns false with the nearest end as index. trailing is above 0
        // when the point is nearer to the character's far side.
        bool inside =
            pango_layout_line_x_to_index(line->line, int((at.x - line->x) * PANGO_SCALE), &index, &trailing);
        inside &= at.y >= line->top && at.y < line->top + line->height;
        // On a link the character under the point counts, not the nearest gap: the right half of
        // its last letter would otherwise lead to the run behind it.
        if (inside && !runAt(std::size_t(index)).link.empty()) return {std::size_t(index), true};
        const char* text = pango_layout_get_text(layout.get());
        const char* after = text + index;
        while (trailing-- > 0) after = g_utf8_next_char(after);
        // trailing counts characters while positions are bytes, hence the steps through the UTF-8
        // text.
        return {std::size_t(after - text), inside};
    }

    PangoOwned<PangoLayout> layout;
    std::vector<Line> placed;
};

}  // namespace

std::shared_ptr<const ShapedText> layOut(const TextRequest& request) {
    return std::make_shared<const LaidOutText>(request);
}

std::shared_ptr<const Paragraph> Paragraph::shape(const std::vector<TextRun>& text, const TextStyle& style,
                                                  double width) {
    static ShapedTexts texts;
    // One run without text, because dress reads runs[0] for the font.
    static const std::vector<TextRun> nothing(1);
    const std::vector<TextRun>& runs = text.empty() ? nothing : text;
    // Tries the cheaper plain line first; when that returns null, Pango does the work.
    auto simplest = [](const TextRequest& request) {
        auto plain = plainLine(request);
        return plain ? plain : layOut(request);
    };
    // The key has no real width in it, so a text that fits is shaped once for all widths. Only a
    // wider one gets an entry for each width asked for.
    auto unbroken = texts.get({runs, style, infinity}, simplest);
    return unbroken->size().width <= width ? unbroken : texts.get({runs, style, width}, simplest);
}

}  // namespace platform
