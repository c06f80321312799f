/*
 * Shows a part of another picture by drawing the whole one enlarged and shifted, with a clip that
 * hides the rest.
 */
#include "Platform/UI/Drawing/CroppedPicture.hpp"

#include <cairo.h>

namespace platform {

namespace {

class CroppedPicture final : public Picture {
 public:
    CroppedPicture(Picture::Ref whole, const Rect& part) : whole(std::move(whole)), part(part) {}

    Size size() const override { return part.size(); }
    void draw(cairo_t* context, const Rect& frame, const Color::Components* tint,
              Tinting tinting) const override {
        const double across = frame.width / part.width, down = frame.height / part.height;
        const Size all = whole->size();
        cairo_save(context);
        cairo_rectangle(context, frame.x, frame.y, frame.width, frame.height);
        cairo_clip(context);
        // For a part 50 wide at x 100 and a frame 100 wide at 0, the scale is 2 and the whole
        // picture starts at -200.
        whole->draw(
            context,
            {frame.x - part.x * across, frame.y - part.y * down, all.width * across, all.height * down}, tint,
            tinting);
        // Cairo clips only ever shrink, so restoring is what lifts this one.
        cairo_restore(context);
    }

 private:
    Picture::Ref whole;
    Rect part;
};

}  // namespace

Picture::Ref cropped(const Picture::Ref& picture, const Rect& part) {
    return std::make_shared<CroppedPicture>(picture, part);
}

}  // namespace platform
