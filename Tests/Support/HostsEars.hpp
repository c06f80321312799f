/*
 * Notes the kinds of the events that the container's EventService publishes.
 */
#pragma once

#include <vector>

#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// What the host hears from now on.
struct HostsEars {
    HostsEars() = default;
    // The sink holds this object's address, so a copy would fill the original's list.
    HostsEars(const HostsEars&) = delete;

    std::vector<Event::Kind> heard;
    const AnyCancellable listening = container().resolve<EventService>()->event.publisher().dropFirst().sink(
        [this](const auto& event) { heard.push_back(event->kind); });
};

}  // namespace corvane
