#pragma once

#include <memory>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

class PublicFeedViewModel;

// What stands above the cards of the public feed: its search, its filters and its order.
struct PublicFeedHeader : Component<PublicFeedHeader> {
    std::shared_ptr<PublicFeedViewModel> model;

    View body(Context& context) const;
};

// The cards themselves, as rows of the list around them.
View publicFeedCards(const std::shared_ptr<PublicFeedViewModel>& model);

}  // namespace corvane
