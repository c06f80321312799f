#pragma once

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "Platform/UI/Component.hpp"
#include "app/ForceUpgradeManager.hpp"

namespace corvane {
class CorvaneClient;
}

namespace diamondel {

// The competitions, or what keeps the player from them: no network, an old version, a device held sideways.
struct CorvaneFlowContainerView : platform::Component<CorvaneFlowContainerView> {
    std::shared_ptr<::corvane::CorvaneClient> client;
    ::corvane::CorvaneFlow flow = {::corvane::CorvaneFlow::createGamesMatchup};
    std::shared_ptr<ForceUpgradeManager> forceUpgrade = ForceUpgradeManager::shared();

    platform::View body(platform::Context& context) const;
};

}  // namespace diamondel
