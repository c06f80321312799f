/*
 * Loads the exclusion in force, checks the form and submits a new one. Both the load and the
 * submission go through exclusionInForce(), which asks the backend and passes a later end on to
 * the user service. Times are compared by the backend's clock, and the player is noted before each
 * wait, because another may have signed in by the end of it.
 */
#include "CorvaneSDK/Core/Screens/ResponsibleGaming/ResponsibleGamingViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Authentication/BackendsTime.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

using enum ResponsibleGamingTimePeriod;

std::string title(ResponsibleGamingTimePeriod period) {
    switch (period) {
        case oneDay:
            return localized("1 day");
        case oneMonth:
            return localized("1 month");
        case oneYear:
            return localized("1 year");
    }
}

// Counts by the calendar and keeps the start: from 10 March 2027 the ends are 11 March 2027, 10
// April 2027 and 10 March 2028.
Date endOf(ResponsibleGamingTimePeriod period, Date from) {
    switch (period) {
        case oneDay:
            return addDays(from, 1);
        case oneMonth:
            return addMonths(from, 1);
        case oneYear:
            return addYears(from, 1);
    }
}

void ResponsibleGamingViewModel::init() {
    // The failure handlers are set before load(), so that the first failure is logged too.
    selfExclusionDate.onFailure(LoggedFailure{.log = "Failed to fetch user settings: "});
    submission.onFailure(LoggedFailure{.log = "Failed to submit self-exclusion: "});
    selfExclusionDate.load();
}

bool ResponsibleGamingViewModel::confirmsTerms() {
    // Also removes an earlier error once the box is ticked.
    bannerError =
        checkBox() ? std::nullopt : std::optional<std::string>("Please accept the terms of self-exclusion");
    return checkBox();
}

Async<std::optional<Date>> ResponsibleGamingViewModel::exclusionInForce() {
    // Right after the sign-in the backend hasn't told of them yet.
    const auto player = auth->userId.value();
    const auto end = co_await selfExclusionExpiration(gqlApi, player.value_or(""));
    // An end that is reached exactly now counts as over.
    if (!end || *end <= backendsTime(*auth)) co_return std::nullopt;
    // It may have been set on another device, or by a request whose answer was lost.
    if (auth->userId.value() == player) user->excludedUntil.send(std::max(end, user->excludedUntil.value()));
    co_return end;
}

void ResponsibleGamingViewModel::submit() {
    submission.start([this]() -> Async<> {
        co_await exclude(timePeriod());
        // Reached only when exclude() has not thrown.
        showExclusionSucceededPopup = true;
    });
}

// Another device, or a request whose answer was lost, may have set an end by now.
Async<> ResponsibleGamingViewModel::exclude(ResponsibleGamingTimePeriod period) {
    const auto player = auth->userId.value();
    const std::shared_ptr<GraphQLAPI> api = gqlApi;  // of this player, also when another comes meanwhile
    const auto inForce = co_await exclusionInForce();
    // Taken after the wait above, so the period starts from the time of the request.
    const Date end = endOf(period, backendsTime(*auth));
    // A longer exclusion is not shortened: with one until 10 June, a day chosen on 1 June would
    // end on 2 June and is refused.
    if (inForce && *inForce > end)
        throw APIError(localized("You have already excluded yourself until %@.",
                                 {DateFormatter::monthDayYear(*inForce)}));
    std::optional<Date> until;
    // C++ allows no co_await inside a catch block, so the handler only notes the doubt and the
    // question to the backend follows after it.
    bool isDoubtful = false;
    try {
        until = co_await api->mutation(SetSelfExclusionMutation{.until = end});
    } catch (const APIError& error) {
        isDoubtful = answerWasLost(error);
        if (!isDoubtful) throw;
    }
    if (isDoubtful) until = co_await exclusionInForce();
    constexpr double rounding = 1;
    // The end that came back may be earlier by up to 1: for an end of 1000, 999.5 is accepted and
    // 998 is an error. A later end is accepted as well.
    if (!until || *until < end - rounding)
        throw APIError("Your self-exclusion couldn't be set. Please try again.");
    if (auth->userId.value() == player) user->excludedUntil.send(until);
}

std::string ResponsibleGamingViewModel::confirmationMessage() const {
    return localized("Self-exclusion will be set for %@, we remind you that this means:",
                     {title(timePeriod())});
}

std::string ResponsibleGamingViewModel::formattedSelfExclusionDate() const {
    return selfExclusionDate() ? DateFormatter::monthDayYear(*selfExclusionDate()) : "";
}

}  // namespace corvane
