#pragma once

#include <string>

namespace diamondel::Environment {

// What the player's settings say under this key, else what came with the app; empty when neither holds a
// text.
std::string value(const std::string& key);

}  // namespace diamondel::Environment
