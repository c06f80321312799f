/*
 * Reads and writes what the backend keeps about the signed-in player: self-exclusion, acceptance
 * of the terms and the data of a free account. selfExclusionExpiration fetches by itself; the
 * structs only build an operation and read its answer, and leave the sending to their caller.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"

#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "GeneratedAPI/GetUserSelfExclusionQuery.hpp"
#include "Platform/Values/Calendar.hpp"

namespace corvane {

// Only the first row counts. The size is checked before at(0), so a player without such a setting
// gives none.
Async<std::optional<Date>> selfExclusionExpiration(std::shared_ptr<GraphQLAPI> api, std::string userId) {
    const auto answer = co_await api->fetch(GraphSchema::GetUserSelfExclusionQuery{std::move(userId)});
    const auto settings = answer.usersSettings();
    co_return settings.size() == 0 ? std::nullopt : settings.at(0).expirationDatetime();
}

GraphSchema::SetSelfExclusionMutation SetSelfExclusionMutation::operation() const {
    // The value is the text "true", not a boolean; the end of the exclusion goes into the date.
    return {.name = GraphSchema::Users_settings_types_enum::userSelfExcluded,
            .date = until,
            .isAlertOnly = false,
            .value = "true"};
}

std::optional<Date> SetSelfExclusionMutation::result(
    const GraphSchema::SetSelfExclusionMutation::Data& data) const {
    const auto setting = data.insertUsersSettingsOne();
    return setting ? setting->expirationDatetime() : std::nullopt;
}

GraphSchema::UpdateTOSAcceptTimestampMutation UpdateTosAcceptTimestampMutation::operation() const {
    return {.id = id, .params = {.tosAcceptTimestamp = timestamp}};
}

bool UpdateTosAcceptTimestampMutation::result(
    const GraphSchema::UpdateTOSAcceptTimestampMutation::Data& data) const {
    const auto update = data.updateUsersAction();
    const auto user = update ? update->returning().private_() : std::nullopt;
    const auto kept = user ? user->tosAcceptTimestamp() : std::nullopt;
    // Compares days, not instants: 10:00:00 and 10:00:03 of one day agree, but two moments around
    // midnight don't. A gap anywhere in the answer gives false.
    return kept && Calendar::current().isSameDay(*kept, timestamp);
}

GraphSchema::UpdateUserFreeToPlayMutation UpdateUserFreeToPlay::operation() const {
    // The date is split into day, month and year, which the backend takes as separate numbers.
    CalendarDay day = CalendarDay::of(dob);
    return {{.dobDay = day.day, .dobMonth = day.month, .dobYear = day.year, .email = email, .zip = zip}};
}

UpdateUserFreeToPlay::Outcome UpdateUserFreeToPlay::result(
    const GraphSchema::UpdateUserFreeToPlayMutation::Data& data) const {
    auto update = data.updateUser_FreeToPlay();
    return {update.success(), update.message()};
}

}  // namespace corvane
