/*
 * Given values form a chain of shared links: a new one goes in front and points to the rest, and
 * comparing stops early at a shared link.
 */
#include "Platform/UI/Environment.hpp"

namespace platform {

bool Environment::Given::operator==(const Given&) const = default;
bool Environment::operator==(const Environment&) const = default;

bool Environment::Chain::operator==(const Chain& other) const {
    return innermost == other.innermost || (innermost && other.innermost && *innermost == *other.innermost);
}

void Environment::give(AnyValue value) {
    given.innermost = std::make_shared<const Given>(Given{std::move(value), given.innermost});
}

}  // namespace platform
