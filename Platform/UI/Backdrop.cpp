/*
 * Draws a blurred and tinted picture of whatever was drawn before the element. What the canvas
 * holds so far is shown on a small surface of the whole scene, softened, and laid back under the
 * tint, clipped to the element. The result is kept with the node and used again until a change
 * beneath would be visible through the tint.
 */
#include "Platform/UI/Backdrop.hpp"

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Scene.hpp"

namespace platform {
namespace {

constexpr double scale = 1.0 / 8;  // of the small picture
constexpr int reach = 3;           // of its pixels, to each side

// The mean of each pixel and its neighbours, along lines of the picture.
void smear(std::vector<std::uint32_t>& pixels, int lines, int nextLine, int length, int next) {
    std::vector<std::uint32_t> line(static_cast<std::size_t>(length));
    for (int i = 0; i < lines; ++i) {
        std::uint32_t* start = pixels.data() + i * nextLine;
        // The line is copied first, because the means overwrite pixels that later means still
        // need. Rows pass next = 1, columns pass the picture's width.
        for (int j = 0; j < length; ++j) line[std::size_t(j)] = start[j * next];
        // Places beyond an end repeat the pixel at that end, so the borders don't darken.
        auto at = [&](int place) { return line[std::size_t(std::clamp(place, 0, length - 1))]; };
        for (int shift : {0, 8, 16, 24}) {
            constexpr int width = 2 * reach + 1;
            std::uint32_t sum = 0;
            for (int j = -reach; j <= reach; ++j) sum += at(j) >> shift & 255;
            for (int j = 0; j < length; ++j) {
                std::uint32_t& pixel = start[j * next];
                // Adding half the width rounds to the nearest: with a width of 7, a sum of 10
                // gives 1 and 11 gives 2. The mean can't exceed 255, so it never spills into the
                // next channel.
                pixel = (pixel & ~(255u << shift)) | (sum + width / 2) / width << shift;
                // Moves the window on by one pixel instead of adding it up anew: after j = 0,
                // place 4 comes in and place -3 goes. A negative difference wraps around, and the
                // unsigned sum still comes out right.
                sum += (at(j + reach + 1) >> shift & 255) - (at(j - reach) >> shift & 255);
            }
        }
    }
}

std::vector<std::uint32_t> softened(const Surface& sharp) {
    int width = sharp.width(), height = sharp.height();
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < height; ++y) {
        // Rows of the surface may be longer than the picture is wide, so each is copied without
        // its padding.
        const std::uint32_t* row = sharp.pixels() + y * sharp.stride() / 4;
        pixels.insert(pixels.end(), row, row + width);
    }
    // Three times the mean is as good as a bell curve.
    for (int i = 0; i < 3; ++i) {
        smear(pixels, height, width, width, 1);
        smear(pixels, width, 1, height, width);
    }
    return pixels;
}

// A digit that changes, or something small that turns, leaves nothing to be seen of it.
bool looksLike(const std::vector<std::uint32_t>& before, const std::vector<std::uint32_t>& now,
               double clearness) {
    // The clearer the tint, the less may differ. With an alpha of 0.75 the clearness is 0.25, and
    // channels may be 6 apart; under an opaque tint the limit is infinite.
    return std::ranges::equal(before, now, [most = 1.5 / clearness](std::uint32_t a, std::uint32_t b) {
        for (int shift : {0, 8, 16, 24})
            if (std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > most) return false;
        return true;
    });
}

class Backdrop : public Element {
 public:
    explicit Backdrop(const Color& tint) : tint(tint) {}

    Size measure(Node&, Proposal offer) const override { return offer.orElse({10, 10}); }
    bool solid(const Node& node, Point at) const override { return Rect({}, node.size).contains(at); }

    void draw(const Node& node, Canvas& canvas) const override {
        Rect room({}, node.size);
        // Must come before the tint is drawn, or the element would find itself in the picture.
        Picture::Ref picture = pictureBehind(node, canvas);
        auto clipped = canvas.clip(Path::rectangle(room));
        if (picture) {
            // The picture covers the whole scene, so the element's own transform is undone for it.
            auto onScreen = canvas.transform(canvas.transform().inverted());
            canvas.picture(picture, Rect({}, picture->size()));
        }
        canvas.fill(Path::rectangle(room), tint);
    }

 private:
    struct Seen : Kept {
        std::optional<Surface> sharp;
        std::vector<std::uint32_t> pixels;
        Picture::Ref soft;
    };

    Picture::Ref pictureBehind(const Node& node, const Canvas& canvas) const {
        auto& seen = const_cast<Node&>(node).kept<Seen>();
        DisplayList behind = canvas.soFar();
        // On its way out it is drawn by itself, and keeps what it showed.
        if (behind.items.empty()) return seen.soft;
        if (!seen.sharp || seen.sharp->size() != node.scene.size()) {
            seen.sharp.emplace(node.scene.size(), scale);
            // A picture of the old size must not be returned below.
            seen.soft.reset();
        }
        if (seen.sharp->show(std::move(behind)).empty() && seen.soft) return seen.soft;
        auto pixels = softened(*seen.sharp);
        double clearness = 1 - tint.in(node.environment().scheme).alpha;
        if (seen.soft && looksLike(seen.pixels, pixels, clearness)) return seen.soft;
        // These belong to the picture being shown, not to the last comparison, so slow changes add
        // up until they count. They are kept before the conversion below, to be like those they
        // are compared with.
        seen.pixels = pixels;
        std::ranges::transform(pixels, pixels.begin(), unmultiplied);
        seen.soft = Picture::pixels(seen.sharp->width(), seen.sharp->height(), pixels, scale);
        return seen.soft;
    }

    Color tint;
};

}  // namespace

View backdrop(const Color& tint) {
    return viewOf<Backdrop>(tint);
}

}  // namespace platform
