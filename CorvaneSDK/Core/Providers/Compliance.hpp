#pragma once

#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>

#include "Platform/Async/Async.hpp"

namespace corvane {

using namespace platform;

enum class GeolocationReason { login, depositTransaction, withdrawalTransaction, purchaseOrWager };

struct GeolocationError : std::runtime_error {
    GeolocationError(int code, const std::string& text) : std::runtime_error(text), code(code) {}

    int code;
};

struct GeolocationRequest {
    std::string userId;
    std::string userPhoneNumber;
    GeolocationReason reason = GeolocationReason::login;
    std::map<std::string, std::string> customFields;
};

// Proves to the backend where the player is: it gives out packets that only the backend can judge.
class GeolocationClient {
 public:
    virtual ~GeolocationClient() = default;

    // Throws GeolocationError. Works on one request at a time.
    virtual Async<std::string> requestGeolocation(GeolocationRequest request) = 0;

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
    // What its person does now, and who they are.
    virtual Async<DeviceRiskResponse> updateOptions(std::string flow, std::string userIdHash) = 0;
    virtual Async<DeviceRiskResponse> submitData() = 0;
};

}  // namespace corvane
