#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Programs/Simulation/Chance.hpp"
#include "Programs/Simulation/Hands.hpp"
#include "Programs/Simulation/Phone.hpp"
#include "Programs/Simulation/RoughWorld.hpp"
#include "Programs/Simulation/Story.hpp"
#include "Programs/Simulation/Umpire.hpp"

namespace simulation {

class Deeds;

// Something that players do, or that happens to them.
struct Deed {
    std::string name;
    int often;
    std::function<Async<>()> perform;

    std::function<bool()> isPossible = [] { return true; };
    bool needsScreen = false;

    Deed& when(std::function<bool()> condition) {
        isPossible = std::move(condition);
        return *this;
    }
    // Two at a time would take the screen out of each other's hands.
    Deed& atTheScreen() {
        needsScreen = true;
        return *this;
    }
};

// An evening of the game on one phone that several people share, with everything that can go wrong. The seed decides all
// of it. First anything goes; then the world calms down and everything has to fall into place.
class Evening {
 public:
    // `output` gives what the program prints.
    Evening(std::uint64_t seed, Story& story, int output);
    ~Evening();
    void play();
    // What has happened until then counts.
    void killProgram();

    Story& story;
    Chance chance;
    Phone phone;
    RoughWorld world{chance};
    Umpire umpire{world, story};
    Hands hands{chance, umpire};
    std::vector<standin::Player*> players;  // who share the phone
    std::deque<Deed> deeds;
    std::multimap<double, std::function<void()>> plans;  // by the time at which they are due
    int oddCents = 0;
    int visit = 0;
    double pricesChangedAt = -1000;
    // What was agreed to may have been on its way since before that.
    bool arePricesNew() const { return now() - pricesChangedAt < 90; }
    standin::Row features;  // that the makers have switched on or off tonight

    // Those who make what fills an evening: one for each file in the folder Deeds.
    using Subject = std::function<std::unique_ptr<Deeds>(Evening&)>;
    static std::vector<Subject>& subjects();

 private:
    void begin();
    void watch();
    void everySecond();
    Async<> act();
    Async<> anythingGoes();
    void perform(std::size_t deed);
    void calmDown();
    Async<> lastLook();
    Async<> rest();
    Async<> signIn(const standin::Player& player);

    std::vector<std::unique_ptr<Deeds>> parts;
    bool isCalm = false, isOver = false, isScreenTaken = false;
    std::optional<std::size_t> unrest;
};

}  // namespace simulation
