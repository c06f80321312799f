/*
 * Sets up the SDK for a host and passes on what its services report. The constructor prepares
 * settings and services, and init subscribes to them. Changes of player run through publish, which
 * updates user and starts or cancels the device's registration; events, messages and notifications
 * are forwarded to the host's own subjects. configure and logout replace userSubscription to
 * decide which changes of player the host hears of, and knownPlayer tells the latest configure
 * from those it has overtaken. The other methods mostly hand providers, links and tokens to the
 * service concerned.
 */
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"

#include <iostream>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/LiveConnection.hpp"
#include "CorvaneSDK/Core/Providers/Payments.hpp"
#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/VerificationNews.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConvertToCreditService.hpp"
#include "CorvaneSDK/Core/Services/DesktopNews.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/KnownPlayer.hpp"
#include "CorvaneSDK/Core/Services/PushNotificationService.hpp"
#include "CorvaneSDK/Core/Services/TooltipService.hpp"
#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/PublicClient/ServiceRegistrations.hpp"
#include "GeneratedAPI/InsertUsersDevicesMutation.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace corvane {

// The client outlives every sign-in, so it asks anew for what belongs to one player.
struct CorvaneClient::Services {
    Injected<AuthenticationService> auth;
    Injected<UserService> user;
    Injected<KeychainService> keychain;
    Injected<AnalyticsService> analytics;
    Injected<DeeplinkService> deeplink;
    Injected<EventService> event;
    Injected<LoggingService> log;
    Injected<FeatureFlagService> featureFlag;
    Injected<RewardsService> reward;
    Injected<ConvertToCreditService> convertToCredit;
    Injected<TooltipService> tooltip;
    Injected<VerificationNews> verificationNews;
    Injected<MoneyNews> moneyNews;
    Injected<CorvaneSnackBarManager> snackBars;
    Injected<DesktopNews> desktopNews;
    CurrentInjected<CorvaneAPI> api;
    CurrentInjected<GraphQLAPI> gqlApi;
    CurrentInjected<PushNotificationService> push;
};

CorvaneClient::CorvaneClient(CorvaneClientConfig given) : config(std::move(given)) {
    // The order counts: the settings are in place before the services are registered, and these
    // before Services asks for them.
    installTheme(config.appearance);
    settings() = Settings(config.environment);
    sdkVersion = settings().sdkVersion;
    registerAllServices();
    services = std::make_unique<Services>();
}

// Defined here because unique_ptr can only delete Services where the type is complete, and the
// header merely declares it.
CorvaneClient::~CorvaneClient() = default;

void CorvaneClient::init() {
    std::cout << "Corvane SDK Version " << sdkVersion << std::endl;
    // A missing folder or setting is logged and does not stop init, so the subscriptions below are
    // made in any case.
    if (!std::filesystem::is_directory(resourceFolder() / "CorvaneSDK"))
        services->log->error(
            "The folder Resources with the SDK's pictures, fonts and settings lies neither beside the "
            "program nor beside a folder that holds it.");
    if (settings().authDomain.empty())
        services->log->error("Nobody can sign in: CORVANE_AUTH_DOMAIN must be set.");
    if (settings().authClientId.empty())
        services->log->error("Nobody can sign in: the host must give its apiKey.");
    subscribeToUserTraits();
    subscribeToUser();
    subscribeToEvents();
    services->log->debug("Statsig Initiliazing");
}

bool CorvaneClient::isConnected() const {
    return !liveConnection().isLost();
}

std::shared_ptr<CorvaneAPI> CorvaneClient::api() const {
    return services->api;
}

// --- What the host hears ---

void CorvaneClient::subscribeToUser() {
    // The assignment replaces the subscription before it. configure relies on this to put a
    // filtered one in its place and later to return to this one.
    userSubscription =
        services->user->currentUser.publisher().sink([this](const CorvaneUser& player) { publish(player); });
}

