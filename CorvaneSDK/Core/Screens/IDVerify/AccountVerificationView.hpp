#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// The little that the backend needs to know of a player before they play for free.
class AccountVerificationViewModel : public ObservableObject {
 public:
    AccountVerificationViewModel(std::string email, std::string zip)
        : email(this, std::move(email)), zip(this, std::move(zip)) {}
    void init();

    Published<std::string> email, zip;
    Published<std::optional<Date>> dob{this};
    Published<bool> isMissingEmail{this, false}, isMissingZip{this, false}, isMissingDOB{this, false};

    Submission submission{this};
    Published<bool> dismiss{this, false};  // all is done
    void submit();

 private:
    bool validate();

    Injected<GraphQLAPI> api;
};

struct AccountVerificationView : Component<AccountVerificationView> {
    std::string email = {};
    std::string zip = {};
    Closure<void(bool finished)> onDismiss = {};

    View body(Context& context) const;
};

}  // namespace corvane
