/*
 * Makes pictures from files, bytes, raw colours and names, and paints them. Bitmaps and vector
 * drawings share the painting in DrawnPicture, which works out the size in device pixels, gets a
 * copy in that size and lays it into the frame, tinted if asked. Loading looks at the content: SVG
 * text goes to librsvg, the rest to readPhoto(). Names are searched in the bundles' image folders,
 * symbols in the system's data folders, and both remember their results, misses included.
 * changeNamedDrawings() empties the memory for names, so that later look-ups go through the new
 * change.
 */
#include "Platform/UI/Drawing/Picture.hpp"

#include <SDL2/SDL_image.h>
#include <librsvg/rsvg.h>

#include <array>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <unordered_map>

#include "Platform/Async/Process.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/UI/Drawing/Cairo.hpp"
#include "Platform/UI/Drawing/NamedDrawings.hpp"
#include "Platform/UI/Drawing/Photo.hpp"

namespace platform {
namespace {

// Keeps its pixels in the last sizes it was shown in, so that scaling happens once.
class DrawnPicture : public Picture {
 public:
    void draw(cairo_t* context, const Rect& frame, const Color::Components* tint,
              Tinting tinting) const override {
        // Measures the frame's sides in device pixels. Each side is sent through the matrix as a
        // vector and its length taken, so the result also holds when the context is turned.
        double width = frame.width, height = frame.height, none = 0;
        cairo_user_to_device_distance(context, &width, &none);
        width = std::hypot(width, none), none = 0;
        cairo_user_to_device_distance(context, &none, &height);
        height = std::hypot(height, none);
        if (std::lround(width) < 1 || std::lround(height) < 1) return;
        const bool isTurned = turned(context);
        if (isTurned) {
            // Grows both sides alike until the larger one is a power of 1.5: 20 x 10 becomes about
            // 25.6 x 12.8, and so a copy of 26 x 13. Larger sides from about 17.1 to 25.6 share
            // that step.
            const double larger = commonSize(std::max(width, height)) / std::max(width, height);
            width *= larger, height *= larger;
        }
        const int columns = std::max(1, int(std::lround(width))),
                  rows = std::max(1, int(std::lround(height)));

        CairoPattern pixels(cairo_pattern_create_for_surface(scaled(columns, rows)));
        if (isTurned) cairo_pattern_set_filter(pixels.get(), CAIRO_FILTER_BILINEAR);
        // Repeats the edge pixels where the copy is a pixel short. The clip below keeps them from
        // spreading beyond the frame.
        cairo_pattern_set_extend(pixels.get(), CAIRO_EXTEND_PAD);
        cairo_save(context);
        cairo_translate(context, frame.x, frame.y);
        // One unit is now one pixel of the copy, which is then stretched to the exact frame.
        cairo_scale(context, frame.width / columns, frame.height / rows);
        cairo_rectangle(context, 0, 0, columns, rows);
        cairo_clip(context);
        // Only the picture's alpha counts here; its own colours give way to the tint.
        if (tint && tinting == Tinting::shape) {
            setSource(context, *tint);
            cairo_mask(context, pixels.get());
        } else if (tint) {
            // Multiplies picture and tint in a group of their own, so that what lies beneath isn't
            // multiplied as well: white turns into the tint and black stays black. The mask keeps
            // clear places clear. Popping the group also brings back the former operator for the
            // last paint.
            cairo_push_group(context);
            cairo_set_source(context, pixels.get());
            cairo_paint(context);
            cairo_set_operator(context, CAIRO_OPERATOR_MULTIPLY);
            setSource(context, *tint);
            cairo_mask(context, pixels.get());
            cairo_pop_group_to_source(context);
            cairo_paint(context);
        } else {
            cairo_set_source(context, pixels.get());
            cairo_paint(context);
        }
        cairo_restore(context);
    }

 protected:
    // Fills a surface of that many pixels.
    virtual void render(cairo_t* context, double columns, double rows) const = 0;
    // Pixels that can be shown in that size as they are.
    virtual cairo_surface_t* ready(int, int) const { return nullptr; }

 private:
    static bool turned(cairo_t* context) {
        cairo_matrix_t matrix;
        cairo_get_matrix(context, &matrix);
        // True for slanted contexts and quarter turns too; plain scaling and moving leave both
        // values at 0.
        return matrix.xy != 0 || matrix.yx != 0;
    }
    // What is turned isn't sharp to the pixel. So a few copies serve all its sizes, and confetti in its flight needn't be
    // drawn anew for each picture.
    static double commonSize(double size) {
        constexpr double step = 1.5;
        return std::pow(step, std::ceil(std::log(size) / std::log(step)));
    }

