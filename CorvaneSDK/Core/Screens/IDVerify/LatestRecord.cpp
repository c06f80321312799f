/*
 * Asks the backend for the current user's record and hands back its private part; an API error or
 * an answer without a user ends as nothing, while other exceptions pass through.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/LatestRecord.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

Async<std::optional<PrivateInfo>> latestRecord(std::shared_ptr<GraphQLAPI> api) {
    const UserFiringQuery query{container().resolve<UserService>()->userId()};
    try {
        const auto user = query.map(co_await api->fetch(query.query()));
        co_return user ? user->private_ : std::nullopt;
    } catch (const APIError&) {
        co_return std::nullopt;
    }
}

}  // namespace corvane
