#pragma once

#include <cstdint>
#include <random>

#include "Platform/Async/Process.hpp"

namespace platform {

// Random values that aren't secret: identifiers, shuffles, jitter. A test that sets the seed gets the same
// ones again.
class Random {
 public:
    std::uint64_t next() { return engine(); }
    std::uint64_t below(std::uint64_t limit) {
        return std::uniform_int_distribution<std::uint64_t>(0, limit - 1)(engine);
    }
    double unit() { return std::uniform_real_distribution<double>(0, 1)(engine); }
    void seed(std::uint64_t value) { engine.seed(value); }

 private:
    std::mt19937_64 engine{std::random_device{}()};
};

inline Random& randomSource() {
    return process().part<Random>();
}

}  // namespace platform
