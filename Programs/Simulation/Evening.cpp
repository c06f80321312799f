/*
 * Plays one evening from its seed, running the program as often as it takes. The constructor sets
 * up players, judges and parts, and play() starts programs until `isOver`. In each of them begin()
 * sets off act(), while watch() follows sign-ins and takes stock every second. `isCalm` and
 * `unrest` outlast a program and tell act() in the next one which stage it has reached.
 */
#include "Programs/Simulation/Evening.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Programs/Simulation/Deeds.hpp"
#include "Src/Engine.hpp"

namespace simulation {

namespace {

constexpr double lengthOfEvening = 400;
constexpr double longestWait = 130;  // until whatever was begun has ended

std::shared_ptr<corvane::AuthenticationService> auth() {
    return container().resolve<corvane::AuthenticationService>();
}

}  // namespace

// A static inside the function is built on the first call, so constants in other files can add to
// the list before main(), in whatever order they are initialised.
std::vector<Evening::Subject>& Evening::subjects() {
    static std::vector<Subject> subjects;
    return subjects;
}

Evening::Evening(std::uint64_t seed, Story& story, int output)
    : story(story), phone(seed, output, world, umpire) {
    // Comes before the first draw in this body. The code below and whatever the parts draw while
    // they are built depend on it; otherwise the same seed would give another evening.
    chance.seed(seed);
    // Every JPEG file holds 456789.
    world.identity.phoneCode = std::to_string(500'000 + chance.below(500'000));
    // The code lies between 500000 and 999999, so 456789 can't be drawn and a picture's bytes
    // aren't taken for a leak.
    umpire.secrets.add("the code from a text message", world.identity.phoneCode, {"otp"});
    world.sawRequest = [this](const auto& request, const auto& answer) { umpire.judge(request, answer); };
    // The umpire judges a call before the parts hear of it, so they add their expectations after
    // its verdict.
    world.sawCall = [this](const auto& call, const auto& answer) {
        umpire.judge(call, answer);
        for (const auto& part : parts) part->heard(call);
    };
    for (const char* name : {"annie", "bobby", "cleo"})
        players.push_back(&world.backend.add({.username = name,
                                              .email = std::string(name) + "@example.org",
                                              .phoneNumber = "+1555000000" + std::to_string(players.size()),
                                              .balance = 100}));
    // Built last, because a part's constructor already uses the evening's chance, world, features
    // and umpire.
    for (const Subject& subject : subjects()) parts.push_back(subject(*this));
    umpire.ledger.book(nullptr);
}

// Defined here because the header only declares Deeds, and destroying the parts needs the complete
// type.
Evening::~Evening() = default;

void Evening::play() {
    while (!isOver) {
        setLogListener([this](const LogLine& line) {
            story.detail(line.category + ": " + line.message);
            umpire.judge("the log", line.message);
        });
        umpire.programStarts();
        auto furnishMore = [this] {
            for (const auto& part : parts) part->furnishPhone();
        };
        phone.runProgram(furnishMore, [this] { begin(); });
        umpire.programEnds();
    }
    umpire.ledger.book(nullptr);
    for (const auto& what : world.backend.misunderstandings) story.fault(what);
}

void Evening::begin() {
    story.tell("the program is up");
    // A deed that was cut off along with its program never got to give the screen back.
    isScreenTaken = false;
    userDefaults().set("featureGates", standin::toJSON(features));
    for (const auto& part : parts) part->programStarts();
    watch();
    Task([this]() -> Async<> {
        try {
            co_await act();
        } catch (const std::exception& error) {
            story.fault(std::string("The evening can't go on: ") + error.what());
            story.tell("they see: " + hands.readAll());
            isOver = true;
        }
        // Reached after a failure as well as after a finished stage, so that play() can go on to
        // the next program or end.
        PS_Quit();
    });
}

void Evening::watch() {
    auto& watching = process().part<Cancellables>();  // goes with the program
    auth()
        ->userId.publisher()
        .sink([this](const auto& id) {
            ++visit;
            // Before the next line, which asks the umpire for the name of whoever has just signed
            // in.
            umpire.playerIs(id);
            story.tell("signed in: " + (id ? umpire.player()->username : "nobody"));
            for (const auto& part : parts) part->playerChanged();
        })
        .store(watching);
    watching.push_back(mainQueue().repeating(1, [this] { everySecond(); }));
}

