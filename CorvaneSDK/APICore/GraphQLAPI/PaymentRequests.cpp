#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"

namespace corvane {

GraphSchema::NuveiGetURLMutation NuveiGetUrlMutation::operation() const {
    return {.input = {
                .amount = amount.toDouble(),
                .appReturnLink = appReturnLink,
                .geoPacket = geoPacket,
                .parentUrl = parentUrl,
                .paymentMethod = paymentMethod,
                .type = type,
                .upoId = orNull(upoId),
            }};
}

NuveiGetUrlMutation::Page NuveiGetUrlMutation::result(
    const GraphSchema::NuveiGetURLMutation::Data& data) const {
    const auto page = data.nuveiGetUrl();
    return page ? Page{.id = page->id(), .url = page->url()} : Page();
}

}  // namespace corvane
