/*
 * Follows the signed-in player and publishes what is known of them: user, picture, notifications,
 * self-exclusion and state. A new id empties currentUser and starts the fetch, the live updates
 * and the other lookups; a missing id ends them all. Answers reach currentUser by several ways at
 * once, so each such question takes a number from the shared answers, and isNewest drops what was
 * overtaken. As the player may change during a co_await, tasks compare the id again before they
 * publish. A user who passes through userSuccess also sets off the avatar and the location
 * updates, from which lastKnownState follows.
 */
#include "CorvaneSDK/Core/Services/BaseUserService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "CorvaneSDK/Core/Services/FileUploadsService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/PrivateUser.hpp"
#include "GeneratedAPI/UpdateAvatarUrlMutation.hpp"
#include "GeneratedAPI/UpdateUserProfileMutation.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/UI/Drawing/JPEG.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

constexpr auto category = "UserService";
constexpr Size avatarSize{100, 100};
constexpr auto lastKnownStateKey = "lastKnownState";

}  // namespace

// Without removeDuplicates the same id sent twice would empty currentUser and open all
// subscriptions again for nothing.
void BaseUserService::init() {
    userIds = auth->userId.publisher().removeDuplicates().sink([this](const auto& id) { userIdChanged(id); });
}

// --- Whoever is signed in ---

void BaseUserService::userIdChanged(const std::optional<std::string>& id) {
    // The log learns only whether there is an id, not which one.
    log->debug(std::string("reset dependency graph: ") + (id ? "a player" : "nil"), category);
    // The old error belongs to the player before. It also has to go because reloadUser tells of a
    // failure only while none stands here.
    currentUserError.send({});
    // An empty id counts as nobody, just like a missing one.
    if (!id || id->empty()) return forgetUser();
    // Until the backend has answered nobody knows them: the host may have expected somebody else.
    currentUser.send({});
    showAvatar({});
    subscribeUser(*id);
    loadExclusion(*id);
    subscribeNotifications();
}

// Tasks and subscriptions end first, so that none of them fills a value again that was just
// emptied. The stored state goes as well, or determineLastKnownState would hand it to the next
// player.
void BaseUserService::forgetUser() {
    reloading.clear();
    for (auto* updates : {&userUpdates, &notificationUpdates, &avatarUpdates, &locationUpdates})
        updates->cancel();
    avatar.reset();
    chosenAvatar.reset();
    userDefaults().remove(lastKnownStateKey);
    lastKnownState.send({});
    excludedUntil.send({});
    notifications.send({});
    avatarImage.send({});
    currentUser.send({});
}

// One question after the other, so the last number that was given is that of the answer.
struct BaseUserService::FollowedUser {
    UserFiringQuery user;
    std::shared_ptr<Answers> answers;
    // Shared between copies of this object, and writable from the const query(). The number that
    // query() leaves here is the one that map() gives out with the answer.
    std::shared_ptr<int> question = std::make_shared<int>();

    auto subscription() const { return user.subscription(); }
    auto query() const {
        *question = ++answers->asked;
        return user.query();
    }
    std::pair<int, std::optional<CorvaneUser>> map(const GraphSchema::PreloadGetUserQuery::Data& data) const {
        return {*question, user.map(data)};
    }
};

// Say the live updates asked question 3 and a reload question 4. If 4 is answered first, newest
// becomes 4, and the late answer to 3 is dropped. An equal number passes, so a further answer to
// the same question still counts. The numbers go on rising when the player changes.
bool BaseUserService::isNewest(int question) {
    if (question < answers->newest) return false;
    answers->newest = question;
    return true;
}

// The single fetch and the live updates run side by side, and isNewest settles which answer
// stands. A failed update changes no value itself: it only starts the fetch loop, unless one is
// running.
void BaseUserService::subscribeUser(const std::string& id) {
    log->debug("User subscription create", category);
    reloadUser(id);
    userUpdates = updates(gqlApi, FollowedUser{{id}, answers}).sink([this, id](const auto& update) {
        if (!update) return reloadUser(id);
        if (const auto& [question, user] = update.value(); isNewest(question)) userSuccess(user);
    });
}

