#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

struct CorvaneUser;

// Whether the backend has shut a player out.
enum class HowNaughtyIsUser { suspended, blocked, nice };
HowNaughtyIsUser howNaughtyIs(const CorvaneUser& player);

// In place of every screen for those who are shut out.
struct NaughtyUserView : Component<NaughtyUserView> {
    HowNaughtyIsUser howNaughtyIsUser;

    View body(Context& context) const;

    // With the ways to support and out, and no other.
    static View withSupport(HowNaughtyIsUser user);
};

// For what a host's own screen holds: whoever is shut out and touches it sees only that. What they had open goes.
//
//     pill.apply(barredForNaughtyUsers)
View barredForNaughtyUsers(const View& piece);

}  // namespace corvane
