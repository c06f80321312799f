/*
 * Draws a picture onto a white cairo surface of the fitting size and has TurboJPEG compress its
 * pixels straight into the returned string.
 */
#include "Platform/UI/Drawing/JPEG.hpp"

#include <turbojpeg.h>

#include <algorithm>
#include <cmath>

#include "Platform/UI/Drawing/Cairo.hpp"

namespace platform {

std::string jpegData(const Picture& picture, Size pixels, int quality) {
    const Size natural = picture.size();
    // The smaller ratio keeps the proportions: 400 x 200 into 100 x 100 gives 0.25 and so 100 x
    // 50. Small pictures are enlarged.
    const double ratio = std::min(pixels.width / natural.width, pixels.height / natural.height);
    const int width = std::lround(natural.width * ratio), height = std::lround(natural.height * ratio);
    if (width < 1 || height < 1) return "";

    CairoSurface surface(cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height));
    CairoContext context(cairo_create(surface.get()));
    cairo_set_source_rgb(context.get(), 1, 1, 1);  // JPEG knows no transparency
    cairo_paint(context.get());
    picture.draw(context.get(), {0, 0, double(width), double(height)}, nullptr, Tinting::shape);
    cairo_surface_flush(surface.get());
    const unsigned char* data = cairo_image_surface_get_data(surface.get());
    if (!data) return "";

    std::unique_ptr<void, decltype(&tjDestroy)> encoder(tjInitCompress(), &tjDestroy);
    // Room for the worst case at this size and subsampling. TJFLAG_NOREALLOC forbids the encoder
    // to replace the buffer, so both calls must name the same subsampling.
    std::string file(tjBufSize(width, height, TJSAMP_420), '\0');
    auto* start = reinterpret_cast<unsigned char*>(file.data());
    unsigned long size = file.size();
    const int failed = tjCompress2(encoder.get(), data, width, cairo_image_surface_get_stride(surface.get()),
                                   height, TJPF_BGRX, &start, &size, TJSAMP_420, quality, TJFLAG_NOREALLOC);
    // By now size holds the bytes written, not the room.
    file.resize(failed ? 0 : size);
    return file;
}

}  // namespace platform
