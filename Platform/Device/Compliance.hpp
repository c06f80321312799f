#pragma once

#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>

#include "Platform/Async/Async.hpp"

namespace platform {

enum class GeolocationReason { login, depositTransaction, withdrawalTransaction, purchaseOrWager };

struct GeolocationError : std::runtime_error {
    GeolocationError(int code, const std::string& text) : std::runtime_error(text), code(code) {}

    int code;
};

// Proves to the backend where the player is: it gives out packets that only the backend can judge.
class GeolocationClient {
 public:
    virtual ~GeolocationClient() = default;

    std::string userId;
    std::string userPhoneNumber;
    std::string geolocationReason;
    GeolocationReason reasonCode = GeolocationReason::login;
    std::optional<std::map<std::string, std::string>> customFields;

    // Throws GeolocationError when it refuses at once. Otherwise one of the two subjects sends the outcome
    // later.
    virtual void requestGeolocation() = 0;
    PassthroughSubject<std::string> didGeolocationAvailable;
    PassthroughSubject<GeolocationError> didGeolocationFailed;

    // Watches the device's network address. Each new one is to be acknowledged.
    virtual bool isMyIpServiceRunning() const = 0;
    virtual void startMyIpService(std::function<void(std::string address)> changed,
                                  std::function<void(GeolocationError)> failed) = 0;
    virtual void stopMyIpService() = 0;
    virtual void acknowledgeMyIpSuccess() = 0;
};

struct DeviceRiskOptions {
    enum class Environment { production, sandbox };

    std::string clientId;
    std::string sessionKey;
    Environment environment = Environment::sandbox;
    std::string flow;
    bool fieldTracking = false;
    bool clipboardTracking = false;
    bool behaviorBiometrics = false;
};

struct DeviceRiskResponse {
    std::optional<bool> status;
    std::optional<std::string> message;
};

// Collects signals by which the backend tells a player from a fraud.
class DeviceRiskClient {
 public:
    virtual ~DeviceRiskClient() = default;

    virtual void start(const DeviceRiskOptions& options) = 0;
    virtual Async<DeviceRiskResponse> updateOptions(std::string flow) = 0;
    virtual Async<DeviceRiskResponse> submitData() = 0;
};

}  // namespace platform
