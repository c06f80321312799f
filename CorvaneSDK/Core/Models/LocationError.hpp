#pragma once

#include <cstdint>
#include <exception>

namespace corvane {

// Why there is no location. Its text is for people.
class LocationError : public std::exception {
 public:
    enum class Kind : uint8_t { unableToDetermineLocation, clError, unauthorized };

    explicit LocationError(Kind kind) : kind(kind) {}

    const char* what() const noexcept override;

    const Kind kind;
};

}  // namespace corvane
