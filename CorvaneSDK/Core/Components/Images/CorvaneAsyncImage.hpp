#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A picture from the web, and what stands in its place while there is none.
struct CorvaneAsyncImage : Component<CorvaneAsyncImage> {
    std::optional<std::string> url;
    ContentMode resize = ContentMode::fill;
    View placeholder = {};
    bool showLoading = false;  // a sign that it is on its way, else an area over which a light passes
    bool isTemplate = false;   // drawn in the foreground colour

    View body(Context& context) const;
};

// The kit's picture of that name in all the room there is.
View assetPlaceholder(const std::string& name);

}  // namespace corvane
