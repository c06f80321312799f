#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <string>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Src/Costumes.hpp"

// A spot on the field, measured from home plate: to the right, into the field, and above the ground. A man is 22 tall.
struct Spot {
    double x = 0, y = 0, height = 0;

    // In a script a spot is one number, and a number added to it lifts it by so much.
    static std::int32_t number(std::int32_t x, std::int32_t y);
    explicit Spot(std::int32_t number);
    Spot(double x, double y, double height) : x(x), y(y), height(height) {}

    double distance(const Spot& other) const;
};

// Who moves on the field: players, the ball, a cloud of dust. A script tells them what to do, one thing after the other,
// and they do it by themselves. Number 0 is nobody, to whom anything may be said.
class Actors {
 public:
    explicit Actors(const std::filesystem::path& costumes) : wardrobe(costumes) {}

    struct Step {
        std::string pose = {};  // empty: as they are when they have nothing to do
        Spot to, towards;       // where they go, and where they look
        std::int32_t time;
        double arc = 0;  // how far the middle of the way rises above a straight line
    };

    // Nobody sees who wears nothing.
    void dress(std::int32_t who, const std::string& costume);
    // At once, looking to the right, and all that was to be done is forgotten.
    void put(std::int32_t who, const Spot& spot);
    void then(std::int32_t who, Step step);
    // From then on, whenever there is nothing else to do.
    void rest(std::int32_t who, const std::string& pose);

    // Until all is done that they were told.
    std::int32_t timeLeft(std::int32_t who) const;
    // Where they will be then.
    Spot goal(std::int32_t who) const;

    void moveOn(std::int32_t time);
    // From the back to the front.
    void draw(platform::Canvas& canvas);

 private:
    struct Actor {
        std::string costume, rest = "stand";
        Spot from{0, 0, 0};
        std::deque<Step> steps;
        std::int32_t spent = 0;  // on the present step
        std::int32_t age = 0;
        bool looksLeft = false;

        // Now, or a little earlier on the same way.
        Spot spot(std::int32_t ago = 0) const;
        void begin();
    };
    Actor& actor(std::int32_t who) { return all[placeOf(who)]; }
    const Actor& actor(std::int32_t who) const { return all[placeOf(who)]; }
    static std::size_t placeOf(std::int32_t who);
    Look lookOf(const Actor& actor, double scale) const;

    Wardrobe wardrobe;
    std::array<Actor, 61> all;
};
