// The game with a world of its own outside: a competitions backend that lives and ends with this program.
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Programs/GiftShop.hpp"
#include "Programs/QuickHands.hpp"
#include "Src/Engine.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "StandIn/AddressBook.hpp"
#include "StandIn/EmptyHome.hpp"
#include "StandIn/Friends.hpp"
#include "StandIn/PageServer.hpp"
#include "StandIn/PaymentCompanies.hpp"
#include "StandIn/SupportDesk.hpp"
#include "StandIn/WillingOwner.hpp"
#include "app/Corvane.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/Leaderboard.hpp"
#include "app/OpenedLinks.hpp"

using namespace diamondel;
using namespace platform;

namespace {

constexpr std::int32_t enter = 13, field = 4;  // a key, a room

// Everything outside this program, as it is when the evening begins.
struct Neighbourhood : standin::World {
    Neighbourhood() {
        furnish();
        userDefaults().set("deviceLocation", JSON::object({{"latitude", 40.7}, {"longitude", -74.0}}));
        userDefaults().set("geolocationPacket", backend.goodGeoPacket);
        registerPaymentCompanies(*this);
        container().add<SystemBrowser>(Scope::application,
                                       [this] { return make<standin::PageServer>(*this); });
        container().add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
        container().add<MapService>(Scope::application, [] { return make<standin::AddressBook>(); });
        container().add<SupportProvider>(Scope::application,
                                         [] { return std::make_shared<standin::SupportDesk>(); });
        container().add<::corvane::CorvaneRewardProvider>(
            Scope::application, [this] { return std::make_shared<GiftShop>(backend.address); });
        backend.openCardGateway();
    }

    standin::Player& player = backend.add({.username = "you",
                                           .email = "you@example.org",
                                           .phoneNumber = "+12025554567",
                                           .balance = 100,
                                           .privateProfile = {{"zip", "10451"}},
                                           .creditCards = {standin::storedCard("card")}});
};

// Somebody to play against. Another ./run with the link hands it to the game that is open.
Async<> tellOfChallenge(std::string matchupId) {
    co_await sleepFor(1);
    const std::string link = co_await container().resolve<::corvane::DeeplinkService>()->makeDeeplink(
        ::corvane::ReferralDeeplink{.gamesMatchupId = matchupId});
    std::printf("Coach Casey challenges you to a game of darts for $5: ./run '%s'\n", link.c_str());
}

void playGame(bool visible) {
    PlayGame({.folder = resourceFolder() / "Game", .visible = visible});
}

// An evening without hands: a player signs in, joins two tournaments, and plays a game that counts in both.
class Evening {
 public:
    explicit Evening(Neighbourhood& world) : world(world) {}

    bool play() {
        Task([this]() -> Async<> {
            try {
                co_await live();
            } catch (const std::exception& problem) {
                std::fprintf(stderr, "The evening ended early: %s\n", problem.what());
            }
            PS_Quit();
        });
        playGame(false);
        return scoresAreRight;
    }

 private:
    Async<> live() {
        co_await container().resolve<::corvane::AuthenticationService>()->signInWithPasswordless(
            player.phoneNumber, world.identity.phoneCode);
        // Only who has an account may join, and that arrives a moment after the sign-in.
        const auto account = container().resolve<::corvane::UserService>()->currentUser;
        for (int seconds = 0; !account.value().private_; ++seconds) {
            if (seconds == 60) throw std::runtime_error("the player's account didn't arrive");
            co_await sleepFor(1);
        }

        std::puts("Before the game");
        co_await printLeaderboards();
        for (auto* tournament : {&derby, &strikeouts})
            co_await diamondel::corvane().client->api()->joinTournament(tournament->id);

        for (std::int32_t key : {enter, enter}) {
            PK_QueueKey(key);
            co_await sleepFor(1);
        }
        const QuickHands hands;
        const ScriptVariables& board = QuobbVariables();
        const auto isWorthSeeing = [&] {
            return board[QuickHands::homeRuns] && board[QuickHands::strikeouts];
        };
        while (engine().currentRoom == field && !isWorthSeeing()) co_await sleepFor(0.1);
        PG_SavePicture("Screenshot.png");
        PK_QueueKey(' ');  // time out
        for (int seconds = 0; seconds < 60 && !backendKnowsScores(); ++seconds) co_await sleepFor(1);
        scoresAreRight = backendKnowsScores();

        std::puts("\nAfter the game");
        co_await printLeaderboards();
        std::puts(scoresAreRight ? "\nThe backend holds the right scores. Screenshot.png shows the game."
                                 : "\nThe backend doesn't hold the scores of this game.");
    }

    bool backendKnowsScores() {
        const ScriptVariables& board = QuobbVariables();
        return derby.entryOf(player.id)->score.value_or(0) == board[QuickHands::homeRuns] &&
               strikeouts.entryOf(player.id)->score.value_or(0) == board[QuickHands::strikeouts];
    }

    Async<> printLeaderboards() {
        for (const auto& tournament :
             co_await diamondel::corvane().client->api()->getRecommendedTournaments(false, 2)) {
            std::printf("  %s\n", tournament.title.c_str());
            for (const auto& entry : leaderboardEntries(tournament))
                std::printf("    %2s  %-10s %3ld\n", entry.place ? std::to_string(*entry.place).c_str() : "-",
                            entry.username.c_str(), long(entry.score));
        }
    }

    Neighbourhood& world;
    const standin::Player& player = world.player;
    standin::Tournament& derby = world.backend.tournaments[0];
    standin::Tournament& strikeouts = world.backend.tournaments[1];
    bool scoresAreRight = false;
};

}  // namespace

int main(int count, char** arguments) {
    const std::string wish = count > 1 ? arguments[1] : "";
    const bool playsByItself = wish == "--demo";
    if (count > 2 || (wish.starts_with("-") && !playsByItself)) {
        std::fprintf(stderr,
                     "Usage: %s [LINK | --demo]\nWith --demo it plays by itself and needs no display.\n",
                     arguments[0]);
        return 2;
    }
    try {
        setMainBundle(Bundle(resourceFolder() / "Demonstration"));
        // Who signs in here is forgotten afterwards, so the desktop's keyring needn't hear of it.
        setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);
        setLogListener([](const LogLine& line) {
            if (line.level == LogLevel::error && line.category != "Keychain")
                std::fprintf(stderr, "%s: %s\n", line.category.c_str(), line.message.c_str());
        });
        if (playsByItself) {
            const standin::EmptyHome home;  // a person may be playing meanwhile
            mainQueue().useTestClock();     // before the world, whose tournaments have begun already
            randomSource().seed(1);         // the same game each time, one with home runs
            Neighbourhood world;
            const bool isGood = Evening(world).play();
            restartProcess();
            return isGood ? 0 : 1;
        }
        if (!beginOnce(wish)) return 0;
        Neighbourhood world;
        std::printf(
            "Sign in with the phone number 202 555 4567 and the code %s, or with one of your own.\n%s\n",
            world.identity.phoneCode.c_str(), standin::Backend::identityHelp);
        world.backend.letRivalsPlay();
        const standin::Friends friends(world.backend);
        const Task telling([&] { return tellOfChallenge(world.backend.matchups.back().id); });
        playGame(true);
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "Diamondel: %s\n", problem.what());
        return 1;
    }
}
