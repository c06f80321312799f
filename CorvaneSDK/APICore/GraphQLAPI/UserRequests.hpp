#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/CorvaneNotification.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/ClearNotificationsMutation.hpp"
#include "GeneratedAPI/GetNotificationsSubscription.hpp"
#include "GeneratedAPI/GetUserSubscription.hpp"
#include "GeneratedAPI/PreloadGetNotificationsQuery.hpp"
#include "GeneratedAPI/PreloadGetUserQuery.hpp"
#include "GeneratedAPI/SetSelfExclusionMutation.hpp"
#include "GeneratedAPI/UpdateTOSAcceptTimestampMutation.hpp"
#include "GeneratedAPI/UpdateUserFreeToPlayMutation.hpp"
#include "GeneratedAPI/UpdateUsernameMutation.hpp"

// What the SDK asks about the player who is signed in, and how the answers read.
namespace corvane {

// Nobody when the backend doesn't know the id, or answers with somebody else's record.
struct UserFiringQuery {
    std::string id;

    GraphSchema::GetUserSubscription subscription() const { return {id}; }
    GraphSchema::PreloadGetUserQuery query() const { return {id}; }
    std::optional<CorvaneUser> map(const GraphSchema::PreloadGetUserQuery::Data& data) const {
        const auto user = data.usersByPk();
        return user && user->id() == id ? std::optional(CorvaneUser::from(*user)) : std::nullopt;
    }
};

// The unread ones, newest first.
struct NotificationsFiringQuery {
    int64_t limit;

    GraphSchema::GetNotificationsSubscription subscription() const { return {limit}; }
    GraphSchema::PreloadGetNotificationsQuery query() const { return {limit}; }
    std::vector<CorvaneNotification> map(const GraphSchema::PreloadGetNotificationsQuery::Data& data) const {
        return models<CorvaneNotification>(data.notificationFeed());
    }
};

// Marks all of the player's notifications as read.
struct ClearNotifications {
    std::string userId;

    GraphSchema::ClearNotificationsMutation operation() const { return {userId}; }
    bool result(const GraphSchema::ClearNotificationsMutation::Data& data) const {
        return data.updateNotificationFeed().has_value();
    }
};

// Until when players have excluded themselves from play and deposits; nothing when they haven't.
Async<std::optional<Date>> selfExclusionExpiration(std::shared_ptr<GraphQLAPI> api, std::string userId);

// Its answer is the end that holds from now on.
struct SetSelfExclusionMutation {
    Date until;

    GraphSchema::SetSelfExclusionMutation operation() const;
    std::optional<Date> result(const GraphSchema::SetSelfExclusionMutation::Data& data) const;
};

// Records that the player accepts the terms. False when the backend keeps another day than this.
struct UpdateTosAcceptTimestampMutation {
    std::string id;
    Date timestamp;

    GraphSchema::UpdateTOSAcceptTimestampMutation operation() const;
    bool result(const GraphSchema::UpdateTOSAcceptTimestampMutation::Data& data) const;
};

// Whether the player now bears that name.
struct UpdateUsername {
    std::string id;
    std::string username;

    GraphSchema::UpdateUsernameMutation operation() const { return {id, username}; }
    bool result(const GraphSchema::UpdateUsernameMutation::Data& data) const {
        return data.updateUsersByPk() && data.updateUsersByPk()->id() == id;
    }
};

// What an account without money needs to know of the player.
struct UpdateUserFreeToPlay {
    struct Outcome {
        bool success = false;
        std::string message;
    };

    Date dob;  // a day of the player's calendar
    std::string email;
    std::string zip;

    GraphSchema::UpdateUserFreeToPlayMutation operation() const;
    Outcome result(const GraphSchema::UpdateUserFreeToPlayMutation::Data& data) const;
};

}  // namespace corvane
