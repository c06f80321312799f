/*
 * Gets a player's agreement to pay through PayPal or Venmo and hands back an account nonce with
 * device data; moving the money is left to whoever asked. The way there is fixed: the player's
 * location, a geo packet, a client token made with both, a gateway client made with the token, and
 * then the trip to the provider and back. A missing token or client ends it with a BTError before
 * the player is led out.
 */
#include "CorvaneSDK/Core/Services/BraintreeService.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Services/OutsideVisit.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace corvane {

const char* BTError::what() const noexcept {
    switch (kind) {
        case Kind::braintreeClientInitError:
        case Kind::braintreeClientTokenError:
            return "PayPal and Venmo can't be reached right now. Please try again later.";
        case Kind::payPalDepositError:
            return "PayPal didn't make the payment. Nothing was deposited.";
        case Kind::payPalWithdrawError:
            return "PayPal didn't take the money. Nothing was withdrawn.";
        case Kind::venmoDepositError:
            return "Venmo didn't make the payment. Nothing was deposited.";
        case Kind::venmoWithdrawError:
            return "Venmo didn't take the money. Nothing was withdrawn.";
    }
    return "";
}

void BraintreeService::init() {
    const std::string host = mainBundle().identifier();
    // The scheme is the bundle identifier with a suffix, so "com.example.app" gives
    // "com.example.app.venmo". hasVenmoURLSchemes looks for the same word in the Info.plist.
    if (config->paypalVenmoEnabled() && !host.empty()) gateway->setReturnURLScheme(host + ".venmo");
}

Async<std::string> BraintreeService::clientToken() {
    const Location here = co_await location->requestLocation();
    // The lambda may run twice: withGeoPacket calls it again with a new packet when the first was
    // refused as expired. The location is asked for once and used for both.
    const auto token =
        co_await compliance->withGeoPacket(LocationCheckContext::deposit, [&](std::string geoPacket) {
            return api->mutation(BraintreeGenerateClientToken{here.coordinate, std::move(geoPacket)});
        });
    if (!token) throw BTError(BTError::Kind::braintreeClientTokenError);
    co_return *token;
}

Async<BraintreeService::Consent> BraintreeService::askForConsent(Provider provider, Decimal amount) {
    // Made before the first wait, so it stands for the player who asked and not for one who came
    // during it.
    const PlayersVisit visit;
    const auto client = gateway->client(co_await clientToken());
    visit.requireStillHere();  // the next one isn't asked to pay for them
    if (!client) throw BTError(BTError::Kind::braintreeClientInitError);
    const Outside place = provider == Provider::venmo ? Outside::otherApp : Outside::page;
    auto consent = co_await outsideVisit<Consent>("BraintreeService", place, [=]() -> Async<Consent> {
        std::string deviceData = co_await client->collectDeviceData();
        AccountNonce account = provider == Provider::venmo
                                   ? co_await client->tokenizeVenmo()
                                   : co_await client->tokenizePayPal(amount.toString());
        co_return Consent{std::move(account), std::move(deviceData)};
    });
    // Reached only when tokenizing has worked, since a failed or broken-off trip leaves by an
    // exception.
    braintreeSuccess.send();
    co_return consent;
}

bool BraintreeService::isVenmoInstalled() {
    return container().resolve<PaymentGateway>()->isVenmoInstalled() &&
           hasVenmoURLSchemes(mainBundle().information());
}

bool hasVenmoURLSchemes(const JSON& information) {
    const auto& asked = information["LSApplicationQueriesSchemes"].elements();
    const auto& own = information["CFBundleURLTypes"].elements();
    return std::ranges::any_of(asked, [](const JSON& scheme) { return scheme.text() == "venmo"; }) &&
           std::ranges::any_of(own, [](const JSON& type) {
               const auto& schemes = type["CFBundleURLSchemes"].elements();
               // Only the first scheme of each URL type counts: {"com.example.app.venmo", "other"}
               // fits, {"other", "com.example.app.venmo"} doesn't.
               return !schemes.empty() && schemes.front().text().find("venmo") != std::string_view::npos;
           });
}

}  // namespace corvane
