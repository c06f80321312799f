#include "Programs/Simulation/Evening.hpp"

#include <SDL2/SDL.h>

#include <functional>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Programs/Simulation/Phone.hpp"
#include "Programs/Simulation/RoughWorld.hpp"
#include "Programs/Simulation/Umpire.hpp"
#include "Src/Engine.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/Corvane.hpp"
#include "app/CorvaneOverlayManagerSwift.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/PortraitWindowPresenter.hpp"

namespace simulation {

namespace {

constexpr double lengthOfEvening = 400;
constexpr double longestWait = 130;  // until whatever was begun has ended
constexpr std::int32_t enter = 13, escape = 27;
constexpr std::int32_t setup = 3, field = 4;  // rooms
constexpr std::size_t teeBall = 365;          // of the script variables

constexpr const char* troublesome[] = {"UpdateUserScore",
                                       "GetRecommendedPoolTournaments",
                                       "MatchupJoinPoolTournament",
                                       "CreateRecreationalGame",
                                       "UserById",
                                       "InsertUsersDevices"};

class Evening {
 public:
    Evening(std::uint64_t seed, bool withTrace);
    std::vector<std::string> play();

 private:
    using Move = void (Evening::*)();

    void begin();
    Async<> story();
    Async<> anythingGoes();
    void calmDown();
    Async<> lastInning();
    Async<> rest();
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

    // --- What the players do ---
    void playOn();
    void leaveGame();
    void switchTeeBall();
    void signIn();
    void signOut();
    void joinTournament();
    void joinAnyTournament();
    void challengeFriend();
    void openCompetitions();
    void touchScreen();
    void lookAway();

    // --- What happens to them ---
    void disturbBackend();
    void restartBackend();
    void loseNetwork();
    void changeWeather();
    void troubleLocation();
    void endSession();
    void changeTournaments();
    void killProgram();

    Random chance;
    Phone phone;
    Trace trace;
    const double end = mainQueue().wallTime() + lengthOfEvening;
    RoughWorld world{chance, [this](const auto& call, const auto& answer) { umpire.judge(call, answer); }};
    Umpire umpire{world, trace};
    std::vector<standin::Player*> players;  // who share the phone
    standin::Player* rival = nullptr;       // who has one of their own
    double lastKey = 0;
    SDL_Window* touched = nullptr;
    int stakes = 0;

    bool isCalm = false, isOver = false;
    std::optional<std::size_t> unrest;
};

Evening::Evening(std::uint64_t seed, bool withTrace) : phone(seed), trace(withTrace) {
    chance.seed(seed);
    for (const char* name : {"ann", "bob", "cleo"})
        players.push_back(&world.backend.add({.username = name,
                                              .phoneNumber = "+1555000000" + std::to_string(players.size()),
                                              .balance = 100}));
    rival = &world.backend.add({.username = "rita"});
    int buyIn = 0;
    for (const char* statistic : {"HOMERUNS", "STRIKEOUTS", "RUNS", "HOMERUNS", "RUNS"}) {
        auto& tournament = world.backend.add(standin::Tournament{
            .title = std::string(statistic) + " " + std::to_string(buyIn),
            .gameId = statistic,
            .rewardType = buyIn ? "POOL_TOURNAMENT_CASH_FIXED_REWARD" : "POOL_TOURNAMENT_NO_REWARD",
            .buyIn = buyIn,
            .entries = {{.playerId = rival->id}}});
        buyIn++;
        for (auto* player : players)
            if (happens(0.4)) tournament.entries.push_back({.playerId = player->id});
    }
    world.identity.tokenLifetime = happens(0.5) ? 3600 : 120;
    phone.reception.packet = world.backend.goodGeoPacket;
}

std::vector<std::string> Evening::play() {
    while (!isOver) {
        setLogListener([this](const LogLine& line) {
            trace.note("    " + line.category + ": " + line.message);
            umpire.judgeLogLine(line.message);
        });
        umpire.programStarts();
        phone.runProgram(world, [this] { begin(); });
        umpire.programEnded(phone.storedFiles());
    }
    umpire.judgeMoney();
    for (const auto& what : world.backend.misunderstandings) trace.fault(what);
    return std::move(trace.faults);
}

void Evening::begin() {
    trace.note("the program is up");
    QuobbVariables()[2] = 12;  // five frames a second are enough for a game that nobody sees
    lastKey = 0;
    touched = nullptr;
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
        umpire.judgeProgram();
    }));
    Task([this]() -> Async<> {
        try {
            co_await story();
        } catch (const std::exception& error) {
            trace.fault(std::string("The evening can't go on: ") + error.what());
            isOver = true;
        }
        PS_Quit();
    });
}

