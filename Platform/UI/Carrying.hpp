#pragma once

#include <optional>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/UI/Drawing/DisplayList.hpp"
#include "Platform/UI/Node.hpp"

namespace platform {

// A finger takes something along over the screen and drops it in its place, or beside.
class Carrying {
 public:
    explicit Carrying(Scene& scene) : scene(scene) {}

    bool goesOn() const { return load.has_value(); }
    // A live update may have taken it away; the load stays under the finger all the same.
    const Node* from() const { return origin; }

    void lift(Node& node, Point finger);
    void move(Point finger);
    void drop() { end(true); }
    void giveUp() { end(false); }

    void draw(Canvas& canvas) const;
    void forget(const Node& node);

 private:
    void hover();
    void scrollAtEdges();
    void end(bool drops);

    Scene& scene;
    std::optional<Load> load;
    Node* origin = nullptr;
    Node* target = nullptr;
    Point start, finger;
    DisplayList picture;  // of the origin as it was
    AnyCancellable scrolling;
};

}  // namespace platform
