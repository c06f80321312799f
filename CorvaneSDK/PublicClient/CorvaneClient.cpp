#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"

#include <algorithm>
#include <iostream>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/VerificationNews.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConvertToCreditService.hpp"
#include "CorvaneSDK/Core/Services/DesktopNews.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/PushNotificationService.hpp"
#include "CorvaneSDK/Core/Services/TooltipService.hpp"
#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/PublicClient/ServiceRegistrations.hpp"
#include "GeneratedAPI/Operations.hpp"
#include "Platform/Device/Payments.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Values/PhoneNumber.hpp"
#include "Platform/Values/Text.hpp"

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
    Injected<GraphQLAPI> noAuthApi{"noAuth"};
    Injected<VerificationNews> verificationNews;
    Injected<DesktopNews> desktopNews;
    CurrentInjected<CorvaneAPI> api;
    CurrentInjected<GraphQLAPI> gqlApi;
    CurrentInjected<PushNotificationService> push;
};

CorvaneClient::CorvaneClient(CorvaneClientConfig given) : config(std::move(given)) {
    installTheme(config.appearance);
    settings() = Settings(config.environment);
    sdkVersion = settings().sdkVersion;
    registerAllServices();
    services = std::make_unique<Services>();
}

CorvaneClient::~CorvaneClient() = default;

void CorvaneClient::init() {
    std::cout << "Corvane SDK Version " << sdkVersion << std::endl;
    subscribeToUserTraits();
    subscribeToUser();
    subscribeToEvents();
    services->log->debug("Statsig Initiliazing");
}

std::shared_ptr<CorvaneAPI> CorvaneClient::api() const {
    return services->api;
}

// --- What the host hears ---

void CorvaneClient::subscribeToUser() {
    userSubscription =
        services->user->currentUser.publisher().sink([this](const CorvaneUser& player) { publish(player); });
}

void CorvaneClient::publish(const CorvaneUser& player) {
    std::optional<SDKUser> next;
    if (player.id.empty()) {
        deviceRegistration.cancel();
        deviceRegistration = {};
    } else {
        registerUserDevice();
        next = SDKUser::from(player);
    }
    if (next != user()) user = next;
}

void CorvaneClient::subscribeToEvents() {
    services->event->event.publisher()
        .sink([this](const std::optional<Event>& latest) {
            if (latest) event = latest;
        })
        .store(cancellables);
    services->desktopNews->tapped.publisher()
        .sink([this](const auto& flow) { notificationTapped.send(flow); })
        .store(cancellables);
}