// When the players have calmed down, everything has to fall into place, in the same program or in a new one. In the end
// a program that has seen all of it is as much at rest as one that has just been started.
Async<> Evening::story() {
    if (!isCalm) {
        co_await anythingGoes();
        calmDown();
        if (happens(0.5)) co_return killProgram();
    }
    if (!unrest) {
        co_await lastInning();
        co_await rest();
        unrest = umpire.unrest();
    } else {
        co_await rest();
        constexpr std::size_t kept = 3;  // results of work that has ended, and a message on the screen
        if (*unrest > umpire.unrest() + kept)
            trace.fault("Something is still at work when everybody has left");
        isOver = true;
    }
}

Async<> Evening::anythingGoes() {
    static const std::vector<std::pair<int, Move>> moves{
        {60, &Evening::playOn},           {3, &Evening::leaveGame},
        {1, &Evening::switchTeeBall},     {8, &Evening::signIn},
        {2, &Evening::signOut},           {5, &Evening::joinTournament},
        {2, &Evening::joinAnyTournament}, {4, &Evening::challengeFriend},
        {1, &Evening::openCompetitions},  {4, &Evening::touchScreen},
        {2, &Evening::lookAway},          {5, &Evening::disturbBackend},
        {1, &Evening::restartBackend},    {1, &Evening::loseNetwork},
        {1, &Evening::changeWeather},     {2, &Evening::troubleLocation},
        {1, &Evening::endSession},        {2, &Evening::changeTournaments},
        {2, &Evening::killProgram},
    };
    std::vector<Move> hat;
    for (auto [times, move] : moves) hat.insert(hat.end(), std::size_t(times), move);

    while (mainQueue().wallTime() < end) {
        // Much happens at leisure, and some of it at once.
        co_await sleepFor(chance.unit() * (happens(0.3) ? 0.1 : 6));
        if (engine().keys.empty()) (this->*oneOf(hat))();
    }
}

// From here on nothing goes wrong any more.
void Evening::calmDown() {
    trace.note("everybody calms down");
    isCalm = true;
    world.network->add(standin::World::host, world);
    world.network->goOnline();
    world.weather = {};
    for (const char* operation : troublesome) world.backend.disturb(operation, {.times = 0});
    phone.reception = {.packet = world.backend.goodGeoPacket};
}

Async<> Evening::lastInning() {
    diamondel::PortraitWindowPresenter::shared()->dismiss(diamondel::PortraitWindowPresenter::flowWindowTag);
    co_await sleepFor(longestWait);
    for (auto* player : players) {
        trace.note(player->username + " looks at the scores");
        co_await auth()->signInWithPasswordless(player->phoneNumber, world.identity.phoneCode);
        co_await sleepFor(70);
        // A new game shows the tournaments as they are now.
        for (bool isNew = false; !isNew; co_await sleepFor(1)) {
            const bool isPlaying = engine().currentRoom == field && !IsMobileMenuOpen();
            isNew = engine().currentRoom == setup && !IsMobileMenuOpen();
            press(isPlaying ? 'e' : enter);
        }
        co_await sleepFor(5);
        umpire.judgeScores(*player);
    }
}

Async<> Evening::rest() {
    co_await auth()->signInWithPasswordless(players[0]->phoneNumber, world.identity.phoneCode);
    co_await sleepFor(10);
    co_await auth()->signOut();
    co_await sleepFor(longestWait);
}

// --- What the players do ---

// Some of what they try fails tonight.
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
    if (!QuobbVariables()[teeBall]) umpire.happened(stat);
}

void Evening::leaveGame() {
    if (engine().currentRoom != field || IsMobileMenuOpen() || mainQueue().now() - lastKey < 0.25) return;
    lastKey = mainQueue().now();
    if (happens(0.2)) return press(escape);
    press(happens(0.2) ? 'l' : 'e');
    umpire.gameEnded();
}

void Evening::switchTeeBall() {
    if (mainQueue().now() - lastKey < 0.25) return;
    lastKey = mainQueue().now();
    press('t');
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
    auto& tournament = oneOf(world.backend.tournaments);
    umpire.asked("join " + tournament.id);
    hope("join " + tournament.title, [](auto& evening, auto api, auto& tournament) -> Async<> {
        const std::string player = auth()->userId.value().value_or("");
        co_await api->joinTournament(tournament.id);
        if (!tournament.entryOf(player)) evening.trace.fault("They were told that they have joined");
    }(*this, api(), tournament));
}

