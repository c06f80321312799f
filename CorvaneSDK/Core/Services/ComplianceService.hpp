#pragma once

#include <array>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/Continuation.hpp"
#include "Platform/Device/Compliance.hpp"

namespace corvane {

using namespace platform;

class AuthenticationService;
class LoggingService;
class UserService;

// What a player is about to do that only some places allow.
enum class LocationCheckContext : uint8_t {
    gamesYouPlay,
    sportsYouWatch,
    tournaments,
    deposit,
    withdraw,
    freeToPlay,
};

// Contexts of one key share a location packet.
std::string_view productKey(LocationCheckContext context);
GeolocationReason reasonCode(LocationCheckContext context);

// Proves to the backend where the player is, and that a person plays on a real device.
class ComplianceService : public Object {
 public:
    ComplianceService();
    void init();

    // Sends a request that needs to prove the player's place:
    //
    //     co_await compliance->fetchGeoPacket(LocationCheckContext::deposit, [&](std::string packet) ->
    //     Async<> {
    //         receipt = co_await api->mutation(Deposit{amount, packet});
    //     });
    //
    // The request runs again when the backend finds its packet too old. Throws what the request throws, or
    // APIError when there is no packet to be had.
    Async<> fetchGeoPacket(LocationCheckContext context,
                           std::function<Async<>(std::string geoPacket)> request);

    // Tells what the player is doing now, "AddFunds" or "WithdrawalFunds".
    void updateRiskwell(std::string flow);
};

}  // namespace corvane
