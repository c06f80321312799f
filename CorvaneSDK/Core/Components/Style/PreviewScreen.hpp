#pragma once

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

// The ground on which components stand in their previews: one below the other, as on a screen.
inline View previewScreen(const Views& components, double spacing = 20) {
    return vstack({.spacing = spacing}, components)
        .padding(Edge::horizontal, corvaneHorizontal)
        .frame({.maxWidth = infinity, .maxHeight = infinity})
        .foregroundColor(CorvaneColor::onBackground)
        .background(View(CorvaneColor::background).ignoresSafeArea());
}

}  // namespace corvane
