#pragma once

#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Values/JSON.hpp"

namespace diamondel {

// Values that the game's makers can change after it was installed. On this machine they come from the settings (see
// userDefaults()): "remoteConfiguration" is an object of texts.
class RemoteConfiguration {
 public:
    platform::Async<> fetch();                         // throws when there is none
    platform::Async<> activate();                      // what was fetched takes effect
    std::string string(const std::string& key) const;  // empty when there is no value
    // Sends when there is something new to activate.
    platform::Publisher<platform::Unit> updates();

 private:
    platform::JSON active;
};

}  // namespace diamondel