    struct Copy {
        int columns = 0, rows = 0;
        CairoSurface pixels;
    };

    // The surface still belongs to the picture or its copies and may be replaced by a later call.
    // draw() wraps it in a pattern at once, which holds a reference of its own.
    cairo_surface_t* scaled(int columns, int rows) const {
        if (auto* pixels = ready(columns, rows)) return pixels;
        for (const Copy& copy : copies)
            if (copy.columns == columns && copy.rows == rows) return copy.pixels.get();
        // Replaces the copies in turn, by when they were made and not by when they were last used.
        // Empty places have 0 columns and so match no request, which is at least 1 x 1.
        Copy& copy = copies[oldest++ % copies.size()];
        copy = {columns, rows, CairoSurface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, columns, rows))};
        CairoContext context(cairo_create(copy.pixels.get()));
        render(context.get(), columns, rows);
        return copy.pixels.get();
    }

    // Drawing is const for the caller but fills these, hence mutable.
    mutable std::array<Copy, 4> copies;
    mutable std::size_t oldest = 0;
};

// A picture made of pixels. Its natural size is kept apart from the number of pixels, because a
// photo may have been decoded smaller than it was taken and a scale may make it denser.
class Bitmap final : public DrawnPicture {
 public:
    Bitmap(CairoSurface pixels, Size natural) : pixels(std::move(pixels)), natural(natural) {}

    Size size() const override { return natural; }

 private:
    void render(cairo_t* context, double columns, double rows) const override {
        cairo_scale(context, columns / cairo_image_surface_get_width(pixels.get()),
                    rows / cairo_image_surface_get_height(pixels.get()));
        cairo_set_source_surface(context, pixels.get(), 0, 0);
        // Without this the outermost pixels would fade into nothing.
        cairo_pattern_set_extend(cairo_get_source(context), CAIRO_EXTEND_PAD);
        cairo_pattern_set_filter(cairo_get_source(context), CAIRO_FILTER_GOOD);
        cairo_paint(context);
    }

    // While it scrolls, the edges come to lie on one pixel more or less; there the last one is repeated.
    cairo_surface_t* ready(int columns, int rows) const override {
        // Pixels 100 wide serve 99, 100 and 101 columns unscaled: draw() clips the last one or
        // repeats it.
        bool fits = std::abs(columns - cairo_image_surface_get_width(pixels.get())) <= 1 &&
                    std::abs(rows - cairo_image_surface_get_height(pixels.get())) <= 1;
        return fits ? pixels.get() : nullptr;
    }

    CairoSurface pixels;
    Size natural;
};

// Takes up room in a layout and paints nothing.
class Space final : public Picture {
 public:
    explicit Space(Size natural) : natural(natural) {}

    Size size() const override { return natural; }
    void draw(cairo_t*, const Rect&, const Color::Components*, Tinting) const override {}

 private:
    Size natural;
};

struct HandleRelease {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};

// An SVG drawing, rendered anew for each size that isn't among the copies, so it stays sharp when
// enlarged.
class VectorDrawing final : public DrawnPicture {
 public:
    VectorDrawing(std::unique_ptr<RsvgHandle, HandleRelease> handle, bool symbol, bool isTemplate)
        : handle(std::move(handle)), symbol(symbol), template_(isTemplate) {
        RsvgRectangle box{};
        gboolean hasWidth, hasHeight, hasBox;
        RsvgLength width, height;
        // Must be set before the size is asked for, because lengths such as millimetres become
        // pixels through it.
        rsvg_handle_set_dpi(this->handle.get(), 96);
        rsvg_handle_get_intrinsic_dimensions(this->handle.get(), &hasWidth, &width, &hasHeight, &height,
                                             &hasBox, &box);
        // A width and height that can be told in pixels come first, then the view box; a drawing
        // with neither counts as 100 x 100.
        if (!rsvg_handle_get_intrinsic_size_in_pixels(this->handle.get(), &natural.width, &natural.height))
            natural = hasBox ? Size{box.width, box.height} : Size{100, 100};
    }

    Size size() const override { return natural; }
    bool isSymbol() const override { return symbol; }
    bool isTemplate() const override { return template_; }

 private:
    void render(cairo_t* context, double columns, double rows) const override {
        // The handle keeps proportions by itself; frames may ask for others.
        cairo_scale(context, columns / natural.width, rows / natural.height);
        // The drawing is laid into its natural size, where its proportions fit, and the scale
        // above does the stretching: 24 x 24 in 48 x 24 pixels is drawn twice as wide.
        RsvgRectangle room{0, 0, natural.width, natural.height};
        rsvg_handle_render_document(handle.get(), context, &room, nullptr);
    }

