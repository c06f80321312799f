/*
 * Sets up the one Pango context that shapes text and turns a Font into the description Pango looks
 * faces up by. The context gets a font configuration of its own, with the bundled fonts added, and
 * options that keep glyph widths free of pixel rounding. It is made on first use and then kept.
 */
#include "Platform/UI/Drawing/Pango.hpp"

#include <fontconfig/fontconfig.h>
#include <pango/pangofc-fontmap.h>

#include <algorithm>

#include "Platform/Storage/Bundle.hpp"

namespace platform {
namespace {

PangoContext* makeContext() {
    // Our own names for the installed faces hold in this process only; the machine's settings stay as they
    // are.
    FcConfig* config = FcInitLoadConfig();
    const std::string names = resourceFolder() / "Fonts/fonts.conf", own = mainBundle().path() / "Fonts";
    FcConfigParseAndLoad(config, reinterpret_cast<const FcChar8*>(names.c_str()), FcTrue);
    // Collects the fonts that the configuration names, so the file with the names has to be read
    // before.
    FcConfigBuildFonts(config);
    FcConfigAppFontAddDir(config, reinterpret_cast<const FcChar8*>(own.c_str()));
    FcConfigSetCurrent(config);  // or Pango would read all of the machine's fonts once more

    PangoFontMap* fonts = pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT);
    pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(fonts), config);
    pango_cairo_font_map_set_resolution(PANGO_CAIRO_FONT_MAP(fonts), 72);
    PangoContext* context = pango_font_map_create_context(fonts);

    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    // Without hinting and rounding, widths grow evenly with the size, so line breaks don't depend
    // on the pixel grid.
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(context, options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context, FALSE);
    return context;
}

}  // namespace

// The context stays with this function; callers must not release it.
PangoContext* typesetting() {
    static PangoContext* context = makeContext();
    return context;
}

PangoOwned<PangoFontDescription> describe(const Font& font, double scale) {
    PangoOwned<PangoFontDescription> description;
    if (font.family.empty()) {
        description.reset(pango_font_description_new());
        // Pango keeps the pointer instead of a copy here, which literals allow. The size before
        // scaling picks the face, so 16 points at scale 0.5 stay with "System Display".
        pango_font_description_set_family_static(description.get(), font.monospaced   ? "System Mono"
                                                                    : font.compressed ? "System Compressed"
                                                                    : font.size >= 15 ? "System Display"
                                                                                      : "System Text");
        pango_font_description_set_weight(description.get(), PangoWeight(font.weight));
    } else {
        // Reads a face's name as family and style: "Inter Bold Italic".
        description.reset(pango_font_description_from_string(font.family.c_str()));
        // Regular is taken as "not given", so that the weight in a name such as "Inter Bold" isn't
        // overwritten.
        if (font.weight != Weight::regular)
            pango_font_description_set_weight(description.get(), PangoWeight(font.weight));
    }
    if (font.italic) pango_font_description_set_style(description.get(), PANGO_STYLE_ITALIC);
    constexpr double largest = 2000;
    // The comparison also turns a negative size, or one that isn't a number, into 0. The upper
    // limit keeps the product with PANGO_SCALE within an int.
    double size = font.size * scale > 0 ? std::min(font.size * scale, largest) : 0;
    pango_font_description_set_absolute_size(description.get(), size * PANGO_SCALE);
    return description;
}

}  // namespace platform
