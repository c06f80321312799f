#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Models/CorvaneEnvironment.hpp"
#include "CorvaneSDK/Core/Models/Log.hpp"

namespace diamondel::Environment {

// What the player's settings say under this key, else what came with the app; empty when neither holds a
// text.
std::string value(const std::string& key);

std::optional<corvane::CorvaneEnvironment> environment();  // none when it isn't set or nobody knows it
corvane::LoggingServiceLevel logLevel();

}  // namespace diamondel::Environment
