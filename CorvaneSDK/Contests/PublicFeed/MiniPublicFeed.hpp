#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The newest public matchups for a host's own screen, perhaps only those on the players that it names.
struct MiniPublicFeed : Component<MiniPublicFeed> {
    std::optional<std::vector<std::string>> playerIDs = {};

    View body(Context& context) const;
};

}  // namespace corvane
