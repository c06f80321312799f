/*
 * Lays out one line of simple text by joining words that were shaped one by one and are kept for
 * the next text that has them. plainLine() turns away what needs more and has a PlainLine join()
 * the rest: it cuts the text after its spaces, takes each word from a shared cache and adds its
 * glyphs to a single stretch. A new word is a PlainLine, too, but filled by shape(), which calls
 * HarfBuzz with the font of a sample from layOut(). An object is filled once, by one of the two.
 * Questions about letters go to a full layout, made when somebody first asks.
 */
#include <algorithm>

#include "Platform/UI/Drawing/Pango.hpp"
#include "Platform/UI/Drawing/ShapedText.hpp"

namespace platform {
namespace {

// Letters of European languages, each with its accents in one: they stand side by side whatever their neighbours are.
bool isPlain(const std::string& text) {
    // Lead bytes from 0xCC on, so U+0300 and all after it, are refused, as are tabs and line
    // breaks. "é" is C3 A9 and passes, "…" begins with E2 and doesn't.
    return !text.empty() &&
           std::ranges::all_of(text, [](unsigned char byte) { return byte >= ' ' && byte < firstCombining; });
}

class PlainLine final : public ShapedText {
 public:
    using ShapedText::ShapedText;

    // False when the words don't stand side by side in one font after all.
    bool join() {
        Font font = fontOf(runs[0]);
        const std::string& text = runs[0].text;
        for (std::size_t start = 0, end; start < text.size(); start = end) {
            // A word takes the space behind it along. Without another space find() gives npos,
            // which min() turns into the last byte: "to be" becomes "to " and "be".
            end = std::min(text.find(' ', start), text.size() - 1) + 1;
            if (!append(word(text.substr(start, end - start), font))) return false;
        }
        // An infinite width is never exceeded, so the ellipsis comes just where there is a limit.
        if (stretches[0].width > width) {
            auto ellipsis = word("…", font);
            cut(width - ellipsis->size().width);
            // Fails when the ellipsis had to come from another font; then plainLine() answers
            // null.
            if (!append(ellipsis)) return false;
        }
        size_.width = upToHalf(stretches[0].width);
        return true;
    }

    // Shapes the letters of one word. Pango would look for its language, its script and its fonts first; all that is
    // known from any other text in this font. False when the font lacks a letter.
    bool shape() {
        static ShapedTexts samples;
        // `first` holds on to the sample, for its fonts are used here by bare pointers and the
        // cache may drop what nobody else holds.
        first = samples.get({{{.text = "x"}}, style, infinity}, layOut);
        if (first->glyphs().size() != 1 || first->glyphs()[0].colored) return false;
        Stretch all{first->glyphs()[0].font, first->glyphs()[0].letters, 0, 0, {}, {}, false};

        static hb_buffer_t* buffer = hb_buffer_create();
        const std::string& text = runs[0].text;
        // The buffer serves every word, so the last one's letters must go first.
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf8(buffer, text.data(), int(text.size()), 0, int(text.size()));
        hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
        hb_buffer_set_script(buffer, HB_SCRIPT_LATIN);
        hb_buffer_set_language(buffer, hb_language_get_default());
        constexpr unsigned everywhere = HB_FEATURE_GLOBAL_END;
        // Text without combining accents has nothing to compose, so that step is off. Digits of
        // equal width stand second, and count when the call below passes two features instead of
        // one.
        const hb_feature_t features[] = {{HB_TAG('c', 'c', 'm', 'p'), 0, 0, everywhere},
                                         {HB_TAG('t', 'n', 'u', 'm'), 1, 0, everywhere}};
        hb_shape(all.letters, buffer, features, style.font.monospacedDigits ? 2 : 1);

        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        firstBaseline_ = lastBaseline_ = first->firstBaseline();
        for (unsigned i = 0; i < count; ++i) {
            // After shaping, a codepoint is the glyph's number in the font, and 0 is the sign for
            // a missing letter.
            if (glyphs[i].codepoint == 0) return false;
            // HarfBuzz counts upwards and cairo downwards, hence the minus. Places come in
            // 1024ths: an advance of 5120 is 5 points.
            all.glyphs.push_back({glyphs[i].codepoint, all.width + double(places[i].x_offset) / PANGO_SCALE,
                                  firstBaseline_ - double(places[i].y_offset) / PANGO_SCALE});
            all.width += double(places[i].x_advance) / PANGO_SCALE;
        }
        size_ = {upToHalf(all.width), first->size().height};
        // Letters lean and swing out a little.
        ink_ = Rect(0, 0, all.width, size_.height).inset(-size_.height / 6);
        stretches.push_back(std::move(all));
        return true;
    }

