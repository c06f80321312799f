#pragma once

#include <string>

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Messages in a frame, as wide as the screen lets them be.

struct InfoBanner : Component<InfoBanner> {
    std::string title;
    std::string information;
    Color color;

    View body(Context& context) const;
};

struct WarningBannerView : Component<WarningBannerView> {
    std::string text;

    View body(Context& context) const;
};

struct ErrorBannerView : Component<ErrorBannerView> {
    std::string text;
    Color fontColor = CorvaneColor::onBackground;

    View body(Context& context) const;
};

}  // namespace corvane
