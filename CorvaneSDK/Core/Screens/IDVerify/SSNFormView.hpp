#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/Values/Date.hpp"
#include "Platform/Values/SecretText.hpp"

namespace corvane {

using namespace platform;

enum class SSNFormViewState { enterSSN, success, failure };

// What federal tax law wants to know before money is paid out.
class SSNFormViewModel : public ObservableObject {
 public:
    void init();

    Published<SecretText> ssn{this};  // digits only
    Published<std::optional<Date>> dob{this};
    Published<bool> ssnError{this, false};
    Published<std::optional<std::string>> errorMessage{this};
    Published<SSNFormViewState> state{this, SSNFormViewState::enterSSN};
    Published<bool> showSSNErrorPopup{this, false};
    Submission submission{this};

    void submit();
    // After a refusal, for another attempt.
    void tryAgain();

 private:
    bool isValidSSN();
    void become(SSNFormViewState next);

    Injected<GraphQLAPI> api;
    Injected<AnalyticsService> analytics;
};

struct SSNFormView : Component<SSNFormView> {
    Closure<void(SSNFormViewState)> completion = {};   // for those who go back
    std::shared_ptr<SSNFormViewModel> viewModel = {};  // else its own

    View body(Context& context) const;
};

}  // namespace corvane
