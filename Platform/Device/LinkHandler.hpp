#pragma once

#include <string>

namespace platform {

// Tells this person's desktop that links such as "scheme://..." are opened with this program, which gets the link as its
// argument. Whoever has chosen another program since keeps it.
void registerLinkHandler(const std::string& scheme, const std::string& programName);

}  // namespace platform
