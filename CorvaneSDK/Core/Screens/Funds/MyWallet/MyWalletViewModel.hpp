#pragma once

#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/FundsService.hpp"

namespace corvane {

// The ways to pay among which the player chooses, and those that they don't want any more.
class MyWalletViewModel : public ObservableObject {
 public:
    void init();

    Loaded<std::vector<DepositMethod>>& depositMethods() const { return funds->depositMethods; }
    bool isSelected(const DepositMethod& method) const;

    void select(const DepositMethod& method);
    void remove(const DepositMethod& method);

    Submission deleting{this};
    Published<bool>& isLoading = deleting.isLoading;
    Published<std::optional<std::string>>& errorMessage = deleting.errorMessage;

 private:
    Injected<AnalyticsService> analytics;
    Injected<FundsService> funds;
};

}  // namespace corvane
