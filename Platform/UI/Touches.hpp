#pragma once

#include <optional>
#include <vector>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/UI/Drawing/DisplayList.hpp"
#include "Platform/UI/Input.hpp"
#include "Platform/UI/Node.hpp"

namespace platform {

// Finds out what a person means by touching the screen, and tells the one view that is meant. The innermost
// view that wants the gesture gets it, unless one around it claims precedence; those that asked to hear it
// beside others do.
class Touches {
 public:
    explicit Touches(Scene& scene) : scene(scene) {}

    bool pointer(const PointerEvent& event);
    bool scroll(const ScrollEvent& event);
    bool pinch(const PinchEvent& event);
    void forget(const Node& node);

    // Somebody carries a load, perhaps from a view that is still there.
    bool carries() const { return load.has_value(); }
    const Node* carriedFrom() const { return carrier; }
    void draw(Canvas& canvas) const;

 private:
    struct Candidate {
        Node* node;
        Gesture gesture;
        bool active = false;
        bool over = false;
        AnyCancellable timer = {};
    };
    struct Sample {
        double time;
        Point position;
    };

    bool begin(Point at, bool secondClick);
    void allowOnlyDrags();
    void move(Point to);
    void end(Point at);
    void cancel();

    template <class Accept>
    std::vector<Node*> chosen(Gesture::Kind kind, Accept accept) const;
    Candidate* find(const Node* node);
    void tell(Node* node, Touch::Phase phase);
    void startDrags();
    bool strays(const Candidate& one) const;
    void held(Node* node);
    void goOn(Node* node);
    void cancelOthers(const std::vector<Node*>& winners);

    void lift(Node& node);
    void hover();
    void scrollAtEdges();
    void letGo(bool drops);
    DragValue dragOf(const Node& node) const;

    Scene& scene;
    std::vector<Candidate> candidates;  // innermost first
    Point start, location;
    std::vector<Sample> samples;
    bool down = false;
    bool again = false;
    Node* tapped = nullptr;  // what the finger came down on last, as long as it exists
    std::optional<Load> load;
    DisplayList lifted;       // how it looked where it was taken
    Node* carrier = nullptr;  // a live update may take it away; the load stays under the finger
    Node* target = nullptr;
    AnyCancellable scrolling;
    Node* pinched = nullptr;
};

}  // namespace platform
