#include "Programs/Simulation/Evening.hpp"

#include <functional>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Programs/Simulation/Phone.hpp"
#include "Programs/Simulation/Umpire.hpp"
#include "Src/Engine.hpp"
#include "app/Corvane.hpp"
#include "app/GameStatsViewModel.hpp"

namespace simulation {

namespace {

constexpr double lengthOfEvening = 600;
constexpr std::int32_t enter = 13, escape = 27;
constexpr std::int32_t setup = 3, field = 4;  // rooms

constexpr const char* troublesome[] = {"UpdateUserScore",
                                       "GetRecommendedPoolTournaments",
                                       "MatchupJoinPoolTournament",
                                       "CreateRecreationalGame",
                                       "UserById",
                                       "InsertUsersDevices"};

// The backend and the identity service, with the umpire beside them.
struct WatchedWorld : standin::World {
    standin::Answer answer(const HTTPRequest& request) override {
        return watched([&] { return World::answer(request); });
    }
    void receive(standin::Line& line, const std::string& text) override {
        watched([&] {
            World::receive(line, text);
            return standin::Answer();
        });
    }
    standin::Answer watched(const std::function<standin::Answer()>& work) {
        const std::size_t known = backend.calls.size();
        const standin::Answer given = work();
        if (backend.calls.size() > known) judge(backend.calls.back(), given);
        return given;
    }

    std::function<void(const standin::Call&, const standin::Answer&)> judge;
};

class Evening {
 public:
    explicit Evening(std::uint64_t seed);
    Report play();

 private:
    using Move = void (Evening::*)();

    void runProgram(const std::function<Async<>()>& story);
    void begin(const std::function<Async<>()>& story);
    Async<> anythingGoes();
    Async<> lastInning();
    void hope(const std::string& what, Async<> work);
    void press(std::int32_t key);
    static std::shared_ptr<corvane::AuthenticationService> auth() {
        return container().resolve<corvane::AuthenticationService>();
    }
    static std::shared_ptr<corvane::CorvaneAPI> api() { return diamondel::corvane().client->api(); }
    bool happens(double probability) { return chance.unit() < probability; }
    template <class Things>
    auto& oneOf(Things& things) {
        return things[chance.below(std::size(things))];
    }

    // --- Moves ---
    void playOn();
    void leaveGame();
    void signIn();
    void signOut();
    void joinTournament();
    void challengeFriend();
    void disturbBackend();
    void restartBackend();
    void loseNetwork();
    void troubleLocation();
    void endSession();
    void refuseTokens();
    void lookAway();
    void killProgram();

