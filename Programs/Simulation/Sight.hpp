#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/UI/Scene.hpp"

namespace simulation {

using namespace platform;

// Something on the screen that wants to be touched, as somebody sees it who doesn't know the program. Good until the
// screen changes.
struct Touchable {
    Node* node;
    std::vector<Node*> seen = {};  // what they aim at
    std::string says = {};         // all texts on it
    std::string place =
        {};  // the same for the same thing: what it is a part of, and what it says but for the figures
    bool isButton = false, isField = false;

    // Where a finger meets it and nothing else, unless something stands in front or it is out of sight.
    std::optional<Point> point() const;
};

// Only what stands in front has touches.
std::vector<Touchable> touchablesIn(Scene& scene);

// What can be read without scrolling, in one line.
std::string textsIn(Scene& scene);

// Whether a component of this kind stands there: "FundsView".
bool shows(Node& layer, const std::string& component);
bool shows(Scene& scene, const std::string& component);

bool looksTheSame(const DisplayList& one, const DisplayList& other);

}  // namespace simulation
