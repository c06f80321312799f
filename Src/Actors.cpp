/*
 * Keeps a queue of timed steps for each actor and turns the present one into a place, a pose and a
 * picture on the screen. then() fills the queues, moveOn() alone lets time pass and takes finished
 * steps off, and draw() only shows how things stand. A place on the way isn't stored: spot() works
 * it out from the step's start, its end and the time spent on it.
 */
#include "Src/Actors.hpp"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <vector>

#include "Src/Engine.hpp"

using namespace platform;

namespace {

// A number holds 11 bits of each way along the ground and 9 of the height, which come last.
constexpr std::int32_t ways = 2048, heights = 512;

// Somebody behind home plate looks into the field, as scripts/draw-park.py has drawn it.
struct View {
    Point on;      // the screen
    double scale;  // points of the screen, for one of the field

    // At the plate, y 0, the scale is 5; at y 400 it is 1. The bound of -90 keeps the divisor at
    // 10 or more, however far behind the plate a spot is.
    explicit View(const Spot& spot) : scale(500 / (100 + std::max(spot.y, -90.0))) {
        on = {320 + spot.x * scale, 115 + (62.5 - spot.height) * scale};
    }
};
constexpr double drawn = 5;  // points of a costume's drawing, for one of the field

constexpr double nowhere = 2;  // so short a way is no reason to run

}  // namespace

std::int32_t Spot::number(std::int32_t x, std::int32_t y) {
    // Within -1023 to 1023 the largest number, with a height of 511, is 2147483647, just what 32
    // bits with a sign can hold.
    if (std::abs(x) >= ways / 2 || std::abs(y) >= ways / 2)
        throw std::range_error("that is far outside the park");
    return ((x + ways / 2) * ways + y + ways / 2) * heights;
}

// Undoes number(): 10 and 20 make 1084762112, and 30 more comes back as height 30. A lift of 512
// or more would spill over into y.
Spot::Spot(std::int32_t number)
    : x(number / heights / ways - ways / 2),
      y(number / heights % ways - ways / 2),
      height(number % heights) {}

double Spot::distance(const Spot& other) const {
    return std::hypot(x - other.x, y - other.y);
}

// --- What they are told ---

std::size_t Actors::placeOf(std::int32_t who) {
    if (who < 0 || std::size_t(who) >= std::tuple_size_v<decltype(all)>)
        throw std::out_of_range("there is no actor " + std::to_string(who));
    return std::size_t(who);
}

void Actors::dress(std::int32_t who, const std::string& costume) {
    if (who) actor(who).costume = costume;
}

void Actors::put(std::int32_t who, const Spot& spot) {
    Actor& moved = actor(who);
    moved.steps.clear();
    moved.spent = 0;
    moved.from = spot;
    moved.looksLeft = false;
}

void Actors::then(std::int32_t who, Step step) {
    if (!who) return;
    Actor& told = actor(who);
    // spot() and lookOf() divide by the time, so it can't be 0.
    step.time = std::max(1, step.time);
    told.steps.push_back(std::move(step));
    if (told.steps.size() == 1) told.begin();
}

void Actors::rest(std::int32_t who, const std::string& pose) {
    actor(who).rest = pose;
}

std::int32_t Actors::timeLeft(std::int32_t who) const {
    // What is spent belongs to the first step: 4 spent on steps of 10 and 20 leave 26.
    std::int32_t time = -actor(who).spent;
    for (const Step& step : actor(who).steps) time += step.time;
    return time;
}

Spot Actors::goal(std::int32_t who) const {
    return actor(who).steps.empty() ? actor(who).from : actor(who).steps.back().to;
}

// --- What they do ---

void Actors::Actor::begin() {
    const double way = steps.front().towards.x - from.x;
    if (std::abs(way) > nowhere) looksLeft = way < 0;
}

Spot Actors::Actor::spot(std::int32_t ago) const {
    if (steps.empty()) return from;
    const Step& step = steps.front();
    // Before the step's beginning they count as being at its start, so a trail is short at first.
    const double part = double(std::max(0, spent - ago)) / step.time;
    const auto between = [part](double a, double b) { return a + (b - a) * part; };
    // The arc is a parabola, 0 at both ends: an arc of 40 adds 30 after a quarter of the way.
    return {between(from.x, step.to.x), between(from.y, step.to.y),
            between(from.height, step.to.height) + step.arc * 4 * part * (1 - part)};
}

void Actors::moveOn(std::int32_t time) {
    for (Actor& actor : all) {
        actor.age += time;
        if (actor.steps.empty()) continue;
        actor.spent += time;
        // Time left over goes to the next step: 7 on steps of 5 and 10 leaves 2 spent on the
        // second. begin() measures from the new start, so that is set first.
        while (!actor.steps.empty() && actor.spent >= actor.steps.front().time) {
            actor.spent -= actor.steps.front().time;
            actor.from = actor.steps.front().to;
            actor.steps.pop_front();
            if (!actor.steps.empty()) actor.begin();
        }
        if (actor.steps.empty()) actor.spent = 0;
    }
}

Look Actors::lookOf(const Actor& actor, double scale) const {
    Look look{.costume = actor.costume,
              .pose = actor.rest,
              .looksLeft = actor.looksLeft,
              .size = Wardrobe::sizeOf(scale)};
    const Actors::Step* step = actor.steps.empty() ? nullptr : &actor.steps.front();
    if (step && !step->pose.empty()) look.pose = step->pose;
    // A round pose follows the age, which grows without steps too: round 24 at age 30 gives moment
    // 6 * 8 / 24 = 2. Other poses follow their step's time, and at rest they stay at the last
    // moment.
    if (const std::int32_t round = wardrobe.round(look.costume, look.pose))
        look.moment = actor.age % round * Wardrobe::moments / round;
    else
        look.moment = step && !step->pose.empty() ? actor.spent * Wardrobe::moments / step->time
                                                  : Wardrobe::moments - 1;
    return look;
}

void Actors::draw(Canvas& canvas) {
    std::vector<const Actor*> seen;
    for (const Actor& actor : all)
        if (!actor.costume.empty()) seen.push_back(&actor);
    // The nearer are drawn later and cover the farther; at the same distance the order of numbers
    // holds, so nobody flickers.
    std::ranges::stable_sort(seen, std::greater(), [](const Actor* actor) { return actor->spot().y; });
    for (const Actor* actor : seen) {
        const Spot spot = actor->spot();
        const View view(spot);
        if (const double width = wardrobe.trait(actor->costume, "shadow") * view.scale) {
            const Point ground = View({spot.x, spot.y, 0}).on;
            canvas.fill(Path::ellipse({ground.x - width / 2, ground.y - width / 6, width, width / 3}),
                        Color(0x000000, 0.35));
        }
        // The eye follows what leaves a trail.
        if (const double width = wardrobe.trait(actor->costume, "trail") * view.scale) {
            Path trail = Path().move(view.on);
            for (const std::int32_t ago : {3, 6, 9}) trail.line(View(actor->spot(ago)).on);
            canvas.stroke(trail, Color::white.opacity(0.4),
                          {.width = width, .cap = LineCap::round, .join = LineJoin::round});
        }
        const Look look = lookOf(*actor, view.scale / drawn);
        const auto& figure = wardrobe.figure(look);
        const double scale = Wardrobe::scaleOf(look.size);
        const Rect& frame = figure->frame();
        canvas.picture(figure,
                       Rect(frame.x * scale, frame.y * scale, frame.width * scale, frame.height * scale)
                           .offset(view.on));
    }
}
