#pragma once

#include <string>
#include <vector>

#include "Platform/UI/Scene.hpp"

namespace platform {

// One view as a person would name it.
struct Seen {
    Node* node;
    Description description;
    Rect frame;  // on the screen
    int depth;
};

// All views of a subtree that have a name, outer ones first.
std::vector<Seen> seenIn(Node& subtree);

// The view in front that has this name. One that says exactly this, or is called so, comes before one that only contains it.
Node* find(Scene& scene, const std::string& name);

// What is on the screen as text: a line for each view with its kind, text, frame and state.
std::string outline(Scene& scene);

}  // namespace platform
