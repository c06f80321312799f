#include "Platform/UI/Drawing/Paragraph.hpp"

#include <hb-ot.h>

#include <functional>
#include <unordered_map>

#include "Platform/UI/Drawing/Cairo.hpp"
#include "Platform/UI/Drawing/Glyphs.hpp"
#include "Platform/UI/Drawing/Pango.hpp"

namespace platform {
namespace {

double points(int pangoUnits) {
    return double(pangoUnits) / PANGO_SCALE;
}
// Half points are whole pixels on every phone, so what stands around a text gets sharp edges.
double upToHalf(double value) {
    return std::ceil(value * 2 - 0.01) / 2;
}

struct Request {
    const std::vector<TextRun>& runs;
    const TextStyle& style;
    double width;

    std::size_t hash() const {
        std::size_t sum = std::hash<double>()(width) ^ std::hash<double>()(style.font.size) * 31 ^
                          std::size_t(style.font.weight) * 131 ^ std::size_t(style.lineLimit) * 1031;
        for (const TextRun& run : runs) sum = sum * 1000003 ^ std::hash<std::string>()(run.text);
        return sum;
    }
};

// Composing accents is half the work of shaping, and most texts have none that stand apart from their letters.
bool mayCombine(const std::string& text) {
    constexpr unsigned char firstCombining = 0xCC;  // of U+0300 in UTF-8
    return std::ranges::any_of(text, [](unsigned char byte) { return byte >= firstCombining; });
}
PangoAttrList* withoutCombining() {
    static PangoAttrList* list = [] {
        PangoAttrList* list = pango_attr_list_new();
        pango_attr_list_insert(list, pango_attr_font_features_new("ccmp=0"));
        return list;
    }();
    return list;
}

class ShapedText final : public Paragraph {
 public:
    explicit ShapedText(const Request& request)
        : runs(request.runs),
          style(request.style),
          width(request.width),
          layout(pango_layout_new(typesetting())) {
        std::string text;
        for (const TextRun& run : runs) text += run.text;
        pango_layout_set_text(layout.get(), text.data(), int(text.size()));
        pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
        if (width != infinity) pango_layout_set_width(layout.get(), std::max(0, int(width * PANGO_SCALE)));
        if (style.lineLimit > 0 && width != infinity) {
            pango_layout_set_height(layout.get(), -style.lineLimit);
            pango_layout_set_ellipsize(layout.get(),
                                       style.truncation == Truncation::tail     ? PANGO_ELLIPSIZE_END
                                       : style.truncation == Truncation::middle ? PANGO_ELLIPSIZE_MIDDLE
                                                                                : PANGO_ELLIPSIZE_START);
        }
        fit();
        placeLines(text.empty());
    }

    bool answers(const Request& request) const {
        return width == request.width && style == request.style && runs == request.runs;
    }

    Rect caret(std::size_t position) const override {
        int index = 0, x = 0;
        pango_layout_index_to_line_x(layout.get(), int(position), FALSE, &index, &x);
        const Line& line = placed[std::size_t(std::clamp(index, 0, int(placed.size()) - 1))];
        return {line.x + points(x), line.top, 0, line.height};
    }

    std::size_t position(Point at) const override { return find(at).first; }

    std::string link(Point at) const override {
        auto [position, inside] = find(at);
        return inside ? runAt(position).link : "";
    }

    void draw(cairo_t* context, const Paint& paint, ColorScheme scheme) const override {
        cairo_matrix_t matrix;
        cairo_get_matrix(context, &matrix);
        bool upright = matrix.xy == 0 && matrix.yx == 0 && matrix.xx == matrix.yy && matrix.xx > 0;
        for (const Stretch& stretch : stretches) {
            const std::optional<Color>& own = runs[stretch.run].color;
            setSource(context, own ? Paint(*own) : paint, {{}, size_}, scheme);
            if (!stretch.underline.empty()) {
                const Rect& line = stretch.underline;
                cairo_rectangle(context, line.x, line.y, line.width, line.height);
                cairo_fill(context);
            }
            if (upright && !stretch.colored)
                drawMask(context, stretch, matrix);
            else
                drawGlyphs(context, stretch);
        }
    }

