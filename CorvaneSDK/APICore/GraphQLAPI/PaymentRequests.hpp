#pragma once

#include "GeneratedAPI/Operations.hpp"

namespace corvane {

using namespace platform;

// Asks for the page on which the payment processor itself takes or pays out money.
struct NuveiGetUrlMutation {
    struct Page {
        std::optional<std::string> id = {};
        std::optional<std::string> url = {};

        bool operator==(const Page&) const = default;
    };

    Decimal amount;
    std::string geoPacket;
    std::string parentUrl;
    GraphSchema::NuveiTransactionType type;
    GraphSchema::NuveiPaymentMethod paymentMethod;
    std::string appReturnLink;
    std::optional<std::string> upoId;  // a payment option that the processor knows already

    GraphSchema::NuveiGetURLMutation operation() const;
    Page result(const GraphSchema::NuveiGetURLMutation::Data& data) const;
};

}  // namespace corvane