void CorvaneClient::publish(const CorvaneUser& player) {
    std::optional<SDKUser> next;
    if (player.id.empty()) {
        // An empty id means that nobody is signed in. The task is cancelled and also reset, so
        // that a registration still winding down doesn't count as underway for the next player.
        deviceRegistration.cancel();
        deviceRegistration = {};
    } else {
        registerUserDevice();
        next = SDKUser::from(player);
    }
    // Other changes to the player may leave the SDKUser as it was; comparing first spares the host
    // a repeated notice.
    if (next != user()) user = next;
}

void CorvaneClient::subscribeToEvents() {
    services->event->event.publisher()
        .sink([this](const std::optional<Event>& latest) {
            // An empty value is passed over, so event keeps the latest one.
            if (latest) event = latest;
        })
        .store(cancellables);
    services->snackBars->forHost.publisher()
        .sink([this](const std::string& message) { news.send(message); })
        .store(cancellables);
    services->desktopNews->arrived.publisher()
        .sink([this](const std::string& message) {
            // Sent only while none of the SDK's screens is open, for a host whose player would
            // otherwise not see it.
            if (services->snackBars->screens == 0) notificationArrived.send(message);
        })
        .store(cancellables);
    services->desktopNews->tapped.publisher()
        .sink([this](const auto& flow) { notificationTapped.send(flow); })
        .store(cancellables);
}

// Once for each player.
void CorvaneClient::subscribeToUserTraits() {
    const JSON& host = mainBundle().information();
    // Version 2.4.0 with build 117 gives "2.4.0(117)"; a missing entry leaves its place empty.
    const std::string clientVersion = host["CFBundleShortVersionString"].string().value_or("") + "(" +
                                      host["CFBundleVersion"].string().value_or("") + ")";
    services->auth->userId.publisher()
        .removeDuplicates()
        .sink([this](const std::optional<std::string>& id) {
            services->log->set(id);
            userID = id;
            if (!id) liveConnection().hasBegun();  // the one that may be missing was theirs
        })
        .store(cancellables);
    combineLatest(services->auth->userId.publisher(), services->auth->tenantId.publisher())
        .filter([](const auto& player) { return std::get<0>(player) && std::get<1>(player); })
        .removeDuplicates()
        .sink([this, clientVersion](const auto& player) {
            const auto& [userId, tenantId] = player;
            services->analytics->setUserID(
                *userId, JSON::object({{"tenant", *tenantId},
                                       {"sdk_version", sdkVersion},
                                       {"client_version", clientVersion},
                                       {"environment", deploymentName(settings().environment)}}));
        })
        .store(cancellables);
}

// One at a time: the backend keeps the first id that it hears for a player and a device.
void CorvaneClient::registerUserDevice() {
    // A task that has ended doesn't block a new attempt, but a stored clientId does, for good. A
    // failed registration is thus tried again when publish next hears of a signed-in player.
    const bool isUnderway = deviceRegistration && !deviceRegistration.ended();
    if (isUnderway || services->keychain->has(KeychainService::Item::clientId)) return;
    deviceRegistration = Task(this, [this]() -> Async<> {
        // Each attempt draws a new id, which is stored only after the backend has accepted it.
        const std::string clientId = UUID::random().toString();
        GraphSchema::InsertUsersDevicesMutation registration{
            .appsFlyerId = "",
            .deviceTrackingId = device().identifierForVendor,
            .corvaneTrackingId = clientId,
            .userId = services->user->currentUser.value().id,
            .os = GraphSchema::Users_devices_types_enum::ios,
        };
        try {
            const auto answer = co_await services->gqlApi->mutation(registration);
            // Only a row that was really inserted counts. With 0 affected rows the id is not the
            // one the backend holds, and storing it would end all further attempts.
            const bool isRegistered =
                answer.insertUsersDevices() && answer.insertUsersDevices()->affectedRows() == 1;
            // The player may have left meanwhile.
            if (isRegistered && !co_await taskCancelled())
                services->keychain->set(clientId, KeychainService::Item::clientId);
        } catch (const APIError& error) {
            // The host isn't told, as nobody has asked for this registration; without a stored id
            // a later attempt remains possible.
            services->log->error("Failed to register user device " + error.errorDescription());
        }
    });
}

