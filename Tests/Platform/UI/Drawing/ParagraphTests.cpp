/*
 * Checks how text is shaped into lines: wrapping, shrinking and cutting, line heights, and the
 * mapping between positions in the text and points on the screen. Most tests first measure a text
 * without a width limit and then derive a narrower room from the result, so they don't depend on
 * the exact widths of a font. Positions are byte offsets into the UTF-8 text of the joined spans.
 * Shaped paragraphs are shared, so equal requests may return the same object.
 */
#include "Platform/UI/Drawing/Paragraph.hpp"

#include <gtest/gtest.h>

#include <ctime>

using namespace platform;

namespace {

const std::string sentence = "You against opponent number twelve, who has won nine games in a row";

std::shared_ptr<const Paragraph> shape(TextStyle style, double width) {
    return Paragraph::shape({{sentence}}, style, width);
}

TEST(ParagraphTest, FitsTheWidthItIsGiven) {
    double full = shape({}, infinity)->size().width;
    // The room is a share of the full width. At 0.7 a line allowed to shrink to 0.5 fits, but one
    // that stops at 0.9 is still too wide and is cut as well. At 0.3 two lines hold at most 0.6 of
    // the text.
    struct {
        const char* what;
        TextStyle style;
        double width;
        int lines;
        bool truncated, shrunk;
    } cases[] = {
        {"room enough", {}, full, 1, false, false},
        {"wraps", {}, full * 0.7, 2, false, false},
        {"cut", {.lineLimit = 1}, full * 0.7, 1, true, false},
        {"shrinks instead", {.lineLimit = 1, .minimumScale = 0.5}, full * 0.7, 1, false, true},
        {"shrinks as far as allowed, then cut",
         {.lineLimit = 1, .minimumScale = 0.9},
         full * 0.7,
         1,
         true,
         true},
        {"two lines are enough", {.lineLimit = 2}, full * 0.7, 2, false, false},
        {"two lines aren't", {.lineLimit = 2}, full * 0.3, 2, true, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        auto text = shape(c.style, c.width);
        // Half a point is allowed for rounding.
        EXPECT_LE(text->size().width, c.width + 0.5);
        EXPECT_EQ(text->lines(), c.lines);
        EXPECT_EQ(text->truncated(), c.truncated);
        EXPECT_EQ(text->scale() < 1, c.shrunk);
    }
}

TEST(ParagraphTest, AnInitialStaysWithItsName) {
    const std::string words = "more hits than D. Quint", ends = "in game 5. Quint";
    const auto isTogether = [](const std::string& text) {
        // Five points too few for one line, so the last word has to wrap.
        const double width = Paragraph::shape({{text}}, {})->size().width - 5;
        const auto wrapped = Paragraph::shape({{text}}, {}, width);
        const std::size_t name = text.find("Quint");
        // Three bytes before the name stands the "D" or the "5". Equal heights mean that it moved
        // to the next line together with the name. A capital with a period counts as an initial, a
        // number with a period does not.
        return wrapped->caret(name).y == wrapped->caret(name - 3).y;
    };
    EXPECT_TRUE(isTogether(words));
    EXPECT_FALSE(isTogether(ends));
}

TEST(ParagraphTest, SpacingStandsBetweenLinesOnly) {
    auto one = shape({.lineSpacing = 5}, infinity), two = shape({.lineSpacing = 5}, one->size().width * 0.7);
    // Two lines have one gap: at a line height of 20 this would be 45, not 50.
    EXPECT_DOUBLE_EQ(two->size().height, 2 * one->size().height + 5);
    EXPECT_GT(two->lastBaseline(), two->firstBaseline());
}

// Somebody pastes a key or a whole log, or bears an endless name.
TEST(ParagraphTest, TextsWithoutEndTakeTheirTimeOnce) {
    // Letters of one, two and three bytes, so 50,000 bytes make 50,000 "W" but 16,667 accented
    // "e". None has a space to break at, and the last is nothing but line ends.
    for (const std::string letter : {"W", "=", "ж", "e\u0301", "\n"}) {
        std::string word;
        while (word.size() < 50'000) word += letter;
        // Processor time, so that other programs running beside the test don't count.
        const auto begun = std::clock();
        const auto text = Paragraph::shape({{word}}, {}, 300);
        EXPECT_LT(double(std::clock() - begun) / CLOCKS_PER_SEC, 2) << letter;
        EXPECT_GT(text->lines(), 500);
        EXPECT_LE(text->size().width, 300.5);
    }
}

TEST(ParagraphTest, EqualTextsShareOneShape) {
    double full = shape({}, infinity)->size().width;
    // Compares pointers. Both widths hold the sentence on one line, so the extra 200 points must
    // not lead to a second shape.
    EXPECT_EQ(shape({}, full), shape({}, full + 200));
    EXPECT_EQ(shape({}, 100), shape({}, 100));
    EXPECT_NE(shape({}, 100), shape({.font = Font{.size = 12}}, 100));
}

TEST(ParagraphTest, PlainLinesAreAsWideAsTheirLetters) {
    for (const char* words : {"To AV. Waves", " two  spaces ", "Übergröße für 5 Leute", "Let’s go"})
        for (const Font& font : {Font{}, Font{.size = 31, .weight = Weight::bold, .italic = true}}) {
            SCOPED_TRACE(words);
            auto text = Paragraph::shape({{words}}, {.font = font});
            // The caret after the last byte stands where the width ends, spaces at the end
            // included.
            EXPECT_NEAR(text->size().width, text->caret(std::string(words).size()).x, 1);
        }
    double room = shape({}, infinity)->size().width * 0.7;
    // A line that is cut still uses its room to within 15 points.
    EXPECT_GT(shape({.lineLimit = 1}, room)->size().width, room - 15);
}

TEST(ParagraphTest, AnyScriptFitsItsRoom) {
    for (const char* words :
         {"Donaudampfschifffahrtselektrizitätenhauptbetriebswerkbauunterbeamtengesellschaft",
          "שחקנים שזכו בשלושה משחקים", "فاز اللاعبون بثلاث مباريات متتالية",
          "👨‍👩‍👧🇺🇸👍🏽🎉🏆👨‍👩‍👧🇺🇸👍🏽🎉🏆",
          "他们连续赢了三场比赛他们连续赢了三场比赛", "Ann שלום 5:3 مرحبا 🏆 Bob",
          "e\u0301e\u0301e\u0301e\u0301e\u0301e\u0301e\u0301e\u0301e\u0301"})
        // No narrower than a word of joined letters: torn apart, they change their form after they were measured.
        for (double width : {infinity, 120.0, 60.0})
            for (int lines : {0, 1, 2}) {
                SCOPED_TRACE(std::string(words) + " in " + std::to_string(width));
                auto text = Paragraph::shape({{words}}, {.lineLimit = lines}, width);
                EXPECT_LE(text->size().width, width + 0.5);
                EXPECT_GT(text->size().width, 10);
                // A limit of 0 means no limit; 100 merely catches runaway wrapping.
                EXPECT_LE(text->lines(), lines ? lines : 100);
                // A tap there puts the caret there.
                std::size_t end = std::string(words).size();
                // Goes from caret to position and back, and compares places instead of offsets,
                // since two offsets can share one place where writing directions meet.
                for (std::size_t at : {std::size_t(0), end})
                    if (!text->truncated() && text->lines() == 1)
                        EXPECT_NEAR(text->caret(text->position({text->caret(at).x, 5})).x, text->caret(at).x,
                                    1);
            }
}

TEST(ParagraphTest, FindsLinksAndPositions) {
    auto text = Paragraph::shape({{"Accept the "}, {.text = "Terms", .link = "app:terms"}, {" é."}}, {});
    // "Terms" takes bytes 11 to 15 and the space byte 16. The "é" fills 17 and 18, so 18 is left
    // out: no caret stands inside a letter.
    for (std::size_t position : {0, 3, 11, 16, 17, 19}) {
        Rect caret = text->caret(position);
        EXPECT_EQ(text->position({caret.x + 0.1, 5}), position);
    }
    EXPECT_EQ(text->link({text->caret(13).x, 5}), "app:terms");
    EXPECT_EQ(text->link({text->caret(3).x, 5}), "");
    // The height 50 lies below the single line, so nothing is hit although x is within the link.
    EXPECT_EQ(text->link({text->caret(13).x, 50}), "");
}

}  // namespace
