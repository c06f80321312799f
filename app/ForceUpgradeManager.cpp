/*
 * Keeps minimumVersion and needsUpdate in step with the remote configuration. The first fetch and
 * every later update both lead to activateAndCheck, which publishes the two values for others to
 * watch.
 */
#include "app/ForceUpgradeManager.hpp"

#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Values/Version.hpp"
#include "app/Environment.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace platform;

void ForceUpgradeManager::startMonitoring() {
    Task(this, [this]() -> Async<> {
        try {
            co_await remoteConfig.fetch();
        } catch (const std::exception&) {
            co_return;  // the next update brings the check
        }
        co_await activateAndCheck();
    });
    // Subscribes without waiting for the fetch above, so a failed first fetch doesn't stop later
    // checks.
    remoteConfig.updates()
        .sink([this] { Task(this, [this] { return activateAndCheck(); }); })
        .store(cancellables);
}

Async<> ForceUpgradeManager::activateAndCheck() {
    auto& logger = *QelmLogger::shared();
    try {
        co_await remoteConfig.activate();
    } catch (const std::exception& error) {
        logger.log(std::string("Failed to fetch remote config: ") + error.what(), "ForceUpgrade");
        // Leaves both published values as they were before.
        co_return;
    }
    minimumVersion = remoteConfig.string("ios_minimum_version");
    const auto installed = mainBundle().information()["CFBundleShortVersionString"].string();
    // By now the new minimum is published, but without an installed version there is nothing to
    // compare, and needsUpdate keeps its old value.
    if (!installed) co_return;
    needsUpdate = isVersion(*installed, minimumVersion());
    logger.log("Force update versions: current " + *installed + ", minimum " + minimumVersion() +
               ", needs update " + (needsUpdate() ? "true" : "false"));
}

void ForceUpgradeManager::openAppStore() const {
    const auto page = URL::parse(Environment::value("APP_STORE_URL"));
    // A setting that doesn't parse or names no host is logged, and no browser opens.
    if (!page || page->host().empty())
        return QelmLogger::shared()->log("No App Store URL configured", "ForceUpgrade");
    container().resolve<SystemBrowser>()->open(*page);
}

}  // namespace diamondel
