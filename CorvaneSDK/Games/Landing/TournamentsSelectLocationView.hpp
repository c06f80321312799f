/*
 * Declares a view that is given the venues, an optional banner and two callbacks, of which
 * setLocation takes a venue's id as a string.
 */
#pragma once

#include "CorvaneSDK/Core/Models/FeaturedLocation.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Asks at which venue the player is.
struct TournamentsSelectLocationView : Component<TournamentsSelectLocationView> {
    std::vector<FeaturedLocation> locations;
    std::optional<std::string> locationBannerUrl = {};
    Action closeAction;
    Closure<void(const std::string& id)> setLocation;

    View body(Context& context) const;
};

}  // namespace corvane
