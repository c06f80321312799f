#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

FeedSource feedSource() {
    const auto player = container().resolve<AuthenticationService>()->userId.value();
    return {player, container().resolve<GraphQLAPI>(player ? "" : "noAuth")};
}

}  // namespace corvane
