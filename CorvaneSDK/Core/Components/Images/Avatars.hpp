#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Round pictures. They fill the frame that they are given.

// How large letters may be in a circle of that width.
double initialsSize(double width);

struct InitialsPhotoView : Component<InitialsPhotoView> {
    std::string initials;
    double fontSize;

    View body(Context& context) const;
};

// A group's own picture, else its first letter, else the figure that stands for anybody.
struct CorvaneGroupAvatar : Component<CorvaneGroupAvatar> {
    std::optional<std::string> avatarUrl = {};
    std::string name;

    View body(Context& context) const;
};

// The service itself.
struct CorvanePurpleLogoAvatar : Component<CorvanePurpleLogoAvatar> {
    View body(Context& context) const;
};

// A professional player.
struct CorvanePlayerAvatar : Component<CorvanePlayerAvatar> {
    std::string url;

    View body(Context& context) const;
};

}  // namespace corvane