    std::unique_ptr<RsvgHandle, HandleRelease> handle;
    Size natural;
    bool symbol, template_;
};

Picture::Ref vector(std::string_view data, bool symbol = false) {
    std::unique_ptr<RsvgHandle, HandleRelease> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(data.data()), data.size(), nullptr));
    if (!handle) return nullptr;
    // A drawing that mentions currentColor anywhere leaves its colour to the surroundings, as a
    // symbol does.
    bool isTemplate = symbol || data.find("currentColor") != data.npos;
    auto drawing = std::make_shared<VectorDrawing>(std::move(handle), symbol, isTemplate);
    // render() divides by the size, so a drawing without an extent counts as none.
    return drawing->size().width > 0 && drawing->size().height > 0 ? drawing : nullptr;
}

Picture::Ref photo(std::string_view data, Size room, double scale) {
    auto read = readPhoto(data, room);
    // The size comes from the photo as it was taken, not from the pixels left after decoding: 300
    // pixels at scale 3 are 100 wide.
    return read ? std::make_shared<Bitmap>(std::move(read->pixels), read->size * (1 / scale)) : nullptr;
}

// A file that can't be opened gives an empty string; symbol() takes that as a sign to look in the
// next folder.
std::string read(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream data;
    data << stream.rdbuf();
    return data.str();
}

bool looksLikeVector(std::string_view data) {
    // The tag needn't come first, as a declaration or comments may stand before it, but it has to
    // begin within the first 1000 bytes.
    std::string_view start = data.substr(0, 1000);
    return start.find("<svg") != start.npos;
}

double scaleInName(const std::string& file) {
    return file.find("@3x.") != file.npos ? 3 : file.find("@2x.") != file.npos ? 2 : 1;
}

// The images of every bundle among the resources. The program's own come last and win.
const std::vector<std::string>& folders() {
    // Looked up once; folders that appear later aren't noticed.
    static const std::vector<std::string> all = [] {
        std::vector<std::string> found;
        for (const auto& bundle : std::filesystem::directory_iterator(resourceFolder()))
            if (std::filesystem::is_directory(bundle.path() / "Images"))
                found.push_back(bundle.path() / "Images");
        // A directory is listed in no certain order, so sorting makes the same bundle win each
        // time. The program's own folder is then taken out and put last, because Picture::named()
        // searches from the end.
        std::sort(found.begin(), found.end());
        const std::string own = mainBundle().path() / "Images";
        std::erase(found, own);
        if (std::filesystem::is_directory(own)) found.push_back(own);
        return found;
    }();
    return all;
}

// Remembers also what isn't there.
template <class Find>
Picture::Ref remembered(std::unordered_map<std::string, Picture::Ref>& known, const std::string& name,
                        Find find) {
    // The entry stands there as null before the search begins, so a miss needs no further step to
    // be remembered. The search must not add to or clear the same map, as that could invalidate
    // the entry.
    auto [entry, isNew] = known.try_emplace(name);
    if (isNew) entry->second = find();
    return entry->second;
}

std::unordered_map<std::string, Picture::Ref>& namedPictures() {
    static std::unordered_map<std::string, Picture::Ref> known;
    return known;
}

DrawingChange& drawingChange() {
    return process().part<DrawingChange>();
}

Picture::Ref loadNamed(const std::string& name, const std::string& file) {
    // The change works on SVG text, so other files, and everything while no change is set, are
    // loaded the usual way.
    if (!drawingChange() || !file.ends_with(".svg")) return Picture::load(file);
    return vector(drawingChange()(name, read(file)));
}

// The signs' names and those of the drawings behind them, where they aren't spelled alike.
std::string drawingName(std::string name) {
    static const std::unordered_map<std::string_view, const char*> others{
        {"building.columns.fill", "bank2"},
        {"checkmark", "check-lg"},
        {"creditcard", "credit-card"},
        {"creditcard.fill", "credit-card-fill"},
        {"iphone", "phone"},
        {"keyboard.chevron.compact.down", "keyboard"},
        {"magnifyingglass", "search"},
        {"minus", "dash-lg"},
        {"plus", "plus-lg"},
        {"qrcode.viewfinder", "qr-code-scan"},
        {"square.and.arrow.up", "box-arrow-up"},
        {"wifi.slash", "wifi-off"},
        {"xmark", "x-lg"},
    };
    // Whole names go first: "checkmark" alone has no dash for the prefixes below to match.
    if (auto other = others.find(name); other != others.end()) return other->second;
    std::replace(name.begin(), name.end(), '.', '-');
    // "checkmark.circle.fill" has become "checkmark-circle-fill" by now and ends as
    // "check-circle-fill".
    for (auto [theirs, drawn] :
         {std::pair{"checkmark-", "check-"}, {"exclamationmark-", "exclamation-"}, {"xmark-", "x-"}})
        if (name.starts_with(theirs)) name.replace(0, std::string_view(theirs).size(), drawn);
    return name;
}

}  // namespace

