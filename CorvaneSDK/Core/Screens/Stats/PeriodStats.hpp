/*
 * Keeps one set of statistics in step with the signed-in user and the chosen period. A new user id
 * or a newly set filter runs stats.load(), whose loader turns the filter into an API period and
 * calls the subclass's fetch(). When that fails, the error goes to the debug log and the text of
 * explain() is handed back to the loader.
 */
#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Screens/Stats/TimePeriod.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Figures of the player who is signed in, for a period of their choice. Whatever is shown belongs to both.
template <class Stats>
class PeriodStats : public ObservableObject {
 public:
    void init() {
        cancellables.push_back(assign(user->currentUser.publisher(), currentUser));
        currentUser.onSet([this](const CorvaneUser& before) {
            // A change that keeps the id, such as another avatar, causes no request.
            if (before.id != currentUser().id) stats.load();
        });
        selectedTimeFilter.onSet([this](TimePeriodFilter) { stats.load(); });
        stats.onFailure([this](const std::exception& error) {
            log->debug(error.what());
            return explain(error);
        });
        // The failure handler is already in place, so an error of this first load goes through
        // explain() too.
        stats.load();
    }

    Published<CorvaneUser> currentUser{this};
    Published<TimePeriodFilter> selectedTimeFilter{this, TimePeriodFilter::allTime};
    Loaded<Stats> stats{this, [this] { return fetch(allowedTimePeriod(selectedTimeFilter())); }};

 protected:
    virtual Async<Stats> fetch(GraphSchema::AllowedTimePeriods period) = 0;
    virtual std::string explain(const std::exception&) const {
        return "That was an error fetching the data. Please try again later.";
    }

    Injected<GraphQLAPI> api;

 private:
    Injected<LoggingService> log;
    Injected<UserService> user;
};

}  // namespace corvane
