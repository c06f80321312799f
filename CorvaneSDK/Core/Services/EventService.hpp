#pragma once

#include "CorvaneSDK/Core/Models/Event.hpp"
#include "Platform/Async/Publisher.hpp"

namespace corvane {

// Where screens put what a player has done; the client passes it on to the host.
struct EventService {
    CurrentValueSubject<std::optional<Event>> event;
};

}  // namespace corvane
