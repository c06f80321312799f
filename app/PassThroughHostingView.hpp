#pragma once

#include "Platform/UI/Stage.hpp"

namespace diamondel {

// A view in a part of a window. What it doesn't draw on belongs to whatever lies below.
class PassThroughHostingView {
 public:
    PassThroughHostingView(SDL_Renderer* renderer, const platform::View& view, const platform::Rect& frame)
        : frame(frame), scene(view, frame.size(), {}), stage(renderer, scene) {
        scene.setScheme(platform::ColorScheme::dark);  // as the game's surroundings are
    }

    void draw() {
        if (!scene.picture().items.empty()) stage.draw(frame);
    }
    bool handle(const SDL_Event& event) { return stage.handle(event); }

 private:
    platform::Rect frame;
    platform::Scene scene;
    platform::Stage stage;
};

}  // namespace diamondel
