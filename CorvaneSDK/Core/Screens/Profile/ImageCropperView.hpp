#pragma once

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Drawing/Picture.hpp"

namespace corvane {

using namespace platform;

// How a photo lies behind the frame through which it is cropped. At first its shorter side fills the frame.
struct PhotoPosition {
    double scale = 1;
    Point offset;  // of its centre from the frame's

    // The square of the photo that is seen, in its own points.
    Rect seen(Size photo, double frame) const;
};

enum class ImageCropperShape { circle, roundedRectangle };

// The player moves and pinches a photo until the frame shows what it should.
struct ImageCropperView : Component<ImageCropperView> {
    Picture::Ref initialImage;
    double size;
    ImageCropperShape imageCropperShape = ImageCropperShape::circle;
    Closure<void(const Picture::Ref& cropped)> done;  // nothing when the player thought better of it

    View body(Context& context) const;
};

}  // namespace corvane
