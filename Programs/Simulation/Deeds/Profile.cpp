// What players change about themselves: their name, and their picture.
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Device/PhotoChooser.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Has the signed-in player change their username or avatar on the screen, and then looks in the
// backend's record of them to see whether it arrived. Album answers when the app asks for a photo,
// so choosePicture() meets refusals and broken files too. Afterwards the name that the user
// service holds must be the one in the record.
struct Profile : Deeds {
    explicit Profile(Evening& evening) : Deeds(evening) {
        may("take another name", 2, &Profile::rename).when([this] { return player(); }).atTheScreen();
        may("choose another picture", 2, &Profile::choosePicture)
            .when([this] { return player(); })
            .atTheScreen();
    }

    // All that is in it are portraits of whoever holds the phone, and sometimes something else.
    struct Album : PhotoChooser {
        explicit Album(Profile& profile) : profile(profile) {}

        Async<std::optional<std::string>> choosePhoto() override {
            const auto* owner = profile.player();
            // One time in ten nothing is chosen. Of the rest, one in ten is no picture, which
            // makes 9 in 100 broken files and 81 in 100 portraits.
            if (!owner || profile.chance.happens(0.1)) co_return std::nullopt;
            co_return profile.chance.happens(0.1) ? "no picture" : profile.photoOf(*owner, {60, 40});
        }
        Profile& profile;
    };

    void furnishPhone() override {
        // The album keeps a reference to this object, which therefore has to outlive it.
        container().add<PhotoChooser>(Scope::application, [this] { return std::make_shared<Album>(*this); });
    }

    Async<> rename() {
        const standin::Player& who = *player();
        // The counter never goes back, so somebody called marlow becomes mar1 and, at the next
        // renaming, mar2.
        const std::string name = who.username.substr(0, 3) + std::to_string(++names);
        const int before = visit();
        tell("it is " + name);
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.tap(who.username);
        co_await hands.enter("username", name);
        // who is captured by reference because player() is compared by address: a copy would never
        // be equal.
        co_await hands.tap("SAVE", [=, this, &who] { return player() == &who && hands.sees(name); });
        co_await hands.see({"STATS"});  // again, since the sheet has gone
        // Asked before the name is judged, so that a player who left halfway isn't taken for a
        // name that got lost.
        if (visit() != before) throw Hands::LostSight("they have gone meanwhile, or somebody has come");
        must(who.username == name, "They were told of a new name that nobody knows");
    }

    Async<> choosePicture() {
        const standin::Player& who = *player();
        // A copy, because who is the live record and its avatar_url is what changes.
        const auto before = who.profile.at("avatar_url");
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.tap("EDIT");
        if (co_await hands.see({"DONE", "There is an issue with your image."}) != "DONE")
            throw Hands::LostSight("that was no picture");
        co_await hands.tap("DONE", [this, &who] { return player() == &who; });
        // Looks up to thirty times, a second apart, and stops as soon as the address differs.
        for (int waited = 0; waited < 30 && who.profile.at("avatar_url") == before; ++waited)
            co_await sleepFor(1);
        if (who.profile.at("avatar_url") == before) throw Hands::LostSight("it wasn't stored");
    }

    Async<> afterwards(standin::Player& player) override {
        const auto& shown = container().resolve<corvane::UserService>()->currentUser.value();
        must(shown.username == player.username, player.username + " is called " + shown.username);
        co_return;
    }

    int names = 0;
};

const Registered<Profile> profile;

}  // namespace

}  // namespace simulation
