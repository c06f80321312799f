#include "Platform/UI/Drawing/Picture.hpp"

#include <SDL2/SDL_image.h>
#include <librsvg/rsvg.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <tuple>
#include <unordered_map>

#include "Platform/Storage/Bundle.hpp"
#include "Platform/UI/Drawing/BitmapHeader.hpp"
#include "Platform/UI/Drawing/Cairo.hpp"

namespace platform {
namespace {

// Keeps its pixels in the last sizes it was shown in, so that scaling happens once.
class DrawnPicture : public Picture {
 public:
    void draw(cairo_t* context, const Rect& frame, const Color::Components* tint,
              Tinting tinting) const override {
        double width = frame.width, height = frame.height, none = 0;
        cairo_user_to_device_distance(context, &width, &none);
        width = std::hypot(width, none), none = 0;
        cairo_user_to_device_distance(context, &none, &height);
        height = std::hypot(height, none);
        int columns = int(std::lround(width)), rows = int(std::lround(height));
        if (columns < 1 || rows < 1) return;

        cairo_surface_t* pixels = scaled(columns, rows);
        cairo_save(context);
        cairo_translate(context, frame.x, frame.y);
        cairo_scale(context, frame.width / columns, frame.height / rows);
        if (tint && tinting == Tinting::shape) {
            setSource(context, *tint);
            cairo_mask_surface(context, pixels, 0, 0);
        } else if (tint) {
            cairo_push_group(context);
            cairo_set_source_surface(context, pixels, 0, 0);
            cairo_paint(context);
            cairo_set_operator(context, CAIRO_OPERATOR_MULTIPLY);
            setSource(context, *tint);
            cairo_mask_surface(context, pixels, 0, 0);
            cairo_pop_group_to_source(context);
            cairo_paint(context);
        } else {
            cairo_set_source_surface(context, pixels, 0, 0);
            cairo_paint(context);
        }
        cairo_restore(context);
    }

 protected:
    // Fills a surface of that many pixels.
    virtual void render(cairo_t* context, double columns, double rows) const = 0;

 private:
    struct Copy {
        int columns = 0, rows = 0;
        CairoSurface pixels;
    };

    cairo_surface_t* scaled(int columns, int rows) const {
        for (const Copy& copy : copies)
            if (copy.columns == columns && copy.rows == rows) return copy.pixels.get();
        Copy& copy = copies[oldest++ % copies.size()];
        copy = {columns, rows, CairoSurface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, columns, rows))};
        CairoContext context(cairo_create(copy.pixels.get()));
        render(context.get(), columns, rows);
        return copy.pixels.get();
    }

    mutable std::array<Copy, 4> copies;
    mutable std::size_t oldest = 0;
};

class Bitmap final : public DrawnPicture {
 public:
    Bitmap(CairoSurface pixels, double scale) : pixels(std::move(pixels)), scale(scale) {}

    Size size() const override {
        return {cairo_image_surface_get_width(pixels.get()) / scale,
                cairo_image_surface_get_height(pixels.get()) / scale};
    }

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

    CairoSurface pixels;
    double scale;
};

struct HandleRelease {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};

class VectorDrawing final : public DrawnPicture {
 public:
    VectorDrawing(std::unique_ptr<RsvgHandle, HandleRelease> handle, bool symbol, bool isTemplate)
        : handle(std::move(handle)), symbol(symbol), template_(isTemplate) {
        RsvgRectangle box{};
        gboolean hasWidth, hasHeight, hasBox;
        RsvgLength width, height;
        rsvg_handle_set_dpi(this->handle.get(), 96);
        rsvg_handle_get_intrinsic_dimensions(this->handle.get(), &hasWidth, &width, &hasHeight, &height,
                                             &hasBox, &box);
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
    bool isTemplate = symbol || data.find("currentColor") != data.npos;
    auto drawing = std::make_shared<VectorDrawing>(std::move(handle), symbol, isTemplate);
    return drawing->size().width > 0 && drawing->size().height > 0 ? drawing : nullptr;
}

// The same colours the way the picture was meant to be seen.
std::vector<std::uint32_t> turned(const std::vector<std::uint32_t>& colors, int& width, int& height,
                                  const Orientation& held) {
    if (!held.mirrored && held.quarterTurns == 0) return colors;
    const int from = width, rows = height;
    if (held.quarterTurns % 2) std::swap(width, height);
    std::vector<std::uint32_t> upright(colors.size());
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < from; ++x) {
            int column = held.mirrored ? from - 1 - x : x, row = y;
            if (held.quarterTurns == 1) std::tie(column, row) = std::pair(rows - 1 - row, column);
            if (held.quarterTurns == 2) std::tie(column, row) = std::pair(from - 1 - column, rows - 1 - row);
            if (held.quarterTurns == 3) std::tie(column, row) = std::pair(row, from - 1 - column);
            upright[std::size_t(row) * std::size_t(width) + std::size_t(column)] =
                colors[std::size_t(y) * std::size_t(from) + std::size_t(x)];
        }
    return upright;
}

