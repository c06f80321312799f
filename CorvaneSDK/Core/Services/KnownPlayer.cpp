/*
 * Brings what the host has told of its player into the sign-in forms and then into the backend's
 * record. Before the sign-in, validatePhoneNumber checks the number and fills in the forms,
 * without the number where the check fails. After it, update waits for a signed-in user, makes
 * sure that the words are about that one, and sends the merged profile. Both can outlive their
 * purpose, so requireInterest stands behind the waits that come before anything is changed, and
 * ends them by throwing Abandoned.
 */
#include "CorvaneSDK/Core/Services/KnownPlayer.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "GeneratedAPI/UpdateAvatarUrlMutation.hpp"
#include "GeneratedAPI/ValidatePhoneNumberQuery.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Values/PhoneNumber.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

void KnownPlayer::requireInterest() const {
    if (isAbandoned) throw Abandoned();
}

namespace {

// One for the whole process, so the date outlives the object that was told it; the id beside it
// keeps it from being taken for somebody else's.
struct ToldBirth {
    std::string playerId;
    std::optional<Date> date;
};

}  // namespace

std::optional<Date> KnownPlayer::dateOfBirth(const std::string& playerId) {
    const auto& [about, date] = process().part<ToldBirth>();
    return about == playerId ? date : std::nullopt;
}

// --- Before the sign-in ---

Async<> KnownPlayer::validatePhoneNumber() const {
    const std::string number = given.phoneNumber.value_or("");
    const auto& known = user->currentUser.value().private_;
    // No question to the backend for a number that is missing or already that of the known user.
    if (number.empty() || (known && known->phoneNumber == number)) co_return prefillUser(given);

    // Kept rather than thrown at once, because the forms are still to be filled in with the rest.
    std::optional<APIError> failure;
    try {
        const auto answer = co_await noAuthApi->fetch(GraphSchema::ValidatePhoneNumberQuery{number});
        requireInterest();
        if (answer.validatePhoneNumber() && answer.validatePhoneNumber()->isValid())
            co_return prefillUser(given);
        failure = APIError("Invalid phone number passed in: " + number);
        log->error("Failed to verify pre populated phone number: it ends in " + last4(number));
    } catch (const APIError& error) {
        failure = error;
        log->error("Failed to verify pre populated phone number: " + error.errorDescription());
    }
    requireInterest();
    SDKUser rest = given;
    rest.id.reset();
    rest.phoneNumber.reset();
    rest.balance = 0;
    rest.accountStatus = VerificationStatus::unverified;
    prefillUser(rest);
    throw *failure;
}

// The forms read it from there. Who was signed in when the host told may have left since, and the next forms are filled in
// by somebody else.
void KnownPlayer::prefillUser(const SDKUser& known) const {
    if (!presentId.empty()) return;
    const Address address = known.address.value_or(Address());
    const Date farFuture(63'113'904'000);  // so that nobody is asked for the terms yet
    user->prefill({
        .id = "",
        .username = known.username.value_or(""),
        .avatarURL = known.avatarURL,
        .private_ =
            PrivateInfo{
                .address = address.address,
                .addressCont = address.addressCont,
                .city = address.city,
                .email = known.email,
                .balance = known.balance,
                .cashBalance = known.balance,
                .lastName = known.lastName.value_or(""),
                .firstName = known.firstName.value_or(""),
                .phoneNumber = known.phoneNumber,
                .state = address.state,
                .zip = address.zip,
                .accountStatus = VerificationStatus::verified,
                .tosAcceptTimestamp = farFuture,
            },
    });
}

Async<CorvaneUser> KnownPlayer::waitForSignedInUser() const {
    auto players = valuesOf(user->currentUser.publisher());
    // Users with an empty id, such as the one from prefillUser, are passed over; when the
    // publisher ends, so does the waiting.
    while (auto player = co_await players.next()) {
        requireInterest();
        if (!player->id.empty()) co_return *player;
        log->debug("Waiting for user to login to submit configure(user:) data...");
    }
    throw Abandoned();
}

// --- After the sign-in ---

// Nothing when one of them is unknown.
static std::optional<bool> same(const std::string& given, const std::string& known) {
    if (given.empty() || known.empty()) return std::nullopt;
    return given == known;
}

// Words that name nobody are about the player who was there.
bool KnownPlayer::isAbout(const CorvaneUser& player) const {
    const PrivateInfo known = player.private_.value_or(PrivateInfo());
    // Ids decide alone when both are known, whatever the email and the phone number say.
    if (const auto isThem = same(given.id.value_or(""), player.id)) return *isThem;
    // Both sides are brought into one way of writing first, so that a capital in an email makes no
    // difference.
    const std::optional<bool> signs[] = {
        same(lowercased(given.email.value_or("")), lowercased(known.email.value_or(""))),
        same(formatPhoneNumber(given.phoneNumber.value_or("")),
             formatPhoneNumber(known.phoneNumber.value_or(""))),
    };
    // One match is enough: the same email with another phone number is still this player. With no
    // match, one contradiction rules them out, and with neither only the player of presentId will
    // do.
    if (std::ranges::count(signs, true) > 0) return true;
    return player.id == presentId && std::ranges::count(signs, false) == 0;
}

// What the host doesn't know, or leaves empty, stays as it is.
UserProfile KnownPlayer::profile(const CorvaneUser& player) const {
    const PrivateInfo known = player.private_.value_or(PrivateInfo());
    const Address address = given.address.value_or(Address());
    // An empty text counts as not given: an empty city from the host keeps the known one, and
    // where both are missing the result is empty.
    auto either = [](const std::optional<std::string>& first, const std::optional<std::string>& second) {
        return first && !first->empty() ? *first : second.value_or("");
    };
    return {
        .firstName = either(given.firstName, known.firstName),
        .lastName = either(given.lastName, known.lastName),
        .username = either(given.username, player.username),
        .phoneNumber = either(given.phoneNumber, known.phoneNumber),
        .email = either(given.email, known.email),
        .address = either(address.address, known.address),
        .addressCont = either(address.addressCont, known.addressCont),
        .city = either(address.city, known.city),
        .state = either(address.state, known.state),
        .zip = either(address.zip, known.zip),
    };
}

Async<SDKUser> KnownPlayer::update() const {
    const CorvaneUser player = co_await waitForSignedInUser();
    requireInterest();
    // Has to come before the date and the profile are stored, or the host's words would end up
    // with another player.
    if (!isAbout(player)) throw APIError("Another player has signed in.");
    process().part<ToldBirth>() = {player.id, given.dateOfBirth};

    // Of this player, also when another comes meanwhile.
    const auto api = container().resolve<GraphQLAPI>();
    try {
        CorvaneUser updated = co_await user->updateUser(profile(player));
        // Compared with the answer to the profile update, so an avatar that is already there costs
        // no second mutation.
        if (given.avatarURL && given.avatarURL != updated.avatarURL) {
            const auto answer = co_await api->mutation(
                GraphSchema::UpdateAvatarUrlMutation{.id = player.id, .avatarUrl = *given.avatarURL});
            // Without a row in the answer, the user from the profile update is given back.
            if (auto changed = answer.updateUsersByPk()) updated = CorvaneUser::from(*changed);
        }
        log->debug("configure(user:) update success!");
        co_return SDKUser::from(updated);
    } catch (const std::exception& error) {
        log->error(std::string("configure(user:) update failed: ") + error.what());
        throw;
    }
}

}  // namespace corvane
