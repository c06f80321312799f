/*
 * Compares the host's version with the two that the configuration service publishes, and publishes
 * the result as upgradeStatus. A change in either version leads to a new comparison.
 */
#include "CorvaneSDK/PublicClient/ConfigurationServiceProxy.hpp"

#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace corvane {

void ConfigurationServiceProxy::init() {
    auto config = container().resolve<ConfigurationService>();
    combineLatest(config->minimumIOSVersion.publisher().removeDuplicates(),
                  config->minimumIOSVersionWarning.publisher().removeDuplicates())
        .sink([this](const auto& versions) {
            const auto& [minimum, recommended] = versions;
            upgradeStatus = status(minimum, recommended);
        })
        .store(cancellables);
}

CorvaneUpgradeRequiredStatus ConfigurationServiceProxy::status(const SemanticVersion& minimum,
                                                               const SemanticVersion& recommended) {
    const JSON& host = mainBundle().information()["CFBundleShortVersionString"];
    const auto version = SemanticVersion::parse(host.string().value_or(""));
    // A host whose version is missing or can't be parsed is not told to upgrade.
    if (!version) return CorvaneUpgradeRequiredStatus::none;
    if (*version < minimum) return CorvaneUpgradeRequiredStatus::forceUpdate;
    // The flag is used up only by a version in between: 2.1 with a minimum of 2.0 and 2.3
    // recommended gives warning the first time, and none after that.
    if (*version < recommended && !std::exchange(hasShownUpgradeWarning, true))
        return CorvaneUpgradeRequiredStatus::warning;
    return CorvaneUpgradeRequiredStatus::none;
}

}  // namespace corvane
