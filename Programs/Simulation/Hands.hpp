#pragma once

#include "Programs/Neighbourhood/PatientHands.hpp"
#include "Programs/Simulation/Chance.hpp"
#include "Programs/Simulation/Sight.hpp"
#include "Programs/Simulation/Umpire.hpp"

namespace simulation {

// Those of whoever has the phone in a simulated evening. How long they take is a matter of chance.
class Hands : public PatientHands {
 public:
    Hands(Chance& chance, Umpire& umpire) : chance(chance), umpire(umpire) {}

    std::string readAfter(const std::string& label) const;  // such as the figure that belongs to it
    std::string readAll() const;

    // Like somebody who doesn't read. False when it can't be touched there.
    bool touch(const Touchable& touchable);
    void touches(const Touchable& touchable);  // with whatever movement

    using PatientHands::scene;

 private:
    double hesitation() override { return chance.upTo(1); }

    Chance& chance;
    Umpire& umpire;
};

}  // namespace simulation
