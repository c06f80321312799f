#pragma once

namespace corvane {

// Whether the player should read why money needs their location, before the device asks for it. Only where the makers
// have switched that on.
bool isPermissionPrimerDue();

}  // namespace corvane
