/*
 * Makes two shapes whose paths are worked out anew from the room they are given, so they fit any
 * size; the radius is copied into them and outlives the call.
 */
#include "CorvaneSDK/Core/Components/Style/CardShapes.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

// Each arc rounds the turn between an edge and the middle line. In a room 100 high with radius 20,
// the right edge is left at 30 and the middle line at 50 is joined 20 further in.
Shape mirroredCornerRadius(double radius) {
    return Shape([radius](const Rect& room) {
        return Path()
            .move(room.at(UnitPoint::topTrailing))
            .tangentArc(room.at(UnitPoint::trailing), room.center(), radius)
            .tangentArc(room.at(UnitPoint::leading), room.at(UnitPoint::topLeading), radius)
            .line(room.at(UnitPoint::bottomLeading))
            .line(room.at(UnitPoint::bottomTrailing))
            .close();
    });
}

// The path is left open, so a stroke draws no line along the bottom.
Shape archedStrokePath(double radius) {
    return Shape([radius](const Rect& room) {
        return Path()
            .move(room.at(UnitPoint::bottomTrailing))
            .tangentArc(room.at(UnitPoint::topTrailing), room.at(UnitPoint::topLeading), radius)
            .tangentArc(room.at(UnitPoint::topLeading), room.at(UnitPoint::bottomLeading), radius)
            .line(room.at(UnitPoint::bottomLeading));
    });
}

static const Preview cardShapes("Card shapes", [] {
    return previewScreen({
        mirroredCornerRadius(20).fill(CorvaneColor::corvanePrimary).frame({.height = 100}),
        archedStrokePath(20).stroke(CorvaneColor::corvanePrimary, 2).frame({.height = 100}),
    });
});

}  // namespace corvane