// --- The player ---

Async<SDKUser> CorvaneClient::configure(SDKUser given) {
    // Nothing is sent when the host repeats what is already published.
    if (user() == given) co_return given;
    // An earlier configure that still waits is abandoned first, so that it won't touch the
    // subscription of this one.
    forgetKnownPlayer();
    // The local pointer keeps this player's object alive during the waits, when another configure
    // or a logout may empty the member.
    const auto known = knownPlayer = make<KnownPlayer>(given);
    std::exception_ptr failure;
    try {
        co_await known->validatePhoneNumber();
        // The host hears of its player again when the backend has all of it, but at once when they leave.
        const std::string present = services->user->currentUser.value().id;
        userSubscription = services->user->currentUser.publisher()
                               .filter([present](const CorvaneUser& player) {
                                   // With "a" present, news of "a" is held back, while an empty id
                                   // or "b" goes through. With nobody present only an empty id
                                   // does.
                                   return player.id.empty() || (!present.empty() && player.id != present);
                               })
                               .sink([this](const CorvaneUser& player) { publish(player); });
        given = co_await known->update();
    } catch (...) {
        // Kept for later, because the subscription has to be restored after a failure as well as
        // after a success.
        failure = std::current_exception();
    }
    // Ends the filtering. An abandoned call leaves this alone, since the configure or logout that
    // overtook it now looks after userSubscription.
    if (!known->wasAbandoned()) subscribeToUser();
    if (failure) std::rethrow_exception(failure);
    co_return given;
}

void CorvaneClient::forgetKnownPlayer() {
    // The member is emptied before abandon is called, so whatever that sets off no longer finds
    // the old player there.
    if (auto known = std::exchange(knownPlayer, nullptr)) known->abandon();
}

Async<> CorvaneClient::logout() {
    // A configure that still waits is given up before anything else, and a filter that it has set
    // is replaced below. The host is therefore subscribed without a filter by the time signOut
    // runs.
    forgetKnownPlayer();
    services->user->prefill({});
    subscribeToUser();
    co_await services->auth->signOut();
}

// --- What the host adds ---

void CorvaneClient::registerRewardProvider(std::shared_ptr<CorvaneRewardProvider> provider) {
    // There is room for one provider, so a later one replaces it; the same goes for the three
    // below.
    services->reward->provider = std::move(provider);
}

void CorvaneClient::registerConvertToCreditProvider(std::shared_ptr<ConvertToCreditProvider> provider) {
    services->convertToCredit->provider = std::move(provider);
}

void CorvaneClient::registerDeeplinkProvider(DeeplinkProvider provider) {
    services->deeplink->deeplinkProvider = std::move(provider);
}

void CorvaneClient::registerDepositPromoProvider(std::string promoMessage) {
    services->tooltip->depositPromoTooltipMessage = std::move(promoMessage);
}

// --- What reaches the host from outside ---

std::optional<CorvaneFlow> CorvaneClient::handleDeeplink(const URL& url) const {
    // The way back from a web login is tried first. Such a link is used up by it and opens no
    // flow, hence the empty answer.
    if (services->auth->resumeWebLogin(url)) return std::nullopt;
    return services->deeplink->navigation(url);
}

std::optional<CorvaneFlow> CorvaneClient::handlePushNotification(const JSON& userInfo) const {
    return services->push->handle(userInfo);
}

bool CorvaneClient::handlePaypalVenmoCallback(const URL& url) const {
    // The gateway is looked up when the link arrives and not kept among the services.
    return container().resolve<PaymentGateway>()->handleReturn(url);
}

void CorvaneClient::registerForPushNotifications(Bytes deviceToken) {
    // Runs for every new id, and again for a player who returns after signing out, since the empty
    // id in between breaks the run of duplicates. The token is kept in the callback for later
    // players; another call of this method replaces the subscription and its token.
    pushRegistration = services->auth->userId.publisher().removeDuplicates().sink(
        [this, deviceToken = std::move(deviceToken)](const auto& id) {
            if (id) services->push->registerDevice(deviceToken);
        });
}

}  // namespace corvane
