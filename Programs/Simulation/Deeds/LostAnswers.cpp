// Money that has moved while nobody was told: whoever it belongs to has to hear of it, and what they hear has to be true.
#include <algorithm>

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Cuts off the answers to payments and checks that whoever paid or was paid still hears of it.
// Each payment that succeeds without a readable answer puts its owner and the beginning of the
// expected news into untold. News in the snack bar goes to hear, which compares it with the
// backend's transactions and strikes the matching entry off. Afterwards no entry of that player
// may be left, and atLeisure signs everybody in once more to look for attempts that are stored but
// untold.
struct LostAnswers : Deeds {
    explicit LostAnswers(Evening& evening) : Deeds(evening) {
        may("the next payments go through, and no answer comes", 3, &LostAnswers::loseAnswers);
        // There is room for one listener only, so the former one is moved into the new one and
        // called first; otherwise it would hear nothing more.
        world.sawCall = [this, others = std::move(world.sawCall)](const auto& call, const auto& answer) {
            others(call, answer);
            const auto wish = wishes.find(call.name());
            if (wish != wishes.end() && call.succeeded && isLost(answer)) enter(call.userId, wish->second);
        };
    }

    void loseAnswers() {
        // All of them are disturbed, since nobody knows which way of paying comes next.
        for (const auto& [operation, wish] : wishes) world.backend.disturb(operation, {.cut = true});
    }

    // What stands beside an error may be done or not.
    static bool isLost(const standin::Answer& answer) {
        // The body is parsed only if the answer is uncut and has status 200. Even then an "errors"
        // member that isn't null makes it a lost one.
        try {
            return answer.cut || answer.response.status != 200 ||
                   !JSON::parse(answer.response.body)["errors"].isNull();
        } catch (const JSONError&) {
            // A page of HTML, for example, tells the program nothing about the money.
            return true;
        }
    }

    void enter(const std::string& owner, const std::string& wish) {
        // Relies on the backend keeping the newest transaction in front, and on this payment being
        // booked before the call is reported.
        const standin::Row& newest = world.backend.findPlayer(owner)->transactions.front();
        untold.emplace_back(owner, "Your " + wish + sum(newest));
        tell("nobody knows it yet: " + untold.back().second);
    }
    static std::string sum(const standin::Row& row) {
        // The space at the end closes the amount: a sum of $5 isn't found in news of $50.
        return " of " + corvane::dollars(row.at("amount").decimal().value()) + " ";
    }

    void programStarts() override {
        // Each start of the program needs its own subscription; assigning it to hearing drops the
        // one before.
        hearing = container().resolve<corvane::CorvaneSnackBarManager>()->configuration.publisher().sink(
            [this](const auto& message) {
                const bool isOfEarlier = bool(message.screenToPresent);
                if (isOfEarlier && player()) hear(*player(), message.message);
            });
    }

    // Of equal ones some may have arrived, and others not.
    void hear(const standin::Player& reader, const std::string& news) {
        // News with "hasn't" claims no movement of money, so it neither needs a transaction nor
        // strikes anything off.
        const bool isOfWallet = news.find(" of $") != std::string::npos;
        if (!isOfWallet || news.find("hasn't") != std::string::npos) return;
        tell(reader.username + " reads: " + news);
        const auto times = std::ranges::count_if(reader.transactions, [&](const auto& row) {
            return row.at("status") != JSON("FAILED") && news.find(sum(row)) != std::string::npos;
        });
        // Counted before it is compared: with two transactions of $20 the same news may come
        // twice, and the third time fails.
        must(++told[{reader.id, news}] <= times, "That hasn't happened, or not as often: " + news);
        const auto known = std::ranges::find_if(untold, [&](const auto& doubt) {
            return doubt.first == reader.id && news.starts_with(doubt.second);
        });
        // One piece of news settles one entry, so two equal payments need two.
        if (known != untold.end()) untold.erase(known);
    }

    Async<> afterwards(standin::Player& player) override {
        for (const auto& [owner, news] : untold)
            must(owner != player.id, player.username + " never hears what has become of it: " + news);
        co_return;
    }

    // Longer ago than the backend may work on anything, so by now the end of all of it can be known.
    Async<> atLeisure() override {
        for (const auto* player : evening.players) {
            co_await container().resolve<corvane::AuthenticationService>()->signInWithPasswordless(
                player->phoneNumber, world.identity.phoneCode);
            // Gives the program time to take up the stored attempts after the sign-in.
            co_await sleepFor(10);
            for (const JSON& stored : userDefaults().value("openAttempts").elements()) {
                const auto attempt = decoded<corvane::OpenAttempt>(stored);
                const bool isOnPage = attempt.trace.place == corvane::MoneyTrace::Place::page;
                // Attempts of other players pass here, as they are looked at when their owner's
                // turn comes.
                must(attempt.userID != player->id || attempt.isTold || isOnPage,
                     player->username + " still doesn't know what has become of their " + attempt.trace.wish);
            }
        }
    }

    // The second word has to be the one that the news uses, because hear compares beginnings: a
    // C2C withdrawal is told as a conversion.
    const std::map<std::string, std::string> wishes{
        {"CreateCardDeposit", "deposit"},        {"CreateBankDeposit", "deposit"},
        {"BraintreePayPalDeposit", "deposit"},   {"CreateACHWithdrawal", "withdrawal"},
        {"CreateCheckWithdrawal", "withdrawal"}, {"PayPalWithdraw", "withdrawal"},
        {"VenmoWithdraw", "withdrawal"},         {"CreateC2CWithdrawal", "conversion"},
    };
    std::vector<std::pair<std::string, std::string>> untold;             // by player: how the news begins
    std::map<std::pair<std::string, std::string>, std::ptrdiff_t> told;  // by player and news
    // Declared last and so destroyed first: no message can reach told or untold after they are
    // gone.
    AnyCancellable hearing;
};

const Registered<LostAnswers> lostAnswers;

}  // namespace

}  // namespace simulation
