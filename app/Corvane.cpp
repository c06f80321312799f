/*
 * Sets up the client for the competitions from the app's environment and connects what it
 * publishes to the rest of the app. Incoming messages become banners, and a tapped notification
 * brings the window forward and may open a flow. Until configureClient() has found its settings
 * the client stays null, and userID() then answers with nothing.
 */
#include "app/Corvane.hpp"

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Environment.hpp"
#include "app/OpenedLinks.hpp"

namespace diamondel {

using namespace ::corvane;

namespace {

ClientTheme theme() {
    return ClientTheme::universal({
        .primary = Color(0xF8730D),
        .secondary = Color(0x16189B),
        .tertiary = Color(0xFD00CD),
        .onPrimary = Color(0x09090A),
        .onSecondary = Color(0xFDFEFF),
        .onTertiary = Color(0xFFFFFF),
    });
}

}  // namespace

void Corvane::configureClient() {
    auto environment = Environment::environment();
    std::string address = Environment::value("CORVANE_API_URL");
    // Returning here leaves client null, which is how the rest of the app can tell that there are
    // no competitions.
    if (!environment || address.empty()) {
        return logInfo(
            "There are no competitions: CORVANE_API_URL and CORVANE_ENVIRONMENT are not both set.");
    }
    // The scheme is put in front here, so CORVANE_API_URL must be given without one.
    client = make<CorvaneClient>(CorvaneClientConfig{
        .environment =
            {
                .apiURL = "https://" + address,
                .apiKey = Environment::value("CORVANE_API_KEY"),
                .environment = *environment,
                .urlScheme = Environment::value("CORVANE_URL_SCHEME"),
                .merchantID = Environment::value("CORVANE_MERCHANT_ID"),
                .locationId = Environment::value("CORVANE_LOCATION_ID"),
                .logLevel = Environment::logLevel(),
            },
        .appearance = theme(),
    });
    client->registerDeeplinkProvider(
        [](std::string webLink) -> Async<std::string> { co_return sharedLink(webLink); });
    // The subscriptions are kept in members so that they last beyond this function. The window
    // comes forward even when the notification carries no flow.
    tappedNotifications = client->notificationTapped.publisher().sink([](const auto& flow) {
        PG_ComeToFront();
        if (flow) openFlow(*flow);
    });
    // These banners take the default duration of five seconds.
    arrivedNotifications = client->notificationArrived.publisher().sink(
        [](const std::string& message) { BannerPresenter::shared()->show({BannerState::info, message}); });
    // News has no duration and so stays until it is closed; if another banner covers it, it comes
    // back afterwards.
    news = client->news.publisher().sink([](const std::string& message) {
        BannerPresenter::shared()->show({BannerState::info, message}, std::nullopt);
    });
    // Rewards are optional: without a registered provider the client simply gets none.
    if (auto rewards = container().resolveIfRegistered<CorvaneRewardProvider>())
        client->registerRewardProvider(std::move(rewards));
}

std::optional<std::string> Corvane::userID() const {
    return client ? client->userID() : std::nullopt;
}

}  // namespace diamondel
