#pragma once

#include "Platform/Async/Published.hpp"
#include "Platform/Network/Network.hpp"

namespace platform {

// Whether the device has a way to the network, as far as it knows itself.
class NetworkService : public ObservableObject {
 public:
    enum class Status { connected, disconnected };

    void init() {
        network()
            .connected()
            .sink([this](bool connected) { status = connected ? Status::connected : Status::disconnected; })
            .store(cancellables);
    }

    Published<Status> status{this, Status::connected};
};

}  // namespace platform
