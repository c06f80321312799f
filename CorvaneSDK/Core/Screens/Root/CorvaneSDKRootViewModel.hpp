/*
 * Holds the observable state from which a flow's root view decides what to show. The private
 * handlers write it when the services have news; the view reads it, and sets screenState itself
 * once the welcome is done.
 */
#pragma once

#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Screens/Root/NaughtyUserView.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Network/NetworkService.hpp"

namespace corvane {

// Where a player stands when a flow opens, and what happens to them meanwhile.
class CorvaneSDKRootViewModel : public ObservableObject {
 public:
    enum class ScreenState { loggedOut, loggedIn, welcome };

    // Makes the subscriptions; without them the fields below keep their starting values.
    void init();

    Published<ScreenState> screenState{this, ScreenState::loggedOut};
    Published<int> visit{this, 0};  // another one after every sign-out
    // A sign-out takes suspended back to nice but leaves blocked.
    Published<HowNaughtyIsUser> santasNaughtyList{this, HowNaughtyIsUser::nice};
    NetworkService::Status networkStatus() const { return network->status(); }
    // Empty means that no overlay is shown.
    Published<std::optional<std::string>> loadingOverlayText{this};
    Published<std::optional<AlertOverlay>> alertOverlay{this};
    Published<bool> isTermsAndConditionsUpdated{this, false};

 private:
    void signedInChanged(bool isSignedIn);
    void playerChanged();
    void playerHasNews(const CorvaneUser& player);
    void loadingFailed(const APIError& error);

    Injected<AuthenticationService> auth;
    Injected<NetworkService> network;
    Injected<UserService> user;
    Injected<ConfigurationService> config;
};

}  // namespace corvane
