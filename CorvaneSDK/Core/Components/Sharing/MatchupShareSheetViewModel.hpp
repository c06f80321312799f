/*
 * Holds the state and actions behind the share sheet. The published members drive what the view
 * draws, the private ones remember whether sharing has probably happened, and close gives control
 * back to whoever presented the sheet.
 */
#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheet.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class MatchupShareSheetViewModel : public ObservableObject {
 public:
    using Option = MatchupShareSheetOption;

    MatchupShareSheetViewModel(Option option, Action close)
        : option(std::move(option)), close(std::move(close)) {}
    void init();

    // Must stay above shareToPublicFeed: members are initialised in the order of their
    // declaration, and that one reads option.kind.
    const Option option;

    Loaded<std::optional<std::string>> url{this, [this] { return makeLink(); }};
    Published<bool> shareToPublicFeed{this, option.kind != Option::gyp};
    Published<bool> showShareSheet{this, false};
    Published<bool> showAreYouSure{this, false};  // that they have shared it
    Submission publishing{this};

    std::string inviteTitle() const;

    void sendTextInvites();
    void submit();
    void sharedViaQRCode();

 private:
    Async<std::optional<std::string>> makeLink();
    Async<bool> makePublic();

    Injected<AnalyticsService> analytics;
    Injected<DeeplinkService> deeplinks;
    Injected<GraphQLAPI> api;
    Injected<UserService> user;

    const Action close;
    // Set by the timer or by sendTextInvites() and not reset afterwards, so it holds for the life
    // of the model.
    bool hasProbablySharedContest = false;
    AnyCancellable assumption;
};

}  // namespace corvane
