/*
 * Prices a deposit, gets the player's agreement and sends the payment to the backend. The fee
 * follows from the payment method, and check works it out again to compare it with the price the
 * player confirmed. For PayPal, Venmo and Apple Pay, authorize has to run before send, because it
 * fills the consent or the pay sheet that the payment is made from. The sheet stays open until the
 * deposit's outcome is known.
 */
#include "CorvaneSDK/Core/Services/Deposits.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Services/OutsideVisit.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Values/Encoding.hpp"

namespace corvane {

using Kind = DepositMethod::Kind;

// --- What it costs ---

DepositPrice depositPrice(const ConfigurationService& config, const Decimal& amount,
                          const std::optional<DepositMethod>& method) {
    const auto price = [&](const Decimal& rate, const Decimal& fixed) {
        return DepositPrice{.amount = amount, .feeRate = rate, .feeFixed = fixed};
    };
    if (!method) return price(0, 0);
    switch (method->kind) {
        case Kind::venmo:
            return price(config.venmoDepositFeePercent(), config.venmoDepositFeeFixed());
        case Kind::paypal:
            return price(config.paypalDepositFeePercent(), config.paypalDepositFeeFixed());
        case Kind::card:
        case Kind::applePay:
        case Kind::nuveiCard:
            // The kind alone doesn't decide the fee: isHosted chooses between two sets of rates.
            // With a rate of 0.03 and a fixed fee of 0.30, a deposit of 100 costs 3 + 0.30 in
            // fees, 103.30 in total.
            return method->isHosted()
                       ? price(config.nuveicreditCardDepositFeeRate(),
                               config.nuveiCreditCardDepositFeeFixed())
                       : price(config.creditCardDepositFeeRate(), config.creditCardDepositFeeFixed());
        case Kind::bankAccount:
        case Kind::nuveiBankAccount:
            return method->isHosted()
                       ? price(config.nuveibankDepositFeeRate(), config.nuveibankDepositFeeFixed())
                       : price(config.bankDepositFeeRate(), config.bankDepositFeeFixed());
    }
    return price(0, 0);
}

void Deposit::requireDepositWithinLimits(const Decimal& amount) {
    const auto config = container().resolve<ConfigurationService>();
    const Decimal &least = config->minDepositAmount(), &most = config->maxDepositAmount();
    // Both limits are allowed themselves: between 10 and 500, an amount of 10 passes and 9.99 is
    // refused.
    if (amount < least || amount > most)
        throw APIError("Please enter an amount between " + dollars(least) + " and " + dollars(most));
}

void Deposit::check() const {
    requireDepositWithinLimits(price.amount);
    // The token is what CreateCardDeposit sends for the card, so there is nothing to pay with
    // until it is there.
    if (method.card && method.card->cardToken.empty())
        throw APIError("Your card isn't ready yet. Please try again in a moment.");
    // Compares the amount, the rate and the fixed fee. If the rate went from 0.03 to 0.035 after
    // the player confirmed, this stops the deposit instead of charging a fee they haven't seen.
    if (depositPrice(*container().resolve<ConfigurationService>(), price.amount, method) != price)
        throw ChangedMeanwhile("The fee has");
}

std::string percent(const Decimal& rate) {
    // At most two decimals, without trailing zeros: 0.0351 gives "3.51%" and 0.03 gives "3%".
    return NumberFormatter{"0.##"}(rate * 100) + "%";
}

// --- The pay sheet ---

PaymentRequest paySheetRequest(const ConfigurationService& config, const DepositPrice& price,
                               const std::string& merchantID) {
    PaymentRequest request{.merchantIdentifier = merchantID,
                           .summaryItems = {},
                           .supportedNetworks = {},
                           .countryCode = "US",
                           .currencyCode = "USD"};
    const auto add = [&](std::string label, const Decimal& amount) {
        // For 10.01 at a rate of 0.0351, the fee of 0.351351 is shown as 0.36 and the total of
        // 10.361351 as 10.37.
        request.summaryItems.push_back({std::move(label), amount.rounded(2, Rounding::ceiling)});
    };
    add("Deposit To Wallet To Play Matchups", price.amount);
    // Fees of zero get no line, so a deposit without fees shows only the amount and the total.
    if (price.feeRate > 0) add(percent(price.feeRate) + " Service Fee", price.amount * price.feeRate);
    if (price.feeFixed > 0) add("Fixed Service Fee", price.feeFixed);
    // Apple Pay takes the last item as the total to be paid, so this has to stay behind the
    // others.
    add(config.applePayPrompt(), price.total());

    for (const CardIssuer issuer : config.supportedCardIssuers()) {
        using enum CardIssuer;
        // Two issuers are listed under another enumerator's raw value, and dinersClub and unknown
        // are left out. The rest go in under their own.
        if (issuer == masterCard)
            request.supportedNetworks.emplace_back(rawValue(mastercard));
        else if (issuer == amex)
            request.supportedNetworks.emplace_back(rawValue(americanExpress));
        else if (issuer != dinersClub && issuer != unknown)
            request.supportedNetworks.emplace_back(rawValue(issuer));
    }
    return request;
}

// Keeps the system's sheet waiting until the deposit has ended. Copies of a Deposit share one
// instance, and when the last of them goes, the destructor tells the sheet how it went. That
// covers exceptions and abandoned deposits without any code on those paths.
class Deposit::OpenPaySheet {
 public:
    explicit OpenPaySheet(std::string paymentData) : paymentData(std::move(paymentData)) {}
    ~OpenPaySheet() { sheet->complete(isPaid); }
    // A copy would complete the same sheet a second time.
    OpenPaySheet(const OpenPaySheet&) = delete;

