/*
 * Reads the matchup anew for the current user and replaces what is shown; an empty answer changes
 * nothing, and an APIError leads to a refresh.
 */
#include "CorvaneSDK/Core/Components/Matchups/ShowLatest.hpp"

namespace corvane {

Async<> showLatest(Loaded<std::optional<CorvaneMatchup>>& shown, std::shared_ptr<GraphQLAPI> api,
                   std::string matchupId) {
    try {
        const auto latest = co_await fetchMatchup(api, matchupId, CorvaneUser::current().id);
        if (latest) shown = latest;
    } catch (const APIError&) {
        shown.refresh();
    }
}

}  // namespace corvane
