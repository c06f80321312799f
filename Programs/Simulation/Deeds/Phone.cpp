// All that can happen to the phone itself.
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Programs/Simulation/Deeds.hpp"
#include "app/PortraitWindowPresenter.hpp"

namespace simulation {

namespace {

// What proves where the player is, if the request has a place for it.
std::optional<std::string> packetIn(const JSON& sent) {
    // Searches the nested members in depth and takes the first packet that isn't null. An empty
    // text is returned as well, so the caller can tell an empty proof from a request that has no
    // place for one.
    for (const auto& [name, value] : sent.members()) {
        if (name.text() == "geo_packet" && !value.isNull()) return std::string(value.text());
        if (auto packet = packetIn(value)) return packet;
    }
    return std::nullopt;
}

// Troubles the phone's location, address, clock, disk and running program. Those of location and
// disk pass by themselves; the clock stays wrong until it is set again or calmDown puts it right.
// Between the deeds, heard, look and programStarts watch what the phone sends and leaves behind.
struct PhoneTroubles : Deeds {
    explicit PhoneTroubles(Evening& evening) : Deeds(evening) {
        may("the phone doesn't know where it is", 2, &PhoneTroubles::loseWay);
        may("the phone gets another network address", 1, &PhoneTroubles::changeAddress);
        may("somebody sets the phone's clock", 1, &PhoneTroubles::setClock);
        may("the disk is full", 1, &PhoneTroubles::fillDisk);
        may("a link starts the game a second time", 1, &PhoneTroubles::openLink);
        may("the program is killed", 2, &PhoneTroubles::kill);
        changeAddress();
    }

    void loseWay() {
        using enum Reception::Proof;
        phone.reception = {.isAllowed = chance.happens(0.8),
                           .locationAfter = chance.upTo(60),
                           .proofAfter = chance.upTo(40),
                           .deaf = chance.happens(0.2)};
        if (chance.happens(0.5)) phone.reception.proof = chance.oneOf({expired, forbidden, none});
        // Puts back the whole reception, including a proof that was spoiled above.
        later(chance.upTo(60), [this] { phone.reception = {}; });
    }

    void changeAddress() { phone.changeAddress(); }

    void setClock() {
        constexpr double day = 24 * 60 * 60;
        // The bracket lies between -1 and 1, so the clock is wrong by up to a day or up to a
        // minute, either way. A draw of 1.5 puts it twelve hours or thirty seconds ahead.
        phone.setClock((chance.upTo(2) - 1) * (chance.happens(0.5) ? day : 60));
    }

    void fillDisk() {
        phone.fillDisk();
        later(chance.upTo(30), [this] { phone.clearDisk(); });
    }

    void kill() { evening.killProgram(); }

    Async<> openLink() {
        // The second start has to hand its link over and end; true would mean that it keeps
        // running beside the first.
        must(!phone.startAgain("https://" + corvane::settings().webHost + "/AddFunds"),
             "Two games run at once");
        const int uses = hands.timesUsed;
        constexpr double soon = 0.5, glance = 0.05;
        for (double waited = 0; waited < soon; waited += glance) {
            co_await sleepFor(glance);
            // Looks every twentieth of a second and stops at the first sight of the window, which
            // might be closed again soon.
            if (diamondel::PortraitWindowPresenter::shared()->isPresenting()) co_return;
        }
        // If the hands have done something in the meantime, they may have closed or replaced what
        // the link opened, so a missing window counts only when they were still.
        must(hands.timesUsed != uses, "A link has opened nothing");
    }

    void calmDown() override {
        phone.reception = {};
        // Needn't wait for what later has arranged; clearing the disk a second time is expected to
        // happen.
        phone.clearDisk();
        phone.setClock(0);
    }

    void programStarts() override {
        // The dot at the end matters: "settings.json" itself may be there, but a name that goes on
        // after it belongs to a draft, as a killed program could leave one.
        for (const auto& entry : std::filesystem::directory_iterator(appFolders().support.path()))
            must(!entry.path().filename().string().starts_with("settings.json."),
                 "A draft of the settings was left behind");
    }

    void look() override {
        // Only in seconds that 30 divides, not at every look.
        if (int(now()) % 30 == 0) phone.judgeWhatItLeaves();
    }

    // Only who has said where they are can prove that they may play there.
    void heard(const standin::Call& call) override {
        constexpr double longestProof = 120;  // it may be too old and made anew
        const auto packet = packetIn(call.variables);
        // No packet at all is fine, since not every request has a place for one; an empty packet
        // isn't.
        must(!packet || !packet->empty(), call.name() + " was sent without a proof of where the player is");
        // If the place was asked for at 1000, a call at 1119 passes and one at 1120 doesn't.
        must(!packet || now() - phone.placeAskedAt < longestProof,
             call.name() + " was sent without asking where the player is");
    }
};

const Registered<PhoneTroubles> troubles;

}  // namespace

}  // namespace simulation
