#pragma once

#include "Platform/Async/Published.hpp"

namespace corvane {

using namespace platform;

// Whether the device has a way to the network, as far as it knows itself.
class NetworkService : public ObservableObject {
 public:
    enum class Status { connected, disconnected };

    Published<Status> status{this, Status::connected};

    void init();
};

}  // namespace corvane