    // Who types or taps into a text wants to know its letters, which words don't tell.
    Rect caret(std::size_t position) const override { return letters().caret(position); }
    std::size_t position(Point at) const override { return letters().position(at); }
    std::string link(Point) const override { return {}; }

 private:
    // Just the font goes into the request, so texts of different colours share their words; draw()
    // takes the colour from the line's own run. What shape() can't do is laid out by Pango and may
    // then be refused by append().
    static std::shared_ptr<const ShapedText> word(std::string text, const Font& font) {
        static ShapedTexts words;
        return words.get({{{.text = std::move(text)}}, {.font = font}, infinity}, [](auto& request) {
            auto word = std::make_shared<PlainLine>(request);
            return word->shape() ? word : layOut(request);
        });
    }

    // The first word sets font, height and baseline, and the others must have the very same font
    // object. Each glyph moves right by the width so far: after a "to " of 12 points, a "b" at 0
    // comes to 12.
    bool append(const std::shared_ptr<const ShapedText>& word) {
        if (word->glyphs().size() != 1) return false;
        const Stretch& next = word->glyphs()[0];
        if (!first) {
            first = word;
            size_ = word->size();
            firstBaseline_ = lastBaseline_ = word->firstBaseline();
            stretches.push_back({next.font, next.letters, 0, 0, {}, {}, next.colored});
        }
        Stretch& all = stretches[0];
        if (next.font != all.font) return false;
        for (cairo_glyph_t glyph : next.glyphs) {
            glyph.x += all.width;
            all.glyphs.push_back(glyph);
        }
        // The ink needs the width before this word is added to it.
        ink_ = ink_.united(word->ink().offset({all.width, 0}));
        all.width += next.width;
        return true;
    }

    void cut(double room) {
        truncated_ = true;
        Stretch& all = stretches[0];
        // The width becomes the place of the glyph that goes, which is where the ellipsis will
        // start. Glyphs at 0, 6 and 12 with a width of 18 and room for 13 lose the last one and
        // are 12 wide. If nothing fits, all of them go.
        for (; all.width > room && !all.glyphs.empty(); all.glyphs.pop_back())
            all.width = all.glyphs.back().x;
        ink_.width = std::max(0.0, all.width - ink_.x);
    }

    const Paragraph& letters() const {
        if (!laidOut) laidOut = layOut({runs, style, width});
        return *laidOut;
    }

    std::shared_ptr<const ShapedText> first;  // keeps the font
    mutable std::shared_ptr<const ShapedText> laidOut;
};

}  // namespace

std::shared_ptr<const ShapedText> plainLine(const TextRequest& request) {
    const TextRun& run = request.runs[0];
    const TextStyle& style = request.style;
    // A limited width will do if the text is to be one line cut at its end, without shrinking to
    // fit.
    bool oneLine = request.width == infinity ||
                   (style.lineLimit == 1 && style.minimumScale >= 1 && style.truncation == Truncation::tail);
    if (!oneLine || request.runs.size() > 1 || run.underline || !run.link.empty() || !isPlain(run.text))
        return nullptr;
    auto line = std::make_shared<PlainLine>(request);
    return line->join() ? line : nullptr;
}

}  // namespace platform
