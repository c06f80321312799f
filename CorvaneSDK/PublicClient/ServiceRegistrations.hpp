#pragma once

namespace corvane {

// Tells the container how to make every service of the SDK, as the client does when it starts. Nothing is made yet.
void registerAllServices();

}  // namespace corvane
