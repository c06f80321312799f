#include "app/Environment.hpp"

#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace diamondel {

using namespace platform;

std::string Environment::value(const std::string& key) {
    auto chosen = userDefaults().string(key);
    if (chosen && !chosen->empty()) return *chosen;
    return mainBundle().information()[key].string().value_or("");
}

}  // namespace diamondel
