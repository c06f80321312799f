/*
 * Until init() has run, status keeps its initial value, connected; afterwards each connectivity
 * report, received on main, overwrites it.
 */
#include "CorvaneSDK/Core/Services/NetworkService.hpp"

#include "Platform/Network/Network.hpp"

namespace corvane {

void NetworkService::init() {
    network()
        .connected()
        .receiveOnMain()
        .sink([this](bool connected) { status = connected ? Status::connected : Status::disconnected; })
        .store(cancellables);
}

}  // namespace corvane
