/*
 * Serves texts from one object in the settings: fetch() checks that it is there, activate() takes
 * it into active, and string() reads from that, so a change shows only after the next activate().
 */
#include "app/RemoteConfiguration.hpp"

#include "Platform/Storage/UserDefaults.hpp"

namespace diamondel {

using namespace platform;

namespace {

constexpr auto setting = "remoteConfiguration";

}  // namespace

Async<> RemoteConfiguration::fetch() {
    if (userDefaults().value(setting).isNull()) throw std::runtime_error("There is no remote configuration.");
    co_return;
}

Async<> RemoteConfiguration::activate() {
    active = userDefaults().value(setting);
    co_return;
}

std::string RemoteConfiguration::string(const std::string& key) const {
    return active[key].string().value_or("");
}

Publisher<Unit> RemoteConfiguration::updates() {
    // The content is left out: whoever is told calls activate() and reads again.
    return userDefaults().publisher(setting).dropFirst().map([](const JSON&) { return Unit(); });
}

}  // namespace diamondel
