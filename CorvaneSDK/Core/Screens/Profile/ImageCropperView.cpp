/*
 * Lets a photo be dragged and pinched behind a fixed frame and hands back the square that lies
 * within it. Gestures change just a PhotoPosition, measured in points of the frame; the picture
 * itself is cut once, on DONE, when seen translates that position into the photo's own points.
 */
#include "CorvaneSDK/Core/Screens/Profile/ImageCropperView.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/Drawing/CroppedPicture.hpp"

namespace corvane {

static double shorterSide(Size photo) {
    return std::min(photo.width, photo.height);
}

Rect PhotoPosition::seen(Size photo, double frame) const {
    // Take a photo of 400 by 300 in a frame of 200, at scale 2 and moved 20 to the right: side is
    // 300 / 2 = 150, one frame point covers 0.75 of the photo, and x is (400 - 150) / 2 - 15 =
    // 110. The offset is subtracted because moving the photo right brings its left part into view.
    // Nothing is clamped, so the square may reach past the photo's edges.
    const double side = shorterSide(photo) / scale;
    const double photoPoints = side / frame;  // behind one point of the frame
    return {(photo.width - side) / 2 - offset.x * photoPoints,
            (photo.height - side) / 2 - offset.y * photoPoints, side, side};
}

// What of the square is let through. It is all handed back.
static View window(ImageCropperShape shape, const View& content) {
    if (shape == ImageCropperShape::circle) return content.clipShape(circle());
    return content.frame({.height = 175}).clipShape(roundedRectangle(50));
}

View ImageCropperView::body(Context& context) const {
    auto position = context.state(PhotoPosition());
    auto before = context.state(PhotoPosition());  // the present gesture

    // 400 by 300 in a frame of 200 is shown at about 267 by 200.
    const Size shown = initialImage->size() * (size / shorterSide(initialImage->size()));
    const auto move = [=](const DragValue& drag) {
        // The translation counts from the start of the gesture, so it is added to before; added to
        // position it would pile up with every move.
        position = PhotoPosition{position().scale, before().offset + drag.translation};
    };
    const auto resize = [=](double scale) {
        // The floor of 0.1 keeps scale above zero, since seen divides by it.
        position = PhotoPosition{std::max(0.1, before().scale * scale), position().offset};
    };
    const auto rest = [=] { before = position(); };

    const View photo = image(initialImage)
                           .resizable()
                           .frame(shown.width, shown.height)
                           .scale(position().scale)
                           .offset(position().offset.x, position().offset.y)
                           .frame(size, size);
    const View frame =
        window(imageCropperShape, zstack({View(CorvaneColor::surface), photo}).frame(size, size))
            .frame(size, size)
            .contentShape()
            .onDrag({.changed = move,
                     .ended =
                         [=](const DragValue& drag) {
                             // The last value has to be applied before rest keeps it as the next
                             // gesture's start.
                             move(drag);
                             rest();
                         }})
            .onPinch({.changed = resize, .ended = [=](double scale) {
                          resize(scale);
                          rest();
                      }});
    const View bar = hstack({
        button("CANCEL", [this] { done(nullptr); }),
        spacer(),
        button("DONE",
               [=, this] { done(cropped(initialImage, position().seen(initialImage->size(), size))); }),
    });
    return vstack({bar.font(CorvaneFont::h5).padding(), spacer(), frame, spacer()})
        .frame({.maxWidth = infinity})
        .apply(onScreenGround);
}

static View preview(ImageCropperShape shape) {
    return ImageCropperView{.initialImage = Picture::named("userAvatar"),
                            .size = screen().size().width - 20,
                            .imageCropperShape = shape,
                            .done = [](const auto&) {}};
}
static const Preview avatar("Image cropper", [] { return preview(ImageCropperShape::circle); });
static const Preview banner("Image cropper, banner",
                            [] { return preview(ImageCropperShape::roundedRectangle); });

}  // namespace corvane
