#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Platform/UI/Drawing/Color.hpp"
#include "Platform/UI/Drawing/Font.hpp"
#include "Platform/UI/Drawing/Geometry.hpp"

struct _cairo;

namespace platform {

class Paint;

enum class TextAlignment : unsigned char { leading, center, trailing };
enum class Truncation : unsigned char { tail, middle, head };

// A stretch of text with a look of its own. What isn't said follows the text around it.
struct TextRun {
    std::string text;
    std::optional<Color> color = {};
    std::optional<Font> font = {};
    std::optional<Weight> weight = {};
    bool italic = false;
    bool underline = false;
    std::string link = {};

    bool operator==(const TextRun&) const = default;
};

struct TextStyle {
    Font font = {};
    double lineSpacing = 0;
    int lineLimit = 0;        // 0 is no limit
    double minimumScale = 1;  // how far the text may shrink before it is cut
    TextAlignment alignment = TextAlignment::leading;
    Truncation truncation = Truncation::tail;

    bool operator==(const TextStyle&) const = default;
};

// A text in its final shape. It is as wide as its longest line, so lines are aligned among themselves.
class Paragraph {
 public:
    // Equal texts share one paragraph, and every width that needs no break shares the unbroken one. Asking
    // again costs a look-up, so nobody needs to keep a second copy.
    static std::shared_ptr<const Paragraph> shape(const std::vector<TextRun>& text, const TextStyle& style,
                                                  double width = infinity);
    virtual ~Paragraph() = default;

    virtual const std::vector<TextRun>& text() const = 0;
    const Size& size() const { return size_; }
    const Rect& ink() const { return ink_; }  // where glyphs leave colour; may stick out
    double firstBaseline() const { return firstBaseline_; }
    double lastBaseline() const { return lastBaseline_; }
    int lines() const { return lines_; }
    bool truncated() const { return truncated_; }
    double scale() const { return scale_; }  // below 1 when it was shrunk to fit

    // Positions are bytes from the start of the whole text.
    virtual Rect caret(std::size_t position) const = 0;
    virtual std::size_t position(Point at) const = 0;
    // What a tap there opens; empty where no link stands.
    virtual std::string link(Point at) const = 0;

    // The painter's part.
    virtual void draw(_cairo* context, const Paint& paint, ColorScheme scheme) const = 0;

 protected:
    Size size_;
    Rect ink_;
    double firstBaseline_ = 0, lastBaseline_ = 0, scale_ = 1;
    int lines_ = 1;
    bool truncated_ = false;
};

}  // namespace platform