Picture::Ref Picture::pixels(int width, int height, const std::vector<std::uint32_t>& colors, double scale) {
    // Too few colours are refused, since the loop below reads width times height of them; surplus
    // ones are ignored. The product is taken in size_t, as int could overflow.
    if (width < 1 || height < 1 || colors.size() < std::size_t(width) * std::size_t(height)) return nullptr;
    CairoSurface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
    if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) return nullptr;
    cairo_surface_flush(surface.get());
    unsigned char* data = cairo_image_surface_get_data(surface.get());
    int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < height; ++y) {
        auto* row = reinterpret_cast<std::uint32_t*>(data + std::ptrdiff_t(y) * stride);
        // The colours lie without gaps while the surface's rows follow its stride, so they are
        // copied row by row, multiplied by their alpha on the way.
        std::transform(&colors[std::size_t(y) * std::size_t(width)],
                       &colors[std::size_t(y) * std::size_t(width)] + width, row, premultiplied);
    }
    cairo_surface_mark_dirty(surface.get());
    return std::make_shared<Bitmap>(std::move(surface), Size(width, height) * (1 / scale));
}

Picture::Ref Picture::space(Size size) {
    return std::make_shared<Space>(size);
}

Picture::Ref Picture::decode(std::string_view data, Size room) {
    // Takes photos only, without a look for SVG. At scale 1 the natural size is the photo's size
    // in pixels, even when the room made it smaller in memory.
    return photo(data, room, 1);
}

Picture::Ref Picture::load(const std::string& file) {
    std::string data = read(file);
    // An infinite room keeps all pixels of a photo; the scale in its name then sets how large it
    // appears.
    return looksLikeVector(data) ? vector(data) : photo(data, {infinity, infinity}, scaleInName(file));
}

static Picture::Ref frameOf(SDL_Surface& image, double scale) {
    std::vector<std::uint32_t> colors(std::size_t(image.w) * std::size_t(image.h));
    // Brings whatever format the frame has into the one pixels() reads, four bytes a pixel without
    // gaps between rows.
    SDL_ConvertPixels(image.w, image.h, image.format->format, image.pixels, image.pitch,
                      SDL_PIXELFORMAT_ARGB8888, colors.data(), image.w * 4);
    return Picture::pixels(image.w, image.h, colors, scale);
}

Film::Ref Film::load(const std::string& file) {
    std::unique_ptr<IMG_Animation, decltype(&IMG_FreeAnimation)> read(IMG_LoadAnimation(file.c_str()),
                                                                      IMG_FreeAnimation);
    if (!read) return nullptr;
    auto film = std::make_shared<Film>();
    // The frames are copied, so the animation can be released at the end. Delays come in
    // milliseconds and are kept in seconds: 40 becomes 0.04.
    for (int i = 0; i < read->count; ++i)
        film->frames.push_back({frameOf(*read->frames[i], scaleInName(file)), read->delays[i] / 1000.0});
    return film;
}

Picture::Ref Picture::named(const std::string& name) {
    // Folders are searched from the last to the first, and within one the vector drawing comes
    // before the photos, denser ones first. A file that exists but can't be read as a picture
    // doesn't end the search.
    return remembered(namedPictures(), name, [&]() -> Ref {
        for (auto folder = folders().rbegin(); folder != folders().rend(); ++folder)
            for (const char* ending : {".svg", "@3x.png", "@2x.png", ".png", ".jpg"})
                if (std::string file = *folder + "/" + name + ending; std::filesystem::is_regular_file(file))
                    if (Ref picture = loadNamed(name, file)) return picture;
        return nullptr;
    });
}

void changeNamedDrawings(DrawingChange change) {
    drawingChange() = std::move(change);
    // Drops remembered misses too, so they are searched again. Pictures already handed out stay as
    // they are, and symbols have a memory of their own that isn't touched.
    namedPictures().clear();
}

Picture::Ref Picture::symbol(const std::string& name) {
    static std::unordered_map<std::string, Ref> known;
    return remembered(known, name, [&]() -> Ref {
        // The list of folders ends with null. The first file with content decides, even if it
        // can't be read as a drawing.
        for (const char* const* folder = g_get_system_data_dirs(); *folder; ++folder)
            if (std::string data =
                    read(std::string(*folder) + "/bootstrap-icons/svg/" + drawingName(name) + ".svg");
                !data.empty())
                return vector(data, true);
        return nullptr;
    });
}

}  // namespace platform
