#pragma once

#include "CorvaneSDK/Core/Models/ConvertToCreditProvider.hpp"
#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "CorvaneSDK/Core/Models/CorvaneRewardProvider.hpp"
#include "CorvaneSDK/Core/Models/Event.hpp"
#include "CorvaneSDK/Core/Models/SDKUser.hpp"
#include "CorvaneSDK/PublicClient/CorvaneAPI.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClientConfig.hpp"
#include "CorvaneSDK/PublicClient/CorvaneUI.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Values/Encoding.hpp"
#include "Platform/Values/URL.hpp"

namespace corvane {

class KnownPlayer;

// The competitions, as a host sees them. It makes one client when it starts and keeps it:
//
//     auto client = make<CorvaneClient>(CorvaneClientConfig{.environment = {.apiURL = "api.example.org",
//                                                                           .apiKey = "example",
//                                                                           .environment = CorvaneEnvironment::sandbox,
//                                                                           .urlScheme = "example"}});
//     client->registerDeeplinkProvider([](std::string webLink) -> Async<std::string> { co_return webLink; });
//     auto players = client->user.publisher().sink([](const std::optional<SDKUser>& player) {
//         std::puts(player ? "Hello!" : "Goodbye!");
//     });
//
// Programs/Hosts/HostExample.cpp is such a host. Three things are its own affair:
//
// Everything happens on the main queue, on the program's first thread. Whoever has the loop there calls
// mainQueue().drain() at each turn; without that no answer arrives and no screen changes.
//
// The folder "Resources" with the SDK's pictures, fonts and settings lies beside the program, or beside a folder that
// holds it. There, the folder with the program's name is the host's own, and wins over the SDK's:
//
//   Info.plist           the program's identifier and version (CFBundleIdentifier, CFBundleShortVersionString), and
//                        settings
//   Localizable.strings  its wording of what the screens say. The English text is the key, and what is filled in keeps
//                        its place: "CLAIM" = "ABHOLEN"; "RANK %lld" = "PLATZ %lld"; "%@ ago" = "vor %@";
//   Images               its pictures, by the names that the SDK's have
//   Fonts                font files, for a theme's fontFamilyName
//
// The identity service has a setting of its own. CORVANE_AUTH_DOMAIN, there or in the process's environment, is its host
// name; without it nobody can sign in.
class CorvaneClient : public ObservableObject {
 public:
    explicit CorvaneClient(CorvaneClientConfig config);
    ~CorvaneClient() override;
    void init();

    const CorvaneClientConfig config;
    std::string sdkVersion;
    std::shared_ptr<CorvaneFlowListener> corvaneFlowListener;

    Published<std::optional<std::string>> userID{this};  // whoever is signed in, known at once
    Published<std::optional<SDKUser>> user{this};        // the same player, once the backend has told of them
    Published<std::optional<Event>> event{this};         // the latest

    // Sends when all flows on screen are to close.
    const PassthroughSubject<Unit> dismissFlow;
    void closeFullScreenCorvaneFlows() { dismissFlow.send(); }

    // False while nothing that others do reaches the player. Views that read it follow it.
    bool isConnected() const;

    std::shared_ptr<CorvaneAPI> api() const;
    CorvaneUI ui() { return {weakly(this).lock()}; }

    // Tells what the host knows of its player. Before the sign-in it fills in the forms and waits, and reaches only
    // a player of the same id, e-mail address or phone number. Throws APIError, also when it is somebody else, and
    // Abandoned when the host has told of another player meanwhile, or has signed out.
    Async<SDKUser> configure(SDKUser user);
    Async<> logout();

    // --- What the host adds ---

    using DeeplinkProvider = std::function<Async<std::string>(std::string webLink)>;

    // What players put up and win in place of cash. Sports matchups are played for nothing else, so without a provider
    // none can be created.
    //
    // A winner who taps CLAIM reaches claimReward, where the host hands the reward over: it shows a code, say, or credits
    // an account. They may tap again, today or next week. The reward's id is all that tells a second claim from a second
    // win, so whatever availableRewards offers has an id that was never offered before. The SDK's window may still be
    // open then; a host that has something to show calls closeFullScreenCorvaneFlows() first.
    void registerRewardProvider(std::shared_ptr<CorvaneRewardProvider> provider);
    // Makes the link that players send to those whom they invite, out of one to the service's web site. That one will do
    // if it leads into the host, through handleDeeplink. Without a provider nobody can be invited.
    void registerDeeplinkProvider(DeeplinkProvider provider);
    // Lets players withdraw as credit at a partner. Without one they aren't offered that.
    void registerConvertToCreditProvider(std::shared_ptr<ConvertToCreditProvider> provider);
    // Stands beside the balance on a page where players choose a game. No flow opens that page today, so nobody reads it.
    void registerDepositPromoProvider(std::string promoMessage);

    // --- What reaches the host from outside ---

    // The player has tapped one of our notifications on the desktop: come to the front, and open the flow that it is
    // about, if there is one.
    const PassthroughSubject<std::optional<CorvaneFlow>> notificationTapped;

    // Whoever uses the host, and none of our flows, has a new notification. They find it again among the others.
    const PassthroughSubject<std::string> notificationArrived;

    // What the player should read although none of our flows is open, such as what has become of their money.
    const PassthroughSubject<std::string> news;

    // The flow to open, if the link or notification is one of ours.
    std::optional<CorvaneFlow> handleDeeplink(const URL& url) const;
    std::optional<CorvaneFlow> handlePushNotification(const JSON& userInfo) const;
    bool handlePaypalVenmoCallback(const URL& url) const;
    void registerForPushNotifications(Bytes deviceToken);  // for whoever is signed in, and all who follow

 private:
    struct Services;

    void subscribeToUser();
    void publish(const CorvaneUser& player);
    void subscribeToEvents();
    void subscribeToUserTraits();
    void registerUserDevice();
    void forgetKnownPlayer();

    std::unique_ptr<Services> services;
    AnyCancellable userSubscription, pushRegistration;
    std::shared_ptr<KnownPlayer> knownPlayer;  // of whom the host has told last
    Task<> deviceRegistration;
};

}  // namespace corvane
