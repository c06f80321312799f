/*
 * Draws the one banner it is given and leaves closing it to the caller's onDismiss.
 */
#pragma once

#include "Platform/UI/Component.hpp"
#include "app/BannerPresenter.hpp"

namespace diamondel {

struct BannerView : platform::Component<BannerView> {
    Banner banner;
    platform::Action onDismiss;

    platform::View body(platform::Context& context) const;
};

}  // namespace diamondel