void Evening::joinAnyTournament() {
    if (engine().currentRoom != field || mainQueue().now() - lastKey < 0.25) return;
    lastKey = mainQueue().now();
    umpire.askedForAnyTournament();
    press('j');
}

// Each stake is another one, so that none can be paid twice unseen.
void Evening::challengeFriend() {
    const Decimal stake = Decimal(1) + Decimal(++stakes) / Decimal(100);
    umpire.asked("create " + JSON(stake).toString());
    hope("challenge for " + JSON(stake).toString(), [](auto& evening, auto api, auto stake) -> Async<> {
        const corvane::RewardType atStake{.cashReward = stake};
        const std::string id =
            co_await api->createRecreationalGame("DARTS", atStake, corvane::PlayStyle::groupVsGroup);
        if (!evening.world.backend.findMatchup(id)) evening.trace.fault("They were told of a challenge");
    }(*this, api(), stake));
}

void Evening::openCompetitions() {
    trace.note("the competitions are opened");
    diamondel::GameStatsViewModel::shared()->presentFlowContainer();
}

// Anywhere in the window that was opened last.
void Evening::touchScreen() {
    const auto overlay = diamondel::CorvaneOverlayManagerSwift::shared()->overlay();
    if (!overlay) return;
    SDL_Window* window = PG_Window();
    for (Uint32 id = 1; id < 1000; id++)
        if (auto* later = SDL_GetWindowFromID(id)) window = later;
    // What was never drawn can't be touched.
    if (std::exchange(touched, window) != window) overlay->draw(PG_Renderer());
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    SDL_Event touch{};
    touch.button.windowID = SDL_GetWindowID(window);
    touch.button.button = SDL_BUTTON_LEFT;
    touch.button.x = int(chance.below(std::uint64_t(width)));
    touch.button.y = int(chance.below(std::uint64_t(height)));
    trace.note("touch at " + std::to_string(touch.button.x) + ", " + std::to_string(touch.button.y));
    for (auto type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
        touch.type = type;
        SDL_PushEvent(&touch);
    }
}

void Evening::lookAway() {
    trace.note("the app goes to the background and comes back");
    notificationCentre().post(Notification::sceneDidEnterBackground);
    mainQueue().after(chance.unit() * 20, [] {
        notificationCentre().post(Notification::sceneWillEnterForeground);
        notificationCentre().post(Notification::sceneDidActivate);
    });
}

// --- What happens to them ---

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

void Evening::changeWeather() {
    trace.note("messages travel badly");
    world.weather = {.delay = chance.unit() * 10, .loss = chance.unit() / 2, .echo = chance.unit()};
    if (happens(0.3)) world.backend.muteWebSockets();
    mainQueue().after(chance.unit() * 60, [this] { world.weather = {}; });
}

void Evening::troubleLocation() {
    trace.note("the phone doesn't know where it is");
    phone.reception = {.isAllowed = happens(0.8),
                       .locationAfter = chance.unit() * 60,
                       .proofAfter = chance.unit() * 40,
                       .deaf = happens(0.2),
                       .packet = world.backend.goodGeoPacket};
    if (happens(0.3)) phone.reception.packet = world.backend.expiredGeoPacket;
    if (happens(0.2)) phone.reception.packet = "from a forbidden place";
    if (happens(0.2)) phone.reception.packet.reset();
    mainQueue().after(chance.unit() * 60,
                      [this] { phone.reception = {.packet = world.backend.goodGeoPacket}; });
}

void Evening::endSession() {
    if (happens(0.5)) {
        trace.note("the identity service forgets its sessions");
        world.identity.endSessions();
    } else {
        trace.note("the backend accepts no token that it has seen");
        world.backend.revokeTokens();
    }
}

// Others play as well.
void Evening::changeTournaments() {
    auto& tournament = oneOf(world.backend.tournaments);
    if (happens(0.2)) {
        trace.note(tournament.title + " is over");
        tournament.status = "CLOSED";
    } else {
        tournament.entryOf(rival->id)->score = chance.below(20);
    }
    world.backend.publish();
}

void Evening::killProgram() {
    trace.note("the program is killed");
    phone.kill();
}

}  // namespace

std::vector<std::string> playEvening(std::uint64_t seed, bool withTrace) {
    return Evening(seed, withTrace).play();
}

}  // namespace simulation
