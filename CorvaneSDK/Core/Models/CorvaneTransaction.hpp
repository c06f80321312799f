#pragma once

#include <optional>
#include <string>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/Decimal.hpp"

namespace GraphSchema {
class TransactionFragment;
}

namespace corvane {

using namespace platform;

// A movement of the player's wallet. Type, method and status are the backend's own words.
struct CorvaneTransaction {
    std::string id;
    Decimal amount;
    Decimal corvaneBucks = {};
    Decimal fee = {};
    std::string ownerId;
    std::string type;
    std::optional<std::string> method = {};
    std::string status;
    Date createdAt;
    Date updatedAt;

    static CorvaneTransaction from(const GraphSchema::TransactionFragment&);

    bool operator==(const CorvaneTransaction&) const = default;
};

}  // namespace corvane
