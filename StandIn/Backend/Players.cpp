#include <algorithm>

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// Everyone may see the public part, only the player himself the private one.
JSON Backend::userJSON(const Player& player, const Call& call) const {
    Row user = player.profile;
    user["id"] = player.id;
    user["username"] = player.username;
    if (call.userId == player.id) {
        Row own = player.privateProfile;
        own["id"] = own["global_id"] = player.id;
        own["email"] = player.email;
        own["phone_number"] = player.phoneNumber;
        own["account_status"] = player.accountStatus;
        own["balance"] = player.balance;
        user["email"] = player.email;
        user["private"] = toJSON(own);
    }
    return toJSON(user);
}

void Backend::notify(Player& player, const std::string& title, const std::string& description,
                     const std::string& matchupId) const {
    player.notifications.push_back({{"id", newId()},
                                    {"created_at", now().toISO8601()},
                                    {"deeplink", address + "/referral?contestId=" + matchupId},
                                    {"title", title},
                                    {"description", description}});
}

void Backend::answerForPlayers() {
    on({"PreloadGetUser", "GetUser", "UserById"}, [this](const Call& call) {
        Player* player = findPlayer(std::string(call["id"].text()));
        return JSON::object({{"users_by_pk", player ? userJSON(*player, call) : JSON()}});
    });

    // --- The player's own data ---

    on({"UpdateUserProfile", "UpdateTOSAcceptTimestamp"}, [this](const Call& call) {
        Player& player = self(call, "id");
        for (auto& [name, value] : call["params"].members()) {
            std::string key(name.text());
            if (key == "username")
                player.username = value.text();
            else if (key == "email")
                player.email = value.text();
            else if (key == "phone_number")
                player.phoneNumber = value.text();
            else
                (key == "avatar_url" ? player.profile : player.privateProfile)[key] = value;
        }
        return JSON::object({{"update_users_action", JSON::object({{"returning", userJSON(player, call)}})}});
    });
    on({"UpdateUsername"}, [this](const Call& call) {
        Player& player = self(call, "id");
        player.username = call["username"].text();
        return JSON::object({{"update_users_by_pk", userJSON(player, call)}});
    });
    on({"UpdateAvatarUrl"}, [this](const Call& call) {
        Player& player = self(call, "id");
        player.profile["avatar_url"] = call["avatar_url"];
        return JSON::object({{"update_users_by_pk", userJSON(player, call)}});
    });

    // --- Questions before there is an account ---

    on({"UsernameValidationQuery"}, [this](const Call& call) {
        bool taken = std::ranges::find(players, call["username"].text(), &Player::username) != players.end();
        JSON answer =
            JSON::object({{"success", !taken}, {"reason", taken ? JSON("Username is taken") : JSON()}});
        return JSON::object({{"validate_username", answer}});
    });
    on({"ValidatePhoneNumber"}, [this](const Call& call) {
        const JSON& number = call["phone_number"];
        bool known = std::ranges::find(players, number.text(), &Player::phoneNumber) != players.end();
        JSON answer =
            JSON::object({{"is_valid", true}, {"is_unique", !known}, {"formatted_phone_number", number}});
        return JSON::object({{"validate_phone_number", answer}});
    });

    // --- Devices and messages ---

    on({"InsertUsersDevices"}, [this](const Call& call) {
        self(call, "user_id");
        return JSON::object({{"insert_users_devices", JSON::object({{"affected_rows", 1}})}});
    });
    on({"InsertDeviceToken"}, [this](const Call& call) {
        player(call);
        return JSON::object({{"insert_device_token", JSON::object({{"success", true}})}});
    });
    on({"PreloadGetNotifications", "GetNotifications"}, [this](const Call& call) {
        auto newest = player(call).notifications;
        std::ranges::reverse(newest);
        newest.resize(std::min<std::size_t>(newest.size(), call["limit"].integer().value_or(0)));
        return JSON::object({{"notification_feed", toJSON(newest)}});
    });
    on({"ClearNotifications"}, [this](const Call& call) {
        Player& player = self(call, "user_id");
        auto count = std::exchange(player.notifications, {}).size();
        return JSON::object({{"update_notification_feed", JSON::object({{"affected_rows", count}})}});
    });

    // --- Responsible play ---

    on({"SetSelfExclusion"}, [this](const Call& call) {
        Player& player = this->player(call);
        const auto until = call["value"].text() == "true" ? Date::parse(call["date"].text()) : std::nullopt;
        if (player.excludedUntil > now() && until < player.excludedUntil)
            throw Refusal("A self-exclusion can't be shortened");
        player.excludedUntil = until;
        JSON row = JSON::object({{"name", call["name"]},
                                 {"value", call["value"]},
                                 {"owner_id", player.id},
                                 {"expiration_datetime", call["date"]}});
        return JSON::object({{"insert_users_settings_one", row}});
    });
    on({"GetUserSelfExclusionQuery", "GetUserSettings"}, [this](const Call& call) {
        Player& player = self(call, "userId");
        std::vector<Row> rows;
        if (player.excludedUntil)
            rows.push_back({{"name", "USER_SELF_EXCLUDED"},
                            {"value", "true"},
                            {"expiration_datetime", player.excludedUntil->toISO8601()}});
        return JSON::object({{"users_settings", toJSON(rows)}});
    });
}

}  // namespace standin
