#pragma once

#include "Platform/Async/Published.hpp"
#include "Platform/Network/Network.hpp"

namespace diamondel {

// Whether this device reaches the outside. Until that is known it counts as connected.
class NetworkService : public platform::ObservableObject {
 public:
    enum class Status { connected, disconnected };

    void init() {
        platform::network()
            .connected()
            .sink([this](bool connected) { status = connected ? Status::connected : Status::disconnected; })
            .store(cancellables);
    }

    platform::Published<Status> status{this, Status::connected};
};

}  // namespace diamondel
