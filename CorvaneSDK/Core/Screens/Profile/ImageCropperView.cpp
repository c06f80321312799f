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
    const double side = shorterSide(photo) / scale;
    const double photoPoints = side / frame;  // behind one point of the frame
    return {(photo.width - side) / 2 - offset.x * photoPoints,
            (photo.height - side) / 2 - offset.y * photoPoints, side, side};
}

View ImageCropperView::body(Context& context) const {
    auto position = context.state(PhotoPosition());
    auto before = context.state(PhotoPosition());  // the present gesture

    const Size shown = initialImage->size() * (size / shorterSide(initialImage->size()));
    const auto move = [=](const DragValue& drag) {
        position = PhotoPosition{position().scale, before().offset + drag.translation};
    };
    const auto resize = [=](double scale) {
        position = PhotoPosition{std::max(0.1, before().scale * scale), position().offset};
    };
    const auto rest = [=] { before = position(); };

    const View photo = image(initialImage)
                           .resizable()
                           .frame(shown.width, shown.height)
                           .scale(position().scale)
                           .offset(position().offset.x, position().offset.y)
                           .frame(size, size)
                           .clipShape(circle());
    const View frame = zstack({circle().fill(CorvaneColor::surface), photo})
                           .frame(size, size)
                           .contentShape()
                           .onDrag({.changed = move,
                                    .ended =
                                        [=](const DragValue& drag) {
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

static const Preview cropper("Image cropper", [] {
    return ImageCropperView{
        .initialImage = Picture::named("userAvatar"), .size = 350, .done = [](const auto&) {}};
});

}  // namespace corvane
