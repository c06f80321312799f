#pragma once

#include "Platform/UI/Component.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

// The app's diary on the screen, the newest line first.
struct QelmLogsView : platform::Component<QelmLogsView> {
    platform::Action onClose;
    std::shared_ptr<QelmLogger> logger = QelmLogger::shared();

    platform::View body(platform::Context& context) const;
};

}  // namespace diamondel
