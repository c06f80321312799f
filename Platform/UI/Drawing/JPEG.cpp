#include "Platform/UI/Drawing/JPEG.hpp"

#include <SDL_image.h>

#include <algorithm>
#include <cmath>

#include "Platform/UI/Drawing/Cairo.hpp"

namespace platform {

std::string jpegData(const Picture& picture, Size pixels, int quality) {
    const Size natural = picture.size();
    const double ratio = std::min(pixels.width / natural.width, pixels.height / natural.height);
    const int width = std::lround(natural.width * ratio), height = std::lround(natural.height * ratio);
    if (width < 1 || height < 1) return "";

    CairoSurface surface(cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height));
    CairoContext context(cairo_create(surface.get()));
    cairo_set_source_rgb(context.get(), 1, 1, 1);  // JPEG knows no transparency
    cairo_paint(context.get());
    picture.draw(context.get(), {0, 0, double(width), double(height)}, nullptr, Tinting::shape);
    cairo_surface_flush(surface.get());

    std::string file(std::size_t(width) * std::size_t(height) * 4 + 4096, '\0');
    SDL_Surface* image = SDL_CreateRGBSurfaceWithFormatFrom(
        cairo_image_surface_get_data(surface.get()), width, height, 32,
        cairo_image_surface_get_stride(surface.get()), SDL_PIXELFORMAT_RGB888);
    SDL_RWops* writer = SDL_RWFromMem(file.data(), int(file.size()));
    const bool written = image && writer && IMG_SaveJPG_RW(image, writer, 0, quality) == 0;
    file.resize(written ? std::size_t(SDL_RWtell(writer)) : 0);
    if (writer) SDL_RWclose(writer);
    SDL_FreeSurface(image);
    return file;
}

}  // namespace platform
