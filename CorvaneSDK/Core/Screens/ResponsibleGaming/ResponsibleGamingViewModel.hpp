#pragma once

#include <array>
#include <optional>
#include <string>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

enum class ResponsibleGamingTimePeriod { oneDay, oneMonth, oneYear };
std::string title(ResponsibleGamingTimePeriod period);
Date endOf(ResponsibleGamingTimePeriod period, Date from);

// Players keep themselves from playing for a while. Nothing they do afterwards makes it shorter.
class ResponsibleGamingViewModel : public ObservableObject {
 public:
    void init();

    Published<ResponsibleGamingTimePeriod> timePeriod{this, ResponsibleGamingTimePeriod::oneDay};
    Published<bool> checkBox{this, false};  // the player knows that there is no way back
    Published<std::optional<std::string>> bannerError{this};
    // Whether the player may go on to the last question.
    bool confirmsTerms();

    Loaded<std::optional<Date>> selfExclusionDate{this, [this] { return exclusionInForce(); }};

    Submission submission{this};
    Published<bool> showExclusionSucceededPopup{this, false};
    void submit();

    std::string confirmationMessage() const;
    std::string formattedSelfExclusionDate() const;

 private:
    Async<std::optional<Date>> exclusionInForce();
    Async<> exclude(ResponsibleGamingTimePeriod period);

    Injected<AuthenticationService> auth;
    Injected<GraphQLAPI> gqlApi;
    Injected<UserService> user;
};

}  // namespace corvane
