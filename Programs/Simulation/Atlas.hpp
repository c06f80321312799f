#pragma once

#include <string>
#include <typeindex>
#include <unordered_set>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "Platform/UI/Scene.hpp"
#include "Programs/Simulation/Story.hpp"

namespace simulation {

using namespace platform;

// What there is to be seen in the competitions, and where somebody has been.
class Atlas {
 public:
    explicit Atlas(Story& story) : story(story) {}

    // Somebody has come to the first screen of a flow.
    void reached(const corvane::CorvaneFlow& flow);
    void look(Scene& scene);

    // Of all that any preview shows, all flows and all places that screens open. What nobody can get to by taps has its
    // reason here.
    static std::vector<std::string> unreached(const Story::Facts& reached);

 private:
    void look(const Node& node, const Environment* around);

    Story& story;
    std::unordered_set<std::type_index> known;
};

}  // namespace simulation
