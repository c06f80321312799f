// Accounts that the makers have shut, and those who are in the middle of something then.
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

struct ClosedDoors : Deeds {
    explicit ClosedDoors(Evening& evening) : Deeds(evening) {
        may("an account is suspended", 1, &ClosedDoors::suspend).when([this] {
            return player() && player()->accountStatus == "VERIFIED";
        });
    }

    // Somebody looks into it, and it was a mistake.
    void suspend() {
        standin::Player& suspect = *player();
        suspect.accountStatus = "SUSPENDED";
        world.backend.publish();
        later(20 + chance.upTo(60), [this, &suspect] {
            if (suspect.accountStatus == "SUSPENDED") suspect.accountStatus = "VERIFIED";
            world.backend.publish();
        });
    }

    // As soon as the program knows of it, there is nothing but the block, whatever was open or is opened now.
    void look() override {
        constexpr double untilAllHasGone = 2;
        const auto& account = container().resolve<corvane::UserService>()->currentUser.value().private_;
        const bool isShutOut = account && account->accountStatus == corvane::VerificationStatus::suspended;
        if (!isShutOut) shutOutSince = now();
        Scene* screen = hands.scene();
        if (!screen || now() - shutOutSince < untilAllHasGone) return;
        screen->update();
        must(!shows(*screen, "FirstScreen"), "Whoever is suspended still sees: " + hands.readAll());
    }
    void programStarts() override { shutOutSince = now(); }

    double shutOutSince = 0;
};

const Registered<ClosedDoors> closedDoors;

}  // namespace

}  // namespace simulation
