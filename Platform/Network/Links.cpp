/*
 * Tells whether the machine has a route to the outside, and tells it again when the kernel reports
 * a change. A netlink socket collects the reports, and a timer on the main queue empties it once a
 * second. The reports themselves aren't interpreted: any of them leads to a new lookup of the
 * routes, whose verdict goes to the subscribers.
 */
#include "Platform/Network/Links.hpp"

#include <arpa/inet.h>
#include <linux/netlink.h>
#include <linux/rtnetlink.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>

#include "Platform/Services/Log.hpp"

namespace platform {

namespace {

// Connecting a datagram socket only looks up the route.
template <class Address>
bool hasRoute(const Address& address, int family) {
    int probe = socket(family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    if (probe < 0) return false;
    bool found = connect(probe, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    close(probe);
    return found;
}

// Addresses that are reserved for documentation lie behind the default route and belong to nobody.
bool hasWayOut() {
    sockaddr_in four{};
    four.sin_family = AF_INET;
    four.sin_port = htons(443);
    inet_pton(AF_INET, "198.51.100.1", &four.sin_addr);
    sockaddr_in6 six{};
    six.sin6_family = AF_INET6;
    six.sin6_port = htons(443);
    inet_pton(AF_INET6, "2001:db8::1", &six.sin6_addr);
    // One family is enough. Where the machine has no IPv6, that probe just counts as no route.
    return hasRoute(four, AF_INET) || hasRoute(six, AF_INET6);
}

}  // namespace

Links::Links() {
    changes = socket(AF_NETLINK, SOCK_RAW | SOCK_NONBLOCK | SOCK_CLOEXEC, NETLINK_ROUTE);
    sockaddr_nl groups{};
    groups.nl_family = AF_NETLINK;
    groups.nl_groups =
        RTMGRP_LINK | RTMGRP_IPV4_IFADDR | RTMGRP_IPV6_IFADDR | RTMGRP_IPV4_ROUTE | RTMGRP_IPV6_ROUTE;
    // If this fails, connected() still gives its first verdict, but no later ones.
    if (changes >= 0 && bind(changes, reinterpret_cast<sockaddr*>(&groups), sizeof groups) == 0)
        looking = mainQueue().repeating(1, [this] { look(); });
    else
        logError("Changes of the network can't be followed", "Network");
}

Links::~Links() {
    if (changes >= 0) close(changes);
}

// Empties the socket, so a burst of link, address and route messages gives one verdict. ENOBUFS
// means that messages were lost, which is a change as well. Messages cut off at the buffer's end
// do no harm, as nobody reads them.
void Links::look() {
    bool changed = false;
    std::array<char, 8192> message;
    while (recv(changes, message.data(), message.size(), 0) > 0 || errno == ENOBUFS) changed = true;
    if (changed) verdicts.send(hasWayOut());
}

Publisher<bool> Links::connected() {
    return Publisher<bool>([verdicts = verdicts](Publisher<bool>::Handler handler) {
        // Looked up for each subscriber, and before the handler is moved away below.
        handler(hasWayOut());
        return verdicts.publisher().sink(std::move(handler));
    });
}

}  // namespace platform
