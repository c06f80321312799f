#pragma once

#include <pango/pangocairo.h>

#include <memory>

#include "Platform/UI/Drawing/Font.hpp"

// Only for the sources that shape text.
namespace platform {

struct PangoRelease {
    void operator()(PangoLayout* layout) const { g_object_unref(layout); }
    void operator()(PangoLayoutIter* iterator) const { pango_layout_iter_free(iterator); }
    void operator()(PangoFontDescription* description) const { pango_font_description_free(description); }
    void operator()(PangoFontMetrics* metrics) const { pango_font_metrics_unref(metrics); }
};
template <class Thing>
using PangoOwned = std::unique_ptr<Thing, PangoRelease>;

// Where all text is shaped: one point is one unit, and glyphs stand where the type designer wants them, not
// on pixels.
PangoContext* typesetting();
PangoOwned<PangoFontDescription> describe(const Font& font, double scale = 1);

}  // namespace platform
