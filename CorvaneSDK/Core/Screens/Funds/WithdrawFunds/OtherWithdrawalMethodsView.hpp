#pragma once

#include "CorvaneSDK/Core/Services/FundsService.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A bank transfer or a check. What is chosen goes back to the withdrawal.
class OtherWithdrawalMethodViewModel : public ObservableObject {
 public:
    std::string achDescription() const;
    std::string checkDescription() const;

    // Mailed to where the player lives. False when nobody knows that.
    bool selectCheck();

 private:
    Injected<ConfigurationService> config;
    Injected<FundsService> funds;
    Injected<UserService> user;
};

struct OtherWithdrawalMethodsView : Component<OtherWithdrawalMethodsView> {
    View body(Context& context) const;
};

}  // namespace corvane
