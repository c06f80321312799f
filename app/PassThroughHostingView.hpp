#pragma once

#include <utility>
#include <vector>

#include "Platform/UI/Stage.hpp"

namespace diamondel {

// A view in a part of a window. What it doesn't draw on belongs to whatever lies below.
class PassThroughHostingView {
 public:
    PassThroughHostingView(SDL_Renderer* renderer, const platform::View& view, const platform::Rect& frame)
        : frame(frame), scene(view, frame.size(), {}), stage(renderer, scene) {
        scene.setScheme(platform::ColorScheme::dark);  // as the game's surroundings are
    }

    // Tells where it looks different now. It may stand a little beside its place.
    std::vector<platform::Rect> update(double aside = 0) {
        const bool wasEmpty = std::exchange(isEmpty, scene.picture().items.empty());
        return wasEmpty && isEmpty ? std::vector<platform::Rect>() : stage.update(frame.offset({aside, 0}));
    }
    void draw() {
        if (!isEmpty) stage.copy();
    }
    bool handle(const SDL_Event& event) { return stage.handle(event); }

 private:
    platform::Rect frame;
    platform::Scene scene;
    platform::Stage stage;
    bool isEmpty = true;
};

}  // namespace diamondel
