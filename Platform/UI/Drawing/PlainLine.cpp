#include <algorithm>

#include "Platform/UI/Drawing/ShapedText.hpp"

namespace platform {
namespace {

// Letters of European languages, each with its accents in one: they stand side by side whatever their neighbours are.
bool isPlain(const std::string& text) {
    constexpr unsigned char firstControlEnd = 0x20, firstCombining = 0xCC;  // of U+0300 in UTF-8
    return !text.empty() && std::ranges::all_of(text, [](unsigned char byte) {
        return byte >= firstControlEnd && byte < firstCombining;
    });
}

class PlainLine final : public ShapedText {
 public:
    using ShapedText::ShapedText;

    // False when the words don't stand side by side in one font after all.
    bool join() {
        Font font = fontOf(runs[0]);
        const std::string& text = runs[0].text;
        for (std::size_t start = 0, end; start < text.size(); start = end) {
            end = std::min(text.find(' ', start), text.size() - 1) + 1;
            if (!append(word(text.substr(start, end - start), font))) return false;
        }
        if (stretches[0].width > width) {
            auto ellipsis = word("…", font);
            cut(width - ellipsis->size().width);
            if (!append(ellipsis)) return false;
        }
        size_.width = upToHalf(stretches[0].width);
        return true;
    }

    // Who types or taps into a text wants to know its letters, which words don't tell.
    Rect caret(std::size_t position) const override { return letters().caret(position); }
    std::size_t position(Point at) const override { return letters().position(at); }
    std::string link(Point) const override { return {}; }

 private:
    static std::shared_ptr<const ShapedText> word(std::string text, const Font& font) {
        static ShapedTexts words;
        return words.get({{{.text = std::move(text)}}, {.font = font}, infinity}, layOut);
    }

    bool append(const std::shared_ptr<const ShapedText>& word) {
        if (word->glyphs().size() != 1) return false;
        const Stretch& next = word->glyphs()[0];
        if (!first) {
            first = word;
            size_ = word->size();
            firstBaseline_ = lastBaseline_ = word->firstBaseline();
            stretches.push_back({next.font, 0, 0, {}, {}, next.colored});
        }
        Stretch& all = stretches[0];
        if (next.font != all.font) return false;
        for (cairo_glyph_t glyph : next.glyphs) {
            glyph.x += all.width;
            all.glyphs.push_back(glyph);
        }
        ink_ = ink_.united(word->ink().offset({all.width, 0}));
        all.width += next.width;
        return true;
    }

    void cut(double room) {
        truncated_ = true;
        Stretch& all = stretches[0];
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
    bool oneLine = request.width == infinity ||
                   (style.lineLimit == 1 && style.minimumScale >= 1 && style.truncation == Truncation::tail);
    if (!oneLine || request.runs.size() > 1 || run.underline || !run.link.empty() || !isPlain(run.text))
        return nullptr;
    auto line = std::make_shared<PlainLine>(request);
    return line->join() ? line : nullptr;
}

}  // namespace platform
