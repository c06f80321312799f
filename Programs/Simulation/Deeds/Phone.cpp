// All that can happen to the phone itself.
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

struct PhoneTroubles : Deeds {
    explicit PhoneTroubles(Evening& evening) : Deeds(evening) {
        may("the phone doesn't know where it is", 2, &PhoneTroubles::loseWay);
        may("the program is killed", 2, &PhoneTroubles::kill);
    }

    void loseWay() {
        using enum Reception::Proof;
        phone.reception = {.isAllowed = chance.happens(0.8),
                           .locationAfter = chance.upTo(60),
                           .proofAfter = chance.upTo(40),
                           .deaf = chance.happens(0.2)};
        if (chance.happens(0.5)) phone.reception.proof = chance.oneOf({expired, forbidden, none});
        mainQueue().after(chance.upTo(60), [this] { phone.reception = {}; });
    }

    void kill() { phone.kill(); }

    void calmDown() override { phone.reception = {}; }
};

const Registered<PhoneTroubles> troubles;

}  // namespace

}  // namespace simulation
