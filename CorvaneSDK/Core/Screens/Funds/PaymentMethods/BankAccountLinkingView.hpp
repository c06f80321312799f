#pragma once

#include "CorvaneSDK/Core/Providers/Payments.hpp"
#include "CorvaneSDK/Core/Services/FundsService.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Lets a player link a bank account in the bank's own dialogue.
class BankAccountLinkingViewModel : public ObservableObject {
 public:
    void init();

    // Opens the dialogue, or a new one.
    void fetchAerosyncToken();

    Submission opening{this};
    Submission adding{this};
    Published<bool> isLinked{this, false};
    Published<bool> isClosed{this, false};  // the player doesn't want that any more

 private:
    std::string aerosyncEnvironment() const;
    void open(const std::string& token);
    void addAerosyncAccount(const std::string& aerosyncResponse);

    Injected<BankLinkWidget> widget;
    Injected<FundsService> funds;
    Injected<GraphQLAPI> api;
    Injected<LoggingService> log;
};

struct BankAccountLinkingView : Component<BankAccountLinkingView> {
    Action onCloseContainerView;
    Action addAccountSuccess;

    View body(Context& context) const;
};

}  // namespace corvane
