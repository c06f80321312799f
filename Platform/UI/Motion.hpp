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

// All that moves on one screen.
class Motions {
 public:
    explicit Motions(Scene& scene) : scene(scene) {}

    // How what changes just now moves; without an animation it changes at once. What has come since that was
    // asked for still looks for its place and stands in it from the start.
    struct Order {
        std::optional<Animation> animation;
        unsigned moment = 0;
    };
    // Holds as long as the scope lives; null leaves it to the scope around this one.
    class [[nodiscard]] Scope {
     public:
        Scope(Motions& motions, const std::optional<Animation>* animation)
            : motions(motions), outer(motions.order) {
            if (animation) motions.order = {*animation, motions.moment};
        }
        Scope(Motions& motions, const Order& order) : motions(motions), outer(motions.order) {
            motions.order = order;
        }
        ~Scope() { motions.order = outer; }
        Scope(const Scope&) = delete;

     private:
        Motions& motions;
        Order outer;
    };
    // What withAnimation() asked for, until the changes made in it have been built.
    const Order& asked();

    // To be told just before a node changes, and when it comes and goes.
    void frameChanges(Node& node);
    void lookChanges(Node& node, const std::shared_ptr<const Element>& next);
    void enters(Node& node);
    void leaves(Node& node);
    void forget(Node& node);

    bool still() const { return moving.empty() && leaving.empty(); }
    // Everything stands where it should. What changes from now on is news.
    void cameToRest();
    // Before each picture: forgets what has arrived. If something still moves, the next picture will soon be due; who
    // doesn't look isn't bothered.
    void pictureTaken();
    // What leaves the whole screen, such as a sheet.
    void draw(Canvas& canvas) const;

 private:
    Motion& of(Node& node);
    bool moves(const Node& node) const;
    Motion::Leaving pictureOf(Node& node, const Node* home, const Transition& transition) const;

    Scene& scene;
    Order order;
    Order lastAsked;
    unsigned request = 0;  // of withAnimation, from which that came
    unsigned moment = 1;
    std::vector<std::pair<Node*, Animation>> entered;  // in this moment, without what came along inside
    std::vector<Node*> moving;
    std::vector<Motion::Leaving> leaving;
    AnyCancellable clock;
};

}  // namespace platform
