/*
 * Draws a small triangle that points up and fills whatever frame it is given.
 */
#include "CorvaneSDK/Core/Components/Controls/UpArrowSelectionIndicator.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View UpArrowSelectionIndicator::body(Context&) const {
    // In a frame of 20 by 12 the tip is at 10, 0 and the lower corners are at 20, 12 and 0, 12.
    Shape arrow([](const Rect& room) {
        return Path()
            .move(room.at(UnitPoint::top))
            .line(room.at(UnitPoint::bottomTrailing))
            .line(room.at(UnitPoint::bottomLeading))
            .close();
    });
    return zstack({arrow.fill(CorvaneColor::onBackground), arrow.fill(CorvaneDivider::gradient())});
}

static const Preview selectionIndicator("Selection indicator", [] {
    return previewScreen({UpArrowSelectionIndicator{}.frame(20, 12)});
});

}  // namespace corvane
