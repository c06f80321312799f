/*
 * Bundles what a host brings along: overrides of the environment and, if wanted, a theme.
 */
#pragma once

#include <optional>

#include "CorvaneSDK/Core/Models/CorvaneEnvironment.hpp"
#include "CorvaneSDK/PublicClient/ClientTheme.hpp"

namespace corvane {

struct CorvaneClientConfig {
    CorvaneEnvironmentOverrides environment;
    std::optional<ClientTheme> appearance = {};
};

}  // namespace corvane
