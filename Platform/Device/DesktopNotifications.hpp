#pragma once

#include <cstdint>
#include <map>

#include "Platform/Async/Object.hpp"
#include "Platform/Device/System.hpp"

namespace platform {

// On a desktop without a service for them nothing is shown.
class DesktopNotifications : public Object, public PushNotifications {
 public:
    Async<NotificationAuthorization> authorizationStatus() override;
    void show(const std::string& title, const std::string& text, std::function<void()> tapped) override;
    void removeAll() override;

 private:
    using Id = std::uint32_t;  // the desktop's

    void listen();

    std::map<Id, std::function<void()>> shown;
    int removals = 0;  // what was on its way at one of them isn't wanted any more
    AnyCancellable taps, closings;
};

}  // namespace platform
