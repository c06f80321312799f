/*
 * Answers the requests about players themselves: profiles, names, notifications and
 * self-exclusion. Handlers find the Player through the backend, change it in place and mostly
 * describe the result with userJSON, which decides how much the caller may see. Names and phone
 * numbers are compared with those of all players before there is an account. Notifications are
 * added by notify at the end of the player's list and read from there backwards.
 */
#include <algorithm>

#include "StandIn/Backend/Subjects.hpp"

namespace standin {

// Fixed fields are written over the copied profile rows, not the other way round.
// UpdateUserProfile files unknown keys in privateProfile, so a "balance" sent there is stored but
// never shown in place of the real one. The private part and the e-mail are added only if the
// caller is this player.
JSON userJSON(const Player& player, const Call& call) {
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

// The comparison is exact, so names that differ only in case are different names.
bool isTaken(const Backend& backend, std::string_view username) {
    return std::ranges::find(backend.players, username, &Player::username) != backend.players.end();
}

// It can be const because the list belongs to the player passed in; of the backend it reads just
// the clock and the address.
void Backend::notify(Player& player, const std::string& title, const std::string& description,
                     const std::string& matchupId) const {
    player.notifications.push_back({{"id", newId()},
                                    {"created_at", now().toISO8601()},
                                    {"deeplink", address + "/referral?contestId=" + matchupId},
                                    {"title", title},
                                    {"description", description}});
}

void answerForPlayers(Backend& backend) {
    backend.on({"PreloadGetUser", "GetUser", "UserById"}, [&backend](const Call& call) {
        Player* player = backend.findPlayer(std::string(call["id"].text()));
        // Anybody's id can be asked for, and an unknown one gives null.
        return JSON::object({{"users_by_pk", player ? userJSON(*player, call) : JSON()}});
    });

    // --- The player's own data ---

    backend.on({"UpdateUserProfile", "UpdateTOSAcceptTimestamp"}, [&backend](const Call& call) {
        Player& player = backend.self(call, "id");
        for (auto& [name, value] : call["params"].members()) {
            std::string key(name.text());
            // Three keys have members of their own in Player. Of the rest only "avatar_url" goes
            // to the public profile; a new key that others should see has to be added to that
            // choice, or it stays private.
            if (key == "username")
                player.rename(value.text());
            else if (key == "email")
                player.email = value.text();
            else if (key == "phone_number")
                player.phoneNumber = value.text();
            else
                (key == "avatar_url" ? player.profile : player.privateProfile)[key] = value;
        }
        return JSON::object({{"update_users_action", JSON::object({{"returning", userJSON(player, call)}})}});
    });
    backend.on({"UpdateUsername"}, [&backend](const Call& call) {
        Player& player = backend.self(call, "id");
        // rename sets hasOwnName only if the name differs, so sending a made-up name back
        // unchanged doesn't make it the player's own.
        player.rename(call["username"].text());
        return JSON::object({{"update_users_by_pk", userJSON(player, call)}});
    });
    backend.on({"UpdateAvatarUrl"}, [&backend](const Call& call) {
        Player& player = backend.self(call, "id");
        player.profile["avatar_url"] = call["avatar_url"];
        return JSON::object({{"update_users_by_pk", userJSON(player, call)}});
    });

    // --- Questions before there is an account ---

    backend.on({"UsernameValidationQuery"}, [&backend](const Call& call) {
        const bool taken = isTaken(backend, call["username"].text());
        JSON answer =
            JSON::object({{"success", !taken}, {"reason", taken ? JSON("Username is taken") : JSON()}});
        return JSON::object({{"validate_username", answer}});
    });
    backend.on({"ValidatePhoneNumber"}, [&backend](const Call& call) {
        // Only is_unique is worked out; the number is called valid and returned just as it came.
        // Players without a phone have an empty number, so an empty one counts as known as soon as
        // there is such a player.
        const JSON& number = call["phone_number"];
        bool known =
            std::ranges::find(backend.players, number.text(), &Player::phoneNumber) != backend.players.end();
        JSON answer =
            JSON::object({{"is_valid", true}, {"is_unique", !known}, {"formatted_phone_number", number}});
        return JSON::object({{"validate_phone_number", answer}});
    });

    // --- Devices and messages ---

    backend.on({"InsertUsersDevices"}, [&backend](const Call& call) {
        // Nothing about the device is kept, and the count in the answer is fixed.
        backend.self(call, "user_id");
        return JSON::object({{"insert_users_devices", JSON::object({{"affected_rows", 1}})}});
    });
    backend.on({"InsertDeviceToken"}, [&backend](const Call& call) {
        backend.player(call);
        return successJSON("insert_device_token", true);
    });
    backend.on({"PreloadGetNotifications", "GetNotifications"}, [&backend](const Call& call) {
        // This is a copy, so turning it round and cutting it leaves the player's list in order. Of
        // five notifications a limit of 2 gives the fifth and the fourth. The minimum keeps resize
        // from adding empty rows, and without a usable limit the answer is empty.
        auto newest = backend.player(call).notifications;
        std::ranges::reverse(newest);
        newest.resize(std::min<std::size_t>(newest.size(), call["limit"].integer().value_or(0)));
        return JSON::object({{"notification_feed", toJSON(newest)}});
    });
    backend.on({"ClearNotifications"}, [&backend](const Call& call) {
        Player& player = backend.self(call, "user_id");
        // The list is emptied and its old length counted in one step.
        auto count = std::exchange(player.notifications, {}).size();
        return JSON::object({{"update_notification_feed", JSON::object({{"affected_rows", count}})}});
    });

    // --- Responsible play ---

    backend.on({"SetSelfExclusion"}, [&backend](const Call& call) {
        Player& player = backend.player(call);
        // Any value but "true" asks for the exclusion to be lifted, which is an empty date.
        const auto until = call["value"].text() == "true" ? Date::parse(call["date"].text()) : std::nullopt;
        // An empty optional is less than any date, so lifting an exclusion that still runs is
        // refused like shortening it. If it ends in 10 days, 5 is refused and 20 accepted. One
        // that has run out can be replaced freely.
        if (player.excludedUntil > backend.now() && until < player.excludedUntil)
            throw Refusal("A self-exclusion can't be shortened");
        player.excludedUntil = until;
        JSON row = JSON::object({{"name", call["name"]},
                                 {"value", call["value"]},
                                 {"owner_id", player.id},
                                 {"expiration_datetime", call["date"]}});
        return JSON::object({{"insert_users_settings_one", row}});
    });
    backend.on({"GetUserSelfExclusionQuery", "GetUserSettings"}, [&backend](const Call& call) {
        Player& player = backend.self(call, "userId");
        std::vector<Row> rows;
        // The date isn't compared with the present, so an exclusion that is over is still listed,
        // with the date on which it ended.
        if (player.excludedUntil)
            rows.push_back({{"name", "USER_SELF_EXCLUDED"},
                            {"value", "true"},
                            {"expiration_datetime", player.excludedUntil->toISO8601()}});
        return JSON::object({{"users_settings", toJSON(rows)}});
    });
}

}  // namespace standin