Picture::Ref copied(SDL_Surface* pixels, double scale, const Orientation& held = {}) {
    struct Release {
        void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
    };
    std::unique_ptr<SDL_Surface, Release> image(
        pixels ? SDL_ConvertSurfaceFormat(pixels, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr);
    if (!image) return nullptr;
    std::vector<std::uint32_t> colors;
    colors.reserve(std::size_t(image->w) * std::size_t(image->h));
    for (int y = 0; y < image->h; ++y) {
        auto* row = reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(image->pixels) +
                                                           y * image->pitch);
        colors.insert(colors.end(), row, row + image->w);
    }
    int width = image->w, height = image->h;
    colors = turned(colors, width, height, held);
    return Picture::pixels(width, height, colors, scale);
}

Picture::Ref bitmap(std::string_view data, double scale) {
    SDL_Surface* pixels = IMG_Load_RW(SDL_RWFromConstMem(data.data(), int(data.size())), 1);
    Picture::Ref picture = copied(pixels, scale, orientation(data));
    SDL_FreeSurface(pixels);
    return picture;
}

std::string read(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream data;
    data << stream.rdbuf();
    return data.str();
}

bool looksLikeVector(std::string_view data) {
    std::string_view start = data.substr(0, 1000);
    return start.find("<svg") != start.npos;
}

double scaleInName(const std::string& file) {
    return file.find("@3x.") != file.npos ? 3 : file.find("@2x.") != file.npos ? 2 : 1;
}

// The images of every bundle among the resources. The program's own come last and win.
const std::vector<std::string>& folders() {
    static const std::vector<std::string> all = [] {
        std::vector<std::string> found;
        for (const auto& bundle : std::filesystem::directory_iterator(resourceFolder()))
            if (std::filesystem::is_directory(bundle.path() / "Images"))
                found.push_back(bundle.path() / "Images");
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
    auto [entry, isNew] = known.try_emplace(name);
    if (isNew) entry->second = find();
    return entry->second;
}

std::unordered_map<std::string, Picture::Ref>& namedPictures() {
    static std::unordered_map<std::string, Picture::Ref> known;
    return known;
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
    if (auto other = others.find(name); other != others.end()) return other->second;
    std::replace(name.begin(), name.end(), '.', '-');
    for (auto [theirs, drawn] :
         {std::pair{"checkmark-", "check-"}, {"exclamationmark-", "exclamation-"}, {"xmark-", "x-"}})
        if (name.starts_with(theirs)) name.replace(0, std::string_view(theirs).size(), drawn);
    return name;
}

}  // namespace

Picture::Ref Picture::pixels(int width, int height, const std::vector<std::uint32_t>& colors, double scale) {
    if (width < 1 || height < 1 || colors.size() < std::size_t(width) * std::size_t(height)) return nullptr;
    CairoSurface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
    if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) return nullptr;
    cairo_surface_flush(surface.get());
    unsigned char* data = cairo_image_surface_get_data(surface.get());
    int stride = cairo_image_surface_get_stride(surface.get());
    const std::uint32_t* next = colors.data();
    for (int y = 0; y < height; ++y) {
        auto* row = reinterpret_cast<std::uint32_t*>(data + std::ptrdiff_t(y) * stride);
        for (int x = 0; x < width; ++x) {
            std::uint32_t color = *next++, alpha = color >> 24;
            auto channel = [&](int shift) { return (((color >> shift & 255) * alpha + 127) / 255) << shift; };
            row[x] = alpha == 255 ? color : alpha << 24 | channel(16) | channel(8) | channel(0);
        }
    }
    cairo_surface_mark_dirty(surface.get());
    return std::make_shared<Bitmap>(std::move(surface), scale);
}

Picture::Ref Picture::decode(std::string_view data) {
    if (looksLikeVector(data)) return vector(data);
    constexpr std::uint64_t mostPixels = 40'000'000;
    return pixelCount(data).value_or(mostPixels + 1) <= mostPixels ? bitmap(data, 1) : nullptr;
}

Picture::Ref Picture::load(const std::string& file) {
    std::string data = read(file);
    return looksLikeVector(data) ? vector(data) : bitmap(data, scaleInName(file));
}

Film::Ref Film::load(const std::string& file) {
    std::unique_ptr<IMG_Animation, decltype(&IMG_FreeAnimation)> read(IMG_LoadAnimation(file.c_str()),
                                                                      IMG_FreeAnimation);
    if (!read) return nullptr;
    auto film = std::make_shared<Film>();
    for (int i = 0; i < read->count; ++i)
        film->frames.push_back({copied(read->frames[i], scaleInName(file)), read->delays[i] / 1000.0});
    return film;
}

Picture::Ref Picture::named(const std::string& name) {
    return remembered(namedPictures(), name, [&]() -> Ref {
        for (auto folder = folders().rbegin(); folder != folders().rend(); ++folder)
            for (const char* ending : {".svg", "@3x.png", "@2x.png", ".png", ".jpg"})
                if (std::string file = *folder + "/" + name + ending; std::filesystem::is_regular_file(file))
                    if (Ref picture = load(file)) return picture;
        return nullptr;
    });
}

Picture::Ref Picture::symbol(const std::string& name) {
    static std::unordered_map<std::string, Ref> known;
    return remembered(known, name, [&]() -> Ref {
        for (const char* const* folder = g_get_system_data_dirs(); *folder; ++folder)
            if (std::string data =
                    read(std::string(*folder) + "/bootstrap-icons/svg/" + drawingName(name) + ".svg");
                !data.empty())
                return vector(data, true);
        return nullptr;
    });
}

}  // namespace platform
