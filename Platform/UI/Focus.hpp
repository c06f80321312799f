#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/UI/Input.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/Values/SecretText.hpp"

namespace platform {

class Touches;

// Who has the keyboard: the field in which somebody types, or else the button at which the tab key has stopped. Keys press
// buttons as a finger does.
class Focus {
 public:
    Focus(Scene& scene, std::shared_ptr<Touches> touches);

    bool key(const KeyEvent& event);
    bool text(const TextEvent& event);
    // Whoever goes on with something else has written what they were composing.
    void endComposing();
    bool composing() const { return !composed.empty(); }

    Node* field() const { return typedInto; }
    Node* place() const { return typedInto ? typedInto : aim(); }
    void moveTo(Node* field);  // nothing puts the keyboard away
    Rect caret() const;
    // Whoever takes the mouse has left the keyboard's place.
    void leaveButton() { aimAt(nullptr); }

    // After each layout.
    void attend();
    void draw(Canvas& canvas) const;
    void forget(const Node& node) { std::erase(aims, &node); }

 private:
    Node* aim() const;
    void aimAt(Node* button);
    bool goToNextStop(bool backwards);
    std::vector<Node*> stops(bool backwards) const;
    bool scrollOn(const Node* next, double pages, std::map<const Node*, Point>& before);
    std::optional<Point> placeToPress(const Node& button) const;
    bool isCovered(const Node& button) const;
    bool press(Node& button);
    bool pressSmallest(std::vector<Node*> buttons);

    Scene& scene;
    const std::shared_ptr<Touches> touches;  // what it tells may end the scene
    Node* typedInto = nullptr;
    SecretText composed;  // with an input method, so far
    SecretText written;   // of that, without the input method
    double writtenAt = -infinity;
    std::optional<Rect> fieldRoom;  // in which it was brought into sight
    std::vector<Node*> aims;        // where the tab key has stopped, on each screen that it was on
    double pressedAt = -infinity;   // by a key
    AnyCancellable dismissals;      // of the screen's own keyboard
};

}  // namespace platform