// Live updates keep silent until the backend can be reached, and never tell twice what they couldn't tell once.
void BaseUserService::reloadUser(const std::string& id, bool tellsFailure) {
    // The set holds a task while a loop is running. That loop will bring the answer, so further
    // failed updates mustn't start others beside it.
    if (!reloading.empty()) return;
    Task(this, [=, this]() mutable -> Async<> {
        constexpr double longestPause = 30;
        // The pauses are 1, 2, 4, 8 and 16, and from then on 30, since 2 * 16 = 32 is above the
        // limit. There is no last try: the loop goes on until it has an answer, is cancelled or
        // the player changes.
        for (double pause = 1; isCurrent(id); pause = std::min(2 * pause, longestPause)) {
            try {
                const int question = ++answers->asked;
                auto user = co_await fetchUser(id);
                // During the wait the player may have left, or refresh() may have replaced this
                // task. In that case the set may already hold its successor, which the next line
                // must not clear away.
                if (!isCurrent(id) || co_await taskCancelled()) co_return;
                // Emptied before the user is published, so that a new reload can start from here
                // on. The task lets go of itself by this, which does no harm as it waits for
                // nothing afterwards.
                reloading.clear();
                // An overtaken answer is dropped, yet the loop ends all the same: a newer one has
                // arrived already.
                if (isNewest(question)) userSuccess(user);
                co_return;
            } catch (const APIError& error) {
                // Once: whoever has read it would only read the same again.
                if (std::exchange(tellsFailure, false) && isCurrent(id) && !currentUserError.value())
                    userFailure(error);
            }
            if (!co_await sleepFor(pause)) co_return;
        }
    }).store(reloading);
}

// An answer that is on its way already may be older than the change.
void BaseUserService::refresh() {
    // While a loop is running reloadUser would return at once, so the old one has to go first. The
    // new one retries as usual but keeps its failures out of currentUserError.
    reloading.clear();
    if (const auto& id = auth->userId.value()) reloadUser(*id, false);
}

// The backend insists on it in any case; this is for saying so before anything is sent.
void BaseUserService::loadExclusion(const std::string& id) {
    // It isn't kept in reloading, so refresh() doesn't stop it. It ends by itself, once it has an
    // answer or the id is no longer the current one.
    Task(this, [this, id]() -> Async<> {
        constexpr double pause = 30;
        while (isCurrent(id)) {
            try {
                const auto until = co_await selfExclusionExpiration(gqlApi, id);
                // They may have set one meanwhile, and none ever becomes shorter.
                if (isCurrent(id)) excludedUntil.send(std::max(until, excludedUntil.value()));
                co_return;
            } catch (const APIError& error) {
                LoggedFailure{.log = "Failed to load the self-exclusion ", .category = category}(error);
            }
            if (!co_await sleepFor(pause)) co_return;
        }
    });
}

// A failed update is only logged, and the last list stays in place.
void BaseUserService::subscribeNotifications() {
    notificationUpdates = updates(gqlApi, NotificationsFiringQuery{50}).sink([this](const auto& unread) {
        if (unread)
            notifications.send(unread.value());
        else
            LoggedFailure{.log = "subscribeNotifications error: ", .category = category}(unread.error());
    });
}

// The order matters. The status check compares with the user before, so it has to run ahead of
// currentUser.send. The location updates take the player's id and home state from currentUser, so
// they come after it; starting them again replaces the earlier subscription.
void BaseUserService::userSuccess(const std::optional<CorvaneUser>& user) {
    // An answer without a user becomes an error, while currentUser stays as it was.
    if (!user) {
        log->debug("User subscription no user returned", category);
        return currentUserError.send(APIError("No user exists for this login information"));
    }
    log->debug("User success", category);
    checkAccountStatusChange(*user);
    currentUserError.send({});
    currentUser.send(*user);
    showAvatar(*user);
    subscribeLocationUpdates();
}

void BaseUserService::userFailure(const APIError& error) {
    LoggedFailure{.log = "User subscription error ", .category = category}(error);
    currentUserError.send(error);
}

// This relies on the comparison of users telling who they are, not whether all their data agree.
// Otherwise a changed status would itself make them differ, and nothing would ever be sent.
void BaseUserService::checkAccountStatusChange(const CorvaneUser& next) const {
    const auto& before = currentUser.value();
    if (before != next || !before.private_ || !next.private_) return;  // someone else, or their first answer
    const VerificationStatus status = next.private_->accountStatus;
    if (status != before.private_->accountStatus) accountStatusChanged.send(status);
}

// Only for the time before the sign-in. Afterwards it does nothing, so it can't overwrite what the
// backend has answered.
void BaseUserService::prefill(const CorvaneUser& user) {
    if (auth->userId.value()) return;
    currentUser.send(user);
    showAvatar(user);
}

