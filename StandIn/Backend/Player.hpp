#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/JSON.hpp"

namespace standin {

using namespace platform;

// A row of one of the backend's tables, under the schema's names.
using Row = std::map<std::string, JSON>;
JSON toJSON(const Row& row);
JSON toJSON(const std::vector<Row>& rows);
JSON toJSON(Date moment);

std::string newId();

struct Player {
    std::string id = newId();
    std::string username;
    bool hasOwnName = true;  // or one that was made up when they came
    std::string email = "";
    std::string phoneNumber = "";
    std::string accountStatus = "VERIFIED";
    Decimal balance = 0;   // dollars
    Decimal onItsWay = 0;  // into the balance
    std::optional<Date> excludedUntil = {};

    Row profile = {};         // more of the public part: "avatar_url", "loyalty_points"
    Row privateProfile = {};  // more of the private part: "state", "first_name"
    std::vector<Row> transactions = {};
    std::vector<Row> notifications = {};
    std::vector<Row> creditCards = {};
    std::vector<Row> bankAccounts = {};
    Decimal depositBonus = 0;  // what they can still get on top of their deposits

    void rename(std::string_view name) {
        hasOwnName |= username != name;
        username = name;
    }
    // Somebody can sign in as them, by phone or by e-mail. The backend plays for all others.
    bool isPerson() const { return !phoneNumber.empty() || !email.empty(); }
};

// Whom the makers have shut out, by the account's status.
bool isShut(std::string_view accountStatus);

// Ways to pay that a player has already.
Row storedCard(const std::string& providerToken, const std::string& last4 = "4242");
Row linkedAccount(const std::string& name, const std::string& last4);

}  // namespace standin
