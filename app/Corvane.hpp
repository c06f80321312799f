#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Platform/Async/Process.hpp"

namespace diamondel {

// What the app's parts ask of the competitions. Without a client nobody is signed in.
struct Corvane {
    std::function<std::optional<std::string>()> userID = [] { return std::optional<std::string>(); };
};

inline Corvane& corvane() {
    return platform::process().part<Corvane>();
}

}  // namespace diamondel