// Plans that are due run in order of time: at 120, those for 100 and 119 run and one for 121
// waits. Each is taken out of the map before it is called, so it may add new plans and isn't run
// twice.
void Evening::everySecond() {
    while (!plans.empty() && plans.begin()->first <= now()) plans.extract(plans.begin()).mapped()();
    umpire.judgeProgram();
    if (umpire.hasNewcomer()) umpire.judgeScreen(hands.readAll());
    umpire.ledger.book(nullptr);
    for (const auto& part : parts) part->look();
}

void Evening::killProgram() {
    for (const auto& part : parts) part->look();
    phone.kill();
}

// When the players have calmed down, everything has to fall into place, in the same program or in a new one. In the end
// a program that has seen all of it is as much at rest as one that has just been started.
Async<> Evening::act() {
    // One stage or two for each program. The wild part ends either in a kill, after which the next
    // program goes on from here, or directly in the last look. That measures the unrest, and one
    // more program measures it again for comparison.
    if (!isCalm) {
        co_await anythingGoes();
        calmDown();
        if (chance.happens(0.5)) co_return killProgram();
    }
    if (!unrest) {
        co_await lastLook();
        for (const auto& part : parts) co_await part->atLeisure();
        hands.close();
        co_await rest();
        unrest = umpire.unrest();
    } else {
        co_await rest();
        constexpr std::size_t kept = 3;  // results of work that has ended, and a message on the screen
        // If the fresh program comes to 10, the seasoned one may have had up to 13; 14 is a fault.
        if (*unrest > umpire.unrest() + kept)
            story.fault("Something is still at work when everybody has left");
        isOver = true;
    }
}

Async<> Evening::anythingGoes() {
    // Each deed goes into the hat as often as its weight says: with weights 2 and 3 the second is
    // drawn three times out of five.
    std::vector<std::size_t> hat;
    for (std::size_t deed = 0; deed < deeds.size(); ++deed)
        hat.insert(hat.end(), std::size_t(deeds[deed].often), deed);

    for (;;) {
        // Much happens at leisure, and some of it at once.
        co_await sleepFor(chance.upTo(chance.happens(0.3) ? 0.1 : 6));
        if (now() >= lengthOfEvening) co_return;  // trouble that begins now would outlast the calm
        const std::size_t drawn = chance.oneOf(hat);
        // A deed that can't be done now is dropped, not put off; the loop waits and draws again.
        if (deeds[drawn].isPossible() && !(deeds[drawn].needsScreen && isScreenTaken)) perform(drawn);
    }
    co_await nextTurn();  // the last of it is still to begin
}

// Some of what they try fails tonight.
void Evening::perform(std::size_t number) {
    // Runs on its own, so the loop that drew it doesn't wait and deeds can overlap, except for
    // those that need the screen.
    Task([this, number]() -> Async<> {
        const Deed& deed = deeds[number];
        story.tell(deed.name);
        isScreenTaken |= deed.needsScreen;
        try {
            co_await deed.perform();
            story.managed(number)++;
            story.detail(deed.name + ": done");
        } catch (const std::exception& error) {
            story.tell(deed.name + ": " + error.what());
            if (story.hasDetails() && deed.needsScreen) story.detail("they see: " + hands.readAll());
        }
        if (!deed.needsScreen) co_return;
        isScreenTaken = false;
        // Otherwise what is open stays, and the next deed has to cope with it.
        if (chance.happens(0.7)) hands.close();
    });
}

void Evening::calmDown() {
    story.tell("everybody calms down");
    isCalm = true;
    for (const auto& part : parts) part->calmDown();
}

Async<> Evening::signIn(const standin::Player& player) {
    story.tell(player.username + " has a last look");
    co_await auth()->signInWithPasswordless(player.phoneNumber, world.identity.phoneCode);
}

Async<> Evening::lastLook() {
    hands.close();
    // Lets whatever was begun come to its end before the players are checked one by one.
    co_await sleepFor(longestWait);
    for (auto* player : players) {
        co_await signIn(*player);
        co_await sleepFor(70);  // each minute the program catches up with what is left to do
        for (const auto& part : parts) co_await part->afterwards(*player);
        hands.close();
    }
}

// The same steps in the seasoned program and in the fresh one, so that act() compares like with
// like.
Async<> Evening::rest() {
    co_await signIn(*players[0]);
    co_await sleepFor(10);
    co_await auth()->signOut();
    co_await sleepFor(longestWait);
}

}  // namespace simulation
