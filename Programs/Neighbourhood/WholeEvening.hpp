#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "Programs/Neighbourhood/Neighbourhood.hpp"
#include "Programs/Neighbourhood/PatientHands.hpp"
#include "StandIn/EmptyHome.hpp"

// Two friends share a device for an evening: from the first sign-in over darts, a tournament and the ball game itself to
// the money that is taken home. All that they do goes through the screens, by taps and keys, and each of them looks
// whether the screens are right.
//
//     WholeEvening([](const std::string& sentence) { std::puts(sentence.c_str()); }).play();
class WholeEvening : private PatientHands {
 public:
    using Teller = std::function<void(const std::string& sentence)>;
    // Pictures of the evening's best moments go to that folder, if there is one.
    explicit WholeEvening(Teller tell, std::filesystem::path album = {})
        : tell(std::move(tell)), album(std::move(album)) {}

    // Throws what somebody has looked for in vain.
    void play();

 private:
    using Deed = platform::Async<>;

    struct Friend {
        std::string phoneNumber, firstName, lastName, street, bornOn;
    };
    const Friend anna{"2125557788", "Anna", "Archer", "12 Home Plate Lane", "04121990"};
    const Friend bert{"2025557799", "Bert", "Baker", "34 Bleacher Street", "07041988"};

    std::string whatIsSeen() const;

    Deed live();
    Deed annaOpensAnAccount();
    Deed annaPaysIn();
    Deed annaChallengesBert();
    Deed bertFollowsHerLink();
    Deed theyThrowDarts();
    Deed annaPlaysBall();
    Deed theTournamentEnds();
    Deed annaGoesHome();

    // --- What both of them do ---

    double hesitation() override { return 0.75; }  // they read before they tap

    Deed openCompetitions();
    Deed signIn(const Friend& who);
    Deed signOut(std::string balance);
    Deed chooseName(std::string name);
    Deed proveIdentity(const Friend& who);
    Deed joinSlugfest();
    Deed seeAll(std::vector<std::string> texts);
    Deed seePass(std::string message);
    void lookAtTheField(const std::string& name) const;
    Deed takePicture(std::string name) const;

    // Nobody has used it yet, and its time passes as fast as the story goes.
    struct Device {
        Device();
        ~Device();
        const standin::EmptyHome home;
    };

    const Teller tell;
    const std::filesystem::path album;
    const Device device;
    Neighbourhood world;
};
