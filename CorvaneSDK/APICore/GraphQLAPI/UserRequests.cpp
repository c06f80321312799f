#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"

#include "Platform/Values/Calendar.hpp"

namespace corvane {

GraphSchema::UpdateTOSAcceptTimestampMutation UpdateTosAcceptTimestamp::operation() const {
    return {.id = id, .params = {.tosAcceptTimestamp = timestamp}};
}

bool UpdateTosAcceptTimestamp::result(const GraphSchema::UpdateTOSAcceptTimestampMutation::Data& data) const {
    const auto update = data.updateUsersAction();
    const auto user = update ? update->returning().private_() : std::nullopt;
    const auto kept = user ? user->tosAcceptTimestamp() : std::nullopt;
    return kept && Calendar::current().isSameDay(*kept, timestamp);
}

}  // namespace corvane