 private:
    struct Line {
        double x, top, height;
        PangoLayoutLine* line;
    };
    // Glyphs of one font and one run.
    struct Stretch {
        cairo_scaled_font_t* font;  // kept by the layout
        std::size_t run;
        std::vector<cairo_glyph_t> glyphs;
        Rect underline;
        bool colored;  // such as emoji

        // As it was last drawn.
        mutable GlyphMask mask = {};
        mutable double scale = 0;
        mutable Point phase = {};
    };

    static void drawMask(cairo_t* context, const Stretch& stretch, const cairo_matrix_t& matrix) {
        Point start{std::round(matrix.x0 * 4) / 4, std::round(matrix.y0 * 2) / 2};
        Point whole{std::floor(start.x), std::floor(start.y)}, phase = start - whole;
        if (stretch.scale != matrix.xx || !(stretch.phase == phase)) {
            stretch.mask = maskOf(stretch.font, stretch.glyphs, matrix.xx, phase);
            stretch.scale = matrix.xx, stretch.phase = phase;
        }
        const GlyphMask& mask = stretch.mask;
        if (!mask.alpha) return;
        cairo_identity_matrix(context);
        cairo_mask_surface(context, mask.alpha.get(), whole.x + mask.left, whole.y + mask.top);
        cairo_set_matrix(context, &matrix);
    }

    static void drawGlyphs(cairo_t* context, const Stretch& stretch) {
        useFont(context, stretch.font);
        cairo_show_glyphs(context, stretch.glyphs.data(), int(stretch.glyphs.size()));
    }

    Font fontOf(const TextRun& run) const {
        Font font = run.font.value_or(style.font);
        if (run.weight) font.weight = *run.weight;
        font.italic |= run.italic;
        return font;
    }

    void dress(double scale) {
        scale_ = scale;
        Font first = fontOf(runs[0]);
        pango_layout_set_font_description(layout.get(), describe(first, scale).get());
        if (runs.size() == 1 && !first.monospacedDigits) {
            if (!mayCombine(runs[0].text)) pango_layout_set_attributes(layout.get(), withoutCombining());
            return;
        }
        PangoAttrList* attributes = pango_attr_list_new();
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
        pango_layout_set_attributes(layout.get(), attributes);
        pango_attr_list_unref(attributes);
    }

    bool cut() const {
        return pango_layout_is_ellipsized(layout.get()) ||
               (style.lineLimit > 0 && pango_layout_get_line_count(layout.get()) > style.lineLimit);
    }

    // Takes the largest size, down to the allowed one, at which nothing is cut.
    void fit() {
        dress(1);
        if (style.minimumScale >= 1 || !cut()) return;
        double fits = style.minimumScale, tooLarge = 1;
        while (tooLarge - fits > 0.01) {
            double middle = (fits + tooLarge) / 2;
            dress(middle);
            (cut() ? tooLarge : fits) = middle;
        }
        dress(fits);
    }

    void placeLines(bool empty) {
        truncated_ = cut();
        int count = pango_layout_get_line_count(layout.get());
        if (style.lineLimit > 0) count = std::min(count, style.lineLimit);
        lines_ = count;
        for (int i = 0; i < count; ++i) {
            PangoRectangle logical;
            pango_layout_line_get_extents(pango_layout_get_line_readonly(layout.get(), i), nullptr, &logical);
            size_.width = std::max(size_.width, upToHalf(points(logical.width)));
        }
        double top = 0, spacing = std::max(style.lineSpacing, style.font.lineSpacing);
        for (int i = 0; i < count; ++i) {
            PangoLayoutLine* line = pango_layout_get_line_readonly(layout.get(), i);
            PangoRectangle ink, logical;
            pango_layout_line_get_extents(line, &ink, &logical);
            double free = size_.width - points(logical.width);
            double x = style.alignment == TextAlignment::leading  ? 0
                       : style.alignment == TextAlignment::center ? free / 2
                                                                  : free;
            double height = upToHalf(points(logical.height));
            double baseline = top + std::round(points(-logical.y) * 2) / 2;
            if (i == 0) firstBaseline_ = baseline;
            lastBaseline_ = baseline;
            placed.push_back({x, top, height, line});
            ink_ = ink_.united(
                {x + points(ink.x), baseline + points(ink.y), points(ink.width), points(ink.height)});
            double pen = x;
            for (GSList* run = line->runs; run; run = run->next)
                pen += take(*static_cast<PangoGlyphItem*>(run->data), pen, baseline);
            top += height + spacing;
        }
        size_.height = empty ? 0 : top - spacing;
    }

