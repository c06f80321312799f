#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A section of a screen below its title. The content runs from edge to edge.
struct ContentSummaryContainer : Component<ContentSummaryContainer> {
    std::string sectionText;
    View headerContent = {};  // at the end of the title's row
    View content;

    View body(Context& context) const;
};

// "VIEW ALL": leads from a section to everything in it.
struct DashboardSectionClickableText : Component<DashboardSectionClickableText> {
    std::string text;
    Action action;

    View body(Context& context) const;
};

}  // namespace corvane
