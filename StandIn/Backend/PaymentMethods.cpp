/*
 * Answers the requests about a player's cards and bank accounts: listing, adding, choosing a
 * default and deleting. The rows live in the Player, in creditCards and bankAccounts, and are
 * changed there in place. A new card arrives as a sealed form in its provider_token: the gateway
 * made by openCardGateway has to exist by then, readCard opens and checks the form, and the row is
 * stored only once it has passed. Deleting or choosing something that isn't there answers with
 * null instead of a refusal.
 */
#include <algorithm>

#include "Platform/Values/Calendar.hpp"
#include "StandIn/Backend/Subjects.hpp"

namespace standin {

namespace {

// The "&" put before both form and name keeps "cvv" from matching the end of a longer name, and
// lets the first field match too. That extra character also shifts the result by one: in
// "a=1&cvv=123" the match is at 4, and 4 + 3 + 1 = 8 is where "123" starts in the form itself. A
// missing field and an empty one both give "".
std::string valueIn(const std::string& form, const std::string& name) {
    const auto start = ("&" + form).find("&" + name + "=");
    if (start == std::string::npos) return "";
    const auto value = form.substr(start + name.size() + 1);
    return value.substr(0, value.find('&'));
}

// Every card's last digit proves the others.
bool isCardNumber(const std::string& number) {
    int sum = 0, position = 0;
    for (auto digit = number.rbegin(); digit != number.rend(); ++digit, ++position) {
        // Counted from the right, every second digit is doubled. Taking 9 from a two-digit result
        // is the same as adding its digits: 8 becomes 16, and 16 - 9 = 7 = 1 + 6.
        const int value = (*digit - '0') * (position % 2 + 1);
        sum += value > 9 ? value - 9 : value;
    }
    // 4000000000000002 passes with 2 + 8 = 10. The length has to be checked as well, because an
    // empty number has the sum 0, which 10 divides.
    return number.size() >= 12 && number.size() <= 19 && sum % 10 == 0;
}

const char* issuerOf(const std::string& number) {
    switch (number.empty() ? '0' : number[0]) {
        case '3':
            return "American Express";
        case '4':
            return "Visa";
        case '5':
            return "Mastercard";
        case '6':
            return "Discover";
        default:
            return "Unknown";
    }
}

// Takes month/year with the year in full and compares counts of months: "05/2030" is 2030 * 12 + 5
// = 24365. Because the comparison is strict, a card still works during the month it names. Without
// a slash the year is 0, so the card counts as expired.
bool isExpired(const std::string& expiry) {
    const auto slash = expiry.find('/');
    const int month = std::atoi(expiry.c_str());
    const int year = slash == std::string::npos ? 0 : std::atoi(expiry.c_str() + slash + 1);
    const auto today = [](CalendarUnit unit) { return Calendar::current().get(unit, Date::now()); };
    return year * 12 + month < today(CalendarUnit::year) * 12 + today(CalendarUnit::month);
}

template <class Rows>
JSON byId(Rows& rows, const JSON& id) {
    // The rows can't be const here, as the [] of a map adds a missing column.
    const auto row = std::ranges::find_if(rows, [&](Row& row) { return row["id"] == id; });
    return row == rows.end() ? JSON() : JSON::object({{"id", id}});
}

template <class Rows>
JSON erase(Rows& rows, const char* column, const JSON& value) {
    const auto row = std::ranges::find_if(rows, [&](Row& row) { return row[column] == value; });
    if (row == rows.end()) return JSON();
    // The id is copied out first, because erasing the row invalidates the iterator to it.
    const JSON erased = JSON::object({{"id", (*row)["id"]}});
    rows.erase(row);
    return erased;
}

// Of all the player's ways to pay, one is the default.
void setDefault(Player& player, const JSON& id) {
    // Both lists are walked, so a card that becomes the default takes that from a bank account,
    // and the other way round. An id that fits nothing would leave no default at all, which is why
    // callers look it up with byId first.
    for (Row& card : player.creditCards) card["default_card"] = card["id"] == id;
    for (Row& account : player.bankAccounts) account["default_account"] = account["id"] == id;
}

}  // namespace

// Such a row doesn't pass through readCard, so what that would have filled in is fixed here.
Row storedCard(const std::string& providerToken, const std::string& last4) {
    return {{"id", newId()},     {"provider_token", providerToken},
            {"last4", last4},    {"exp_month", 12},
            {"exp_year", 2099},  {"type", "credit"},
            {"issuer", "Visa"},  {"default_card", true},
            {"status", "VALID"}, {"provider_name", "NMI"}};
}

// The two ids differ: "id" is what choosing a default and DeleteAerosyncBankAccount look for,
// "account_id" what NuveiDeleteUpo looks for.
Row linkedAccount(const std::string& name, const std::string& last4) {
    return {{"id", newId()},
            {"display_name", name},
            {"last_4", last4},
            {"default_account", false},
            {"provider_name", "Aerosync"},
            {"account_id", newId()}};
}

void Backend::openCardGateway() {
    cardGateway = std::make_shared<CardGateway>();
    configure("CLIENT_PG_ENCRYPT_KEY", cardGateway->keyText());
}

// Nobody but the gateway ever sees the number; the backend keeps another token for it.
static void readCard(const Backend& backend, Row& card) {
    // Until openCardGateway has been called, every new card ends here.
    if (!backend.cardGateway) throw Refusal("Cards can't be stored");
    std::string form;
    try {
        form = backend.cardGateway->open(card["provider_token"].text());
    } catch (const std::invalid_argument& problem) {
        // Callers get a form that can't be opened as a Refusal, like the failed checks below.
        throw Refusal(problem.what());
    }
    const std::string number = valueIn(form, "ccnumber");
    if (!isCardNumber(number)) throw Refusal("The card number is not valid.");
    if (isExpired(valueIn(form, "ccexp"))) throw Refusal("The card has expired.");
    if (const auto code = valueIn(form, "cvv").size(); code != 3 && code != 4)
        throw Refusal("The security code is not valid.");
    if (!number.ends_with(card["last4"].text())) throw Refusal("The card's last digits don't fit.");
    // The checks come before the first change. From here on the sealed form is overwritten, so it
    // never reaches the player's stored row, and neither do an issuer or a status that the request
    // brought along.
    card["provider_token"] = "card " + newId();
    card["issuer"] = issuerOf(number);
    card["status"] = "VALID";
    card["provider_name"] = "NMI";
    if (number.ends_with("0002")) card["declines"] = true;  // as such test cards do
}

// The handlers keep a reference to the backend, so it has to outlive them.
void answerForPaymentMethods(Backend& backend) {
    backend.on({"PreloadGetCreditCards", "GetCreditCards"}, [&backend](const Call& call) {
        return JSON::object({{"credit_cards", toJSON(backend.player(call).creditCards)}});
    });
    backend.on({"InsertCreditCard"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        Row card;
        for (auto& [name, value] : call.variables.members()) card[std::string(name.text())] = value;
        readCard(backend, card);
        // This comes after the variables have been copied, so an "id" in the request can't become
        // the card's.
        card["id"] = newId();
        player.creditCards.push_back(card);
        return JSON::object({{"insert_credit_cards_one", toJSON(card)}});
    });
    backend.on({"SetDefaultCreditCard"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        const JSON& id = call["default_card_id"];
        const JSON chosen = byId(player.creditCards, id);
        if (!chosen.isNull()) setDefault(player, id);
        return JSON::object({{"update_credit_cards_by_pk", chosen}});
    });
    backend.on({"DeleteCreditCard"}, [&backend](const Call& call) {
        return JSON::object(
            {{"delete_credit_cards_by_pk", erase(backend.player(call).creditCards, "id", call["id"])}});
    });
    backend.on({"NuveiDeleteUpo"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        // The type decides on the list and also on the column: cards are found by the token that
        // readCard gave them, not by their id.
        const JSON gone = call["type"].text() == "cc_card"
                              ? erase(player.creditCards, "provider_token", call["upoId"])
                              : erase(player.bankAccounts, "account_id", call["upoId"]);
        return JSON::object({{"nuvei_delete_upo", JSON::array({gone})}});
    });

    // --- Bank accounts ---

    backend.on({"PreloadGetBankAccounts", "GetBankAccounts"}, [&backend](const Call& call) {
        return JSON::object({{"bank_accounts", toJSON(backend.player(call).bankAccounts)}});
    });
    backend.on({"AerosyncToken"}, [&backend](const Call& call) {
        backend.player(call);
        const std::string token = "link " + newId();
        backend.nonces[token] = std::nullopt;
        return JSON::object({{"aerosync_token", JSON::object({{"token", token}})}});
    });
    backend.on({"AddBankAerosync"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        // The nonce is spent before the account is made. If that throws, the player's accounts are
        // unchanged.
        backend.spendNonce(std::string(call["user_password"].text()), 0);
        Row account = linkedAccount("First Bank", "6789");
        // Each call adds another account with the same name and digits but ids of its own, and
        // none of them starts as the default.
        player.bankAccounts.push_back(account);
        return JSON::object({{"add_bank_account_aerosync", toJSON(account)}});
    });
    backend.on({"SetDefaultBankAccount"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        const JSON& id = call["default_bank_account_id"];
        const JSON chosen = byId(player.bankAccounts, id);
        if (!chosen.isNull()) setDefault(player, id);
        return JSON::object({{"update_bank_accounts_by_pk", chosen}});
    });
    backend.on({"DeleteAerosyncBankAccount"}, [&backend](const Call& call) {
        return JSON::object({{"delete_bank_account_aeropay",
                              erase(backend.player(call).bankAccounts, "id", call["bank_account_id"])}});
    });
}

}  // namespace standin
