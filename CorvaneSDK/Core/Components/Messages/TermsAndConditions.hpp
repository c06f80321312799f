#pragma once

#include <string>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What a player agrees to, with links to both documents.
struct TermsAndConditionsText : Component<TermsAndConditionsText> {
    std::string mainText;
    std::string termsTitle, termsLink;
    std::string privacyPolicyTitle, privacyPolicyLink;

    View body(Context& context) const;
};

// When the terms were changed, as the backend's configuration tells it.
std::optional<Date> momentOfTerms(const std::string& lastChanged);

class TermsAndConditionsPopupViewModel : public ObservableObject {
 public:
    void init();

    Published<bool> isChecked{this, false};
    Submission agreement{this};
    Published<bool>& isLoading = agreement.isLoading;

    // The action runs once the backend has recorded it.
    void agreeToTos(const Action& onSuccess);

 private:
    Injected<GraphQLAPI> api;
    Injected<ConfigurationService> config;
    Injected<UserService> user;
    Injected<LoggingService> log;
};

// Asks a player to accept new terms; the content of a pop-up. Accepting clears the flag.
struct TermsAndConditionsPopup : Component<TermsAndConditionsPopup> {
    Binding<bool> isTermsAndConditionsUpdated;

    View body(Context& context) const;
};

}  // namespace corvane
