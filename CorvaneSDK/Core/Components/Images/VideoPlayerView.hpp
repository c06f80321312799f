#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Plays a film over all the room there is, for as long as it can be seen.
struct VideoPlayerView : Component<VideoPlayerView> {
    Film::Ref asset;
    ContentMode videoGravity = ContentMode::fill;
    bool isLooping = true;
    Action onVideoFinished = {};  // each time that one which doesn't loop is over

    View body(Context& context) const;
};

}  // namespace corvane
