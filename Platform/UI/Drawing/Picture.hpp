#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Platform/UI/Drawing/Color.hpp"
#include "Platform/UI/Drawing/Font.hpp"
#include "Platform/UI/Drawing/Geometry.hpp"

struct _cairo;

namespace platform {

// How a tint meets a picture: it fills the picture's shape, or its colours are multiplied by it.
enum class Tinting : unsigned char { shape, multiply };

// A bitmap or a vector drawing. All sources answer null when there is no such picture or it can't be read.
class Picture {
 public:
    using Ref = std::shared_ptr<const Picture>;

    // The picture of that name among the resources; the program's own win. "name@2x.png" has two pixels a point.
    static Ref named(const std::string& name);
    // A drawn sign such as "checkmark.circle.fill". It follows the font around it in size and the text in
    // colour.
    static Ref symbol(const std::string& name);
    // Only what came with the program or was made by it: drawings, PNG and JPEG.
    static Ref load(const std::string& file);
    // For photos from anywhere: PNG and JPEG of up to 40 million pixels. It keeps as many of them as it takes to cover
    // that room, and may be used on any thread.
    static Ref decode(std::string_view data, Size roomInPixels = {infinity, infinity});
    // 0xAARRGGBB, colour not multiplied by alpha, row by row.
    static Ref pixels(int width, int height, const std::vector<std::uint32_t>& colors, double scale = 1);
    // Room for one that isn't there at present.
    static Ref space(Size size);
    virtual ~Picture() = default;

    // In points, when nobody resizes it.
    virtual Size size() const = 0;
    virtual bool isSymbol() const { return false; }
    // Drawn in whatever colour the text around it has: symbols, and drawings in `currentColor`.
    virtual bool isTemplate() const { return false; }
    Size size(const Font& font) const {
        return isSymbol() ? size() * (font.size / size().height * 1.15) : size();
    }

    // The painter's part: fills the frame in the context's present scale.
    virtual void draw(_cairo* context, const Rect& frame, const Color::Components* tint,
                      Tinting tinting) const = 0;
};

// Moving pictures without sound: a GIF or WebP file of the program's own, all of it in memory.
struct Film {
    using Ref = std::shared_ptr<const Film>;
    struct Frame {
        Picture::Ref picture;
        double seconds;
    };
    std::vector<Frame> frames;

    static Ref load(const std::string& file);
};

}  // namespace platform
