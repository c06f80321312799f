#pragma once

#include <hb.h>

#include <unordered_map>

#include "Platform/UI/Drawing/Glyphs.hpp"
#include "Platform/UI/Drawing/Paragraph.hpp"

// Only for the sources that shape text.
namespace platform {

struct TextRequest {
    const std::vector<TextRun>& runs;
    const TextStyle& style;
    double width;

    std::size_t hash() const;
};

// Glyphs where they belong, whoever put them there.
class ShapedText : public Paragraph {
 public:
    // Glyphs of one font and one run.
    struct Stretch {
        cairo_scaled_font_t* font;  // both kept by who shaped it
        hb_font_t* letters;
        std::size_t run;
        double width;
        std::vector<cairo_glyph_t> glyphs;
        Rect underline;
        bool colored;  // such as emoji

        // As it was last drawn.
        mutable GlyphMask mask = {};
        mutable double scale = 0;
        mutable Point phase = {};
    };

    explicit ShapedText(const TextRequest& request)
        : runs(request.runs), style(request.style), width(request.width) {}

    bool answers(const TextRequest& request) const {
        return width == request.width && style == request.style && runs == request.runs;
    }
    const std::vector<TextRun>& text() const override { return runs; }
    const std::vector<Stretch>& glyphs() const { return stretches; }

    void draw(cairo_t* context, const Paint& paint, ColorScheme scheme) const override;

 protected:
    Font fontOf(const TextRun& run) const;

    std::vector<TextRun> runs;
    TextStyle style;
    double width;
    std::vector<Stretch> stretches;
};

// Any text at all, shaped by Pango.
std::shared_ptr<const ShapedText> layOut(const TextRequest& request);
// One line of plain text, made from words that were shaped before: screens say the same words again and again. Null
// when the text asks for more than that.
std::shared_ptr<const ShapedText> plainLine(const TextRequest& request);

// Texts that somebody holds stay; the others go when many have come.
class ShapedTexts {
 public:
    template <class Shape>
    std::shared_ptr<const ShapedText> get(const TextRequest& request, Shape shape) {
        std::size_t hash = request.hash();
        auto [first, last] = texts.equal_range(hash);
        for (; first != last; ++first)
            if (first->second->answers(request)) return first->second;
        if (texts.size() >= room) {
            std::erase_if(texts, [](const auto& entry) { return entry.second.use_count() == 1; });
            room = std::max(fewAtOnce, texts.size() * 2);
        }
        return texts.emplace(hash, shape(request))->second;
    }

 private:
    std::unordered_multimap<std::size_t, std::shared_ptr<const ShapedText>> texts;
    // Thousands would hold up the picture in which they go.
    static constexpr std::size_t fewAtOnce = 400;
    std::size_t room = fewAtOnce;
};

// The first byte of what may combine with the letter before it, such as an accent of its own: U+0300 in UTF-8. Composing
// is half the work of shaping, and most texts have none of that.
inline constexpr unsigned char firstCombining = 0xCC;

// Half points are whole pixels on every phone, so what stands around a text gets sharp edges.
inline double upToHalf(double value) {
    return std::ceil(value * 2 - 0.01) / 2;
}

}  // namespace platform