// Other news of the player leave the picture as it is: it may be one that they have just chosen.
void BaseUserService::showAvatar(const CorvaneUser& user) {
    // Without a usable address the image is emptied only if a stored picture was on show. A first
    // picture that the player has just chosen has no stored one behind it, so it stays.
    if (!user.avatarURL || !URL::parse(*user.avatarURL)) {
        avatarUpdates.cancel();
        if (std::exchange(avatar, nullptr)) avatarImage.send({});
        return;
    }
    // The same address keeps its picture and its subscription as they are. After an upload that
    // subscription is cancelled, and so the chosen picture isn't replaced by the old one here.
    if (avatar && avatar->url == *user.avatarURL) return avatar->resize(avatarSize);
    avatar = make<RemotePicture>(*user.avatarURL);
    avatar->appear();
    // Until the stored picture is there, the chosen one fills its place, or else the placeholder.
    // Once it has come, the chosen one is no longer needed.
    avatarUpdates = avatar->picture.publisher().sink([this](const Picture::Ref& stored) {
        if (stored) chosenAvatar.reset();
        const Picture::Ref meanwhile = chosenAvatar ? chosenAvatar : Picture::named("userAvatar");
        avatarImage.send(stored ? stored : meanwhile);
    });
    avatar->resize(avatarSize);
}

Async<std::optional<CorvaneUser>> BaseUserService::fetchUser(std::string id) {
    UserFiringQuery user{id};
    auto data = co_await gqlApi->fetch(user.query());
    co_return user.map(data);
}

// The session outlasts a backend that can't be reached: the user arrives when it is back.
Async<> BaseUserService::loadUser(std::string id) {
    std::optional<APIError> failure;
    // This holds when the backend answers but knows no such user. For errors the handler below
    // decides anew.
    bool endsSession = true;
    try {
        const int question = ++answers->asked;
        if (auto user = co_await fetchUser(id)) {
            if (isCurrent(id) && isNewest(question)) {
                currentUserError.send({});
                currentUser.send(*user);
            }
            co_return;
        }
        failure = APIError("Failed to retrieve user data, please try again later.");
    } catch (const APIError& error) {
        // A GraphQL failure that lists no errors is passed over: nothing is published and the
        // session goes on.
        if (error.kind() == APIError::Kind::graphQL && error.errors().empty()) co_return;
        endsSession =
            tokenWasRefused(error) || error.errorDescription().find(onlyInTheUSA) != std::string::npos;
        failure = error.kind() == APIError::Kind::graphQL
                      ? APIError(error.errorDescription())
                      : APIError(error.errorDescription(), std::current_exception());
    }
    if (!isCurrent(id)) co_return;
    // This is published before the sign-out, because userIdChanged empties currentUserError as
    // soon as the id changes.
    currentUserError.send(failure);
    if (endsSession) co_await auth->signOut();
}

// --- Money ---

std::optional<Decimal> BaseUserService::userBalance() const {
    // Nothing is returned while the user has no id or no private part. That differs from a balance
    // of zero, and callers have to tell the two apart.
    const auto& user = currentUser.value();
    return user.id.empty() || !user.private_ ? std::nullopt : std::optional(user.private_->balance);
}

std::optional<Decimal> BaseUserService::corvaneBucksBalance() const {
    const auto& user = currentUser.value();
    return user.id.empty() || !user.private_ ? std::nullopt
                                             : std::optional(user.private_->corvaneBucksBalance);
}

UserEligibility BaseUserService::checkEligibility(const Decimal& amount) const {
    // Funds are checked before the status, and an unknown balance counts as 0. An amount of 5 then
    // gives insufficientFunds, while an amount of 0 goes on to the status. A balance of 20 is
    // enough for exactly 20.
    if (userBalance().value_or(0) < amount) return UserEligibility::insufficientFunds;
    const auto& user = currentUser.value();
    // Before the sign-in it holds what the host says.
    const auto& known = user.id.empty() ? std::nullopt : user.private_;
    return known && known->accountStatus == VerificationStatus::verified
               ? UserEligibility::eligible
               : UserEligibility::verificationRequired;
}

// --- What players change about themselves ---

Async<CorvaneUser> BaseUserService::updateUser(UserProfile profile) {
    const std::string id = currentUser.value().id;
    const std::string username(trimmed(profile.username));
    GraphSchema::UpdateUserProfileMutation update{.id = id,
                                                  .params = {.address = profile.address,
                                                             .addressCont = profile.addressCont,
                                                             .city = profile.city,
                                                             .email = profile.email,
                                                             .firstName = profile.firstName,
                                                             .lastName = profile.lastName,
                                                             .phoneNumber = profile.phoneNumber,
                                                             .state = profile.state,
                                                             .username = username,
                                                             .zip = profile.zip}};
    // The number is taken before sending, so whatever is asked later outranks this answer. If this
    // is 7 and a live answer to 8 comes first, only the username is taken over from here, and
    // refresh() asks again.
    const int question = ++answers->asked;
    auto answer = co_await gqlApi->mutation(std::move(update));
    const auto updated = answer.updateUsersAction();
    const auto known = updated ? updated->returning().private_() : std::nullopt;
    if (!known || !isCurrent(id)) throw APIError("Failed to update user.");

    // Copied after the wait, so that what other answers changed meanwhile isn't undone.
    CorvaneUser user = currentUser.value();
    user.username = username;
    if (isNewest(question)) {
        // The answer selects what everybody selects of a private part, but the new address stands beside it.
        user.private_ =
            PrivateInfo::from(GraphSchema::PrivateUser(std::make_shared<const JSON>(known->data())));
        user.private_->email = updated->returning().email();
    } else {
        refresh();  // it holds the balance, too, which may have changed since
    }
    currentUser.send(user);
    co_return user;
}

