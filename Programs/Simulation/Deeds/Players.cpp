// Who is at the phone: signing in and out, coming and going, and what must not stay behind.
#include <algorithm>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/BirthDate.hpp"
#include "CorvaneSDK/Core/Services/ContestService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/UI/Drawing/JPEG.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Puts people at the phone and takes them away: they sign in through the service or on the screen,
// sign out, tell a birth date or leave the app, and the services drop sessions or tokens under
// them. furnish() first gives each player of the evening an avatar and secrets. look() then
// compares what the app still holds with what belongs to the others, and after a change of player
// it goes through the kept contest lists once as well.
struct Players : Deeds {
    explicit Players(Evening& evening) : Deeds(evening) {
        world.identity.tokenLifetime = chance.happens(0.5) ? 3600 : 120;
        // Has to come before the first look(), which reads avatar_url and the file behind it with
        // at() and would throw without them.
        for (auto* player : evening.players) furnish(*player);
        // Has no condition, so one player may take over from another without a sign-out between
        // them, and look() must still find nothing left of the first.
        may("somebody signs in", 8, &Players::signIn);
        may("somebody says when they were born", 1, &Players::tellBirthDate).when([this] {
            return player();
        });
        may("somebody signs in at the screen", 4, &Players::signInAtTheScreen)
            .when([this] { return !player(); })
            .atTheScreen();
        may("sign-out", 2, &Players::signOut);
        may("the app goes to the background and comes back", 2, &Players::lookAway);
        may("the identity service forgets its sessions", 1, &Players::endSessions);
        may("the backend accepts no token that it has seen", 1, &Players::revokeTokens);
    }

    static std::shared_ptr<corvane::AuthenticationService> auth() {
        return container().resolve<corvane::AuthenticationService>();
    }

    Async<> signIn() {
        const auto& player = *chance.oneOf(evening.players);
        tell("it is " + player.username);
        co_await auth()->signInWithPasswordless(player.phoneNumber, world.identity.phoneCode);
    }
    Async<> signInAtTheScreen() {
        const auto& newcomer = *chance.oneOf(evening.players);
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.see({"Verify your phone number"});
        co_await hands.type(newcomer.phoneNumber.substr(2));
        co_await hands.see({"code"});
        co_await hands.type(world.identity.phoneCode);
        co_await sleepFor(5);
        if (player() != &newcomer) throw std::runtime_error("it didn't work");
    }
    Async<> signOut() { return auth()->signOut(); }

    void lookAway() {
        notificationCentre().post(Notification::sceneDidDeactivate);
        notificationCentre().post(Notification::sceneDidEnterBackground);
        // The return is queued, so this deed ends with the app still in the background, and others
        // can happen before it comes back.
        mainQueue().after(chance.upTo(20), [] {
            notificationCentre().post(Notification::sceneWillEnterForeground);
            notificationCentre().post(Notification::sceneDidActivate);
        });
    }

    // --- What belongs to one of them ---

    void furnish(standin::Player& player) {
        const std::string path = "/avatars/" + player.username + ".jpeg";
        // Filed under the path alone, while avatar_url has the address in front. portraitOf()
        // takes the path out of that URL to find this file again, so both must be built from the
        // same path.
        world.files[path] = {.headers = {{"Content-Type", "image/jpeg"}}, .body = photoOf(player, {20, 20})};
        player.profile["avatar_url"] = world.backend.address + path;
        keepSecret(player.username + "'s first name", firstName(player), {"first_name"});
        keepSecret("a family name", lastName, {"last_name"});
        // Month and day come first, so 06141990 gives the year 1990. The other spellings have June
        // 14 written in and fit only as long as birthday() keeps to that day.
        const std::string digits = birthday(player), year = digits.substr(4);
        for (const std::string& born : {digits, "06/14/" + year, "6/14/" + year, year + "-06-14"})
            keepSecret(player.username + "'s birth date", born, {});
    }

    Date bornOn(const standin::Player& player) const { return *corvane::birthDateFrom(birthday(player)); }
    void tellBirthDate() { corvane::CorvaneUser::setDateOfBirth(bornOn(*player())); }

    // As small as it gets. Equal shades make equal portraits.
    static std::string portrait(const Picture& picture) { return jpegData(picture, {8, 8}, 90); }
    const std::string& portraitOf(const standin::Player& player) {
        const std::string address(player.profile.at("avatar_url").text());
        // Empty means not drawn yet. look() asks for the others' portraits each time, and this way
        // a picture is decoded once per address. A changed picture therefore needs a new address.
        std::string& known = portraits[address];
        if (known.empty())
            known = portrait(*Picture::decode(world.files.at(URL::parse(address)->path()).body));
        return known;
    }

    // A list that is kept for the next screen is kept for its player alone.
    void judgeContests() {
        const auto contests = container().resolve<corvane::ContestService>();
        // The subscription ends with each pass, so what is judged is the value that a list hands
        // over on subscribing, not what it sends later.
        for (const auto& list :
             {contests->myLiveContestsPublisher(), contests->myOpenContestsPublisher(),
              contests->myConfirmedContestsPublisher(), contests->myCompletedContestsPublisher()})
            const AnyCancellable look = list.sink([this](const corvane::ContestService::Contests& known) {
                for (const auto& contest : known.value_or(std::vector<corvane::MatchupType>())) {
                    const auto* matchup = world.backend.findMatchup(contest.id());
                    // A matchup that the backend doesn't know passes. A known one needs a player
                    // who is in it, so with nobody signed in a single one left in a list fails.
                    must(!matchup || (player() && matchup->holds(player()->id)),
                         "Another player's matchups are kept");
                }
            });
    }
    void playerChanged() override { isNew = true; }

    void look() override {
        if (std::exchange(isNew, false)) judgeContests();
        const auto& avatar = container().resolve<corvane::UserService>()->avatarImage.value();
        // Encoded again only when the picture is another one. No avatar gives an empty string,
        // which equals no portrait.
        if (avatar != shownAvatar) shownPortrait = avatar ? portrait(*avatar) : "";
        shownAvatar = avatar;
        must(player() || !phone.secrets->has("clientId"), "Another player's device id is kept");
        const auto born = corvane::CorvaneUser::dateOfBirth();
        for (const auto* other : evening.players) {
            // With nobody signed in, player() is null and nobody is skipped: the avatar and birth
            // date must then match none of the players.
            if (other == player()) continue;
            must(shownPortrait != portraitOf(*other), "Another player's avatar is kept");
            must(born != bornOn(*other), "Another player's birth date is kept");
        }
    }

    Async<> afterwards(standin::Player& present) override {
        const auto seen = container().resolve<corvane::UserService>()->userBalance();
        must(seen == present.balance, present.username + " sees another balance than they have");
        co_return;
    }

    std::map<std::string, std::string> portraits;  // by address
    Picture::Ref shownAvatar;
    std::string shownPortrait;
    bool isNew = false;  // whoever is signed in

    // --- What the services do to them ---

    void endSessions() { world.identity.endSessions(); }
    void revokeTokens() { world.backend.revokeTokens(); }
};

const Registered<Players> players;

}  // namespace

}  // namespace simulation
