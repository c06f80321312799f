/*
 * Turns elapsed seconds into the part of the way an animation has gone. progress() takes off the
 * delay, folds a repeating motion into a single turn and sends the rest through a line, a Bézier
 * curve or a damped spring. length() relies on the same once(), so both agree on when the motion
 * is over.
 */
#include "Platform/UI/Curves.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {
namespace {

// A curve from (0, 0) to (1, 1) over the time, given by its two control points.
double bezier(double x1, double y1, double x2, double y2, double time) {
    auto along = [](double a, double b, double t) {
        return 3 * a * t * (1 - t) * (1 - t) + 3 * b * t * t * (1 - t) + t * t * t;
    };
    double low = 0, high = 1;
    // x grows with t while x1 and x2 lie between 0 and 1, so halving finds the t for this time; 20
    // rounds narrow it to about a millionth.
    for (int i = 0; i < 20; ++i) {
        double middle = (low + high) / 2;
        (along(x1, x2, middle) < time ? low : high) = middle;
    }
    return along(y1, y2, (low + high) / 2);
}

double frequency(const Animation& spring) {
    return 2 * std::numbers::pi / std::max(spring.duration, 0.001);
}

double spring(const Animation& animation, double time) {
    double omega = frequency(animation), damping = std::max(animation.damping, 0.01);
    // From 1 on, the root below would be zero or taken of a negative number. Damping beyond 1
    // changes nothing more.
    if (damping >= 1) return 1 - std::exp(-omega * time) * (1 + omega * time);
    double swing = omega * std::sqrt(1 - damping * damping);
    return 1 - std::exp(-damping * omega * time) *
                   (std::cos(swing * time) + damping * omega / swing * std::sin(swing * time));
}

double once(const Animation& animation) {
    if (animation.curve != Animation::Curve::spring) return animation.duration;
    // Until less than a thousandth of the way is left, which nobody sees.
    double damping = std::clamp(animation.damping, 0.01, 1.0);
    // e^-7 is about 0.0009, and without swing e^-9.3 * (1 + 9.3) is about the same. A duration of
    // 0.5 with damping 1 rests after 9.3 / 12.57 = 0.74 seconds.
    return (damping < 1 ? 7 : 9.3) / (damping * frequency(animation));
}

}  // namespace

double length(const Animation& animation) {
    return animation.repeats ? infinity : animation.delay + once(animation);
}

double progress(const Animation& animation, double seconds) {
    double time = seconds - animation.delay, turn = once(animation);
    if (time <= 0) return 0;
    if (animation.repeats && turn > 0) {
        // With turns of 2 seconds, 3.5 lies 1.5 into the second turn; when reversing, that counts
        // as 0.5.
        double turns = std::floor(time / turn);
        time -= turns * turn;
        if (animation.reverses && std::fmod(turns, 2) == 1) time = turn - time;
    }
    if (time >= turn) return 1;
    double part = time / turn;
    switch (animation.curve) {
        case Animation::Curve::linear:
            return part;
        case Animation::Curve::easeIn:
            return bezier(0.42, 0, 1, 1, part);
        case Animation::Curve::easeOut:
            return bezier(0, 0, 0.58, 1, part);
        case Animation::Curve::easeInOut:
            return bezier(0.42, 0, 0.58, 1, part);
        case Animation::Curve::spring:
            // Takes seconds, not the part: the duration already sets the spring's frequency.
            return spring(animation, time);
    }
    return 1;
}

}  // namespace platform