Async<std::optional<CorvaneUser>> BaseUserService::uploadAvatar(std::shared_ptr<const Picture> image) {
    constexpr double sharpestScreen = 3;
    // 100 x 100 points at three pixels each give a file of 300 x 300. If none can be made, this
    // throws before anything on show has changed.
    const std::string file = jpegData(*image, avatarSize * sharpestScreen, 90);
    if (file.empty()) throw APIError("There is an issue with your image.");
    // The stored picture could still arrive and cover the chosen one.
    avatarUpdates.cancel();
    // Decoded from the file itself, so players see just what is being sent.
    chosenAvatar = Picture::decode(file);
    avatarImage.send(chosenAvatar);

    GraphSchema::UpdateAvatarUrlMutation update{.id = userId(), .avatarUrl = ""};
    const std::shared_ptr<GraphQLAPI> api = gqlApi;  // of this player, also when another comes meanwhile
    try {
        const std::string address = co_await container().resolve<FileUploadsService>()->upload(file);
        // The address carries the permission to upload, so it is kept out of the log.
        log->debug("profile image upload url: (hidden)", category);

        // What follows the name is the permission to upload.
        update.avatarUrl = address.substr(0, address.find('?'));
        // For example "a/b.jpeg/x?y=1" has become "a/b.jpeg/x" by now and is cut to "a/b.jpeg"; 5
        // is the length of ".jpeg". An address without that ending keeps all that stood before the
        // question mark.
        if (const size_t name = update.avatarUrl.find(".jpeg"); name != std::string::npos)
            update.avatarUrl.resize(name + 5);
        auto answer = co_await api->mutation(update);
        // This user isn't sent to currentUser. The chosen picture stays on show until showAvatar
        // gets a user with another address.
        co_return model<CorvaneUser>(answer.updateUsersByPk());
    } catch (const APIError&) {
        if (isCurrent(update.id)) {
            chosenAvatar.reset();
            // Without this showAvatar would find the address unchanged and return early, with its
            // subscription still cancelled and the image empty.
            avatar.reset();
            avatarImage.send({});
            showAvatar(currentUser.value());  // the one before
        }
        throw;
    }
}

// --- Where the player is ---

void BaseUserService::subscribeLocationUpdates() {
    locationUpdates = location->lastLocation.publisher().throttle(30).sink([this](const auto& place) {
        // Finding the state takes time, so the id is noted when the place arrives and compared
        // afterwards. A state that hasn't changed isn't sent again.
        Task(this, [this, place, id = currentUser.value().id]() -> Async<> {
            const LastKnownState state = co_await determineLastKnownState(place);
            if (currentUser.value().id == id && state != lastKnownState.value()) lastKnownState.send(state);
        });
    });
}

Async<LastKnownState> BaseUserService::determineLastKnownState(std::optional<Location> place) {
    const std::string player = currentUser.value().id;
    // The sources are tried in order: the present place, the state stored last, the home state,
    // and then an empty answer. Only the first is written to the store, so a home state never
    // passes for a place where the player has been.
    if (place) {
        const auto found = co_await stateAt(*place);
        // Checked before the store is written. Otherwise a late answer could put back the state
        // that forgetUser has just removed.
        if (currentUser.value().id != player) co_return LastKnownState();
        if (found) {
            log->debug("Last known state found location", category);
            userDefaults().set(lastKnownStateKey, rawValue(*found));
            co_return *found;
        }
    }
    if (auto stored = fromRawValue<USState>(userDefaults().string(lastKnownStateKey).value_or(""))) {
        log->debug("Last known state found stored", category);
        co_return *stored;
    }
    const auto& known = currentUser.value().private_;
    if (auto home = fromRawValue<USState>(known ? known->state.value_or("") : "")) {
        log->debug("Last known state from signup address", category);
        co_return *home;
    }
    co_return LastKnownState();
}

Async<std::optional<USState>> BaseUserService::stateAt(Location place) {
    try {
        const Placemark placemark = co_await location->address(place);
        if (placemark.postalAddress) co_return fromRawValue<USState>(placemark.postalAddress->state);
    } catch (const std::exception&) {
        // The map service doesn't know; others may.
    }
    // A failed lookup and a place without a postal address end alike, and the caller turns to its
    // next source.
    co_return std::nullopt;
}

}  // namespace corvane
