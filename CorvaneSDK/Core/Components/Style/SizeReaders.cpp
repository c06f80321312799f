/*
 * Reports sizes and places of views through bindings that the caller owns. AvailableSizeReader is
 * a ChildSizeReader around a clear colour, which fills the room offered, so both report by the
 * same route. geometryGetter measures from the background and leaves the layout of its view alone.
 */
#include "CorvaneSDK/Core/Components/Style/SizeReaders.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View AvailableSizeReader::body(Context&) const {
    return ChildSizeReader{.size = size, .content = Color::clear};
}

View ChildSizeReader::body(Context&) const {
    // Assigning to the binding writes to the caller's state, which is why a const body can do it.
    return content.onSizeChange([this](Size measured) { size = measured; });
}

View geometryGetter(const View& view, const Binding<Rect>& rect) {
    return view.background(geometryReader([rect](const Geometry& geometry) {
        // Written on appearance only: if the view moves later, the rectangle keeps its earlier
        // value.
        return View(Color::clear).onAppear([rect, geometry] { rect = geometry.frame(); });
    }));
}

namespace {
struct Measured : Component<Measured> {
    std::string words;

    View body(Context& context) const {
        // Both start at zero, so the first text reads "0 by 0" until the readers report.
        auto room = context.state(Size()), size = context.state(Size());
        auto written = [](Size size) {
            return std::to_string(int(size.width)) + " by " + std::to_string(int(size.height));
        };
        // The room is read behind the frame, so it includes the stretch to full width, while the
        // inner reader gives the size of the words alone.
        return vstack({
                          ChildSizeReader{.size = size, .content = text(words).font(CorvaneFont::H4)},
                          text(written(size()) + " of " + written(room())).font(CorvaneFont::bodySmall),
                      })
            .frame({.maxWidth = infinity, .maxHeight = 140})
            .background(AvailableSizeReader{.size = room})
            .background(roundedRectangle(16).fill(CorvaneColor::surface));
    }
};
}  // namespace

static const Preview sizes("Sizes", [] {
    return previewScreen({Measured{.words = "Home run"},
                          Measured{.words = "A text that is too long to stand in a single line"}});
});

}  // namespace corvane
