/*
 * Builds a single row with a close button in front and a localized title that fills the middle.
 */
#include "CorvaneSDK/Core/Components/Presentation/SheetHeader.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

View SheetHeader::body(Context&) const {
    // The same 40 sizes the button and the clear square at the far end. With equal sides the title
    // is centred on the whole row, not on what the button leaves.
    constexpr double closeSize = 40;
    return hstack({
                      button(image("close").resizable().frame(closeSize, closeSize), close)
                          .apply(wayBack)
                          .accessibilityLabel("Close"),
                      text(localized(title))
                          .font(CorvaneFont::pageTitle)
                          .lineLimit(1)
                          .minimumScale(0.7)
                          .frame({.maxWidth = infinity}),
                      View(Color::clear).frame(closeSize, closeSize),
                  })
        .padding(Edge::top, 8)
        .padding(Edge::horizontal, 8);
}

}  // namespace corvane
