#pragma once

#include "Platform/Device/LocalAuthentication.hpp"

namespace standin {

using namespace platform;

// The device's owner sits in front of it, and puts their finger on the sensor whenever they are asked to.
class WillingOwner : public AuthenticationContext {
 public:
    BiometryType biometryType() const override { return BiometryType::touchID; }
    std::optional<LocalAuthenticationError> cannotEvaluate(AuthenticationPolicy) const override { return {}; }
    Async<bool> evaluate(AuthenticationPolicy, std::string) override { co_return true; }
};

}  // namespace standin
