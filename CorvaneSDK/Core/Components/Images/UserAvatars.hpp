#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The letters that stand for a name: "red fox" is RF, "BlueSky" is BS.
std::string initials(std::string_view username);

// A player's picture, else the initials; nobody's is the figure that stands for anybody. It fills its frame.
struct CorvaneUserAvatar : Component<CorvaneUserAvatar> {
    CorvaneUser user;
    bool shouldOutlineImage = false;
    bool gradientPlaceholder = false;  // initials on colours of their own

    View body(Context& context) const;
};

// The player's own picture on the profile. A tap asks the screen for another one.
struct CorvaneAvatarEditable : Component<CorvaneAvatarEditable> {
    Picture::Ref image = {};  // just chosen
    Picture::Ref placeholder = {};
    Binding<bool> showImagePicker;
    double size;

    View body(Context& context) const;
};

// A player in a row of players, or how many more there are.
struct ParticipantsCarouselItem {
    CorvaneUser user;
    std::int64_t remainingAmount = 0;

    bool operator==(const ParticipantsCarouselItem&) const = default;
};

// "+1,234"
std::string othersText(std::int64_t remainingAmount);

// Players who overlap each other. It shows all that it is given.
struct CorvaneAvatarHorizontalStack : Component<CorvaneAvatarHorizontalStack> {
    double avatarSize;
    std::vector<ParticipantsCarouselItem> participants;

    View body(Context& context) const;
};

}  // namespace corvane
