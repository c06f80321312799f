#pragma once

#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/UI/Animation.hpp"
#include "Platform/UI/Drawing/DisplayList.hpp"

namespace platform {

class Canvas;
class Element;
class Node;
class Scene;

// A node on its way. Views are built, placed and touched where they end up; only what is drawn takes its
// time. So nothing has to wait for a motion, and a test needs no clock to see its outcome.
struct Motion {
    struct Way {
        Animation animation;
        double start;

        double progress() const;
        bool over() const;
    };
    struct Entrance {
        Transition transition;
        Way way;
    };
    // A child that has gone already: only its picture is left.
    struct Leaving {
        DisplayList picture;
        Rect frame;
        Transition transition;
        Way way;

        void draw(Canvas& canvas) const;
    };

    void draw(const Node& node, Canvas& canvas) const;
    // Whether what is drawn just now stands elsewhere than its place.
    static bool drifting();
    Rect frameNow(const Node& node) const;
    std::shared_ptr<const Element> lookNow(const Node& node) const;
    // Forgets what has arrived; true when nothing is left.
    bool arrived();

    std::optional<std::pair<Rect, Way>> frame;                           // where it came from
    std::optional<std::pair<std::shared_ptr<const Element>, Way>> look;  // what it looked like
    std::optional<Entrance> entrance;
    std::vector<Leaving> leaving;
    bool hidden = false;
};

// All that moves on one screen, 60 times a second as long as something does.
class Motions {
 public:
    explicit Motions(Scene& scene) : scene(scene) {}

    // While the scope lives, what changes moves that way; an empty animation changes at once, and null leaves
    // it to the scope around this one.
    class [[nodiscard]] Scope {
     public:
        Scope(Motions& motions, const std::optional<Animation>* animation)
            : motions(motions), outer(motions.current) {
            if (animation) motions.current = *animation;
        }
        ~Scope() { motions.current = outer; }
        Scope(const Scope&) = delete;

     private:
        Motions& motions;
        std::optional<Animation> outer;
    };

    // To be told just before a node changes, and when it comes and goes.
    void frameChanges(Node& node);
    void lookChanges(Node& node, const std::shared_ptr<const Element>& next);
    void enters(Node& node);
    void leaves(Node& node);
    void forget(Node& node);

    void passEnded();
    // What leaves the whole screen, such as a sheet.
    void draw(Canvas& canvas) const;

 private:
    Motion& of(Node& node);
    void keepMoving();
    void next();
    Motion::Leaving pictureOf(Node& node, const Node* home, const Transition& transition) const;

    Scene& scene;
    std::optional<Animation> current;
    unsigned pass = 0;
    std::vector<std::pair<Node*, Animation>> entered;  // in this pass, without what came along inside
    std::vector<Node*> moving;
    std::vector<Motion::Leaving> leaving;
    AnyCancellable clock;
};

// The animation that withAnimation() asked for, until the changes made in it have been built.
const std::optional<Animation>& pendingAnimation();

}  // namespace platform
