#pragma once

#include <memory>

#include "Platform/Async/Object.hpp"
#include "Platform/Async/Process.hpp"

namespace diamondel {

// What the app has exactly one of: T::shared() makes it at first use and keeps it while the program runs.
template <class T>
class Shared {
 public:
    static const std::shared_ptr<T>& shared() {
        struct Holder {
            std::shared_ptr<T> object = platform::make<T>();
        };
        return platform::process().part<Holder>().object;
    }
};

}  // namespace diamondel