    Random chance;
    Phone phone;
    Trace trace;
    const double end = mainQueue().wallTime() + lengthOfEvening;
    WatchedWorld world;
    Umpire umpire{world, trace};
    std::vector<standin::Player*> players;
    double lastKey = 0;
    int stakes = 0;
};

Evening::Evening(std::uint64_t seed) : phone(seed) {
    chance.seed(seed);
    world.judge = [this](const auto& call, const auto& answer) { umpire.judge(call, answer); };

    for (const char* name : {"ann", "bob", "cleo"})
        players.push_back(&world.backend.add({.username = name,
                                              .phoneNumber = "+1555000000" + std::to_string(players.size()),
                                              .balance = 100}));
    int buyIn = 0;
    for (const char* statistic : {"HOMERUNS", "STRIKEOUTS", "RUNS", "HOMERUNS", "RUNS"}) {
        auto& tournament = world.backend.add(standin::Tournament{
            .title = std::string(statistic) + " " + std::to_string(world.backend.tournaments.size() + 1),
            .gameId = statistic,
            .rewardType = "POOL_TOURNAMENT_CASH_FIXED_REWARD",
            .buyIn = ++buyIn});
        for (auto* player : players)
            if (happens(0.4)) tournament.entries.push_back({.playerId = player->id});
    }
    world.identity.tokenLifetime = happens(0.5) ? 3600 : 120;
    phone.reception.packet = world.backend.goodGeoPacket;
}

Report Evening::play() {
    while (mainQueue().wallTime() < end) {
        runProgram([this] { return anythingGoes(); });
    }
    // From here on nothing goes wrong any more.
    world.network->add(standin::World::host, world);
    world.network->goOnline();
    for (const char* operation : troublesome) world.backend.disturb(operation, {.times = 0});
    phone.reception = {.packet = world.backend.goodGeoPacket};
    runProgram([this] { return lastInning(); });
    umpire.judgeMoney();
    for (const auto& what : world.backend.misunderstandings) trace.fault(what);
    return {std::move(trace.text), std::move(trace.faults)};
}

void Evening::runProgram(const std::function<Async<>()>& story) {
    setLogListener([this](const LogLine& line) {
        trace.note("    " + line.category + ": " + line.message);
        for (const char* secret : {"eyJ", "+1555"})  // how tokens and telephone numbers begin
            if (line.message.find(secret) != std::string::npos) trace.fault("A secret was logged");
    });
    phone.runProgram(world, [&] { begin(story); });
    umpire.gameEnded();
    umpire.judgeStoredFiles(phone.storedFiles());
}

void Evening::begin(const std::function<Async<>()>& story) {
    trace.note("the program is up");
    QuobbVariables()[2] = 12;  // five frames a second are enough for a game that nobody sees
    lastKey = 0;
    auto& watching = process().part<Cancellables>();  // goes with the program
    auth()
        ->userId.publisher()
        .sink([this](const auto& id) {
            trace.note("  signed in: " + (id ? world.backend.findPlayer(*id)->username : "nobody"));
            umpire.playerIs(id);
        })
        .store(watching);
    watching.push_back(mainQueue().repeating(1, [this] {
        if (engine().currentRoom < setup) umpire.gameEnded();  // some games end by themselves
        umpire.judgeScreens();
    }));
    Task<>{story};
}

Async<> Evening::anythingGoes() {
    static const std::vector<std::pair<int, Move>> moves{
        {60, &Evening::playOn},         {3, &Evening::leaveGame},      {6, &Evening::signIn},
        {3, &Evening::signOut},         {4, &Evening::joinTournament}, {3, &Evening::challengeFriend},
        {8, &Evening::disturbBackend},  {2, &Evening::restartBackend}, {2, &Evening::loseNetwork},
        {3, &Evening::troubleLocation}, {1, &Evening::endSession},     {1, &Evening::refuseTokens},
        {2, &Evening::lookAway},        {2, &Evening::killProgram},
    };
    std::vector<Move> hat;
    for (auto [times, move] : moves) hat.insert(hat.end(), std::size_t(times), move);

    while (mainQueue().wallTime() < end) {
        // Much happens at leisure, and some of it at once.
        co_await sleepFor(chance.unit() * (happens(0.3) ? 0.1 : 6));
        if (engine().keys.empty()) (this->*oneOf(hat))();
    }
    killProgram();
}

Async<> Evening::lastInning() {
    for (auto* player : players) {
        trace.note(player->username + " looks at the scores");
        co_await auth()->signInWithPasswordless(player->phoneNumber, world.identity.phoneCode);
        co_await sleepFor(70);
        while (engine().currentRoom != field) {
            press(enter);
            co_await sleepFor(1);
        }
        co_await sleepFor(5);
        umpire.judgeScores(*player);
        press('e');
        co_await sleepFor(1);
    }
    PS_Quit();
}

// --- Moves ---

// Some of what the players try fails tonight.
void Evening::hope(const std::string& what, Async<> work) {
    trace.note(what);
    Task([this, what, work = std::make_shared<Async<>>(std::move(work))]() -> Async<> {
        try {
            co_await *work;
            trace.note(what + ": done");
        } catch (const std::exception& error) {
            trace.note(what + ": " + error.what());
        }
    });
}

void Evening::press(std::int32_t key) {
    trace.note("key " + std::to_string(key));
    PK_QueueKey(key);
}

// The game takes one key a frame.
void Evening::playOn() {
    if (mainQueue().now() - lastKey < 0.25) return;
    lastKey = mainQueue().now();
    if (IsMobileMenuOpen()) return press(enter);
    if (engine().currentRoom != field) {
        if (engine().currentRoom == setup) umpire.gameStarted();
        return press(enter);
    }
    static constexpr std::pair<char, Stat> plays[] = {
        {'h', Stat::homeRuns}, {'k', Stat::strikeouts}, {'r', Stat::runs}};
    auto [key, stat] = oneOf(plays);
    press(key);
    umpire.happened(stat);
}

void Evening::leaveGame() {
    if (engine().currentRoom != field || IsMobileMenuOpen() || mainQueue().now() - lastKey < 0.25) return;
    lastKey = mainQueue().now();
    if (happens(0.2)) return press(escape);
    press(happens(0.2) ? 'l' : 'e');
    umpire.gameEnded();
}

void Evening::signIn() {
    const auto& player = *oneOf(players);
    hope(player.username + " signs in", [](auto auth, auto phoneNumber, auto code) -> Async<> {
        co_await auth->signInWithPasswordless(phoneNumber, code);
    }(auth(), player.phoneNumber, world.identity.phoneCode));
}

void Evening::signOut() {
    hope("sign-out", auth()->signOut());
}

void Evening::joinTournament() {
    const auto& tournament = oneOf(world.backend.tournaments);
    umpire.asked("join " + tournament.id);
    // The service stays until the work is done, also when its player leaves.
    hope("join " + tournament.title, [](auto api, auto id) -> Async<> {
        co_await api->joinTournament(id);
    }(api(), tournament.id));
}

// Each stake is another one, so that none can be paid twice unseen.
void Evening::challengeFriend() {
    const Decimal stake = Decimal(1) + Decimal(++stakes) / Decimal(100);
    umpire.asked("create " + JSON(stake).toString());
    hope("challenge for " + JSON(stake).toString(), [](auto api, auto stake) -> Async<> {
        co_await api->createRecreationalGame("DARTS", {.cashReward = stake},
                                             corvane::PlayStyle::groupVsGroup);
    }(api(), stake));
}

void Evening::disturbBackend() {
    const char* operation = oneOf(troublesome);
    standin::Disturbance disturbance{.times = int(chance.below(3)) + 1};
    if (happens(0.6)) disturbance.delay = chance.unit() * 40;
    if (happens(0.5))
        disturbance.cut = true;
    else if (happens(0.3))
        disturbance.status = 503;
    else if (happens(0.3))
        disturbance.body = "<html>Welcome to our hotel</html>";
    trace.note(std::string("trouble with ") + operation);
    world.backend.disturb(operation, disturbance);
}

void Evening::restartBackend() {
    trace.note("the backend restarts");
    world.network->remove(standin::World::host);
    mainQueue().after(chance.unit() * 20, [this] { world.network->add(standin::World::host, world); });
}

void Evening::loseNetwork() {
    trace.note("the network is gone");
    world.network->goOffline();
    mainQueue().after(chance.unit() * 60, [this] { world.network->goOnline(); });
}

void Evening::troubleLocation() {
    trace.note("the location service is in trouble");
    phone.reception = {.locationAfter = chance.unit() * 60,
                       .proofAfter = chance.unit() * 40,
                       .deaf = happens(0.2),
                       .packet = happens(0.3) ? world.backend.expiredGeoPacket : world.backend.goodGeoPacket};
    if (happens(0.2)) phone.reception.packet.reset();
    mainQueue().after(chance.unit() * 60,
                      [this] { phone.reception = {.packet = world.backend.goodGeoPacket}; });
}

void Evening::endSession() {
    trace.note("the identity service forgets its sessions");
    world.identity.endSessions();
}

void Evening::refuseTokens() {
    trace.note("the backend takes no token of before");
    world.backend.revokeTokens();
}

void Evening::lookAway() {
    trace.note("the app goes to the background and comes back");
    notificationCentre().post(Notification::sceneDidEnterBackground);
    mainQueue().after(chance.unit() * 20, [] {
        notificationCentre().post(Notification::sceneWillEnterForeground);
        notificationCentre().post(Notification::sceneDidActivate);
    });
}

void Evening::killProgram() {
    trace.note("the program is killed");
    phone.kill();
}

}  // namespace

Report playEvening(std::uint64_t seed) {
    return Evening(seed).play();
}

}  // namespace simulation
