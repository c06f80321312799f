/*
 * Plays a film one frame at a time: position is kept as state, and a task waits out each frame
 * before it moves on. Without a film, or with a position past its end, body returns before the
 * task is attached, so nothing plays and onVideoFinished isn't called.
 */
#include "CorvaneSDK/Core/Components/Images/VideoPlayerView.hpp"

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View VideoPlayerView::body(Context& context) const {
    auto position = context.state(std::size_t(0));
    if (!asset || position() >= asset->frames.size()) return Color::clear;

    View picture = image(asset->frames[position()].picture).resizable();
    View screen = videoGravity == ContentMode::fill ? picture.scaledToFill() : picture.scaledToFit();
    return View(Color::clear).overlay(screen).clipped().task(isLooping, [=, this]() -> Async<> {
        const auto& frames = asset->frames;
        // A run that begins on the last frame, as after a film that ended there, starts over.
        if (position() + 1 == frames.size()) position = 0;
        while (co_await sleepFor(frames[position()].seconds)) {
            bool over = position() + 1 == frames.size();
            // The last frame has had its full time by now, and stays on screen since position
            // isn't changed.
            if (over && !isLooping) co_return onVideoFinished();
            position = over ? 0 : position() + 1;
        }
    });
}

static const Preview videos("Videos", [] {
    auto sunset = std::make_shared<Film>();
    // Runs from 0xFF down to 0x4F, which makes 12 frames of 0.1 seconds, 1.2 in all.
    for (std::uint32_t light = 0xFF; light > 0x40; light -= 0x10)
        sunset->frames.push_back(
            {Picture::pixels(1, 2, {0xFF400080 | light << 16, 0xFF200000 | light << 8}), 0.1});
    return previewScreen(
        {VideoPlayerView{.asset = sunset}.frame({.height = 200}).clipShape(roundedRectangle(16)),
         VideoPlayerView{.asset = sunset, .videoGravity = ContentMode::fit, .isLooping = false}.frame(
             {.height = 200})});
});

}  // namespace corvane
