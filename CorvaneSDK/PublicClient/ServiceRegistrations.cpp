/*
 * Fills the container with recipes for the SDK's services, each with the scope that says how long
 * an instance is kept. registerAllServices first lets the devices and providers register
 * themselves, then lists the application-wide services and last those of the sign-in. The
 * factories given as lambdas look up settings and other services when they run, not when they are
 * registered, so the order of the lines need not follow the dependencies between the services.
 */
#include "CorvaneSDK/PublicClient/ServiceRegistrations.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/BaseGraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/BaseAuthenticationService.hpp"
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Messages/OwnersPassword.hpp"
#include "CorvaneSDK/Core/Providers/Providers.hpp"
#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/VerificationNews.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"
#include "CorvaneSDK/Core/Services/BaseUserService.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Services/BraintreeService.hpp"
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/ContestService.hpp"
#include "CorvaneSDK/Core/Services/ConvertToCreditService.hpp"
#include "CorvaneSDK/Core/Services/CustomerSupportService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/DesktopNews.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "CorvaneSDK/Core/Services/FileUploadsService.hpp"
#include "CorvaneSDK/Core/Services/FundsService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "CorvaneSDK/Core/Services/NuveiService.hpp"
#include "CorvaneSDK/Core/Services/PlayersPerspective.hpp"
#include "CorvaneSDK/Core/Services/PushNotificationService.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "CorvaneSDK/Core/Services/SocialService.hpp"
#include "CorvaneSDK/Core/Services/TooltipService.hpp"
#include "CorvaneSDK/Core/Services/TransactionService.hpp"
#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/Games/Landing/DismissedReminders.hpp"
#include "CorvaneSDK/PublicClient/ConfigurationServiceProxy.hpp"
#include "CorvaneSDK/PublicClient/CorvaneAPI.hpp"
#include "Platform/Device/Devices.hpp"
#include "Platform/Network/NetworkService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

// Serves both registrations of GraphQLAPI, which differ in requiresAuthentication alone. Even the
// client that needs no authentication is given the AuthenticationService, so that service has to
// be registered before either client is resolved.
std::shared_ptr<GraphQLAPI> makeGraphQLAPI(bool requiresAuthentication) {
    // Read when the client is made: settings changed between registration and that moment still
    // count, later ones do not reach the addresses passed on here. An empty sdkVersion goes out as
    // "Unknown".
    const auto& known = settings();
    return make<BaseGraphQLAPI>(
        BaseGraphQLAPI::Settings{
            .requiresAuthentication = requiresAuthentication,
            .apiBaseUrl = known.apiBaseUrl,
            .webSocketBaseURL = known.webSocketBaseUrl,
            .sdkVersion = known.sdkVersion.empty() ? "Unknown" : known.sdkVersion,
        },
        container().resolve<AuthenticationService>());
}

}  // namespace

// Services find their own dependencies and settings, so a line here only says what is made and how long it
// lasts. Whatever knows something of the player belongs to the sign-in scope.
void registerAllServices() {
    // Unlike the settings in the factories, this one is read at once. The environment must
    // therefore be set before registerAllServices is called; a later change no longer affects
    // which devices and providers were registered.
    const bool isForTests = isLowerEnvironment(settings().environment);
    registerDevices(isForTests);
    registerProviders(isForTests);
    auto& services = container();

    // The host may have brought its own logger.
    services.offer<LoggingService>(Scope::application, [] { return make<BaseLogging>(settings().logLevel); });

    // With two types, the first is what others ask for and the second is what gets made. With one
    // type, a service is asked for by its own class.
    services.add<AnalyticsService, BaseAnalyticsService>(Scope::application);
    services.add<AttemptBook>(Scope::application);
    // Application-wide because makeGraphQLAPI resolves it for the "noAuth" client too, which
    // exists outside any sign-in.
    services.add<AuthenticationService, BaseAuthenticationService>(Scope::application);
    services.add<BiometricService, AppleBiometricService>(Scope::application);
    services.add<ConfigurationService>(Scope::application);
    services.add<ConfigurationServiceProxy>(Scope::application);
    services.add<ContestService>(Scope::application);
    services.add<ConvertToCreditService>(Scope::application);
    services.add<CorvaneSnackBarManager>(Scope::application);
    services.add<CustomerSupportService>(Scope::application);
    services.add<DeeplinkService>(Scope::application);
    services.add<DesktopNews>(Scope::application);
    services.add<EventService>(Scope::application);
    services.add<FeatureFlagService>(Scope::application);
    services.add<FileUploadsService>(Scope::application);
    // The name keeps this client apart from the unnamed GraphQLAPI of the sign-in scope. Whoever
    // needs the API before a player has signed in must ask for "noAuth" by name.
    services.add<GraphQLAPI>(Scope::application, "noAuth", [] { return makeGraphQLAPI(false); });
    services.add<KeychainService>(Scope::application);
    services.add<MoneyNews>(Scope::application);
    services.add<NetworkService>(Scope::application);
    services.add<OwnersPassword>(Scope::application);
    // Hands out the OwnersPassword registered above instead of making a second one, so whoever
    // asks through PasswordQuestion and whoever asks for the class itself share one object and its
    // state.
    services.add<PasswordQuestion>(Scope::application, [] { return container().resolve<OwnersPassword>(); });
    services.add<Perspective, PlayersPerspective>(Scope::application);
    services.add<RewardsService>(Scope::application);
    services.add<TooltipService>(Scope::application);
    services.add<UserService, BaseUserService>(Scope::application);
    services.add<VerificationNews>(Scope::application);

    // From here on an instance belongs to one sign-in. An application-wide service that kept hold
    // of one of these would carry it over to the next player.
    services.add<BraintreeService>(Scope::signIn);
    services.add<ComplianceService>(Scope::signIn);
    services.add<CorvaneAPI>(Scope::signIn);
    services.add<DismissedReminders>(Scope::signIn);
    services.add<FundsService>(Scope::signIn);
    // Resolving GraphQLAPI without a name gives this one, which requires authentication.
    services.add<GraphQLAPI>(Scope::signIn, [] { return makeGraphQLAPI(true); });
    services.add<LocationService>(Scope::signIn);
    services.add<MoneyService>(Scope::signIn);
    services.add<NuveiService>(Scope::signIn);
    services.add<PushNotificationService>(Scope::signIn);
    services.add<SocialService>(Scope::signIn);
    services.add<TransactionService>(Scope::signIn);
}

}  // namespace corvane