    // As the backend reads it.
    std::string token() const { return JSON(base64Encoded(bytesOf(paymentData))).toString(); }

    // Becomes true only after the backend has accepted the payment. Every other ending leaves it
    // false, and the sheet then reports a failure.
    bool isPaid = false;

 private:
    const std::string paymentData;
    Injected<PaymentSheet> sheet;
};

static std::shared_ptr<LoggingService> logging() {
    return container().resolve<LoggingService>();
}

// Who agrees when nobody waits for it any more has paid nothing, and the sheet says so.
static Async<std::shared_ptr<Deposit::OpenPaySheet>> openPaySheet(PaymentRequest request) {
    std::optional<std::string> data;
    try {
        data = co_await container().resolve<PaymentSheet>()->authorize(request);
    } catch (const std::exception&) {
        logging()->error("Failed to present Apple Pay.\n\nMerchantID:\n" + request.merchantIdentifier);
        throw;
    }
    // No data without an exception means that the player closed the sheet. It is thrown outside
    // the try block, so it isn't logged as a failure to present.
    if (!data) throw PaymentCancelled();
    // From here on the sheet is completed by the destructor, even if the caller drops the result.
    co_return std::make_shared<Deposit::OpenPaySheet>(*data);
}

// --- From the tap to the money ---

Async<> Deposit::authorize() {
    // Comes first, so that no provider or sheet is opened for somebody who fails this step. Cards
    // and bank accounts need nothing more.
    co_await container().resolve<BiometricService>()->authenticate();
    if (method.kind == Kind::paypal || method.kind == Kind::venmo) {
        using enum BraintreeService::Provider;
        consent = co_await container().resolve<BraintreeService>()->askForConsent(
            method.kind == Kind::paypal ? paypal : venmo, price.amount);
    } else if (method.kind == Kind::applePay) {
        const auto merchantID = settings().merchantID;
        // Checked before the sheet is requested, since the request can't be built without a
        // merchant.
        if (!merchantID) {
            logging()->error("presentApplePay failed with nil merchantID");
            throw APIError("Apple Pay is not configured properly for this transaction.");
        }
        const auto request =
            paySheetRequest(*container().resolve<ConfigurationService>(), price, *merchantID);
        paySheet = co_await outsideVisit<std::shared_ptr<OpenPaySheet>>(
            "PaymentSheet", Outside::page, [=] { return openPaySheet(request); });
    }
}

// Hosted and other kinds share a word here: nuveiCard is a "CARD" like any other.
static std::string wordOf(Kind kind) {
    switch (kind) {
        case Kind::card:
        case Kind::nuveiCard:
            return "CARD";
        case Kind::bankAccount:
        case Kind::nuveiBankAccount:
            return "BANK_ACCOUNT";
        case Kind::applePay:
            return "APPLEPAY";
        case Kind::paypal:
            return "PAYPAL";
        case Kind::venmo:
            return "VENMO";
    }
}

// The amount is given without fees: a deposit of 100 that costs 103.30 is traced as 100.
MoneyTrace Deposit::trace() const {
    return {.place = MoneyTrace::Place::wallet,
            .looks = looksOfTransaction("DEPOSIT", wordOf(method.kind), price.amount),
            .wish = "deposit of " + dollars(price.amount),
            .done = "arrived",
            .kind = "deposit"};
}

Async<> Deposit::send(MoneySender sender) const {
    // A false answer means declined and is turned into an exception here, so a normal return means
    // that the money was accepted. Exceptions from the request itself pass through unchanged.
    if (!co_await isMade(sender)) {
        if (method.kind == Kind::paypal) throw BTError(BTError::Kind::payPalDepositError);
        if (method.kind == Kind::venmo) throw BTError(BTError::Kind::venmoDepositError);
        throw APIError("The payment was declined. Nothing was deposited.");
    }
    // Has to come after the check above, because the sheet shows the player this result.
    if (paySheet) paySheet->isPaid = true;
}

// Not a coroutine: it reads the sender and returns the Async of the request it starts, so a
// reference is enough. By contrast, isMadeBySheet suspends and therefore takes its own copy.
Async<bool> Deposit::isMade(const MoneySender& sender) const {
    const auto& [api, place, geoPacket] = sender;
    // A lambda, so that consent is dereferenced only for Venmo and PayPal. For the other kinds it
    // is empty.
    const auto payment = [&] {
        return ProviderPayment{.amount = price.amount,
                               .nonce = consent->account.nonce,
                               .providerUserId = consent->account.providerUserId,
                               .deviceData = consent->deviceData,
                               .place = place,
                               .geoPacket = geoPacket};
    };
    switch (method.kind) {
        case Kind::card:
            return api->mutation(CreateCardDeposit{price.amount, method.card->cardToken, place, geoPacket});
        case Kind::bankAccount:
            return api->mutation(CreateBankDeposit{price.amount, method.bankAccount->id, place, geoPacket});
        case Kind::applePay:
            return isMadeBySheet(sender);
        case Kind::venmo:
            return api->mutation(BraintreeVenmoDeposit{payment()});
        case Kind::paypal:
            return api->mutation(BraintreePayPalDeposit{payment()});
        case Kind::nuveiCard:
        case Kind::nuveiBankAccount:
            break;
    }
    // Thrown before any request is made, so nothing has been paid.
    throw std::logic_error("this is paid on a page of its own");
}

Async<bool> Deposit::isMadeBySheet(MoneySender sender) const {
    // Logs a refusal and an exception separately, but leaves it to send to turn the refusal into
    // an error.
    try {
        const bool isMade = co_await sender.api->mutation(
            CreateApplePayDeposit{price.amount, paySheet->token(), sender.place, sender.geoPacket});
        if (!isMade) logging()->info("SubmitApplePayMutationRequest Failed error");
        co_return isMade;
    } catch (const std::exception& error) {
        logging()->info(std::string("Apple Pay Failed error= ") + error.what());
        throw;
    }
}

}  // namespace corvane
