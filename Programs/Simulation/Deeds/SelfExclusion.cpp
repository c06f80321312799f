// Players who want a break from it all, and what may not happen until it ends.
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;

// Lets a player set an exclusion at the screen and holds the app and the backend to it afterwards.
// One deed sets an exclusion while none is in force, the other opens the same page while one is.
// Calls and looks compare each player's present end and commitments with those last noted in
// breaks, so an end that moves closer or a new deposit or stake is noticed. At the close,
// afterwards brings the end near and tests that play is refused before it and possible after it.
struct SelfExclusion : Deeds {
    explicit SelfExclusion(Evening& evening) : Deeds(evening) {
        // Drawn once and copied into the condition below, so exclusions are on offer for the whole
        // evening or not at all. A draw inside the condition would decide anew each time it is
        // asked.
        const bool isLongEvening = chance.happens(0.4);
        // An empty excludedUntil compares as less than any date, so a player who never had an
        // exclusion counts as not excluded, just like one whose exclusion has run out.
        const auto isExcluded = [this] { return player() && player()->excludedUntil > world.backend.now(); };
        may("exclude themselves", 2, &SelfExclusion::exclude)
            .when([=, this] { return isLongEvening && player() && !isExcluded(); })
            .atTheScreen();
        may("want to play in spite of it", 6, &SelfExclusion::regret).when(isExcluded).atTheScreen();
        evening.umpire.ledger.guard(request);
    }

    Async<> exclude() {
        const standin::Player& who = *player();
        const char* period = chance.happens(0.5) ? "1 day" : "1 month";
        tell(std::string("it is for ") + period);
        co_await openPage();
        co_await hands.tap("1 day");
        co_await hands.tap(period);
        co_await hands.tap("DONE");
        co_await hands.tap("I understand I cannot change this once it's submitted.");
        co_await hands.tap("CONFIRM");
        co_await hands.see({"for " + std::string(period)});
        // Much is awaited before the last tap, and somebody else may be at the phone by then. The
        // exclusion must not be confirmed for them.
        const auto isTheSame = [this, &who] { return player() == &who; };
        co_await ask({.request = request}, [=, this]() -> Async<> {
            co_await hands.tap("CONFIRM SELF-EXCLUSION", isTheSame);
            // A failure may have come after the work was done.
            if (co_await hands.see({"Self-Exclusion Active", "Error"}) == "Error")
                throw Hands::LostSight("nobody knows whether it is set");
        });
        // Asks the backend's record and not the screen. who still means the player who began,
        // whoever is at the phone now.
        must(who.excludedUntil.has_value(), "They were told of an exclusion that isn't there");
    }

    Async<> openPage() {
        co_await hands.open({CorvaneFlow::profile});
        co_await hands.tap("Menu");
        co_await hands.tap("Responsible Gaming");
    }

    Async<> regret() {
        co_await openPage();
        // The text shows that the page is there. Without this wait, a page still loading would
        // have no CONFIRM either, and the next check would prove nothing.
        co_await hands.see({"You currently have an exclusion set until"});
        must(!hands.sees("CONFIRM"), "An exclusion can be set anew");
    }

    // --- What holds ---

    // Money that comes in, and stakes.
    static std::ptrdiff_t commitments(const standin::Player& player) {
        // Counts rows and not amounts. A deposit that is still pending counts, a failed one
        // doesn't, and a hold counts whatever its status: one completed deposit, one failed
        // deposit and one hold make 2.
        return std::ranges::count_if(player.transactions, [](const auto& row) {
            return (row.at("type") == "DEPOSIT" && row.at("status") != "FAILED") ||
                   row.at("method") == "HOLD";
        });
    }

    void heard(const standin::Call& call) override {
        // The request has to be judged before look() overwrites the noted end with the present
        // one.
        if (call.name() == request) judgeRequest(call);
        look();
    }

    void judgeRequest(const standin::Call& call) {
        const auto known = breaks.find(call.userId);
        const auto until = Date::parse(call["date"].text());
        // Passes if no end was noted, if the noted one is over, or if the new one is no earlier.
        // With 30 days still to go, asking for 1 day fails and asking for 30 or more passes.
        must(known == breaks.end() || known->second.until < world.backend.now() ||
                 until >= known->second.until,
             "The app asks for an end that is earlier than the one in force");
    }

    void look() override {
        for (const auto* player : evening.players) {
            if (!player->excludedUntil) continue;
            // At the first sight of an exclusion the entry is made from the present values, so
            // both checks below hold by themselves. From then on it carries the values of the last
            // look.
            const auto [known, isNew] =
                breaks.try_emplace(player->id, *player->excludedUntil, commitments(*player));
            Break& last = known->second;
            // It is the noted end that counts, not the new one. Once that has passed, a shorter
            // exclusion and new stakes are both allowed.
            const bool isInForce = last.until > world.backend.now();
            must(!isInForce || player->excludedUntil >= last.until,
                 player->username + "'s exclusion was shortened");
            must(!isInForce || commitments(*player) == last.commitments,
                 player->username + " goes on playing while they are excluded");
            // An end that was extended becomes the new measure: it can't go back to the earlier
            // one.
            last = {*player->excludedUntil, commitments(*player)};
        }
    }

    // In the end nobody can play until their time has come, and everybody afterwards.
    Async<> afterwards(standin::Player& player) override {
        if (!(player.excludedUntil > world.backend.now())) co_return;
        must(co_await isRefused(), player.username + " plays while they are excluded");

        // Nobody wants to wait for a month. Their phone hears of the end when they sign in.
        constexpr double rest = 20;
        // The end is about to be moved closer on purpose, and look() would take that for a
        // shortened exclusion if the old one were still noted.
        breaks.erase(player.id);
        player.excludedUntil = world.backend.now() + rest;
        const auto auth = container().resolve<corvane::AuthenticationService>();
        co_await auth->signOut();
        co_await auth->signInWithPasswordless(player.phoneNumber, world.identity.phoneCode);
        // The first check comes 10 into the 20, a little later for the time that signing in takes.
        // The second comes after another 20, so at 30 or more, when the end has passed.
        co_await sleepFor(rest / 2);
        must(co_await isRefused(), player.username + " plays before their exclusion has ended");
        co_await sleepFor(rest);
        must(!co_await isRefused(), player.username + "'s exclusion has ended, and they can't play");
    }

    // Whatever else may go wrong has other words.
    Async<bool> isRefused() {
        try {
            co_await ask({.request = "CreateRecreationalGame", .about = "DARTS"}, [&]() -> Async<> {
                co_await api()->createRecreationalGame("DARTS", {}, corvane::PlayStyle::groupVsGroup);
            });
        } catch (const std::exception& reason) {
            tell(reason.what());
            // Only a refusal that speaks of self-exclusion counts. A game that is made gives
            // false, and so does a failure for another reason.
            co_return std::string_view(reason.what()).find("self-exclusion") != std::string_view::npos;
        }
        co_return false;
    }

    struct Break {
        Date until;
        std::ptrdiff_t commitments;
    };
    std::map<std::string, Break> breaks;  // by player

    static constexpr auto request = "SetSelfExclusion";
};

const Registered<SelfExclusion> selfExclusion;

}  // namespace

}  // namespace simulation
