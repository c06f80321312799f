#pragma once

#include "Platform/Async/Published.hpp"
#include "Platform/Values/Version.hpp"

namespace corvane {

using namespace platform;

enum class CorvaneUpgradeRequiredStatus : uint8_t {
    none,
    warning,      // there is something better; said once
    forceUpdate,  // the backend no longer talks to this version
};

// Whether the host's version is too old. The host asks the container for it and decides what to show.
class ConfigurationServiceProxy : public ObservableObject {
 public:
    void init();

    Published<CorvaneUpgradeRequiredStatus> upgradeStatus{this};

 private:
    CorvaneUpgradeRequiredStatus status(const SemanticVersion& minimum, const SemanticVersion& recommended);

    bool hasShownUpgradeWarning = false;
};

}  // namespace corvane
