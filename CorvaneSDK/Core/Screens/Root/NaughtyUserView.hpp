#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Whether the backend has shut a player out.
enum class HowNaughtyIsUser { suspended, blocked, nice };

// In place of every screen for those who are shut out.
struct NaughtyUserView : Component<NaughtyUserView> {
    HowNaughtyIsUser howNaughtyIsUser;

    View body(Context& context) const;
};

}  // namespace corvane
