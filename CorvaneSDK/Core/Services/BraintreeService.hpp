#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Providers/Payments.hpp"
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"

namespace corvane {

// Why money didn't move between the wallet and an account at PayPal or Venmo.
class BTError : public std::exception {
 public:
    enum class Kind : uint8_t {
        braintreeClientInitError,
        braintreeClientTokenError,
        payPalDepositError,
        payPalWithdrawError,
        venmoDepositError,
        venmoWithdrawError,
    };

    explicit BTError(Kind kind) : kind(kind) {}
    const char* what() const noexcept override;

    const Kind kind;
};

// The bridge to PayPal and Venmo, where players agree to pay.
class BraintreeService : public Object {
 public:
    void init();

    enum class Provider : uint8_t { paypal, venmo };
    struct Consent {
        AccountNonce account;
        std::string deviceData;
    };

    // Takes the player there and back. Ends in any case.
    Async<Consent> askForConsent(Provider provider, Decimal amount);
    // Whenever somebody has agreed, before anything is sent.
    PassthroughSubject<Unit> braintreeSuccess;

    static bool isVenmoInstalled();

 private:
    Async<std::string> clientToken();

    Injected<GraphQLAPI> api;
    Injected<ComplianceService> compliance;
    Injected<ConfigurationService> config;
    Injected<LocationService> location;
    Injected<PaymentGateway> gateway;
};

// Whether a host's Info.plist lets Venmo lead back to it.
bool hasVenmoURLSchemes(const JSON& information);

}  // namespace corvane
