#pragma once

#include <map>
#include <string>

#include "Platform/Async/Publisher.hpp"

namespace platform {

// Tells whoever listens that something has happened, by name and without further data:
//
//     notificationCentre().publisher(Notification::sceneDidActivate).sink([this] { refresh(); }).store(cancellables);
//     notificationCentre().post(Notification::sceneDidActivate);
//
// Listeners run inside post().
class NotificationCentre {
 public:
    Publisher<Unit> publisher(const std::string& name) { return subjects[name]; }
    void post(const std::string& name) {
        // A copy, because a listener may end the subject's last user or ask for other names.
        auto subject = subjects[name];
        subject.send();
    }

 private:
    std::map<std::string, PassthroughSubject<Unit>> subjects;
};

NotificationCentre& notificationCentre();

// What the system itself tells of.
namespace Notification {
inline constexpr auto sceneWillEnterForeground = "sceneWillEnterForeground";
inline constexpr auto sceneDidEnterBackground = "sceneDidEnterBackground";
inline constexpr auto sceneDidActivate = "sceneDidActivate";
inline constexpr auto sceneDidDeactivate = "sceneDidDeactivate";  // the person looks at another program
inline constexpr auto browserDidFail = "browserDidFail";          // nobody sees the page that it was handed
inline constexpr auto keyboardWillHide = "keyboardWillHide";
}  // namespace Notification

}  // namespace platform
