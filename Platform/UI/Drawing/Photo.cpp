/*
 * Decodes a JPEG or PNG into a Cairo surface that is upright and just covers the room asked for.
 * readPhoto() finds out how the picture was held, lets the decoder for its format fill a surface,
 * and has upright() turn and shrink it in one painting where that is still needed. Both decoders
 * weigh the cost from the header or the raw bytes before they reserve pixels. Every failure comes
 * out as an empty optional.
 */
#include "Platform/UI/Drawing/Photo.hpp"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

#include "Platform/UI/Drawing/Orientation.hpp"

namespace platform {

namespace {

// At four bytes a pixel this is 160 MB.
constexpr double mostPixels = 40e6;
constexpr double mostWork = 250e6;  // pixels, counted each time that they are decoded

CairoSurface surface(int width, int height) {
    CairoSurface made(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
    // Cairo reports a failure through the status of an object that isn't null, so it is turned
    // into null here.
    return cairo_surface_status(made.get()) == CAIRO_STATUS_SUCCESS ? std::move(made) : nullptr;
}

Size sizeOf(const CairoSurface& pixels) {
    return {double(cairo_image_surface_get_width(pixels.get())),
            double(cairo_image_surface_get_height(pixels.get()))};
}

// What is left of the size when it only has to cover the room.
Size covering(Size room, Size size) {
    // The larger ratio wins, so both sides reach the room: 4000 x 3000 in 400 x 400 becomes 533 x
    // 400. Nothing is enlarged, and an infinite room keeps the size.
    double part = std::min(1.0, std::max(room.width / size.width, room.height / size.height));
    return {std::max(1.0, std::round(size.width * part)), std::max(1.0, std::round(size.height * part))};
}

// Photos that get sharper step by step are decoded once for each step, and a few bytes make another one.
double stepsOf(std::string_view jpeg) {
    constexpr std::string_view startOfScan = "\xFF\xDA";
    double steps = 0;
    for (auto at = jpeg.find(startOfScan); at != jpeg.npos; at = jpeg.find(startOfScan, at + 2)) ++steps;
    return steps;
}

std::optional<Photo> readJPEG(std::string_view file, Size room) {
    std::unique_ptr<void, decltype(&tjDestroy)> decoder(tjInitDecompress(), &tjDestroy);
    auto* data = reinterpret_cast<const unsigned char*>(file.data());
    int width = 0, height = 0, samples = 0, colors = 0;
    if (tjDecompressHeader3(decoder.get(), data, file.size(), &width, &height, &samples, &colors) != 0)
        return std::nullopt;
    double count = double(width) * height;
    // 4000 x 3000 are 12 million pixels: 20 scans make 240 million and pass, 21 make 252 million
    // and don't. Counting in double keeps the product from overflowing.
    if (count > mostPixels || count * stepsOf(file) > mostWork) return std::nullopt;

    // The decoder leaves out details in one go, for less than it takes to decode them.
    Size needed = covering(room, Size(width, height));
    // Ends at the smallest scale that still covers what is needed: for 533 x 400 out of 4000 x
    // 3000 that is a quarter, 1000 x 750, as an eighth gives only 500 x 375.
    tjscalingfactor scale{1, 1};
    for (int denominator : {2, 4, 8})
        if (tjscalingfactor next{1, denominator};
            TJSCALED(width, next) >= needed.width && TJSCALED(height, next) >= needed.height)
            scale = next;

    CairoSurface pixels = surface(TJSCALED(width, scale), TJSCALED(height, scale));
    if (!pixels) return std::nullopt;
    cairo_surface_flush(pixels.get());
    int failed = tjDecompress2(decoder.get(), data, file.size(), cairo_image_surface_get_data(pixels.get()),
                               TJSCALED(width, scale), cairo_image_surface_get_stride(pixels.get()),
                               TJSCALED(height, scale), TJPF_BGRA, 0);
    // Most of a damaged photo is better than none.
    if (failed && tjGetErrorCode(decoder.get()) != TJERR_WARNING) return std::nullopt;
    cairo_surface_mark_dirty(pixels.get());
    return Photo{std::move(pixels), Size(width, height)};
}

std::optional<Photo> readPNG(std::string_view file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    // Frees what libpng holds on every way out from here.
    std::unique_ptr<png_image, decltype(&png_image_free)> read(&image, &png_image_free);
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return std::nullopt;
    if (double(image.width) * image.height > mostPixels) return std::nullopt;
    CairoSurface pixels = surface(int(image.width), int(image.height));
    if (!pixels) return std::nullopt;
    cairo_surface_flush(pixels.get());
    unsigned char* data = cairo_image_surface_get_data(pixels.get());
    int stride = cairo_image_surface_get_stride(pixels.get());
    // Must come after the header was read, which fills in the file's own format.
    image.format = PNG_FORMAT_BGRA;
    if (!png_image_finish_read(&image, nullptr, data, stride, nullptr)) return std::nullopt;
    // libpng delivers plain colours, but Cairo expects them multiplied by their alpha. Rows are
    // found by the stride, which may be wider than the pixels.
    for (std::uint32_t y = 0; y < image.height; ++y) {
        auto* row = reinterpret_cast<std::uint32_t*>(data + std::ptrdiff_t(y) * stride);
        std::transform(row, row + image.width, row, premultiplied);
    }
    cairo_surface_mark_dirty(pixels.get());
    return Photo{std::move(pixels), Size(image.width, image.height)};
}

// The same picture the way it was meant to be seen, in just that size.
CairoSurface upright(const CairoSurface& pixels, const Orientation& held, Size size) {
    CairoSurface made = surface(int(size.width), int(size.height));
    if (!made) return nullptr;
    CairoContext context(cairo_create(made.get()));
    // The size before turning: 300 x 400 with one quarter turn is painted as 400 x 300. The steps
    // below act on the picture in reverse order: centred, scaled and mirrored, turned, then moved
    // to the middle.
    Size lying = held.quarterTurns % 2 ? Size(size.height, size.width) : size, before = sizeOf(pixels);
    cairo_translate(context.get(), size.width / 2, size.height / 2);
    cairo_rotate(context.get(), held.quarterTurns * std::numbers::pi / 2);
    cairo_scale(context.get(), (held.mirrored ? -1 : 1) * lying.width / before.width,
                lying.height / before.height);
    cairo_translate(context.get(), -before.width / 2, -before.height / 2);
    cairo_set_source_surface(context.get(), pixels.get(), 0, 0);
    // Without this the outermost pixels would fade into nothing.
    cairo_pattern_set_extend(cairo_get_source(context.get()), CAIRO_EXTEND_PAD);
    cairo_paint(context.get());
    return made;
}

}  // namespace

std::optional<Photo> readPhoto(std::string_view file, Size room) {
    Orientation held = orientation(file);
    bool turned = held.quarterTurns % 2;
    // The decoder sees the picture lying, so the room is turned for it. Whatever lacks the JPEG
    // start is tried as PNG.
    auto photo = file.starts_with("\xFF\xD8") ? readJPEG(file, turned ? Size(room.height, room.width) : room)
                                              : readPNG(file);
    if (!photo) return std::nullopt;
    // From here on the size is the upright one, which covering() needs to compare it with the
    // room.
    if (turned) std::swap(photo->size.width, photo->size.height);
    Size needed = covering(room, photo->size);
    if (!held.upright() || needed != sizeOf(photo->pixels))
        photo->pixels = upright(photo->pixels, held, needed);
    return photo->pixels ? std::move(photo) : std::nullopt;
}

}  // namespace platform
