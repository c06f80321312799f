#pragma once

#include "StandIn/PaymentCompanies.hpp"
#include "StandIn/PaymentPages.hpp"
#include "StandIn/WillingOwner.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

// A person with money to move: the payment companies are there, the browser in which they agree, and a device that knows
// its owner.
struct PayingScreenTest : PlayingScreenTest {
    PayingScreenTest() {
        standin::registerPaymentCompanies(world);
        container().add<SystemBrowser>(Scope::application, [this] { return browser; });
        container().add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
        enterPlayingGround();
    }
    // From now on the device's owner takes twenty seconds to put their finger on the sensor.
    void slowTheOwner() {
        struct SlowOwner : standin::WillingOwner {
            Async<bool> evaluate(AuthenticationPolicy, std::string) override {
                co_return co_await sleepFor(20);
            }
        };
        container().add<AuthenticationContext>(Scope::shared, [] { return make<SlowOwner>(); });
        advance(10);  // what was confirmed a moment ago isn't asked again
    }
    // For whoever asks from now on.
    void switchOn(std::initializer_list<std::string> features) {
        std::vector<JSON::Field> gates;
        for (const std::string& feature : features) gates.push_back({feature, true});
        userDefaults().set("featureGates", JSON::object(std::move(gates)));
        container().empty(Scope::signIn);
    }

    std::shared_ptr<standin::PayingVisitor> browser = make<standin::PayingVisitor>(world);
};

}  // namespace corvane
