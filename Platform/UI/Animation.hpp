#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "Platform/UI/Closure.hpp"
#include "Platform/UI/Drawing/Geometry.hpp"

namespace platform {

// How a change takes its time.
struct Animation {
    enum class Curve : unsigned char { linear, easeIn, easeOut, easeInOut, spring };

    Curve curve = Curve::easeInOut;
    double duration = 0.35;  // for a spring its response
    double damping = 0.825;  // springs only: 1 comes to rest without swinging over
    double delay = 0;
    bool repeats = false;
    bool reverses = false;  // a repeating one runs back and forth

    bool operator==(const Animation&) const = default;

    static constexpr Animation standard() { return {}; }
    static constexpr Animation linear(double duration = 0.35) { return {Curve::linear, duration}; }
    static constexpr Animation easeIn(double duration = 0.35) { return {Curve::easeIn, duration}; }
    static constexpr Animation easeOut(double duration = 0.35) { return {Curve::easeOut, duration}; }
    static constexpr Animation easeInOut(double duration = 0.35) { return {Curve::easeInOut, duration}; }
    static constexpr Animation spring(double response = 0.55, double damping = 0.825) {
        return {Curve::spring, response, damping};
    }
    constexpr Animation delayed(double seconds) const {
        Animation later = *this;
        later.delay = seconds;
        return later;
    }
    constexpr Animation repeating(bool reverses = true) const {
        Animation endless = *this;
        endless.repeats = true, endless.reverses = reverses;
        return endless;
    }
};

// What is changed inside moves to its new look. The completion runs when the motion is over, and also when
// nothing moves; an empty animation changes at once, whatever surrounds it.
void withAnimation(const std::optional<Animation>& animation, const std::function<void()>& change,
                   Action completion = {});

// How a view comes and goes.
struct Transition {
    bool fades = false;
    double scale = 1;
    Edge edge = Edge::none;                          // comes from there and leaves by it
    std::shared_ptr<const Transition> leaving = {};  // when it goes another way than it came

    static Transition none() { return {}; }
    static Transition opacity() { return {.fades = true}; }
    static Transition scaling(double from = 0) { return {.scale = from}; }
    static Transition move(Edge edge) { return {.edge = edge}; }
    static Transition slide() { return asymmetric(move(Edge::leading), move(Edge::trailing)); }
    static Transition asymmetric(Transition entering, Transition leaving);
    Transition combined(const Transition& other) const;
};

}  // namespace platform