    double take(const PangoGlyphItem& item, double x, double baseline) {
        PangoFont* font = item.item->analysis.font;
        hb_face_t* face = hb_font_get_face(pango_font_get_hb_font(font));
        Stretch stretch{pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font)),
                        runIndex(item.item->offset),
                        {},
                        {},
                        hb_ot_color_has_png(face) || hb_ot_color_has_layers(face)};
        double pen = x;
        for (int i = 0; i < item.glyphs->num_glyphs; ++i) {
            const PangoGlyphInfo& glyph = item.glyphs->glyphs[i];
            if (glyph.glyph != PANGO_GLYPH_EMPTY) {
                unsigned long index = glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG ? 0 : glyph.glyph;
                stretch.glyphs.push_back({index, pen + points(glyph.geometry.x_offset),
                                          baseline + points(glyph.geometry.y_offset)});
            }
            pen += points(glyph.geometry.width);
        }
        if (runs.at(stretch.run).underline) {
            PangoOwned<PangoFontMetrics> metrics(pango_font_get_metrics(font, nullptr));
            double thickness =
                std::max(0.5, points(pango_font_metrics_get_underline_thickness(metrics.get())));
            double below = -points(pango_font_metrics_get_underline_position(metrics.get()));
            stretch.underline = {x, baseline + std::round(below * 2) / 2, pen - x, thickness};
            ink_ = ink_.united(stretch.underline);
        }
        if (stretch.font && !stretch.glyphs.empty()) stretches.push_back(std::move(stretch));
        return pen - x;
    }

    std::size_t runIndex(int offset) const {
        std::size_t index = 0, start = 0;
        while (index + 1 < runs.size() && std::size_t(offset) >= start + runs[index].text.size())
            start += runs[index++].text.size();
        return index;
    }
    const TextRun& runAt(std::size_t position) const { return runs[runIndex(int(position))]; }

    // The second value tells whether the point lies on the text itself.
    std::pair<std::size_t, bool> find(Point at) const {
        const Line* line = &placed.front();
        for (const Line& next : placed)
            if (at.y >= next.top) line = &next;
        int index = 0, trailing = 0;
        bool inside =
            pango_layout_line_x_to_index(line->line, int((at.x - line->x) * PANGO_SCALE), &index, &trailing);
        inside &= at.y >= line->top && at.y < line->top + line->height;
        if (inside && !runAt(std::size_t(index)).link.empty()) return {std::size_t(index), true};
        const char* text = pango_layout_get_text(layout.get());
        const char* after = text + index;
        while (trailing-- > 0) after = g_utf8_next_char(after);
        return {std::size_t(after - text), inside};
    }

    std::vector<TextRun> runs;
    TextStyle style;
    double width;
    PangoOwned<PangoLayout> layout;
    std::vector<Line> placed;
    std::vector<Stretch> stretches;
};

// Texts that somebody holds stay; the others go when many have come.
class ShapedTexts {
 public:
    std::shared_ptr<const ShapedText> get(const Request& request) {
        std::size_t hash = request.hash();
        auto [first, last] = texts.equal_range(hash);
        for (; first != last; ++first)
            if (first->second->answers(request)) return first->second;
        if (texts.size() >= room) {
            std::erase_if(texts, [](const auto& entry) { return entry.second.use_count() == 1; });
            room = std::max<std::size_t>(2000, texts.size() * 2);
        }
        return texts.emplace(hash, std::make_shared<const ShapedText>(request))->second;
    }

 private:
    std::unordered_multimap<std::size_t, std::shared_ptr<const ShapedText>> texts;
    std::size_t room = 2000;
};

}  // namespace

std::shared_ptr<const Paragraph> Paragraph::shape(const std::vector<TextRun>& text, const TextStyle& style,
                                                  double width) {
    static ShapedTexts texts;
    static const std::vector<TextRun> nothing(1);
    const std::vector<TextRun>& runs = text.empty() ? nothing : text;
    auto unbroken = texts.get({runs, style, infinity});
    return unbroken->size().width <= width ? unbroken : texts.get({runs, style, width});
}

}  // namespace platform
