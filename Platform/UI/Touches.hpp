#pragma once

#include <vector>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/UI/Carrying.hpp"
#include "Platform/UI/Input.hpp"
#include "Platform/UI/Node.hpp"

namespace platform {

// Finds out what a person means by touching the screen, and tells the one view that is meant. The innermost
// view that wants the gesture gets it, unless one around it claims precedence; those that asked to hear it
// beside others do.
class Touches {
 public:
    explicit Touches(Scene& scene) : carrying(scene), scene(scene) {}

    bool pointer(const PointerEvent& event);
    bool scroll(const ScrollEvent& event);
    bool pinch(const PinchEvent& event);
    void forget(const Node& node);
    // Whether a tap there would mean this view, and nothing inside of it or in front.
    bool wouldTap(const Node& button, Point at) const;

    Carrying carrying;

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
    void end(Candidate& one, Touch::Phase phase);
    void cancelOthers(const std::vector<Node*>& winners);
    void cancelCovered();
    DragValue dragOf(const Node& node) const;

    Scene& scene;
    std::vector<Candidate> candidates;  // innermost first
    Point start, location;
    std::vector<Sample> samples;
    bool down = false;
    bool again = false;
    Node* tapped = nullptr;  // what the finger came down on last, as long as it exists
    Node* pinched = nullptr;
};

}  // namespace platform
