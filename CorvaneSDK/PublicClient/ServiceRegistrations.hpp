#pragma once

namespace corvane {

// Tells the container how to make every service of the SDK. Nothing is made yet.
void registerAllServices();

}  // namespace corvane
