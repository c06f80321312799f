#pragma once

#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"
#include "app/RemoteConfiguration.hpp"
#include "app/Shared.hpp"

namespace diamondel {

// Whether this version of the app is too old for the competitions. The game itself goes on.
class ForceUpgradeManager : public platform::ObservableObject, public Shared<ForceUpgradeManager> {
 public:
    platform::Published<bool> needsUpdate{this, false};
    platform::Published<std::string> minimumVersion{this, ""};

    void startMonitoring();
    platform::Async<> activateAndCheck();
    void openAppStore() const;

 private:
    RemoteConfiguration remoteConfig;
};

}  // namespace diamondel
