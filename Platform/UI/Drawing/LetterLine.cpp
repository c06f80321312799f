/*
 * Sets a text as a row of separately shaped letters, so that no shaped paragraph holds the whole
 * of it. The constructor shapes each character and adds up widths, height and ink; caret, position
 * and draw then work from the recorded offsets.
 */
#include "Platform/UI/Drawing/LetterLine.hpp"

#include "Platform/UI/Drawing/Cairo.hpp"
#include "Platform/Values/Text.hpp"

namespace platform {

namespace {

class LetterLine : public Paragraph {
 public:
    LetterLine(std::string_view text, const TextStyle& style) {
        std::size_t start = 0;
        for (std::string_view one : characters(text)) {
            auto letter = shape({{.text = std::string(one)}}, style);
            // The caret behind the letter gives its advance, which counts for a space too, where
            // the ink would be empty.
            double width = letter->caret(one.size()).x;
            // Must come before size_ grows: its width is still the place where this letter begins.
            ink_ = ink_.united(letter->ink().offset({size_.width, 0}));
            letters.push_back({start, size_.width, width, letter});
            size_ = {size_.width + width, std::max(size_.height, letter->size().height)};
            firstBaseline_ = lastBaseline_ = letter->firstBaseline();
            start += one.size();
        }
        end = start;
    }

    // Nobody has to know more than that there is one.
    const std::vector<TextRun>& text() const override {
        static const std::vector<TextRun> secret{{.text = "•"}};
        return secret;
    }
    Rect caret(std::size_t position) const override {
        // Positions are byte offsets. One inside a letter of several bytes goes to the start of
        // the next letter, or to the end of the line.
        for (const Letter& one : letters)
            if (position <= one.start) return {one.x, 0, 0, size_.height};
        return {size_.width, 0, 0, size_.height};
    }
    std::size_t position(Point at) const override {
        // The nearer side of a letter wins: for one at 20 that is 10 wide, 24 gives its start and
        // 26 the start of the next.
        for (const Letter& one : letters)
            if (at.x < one.x + one.width / 2) return one.start;
        return end;
    }
    std::string link(Point) const override { return {}; }

    void draw(cairo_t* context, const Paint& paint, ColorScheme scheme) const override {
        for (const Letter& one : letters) {
            // Each x counts from the start of the line, so the shift has to be undone before the
            // next letter.
            cairo_save(context);
            cairo_translate(context, one.x, 0);
            one.shaped->draw(context, paint, scheme);
            cairo_restore(context);
        }
    }

 private:
    struct Letter {
        std::size_t start;
        double x, width;
        std::shared_ptr<const Paragraph> shaped;
    };
    std::vector<Letter> letters;
    std::size_t end = 0;
};

}  // namespace

std::shared_ptr<const Paragraph> letterLine(std::string_view text, const TextStyle& style) {
    return std::make_shared<const LetterLine>(text, style);
}

}  // namespace platform
