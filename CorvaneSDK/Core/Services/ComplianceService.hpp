#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Providers/Compliance.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

using namespace platform;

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
std::string productKey(LocationCheckContext context);
GeolocationReason reasonCode(LocationCheckContext context);

// Proves to the backend where the player is, and that a person plays on a real device.
class ComplianceService : public Object {
 public:
    void init();

    // Sends a request that has to prove the player's place, and gives what it gives:
    //
    //     const auto receipt = co_await compliance->withGeoPacket(LocationCheckContext::deposit, [&](auto geoPacket) {
    //         return api->mutation(Deposit{amount, geoPacket});
    //     });
    //
    // It is sent once more when the backend has refused it because the packet is too old. Throws what the request
    // throws, or an APIError when no packet is to be had. What moves money goes through the MoneyService instead.
    template <class Request>
    auto withGeoPacket(LocationCheckContext context, Request request)
        -> std::invoke_result_t<Request&, std::string> {
        const std::string packet = co_await geoPacket(context);
        try {
            co_return co_await request(packet);
        } catch (const APIError& error) {
            if (!wasTooOld(packet, context, error)) throw;
        }
        co_return co_await request(co_await geoPacket(context));
    }

    // Tells what the player is doing now: "AddFunds", "WithdrawalFunds".
    void updateRiskwell(std::string flow);

 private:
    using Packet = std::optional<std::string>;

    Async<std::string> geoPacket(LocationCheckContext context);
    // Forgets a packet that the backend doesn't take, for whatever reason.
    bool wasTooOld(const std::string& packet, LocationCheckContext context, const APIError& refusal);
    Async<Packet> requestGeoLocation(LocationCheckContext context);
    void forgetPackets();
    void startGeovellIpService();
    void startRiskwell(const std::string& sessionToken);
    Async<> submitToRiskwell();

    Injected<AuthenticationService> authenticationService;
    Injected<LoggingService> log;
    Injected<GeolocationClient> geovellClient;
    Injected<DeviceRiskClient> riskwell;

    std::map<std::string, std::string> geoPackets;  // the good ones, by product key
    std::map<std::string, Task<Packet>> requests;   // those on their way
    Task<Packet> latestRequest;
    std::function<void()> abandonRequest = [] {};
    Cancellables cancellables;
};

}  // namespace corvane