// Once for each player.
void CorvaneClient::subscribeToUserTraits() {
    const JSON& host = mainBundle().information();
    const std::string clientVersion = host["CFBundleShortVersionString"].string().value_or("") + "(" +
                                      host["CFBundleVersion"].string().value_or("") + ")";
    services->auth->userId.publisher()
        .removeDuplicates()
        .sink([this](const std::optional<std::string>& id) {
            services->log->set(id);
            userID = id;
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
    const bool isUnderway = deviceRegistration && !deviceRegistration.ended();
    if (isUnderway || services->keychain->has(KeychainService::Item::clientId)) return;
    deviceRegistration = Task(this, [this]() -> Async<> {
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
            const bool isRegistered =
                answer.insertUsersDevices() && answer.insertUsersDevices()->affectedRows() == 1;
            // The player may have left meanwhile.
            if (isRegistered && !co_await taskCancelled())
                services->keychain->set(clientId, KeychainService::Item::clientId);
        } catch (const APIError& error) {
            services->log->error("Failed to register user device " + error.errorDescription());
        }
    });
}

// --- What the host knows of its player ---

namespace {

// Nothing when one of them is unknown.
std::optional<bool> same(const std::string& given, const std::string& known) {
    if (given.empty() || known.empty()) return std::nullopt;
    return given == known;
}

// Whoever signs in next may be somebody else. Words that name nobody are about the player who was there.
bool isMeantFor(const CorvaneUser& player, const SDKUser& given, const std::string& presentId) {
    const PrivateInfo known = player.private_.value_or(PrivateInfo());
    if (const auto isThem = same(given.id.value_or(""), player.id)) return *isThem;
    const std::optional<bool> signs[] = {
        same(lowercased(given.email.value_or("")), lowercased(known.email.value_or(""))),
        same(formatPhoneNumber(given.phoneNumber.value_or("")),
             formatPhoneNumber(known.phoneNumber.value_or(""))),
    };
    if (std::ranges::count(signs, true) > 0) return true;
    return player.id == presentId && std::ranges::count(signs, false) == 0;
}

}  // namespace

Async<SDKUser> CorvaneClient::configure(SDKUser given) {
    if (user() == given) co_return given;
    const std::string presentId = services->user->currentUser.value().id;
    const int configuration = ++newestConfiguration;
    co_await validatePhoneNumber(given, configuration);

    // The host hears of its player again when the backend has all of it.
    userSubscription.cancel();
    std::exception_ptr failure;
    try {
        const CorvaneUser player = co_await waitForSignedInUser();
        requireNewest(configuration);
        if (!isMeantFor(player, given, presentId)) throw APIError("Another player has signed in.");
        given = co_await update(player, given);
    } catch (...) {
        failure = std::current_exception();
    }
    if (configuration == newestConfiguration) subscribeToUser();
    if (failure) std::rethrow_exception(failure);
    co_return given;
}

// Years may pass before somebody signs in, and then it may be somebody else.
void CorvaneClient::requireNewest(int configuration) const {
    if (configuration != newestConfiguration) throw Abandoned();
}

Async<> CorvaneClient::validatePhoneNumber(const SDKUser& given, int configuration) {
    const std::string number = given.phoneNumber.value_or("");
    const auto& known = services->user->currentUser.value().private_;
    if (number.empty() || (known && known->phoneNumber == number)) co_return prefillUser(given);

    std::optional<APIError> failure;
    try {
        const auto answer =
            co_await services->noAuthApi->fetch(GraphSchema::ValidatePhoneNumberQuery{number});
        requireNewest(configuration);
        if (answer.validatePhoneNumber() && answer.validatePhoneNumber()->isValid())
            co_return prefillUser(given);
        failure = APIError("Invalid phone number passed in: " + number);
        services->log->error("Failed to verify pre populated phone number: it ends in " + last4(number));
    } catch (const APIError& error) {
        failure = error;
        services->log->error("Failed to verify pre populated phone number: " + error.errorDescription());
    }
    requireNewest(configuration);
    SDKUser rest = given;
    rest.id.reset();
    rest.phoneNumber.reset();
    rest.balance = 0;
    rest.accountStatus = VerificationStatus::unverified;
    prefillUser(rest);
    throw *failure;
}

// The forms of the sign-up read it from there.
void CorvaneClient::prefillUser(const SDKUser& given) {
    const Address address = given.address.value_or(Address());
    const Date farFuture(63'113'904'000);  // so that nobody is asked for the terms yet
    services->user->prefill({
        .id = "",
        .username = given.username.value_or(""),
        .avatarURL = given.avatarURL,
        .private_ =
            PrivateInfo{
                .address = address.address,
                .addressCont = address.addressCont,
                .city = address.city,
                .email = given.email,
                .balance = given.balance,
                .cashBalance = given.balance,
                .lastName = given.lastName.value_or(""),
                .firstName = given.firstName.value_or(""),
                .phoneNumber = given.phoneNumber,
                .state = address.state,
                .zip = address.zip,
                .accountStatus = VerificationStatus::verified,
                .tosAcceptTimestamp = farFuture,
            },
    });
}

Async<CorvaneUser> CorvaneClient::waitForSignedInUser() {
    auto players = valuesOf(services->user->currentUser.publisher());
    while (auto player = co_await players.next()) {
        if (!player->id.empty()) co_return *player;
        services->log->debug("Waiting for user to login to submit configure(user:) data...");
    }
    throw Abandoned();
}

// What the host doesn't know, or leaves empty, stays as it is.
Async<SDKUser> CorvaneClient::update(const CorvaneUser& player, const SDKUser& given) {
    const PrivateInfo known = player.private_.value_or(PrivateInfo());
    const Address address = given.address.value_or(Address());
    auto either = [](const std::optional<std::string>& first, const std::optional<std::string>& second) {
        return first && !first->empty() ? *first : second.value_or("");
    };
    UserProfile profile{
        .firstName = either(given.firstName, known.firstName),
        .lastName = either(given.lastName, known.lastName),
        .username = either(given.username, player.username),
        .phoneNumber = either(given.phoneNumber, known.phoneNumber),
        .email = either(given.email, known.email),
        .address = either(address.address, known.address),
        .addressCont = either(address.addressCont, known.addressCont),
        .city = either(address.city, known.city),
        .state = either(address.state, known.state),
        .zip = either(address.zip, known.zip),
    };
    // Of this player, also when another comes meanwhile.
    const std::shared_ptr<GraphQLAPI> api = services->gqlApi;
    try {
        CorvaneUser updated = co_await services->user->updateUser(profile);
        if (given.avatarURL && given.avatarURL != updated.avatarURL) {
            const auto answer = co_await api->mutation(
                GraphSchema::UpdateAvatarUrlMutation{.id = player.id, .avatarUrl = *given.avatarURL});
            if (auto user = answer.updateUsersByPk()) updated = CorvaneUser::from(*user);
        }
        services->log->debug("configure(user:) update success!");
        co_return SDKUser::from(updated);
    } catch (const std::exception& error) {
        services->log->error(std::string("configure(user:) update failed: ") + error.what());
        throw;
    }
}

Async<> CorvaneClient::logout() {
    ++newestConfiguration;
    services->user->prefill({});
    subscribeToUser();
    co_await services->auth->signOut();
}

// --- What the host adds ---

void CorvaneClient::registerRewardProvider(std::shared_ptr<CorvaneRewardProvider> provider) {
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
    if (services->auth->resumeWebLogin(url)) return std::nullopt;
    return services->deeplink->navigation(url);
}

std::optional<CorvaneFlow> CorvaneClient::handlePushNotification(const JSON& userInfo) const {
    return services->push->handle(userInfo);
}

bool CorvaneClient::handlePaypalVenmoCallback(const URL& url) const {
    return container().resolve<PaymentGateway>()->handleReturn(url);
}

void CorvaneClient::registerForPushNotifications(Bytes deviceToken) {
    pushRegistration = services->auth->userId.publisher().removeDuplicates().sink(
        [this, deviceToken = std::move(deviceToken)](const auto& id) {
            if (id) services->push->registerDevice(deviceToken);
        });
}

}  // namespace corvane
