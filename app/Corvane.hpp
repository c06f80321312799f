#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/Async/Process.hpp"

namespace corvane {
class CorvaneClient;
}

namespace diamondel {

// What the app has of the competitions. Without settings for them there is no client, nobody is signed in, and the
// game goes on alone.
struct Corvane {
    std::shared_ptr<::corvane::CorvaneClient> client;

    void configureClient();
    std::optional<std::string> userID() const;

 private:
    platform::AnyCancellable tappedNotifications, arrivedNotifications, news;
};

inline Corvane& corvane() {
    return platform::process().part<Corvane>();
}

}  // namespace diamondel
