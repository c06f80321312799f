#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/CorvaneNotification.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/Operations.hpp"

// What the SDK asks about the player who is signed in, and how the answers read.
namespace corvane {

// Nobody when the backend doesn't know the id.
struct UserFiringQuery {
    std::string id;

    GraphSchema::GetUserSubscription subscription() const { return {id}; }
    GraphSchema::PreloadGetUserQuery query() const { return {id}; }
    std::optional<CorvaneUser> map(const GraphSchema::PreloadGetUserQuery::Data& data) const {
        return model<CorvaneUser>(data.usersByPk());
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

// Records that the player accepts the terms. False when the backend keeps another day than this.
struct UpdateTosAcceptTimestamp {
    std::string id;
    Date timestamp;

    GraphSchema::UpdateTOSAcceptTimestampMutation operation() const;
    bool result(const GraphSchema::UpdateTOSAcceptTimestampMutation::Data& data) const;
};

}  // namespace corvane
