#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Values/UUID.hpp"

namespace corvane {

// What an operation asks of its player before it begins.
struct MoneyTerms {
    LocationCheckContext context;
    Decimal costs = 0;  // has to be in the balance
};

// In whose name an operation goes out, and from where.
struct MoneySender {
    std::shared_ptr<GraphQLAPI> api;
    Coordinate place;
    std::string geoPacket;
};

// One way to move money: a value that holds all that the player is shown and all that is sent.
//
//     struct BankDeposit {
//         Decimal amount;
//         BankAccount account;
//
//         MoneyTerms terms() const { return {.context = LocationCheckContext::deposit}; }
//
//         // Sends one request. Throws when the backend says no, and lets through what the API throws.
//         Async<Receipt> send(MoneySender sender) const;
//
//         // Only where there is more to ask. Throws what forbids it: a limit, another fee than the player has read.
//         void check() const;
//         // Only where somebody has to agree: the device's owner, a payment company. What they hand out is kept here
//         // for send(); what the player has confirmed stays as it is. Has to end: no other attempt begins before.
//         Async<> authorize();
//         // Only where others may change what was offered. Looks once more when nobody has to be asked any more, and throws
//         // like check(). False when the player has got it already: then nothing is sent.
//         Async<bool> isStillNeeded(MoneySender sender) const;
//         // Only where the money may still be on its way once the backend has said yes.
//         bool takesTime() const;
//         // Where the backend shows afterwards what has become of it. With that, its player hears of the end whatever
//         // happens to the answer, to the screen or to the program.
//         MoneyTrace trace() const;
//     };
template <class Operation>
concept MovesMoney =
    std::move_constructible<Operation> && requires(const Operation& operation, MoneySender sender) {
        { operation.terms() } -> std::same_as<MoneyTerms>;
        operation.send(sender);
    };

enum class MoneyEnding : uint8_t { done, onItsWay, refused, notKnownYet };

// Why an attempt wasn't done, or may not have been.
struct MoneyProblem {
    MoneyEnding ending;
    std::exception_ptr reason;
};

// How an attempt has ended; the screens tell exactly that.
template <class Answer>
class MoneyOutcome {
 public:
    explicit MoneyOutcome(Answer answer, MoneyEnding how = MoneyEnding::done)
        : how(how), given(std::move(answer)) {}
    explicit MoneyOutcome(MoneyProblem problem) : how(problem.ending), reason(std::move(problem.reason)) {}

    MoneyEnding ending() const { return how; }

    // Throws the reason when there is none: what refused it, or NotKnownYet.
    const Answer& answer() const {
        if (reason) std::rethrow_exception(reason);
        return *given;
    }
    // That reason in words for the player. Empty when all went well.
    std::string problem() const {
        try {
            answer();
            return "";
        } catch (const std::exception& error) {
            return error.what();
        }
    }

 private:
    MoneyEnding how;
    std::optional<Answer> given;
    std::exception_ptr reason;
};

// The screen that tells its player how an attempt has ended, if it is still there by then:
//
//     model->listener.isOn(context.owned<MoneyScreen>());
struct MoneyScreen : Object {
    ~MoneyScreen() override { closed.send(); }
    const PassthroughSubject<Unit> closed;
};
class MoneyListener {
 public:
    void isOn(const std::shared_ptr<MoneyScreen>& screen) {
        place = screen;
        closed = screen->closed;
    }
    bool isGone() const { return place && place->expired(); }
    Publisher<Unit> leaves() const { return closed; }

 private:
    std::optional<std::weak_ptr<MoneyScreen>> place;
    PassthroughSubject<Unit> closed;
};

template <MovesMoney Operation>
class MoneyAttempt;

// The one door through which a player's money moves: a stake, a join, a deposit, a withdrawal, a conversion.
//
//     Submission depositing{this};
//
//     void depositTapped() {
//         depositing.start([this, deposit = BankDeposit{.amount = amount(), .account = account()}]() -> Async<> {
//             const auto outcome = co_await money->confirm(deposit).send();
//             receipt = outcome.answer();  // or the reason why there is none is shown
//         });
//     }
//
// Where the player is asked once more, the attempt waits for that answer, and the question reads what will be sent:
//
//     Published<std::optional<MoneyAttempt<BankDeposit>>> attempt{this};
//
//     attempt = money->confirm(BankDeposit{.amount = amount(), .account = account()});
//
//     const MoneyAttempt<BankDeposit>& asked = *model->attempt();
//     text("Deposit " + formatted(asked->amount) + " from " + asked->account.name)
//
// While an attempt is under way no other one begins, on whatever screen; `isUnderWay` is there for the buttons. It
// belongs to the player who has confirmed it, and goes on when its screen has closed. When its player has left, or has
// closed the screen, whoever waits for the end gets Abandoned, and has nothing to tell: the AttemptBook does so when the
// player is there.
class MoneyService : public ObservableObject {
 public:
    void init();

    Published<bool> isUnderWay{this, false};

    // Whoever has to agree first may never answer. Until they have, the player can leave; closing the screen does so, too.
    Published<std::function<void()>> wayOut{this};

    // Throws what forbids it: a UserStateError, what the operation's own check() throws, or StillOpen when it may only be
    // the same wish again.
    template <MovesMoney Operation>
    MoneyAttempt<Operation> confirm(Operation operation) {
        requireNothingUnderWay();
        requirePlayer(operation.terms());
        requireFunds(operation.terms());
        requireProvenIdentity(operation.terms());
        if constexpr (requires { operation.check(); }) operation.check();
        if constexpr (requires { operation.trace(); }) book->requireNoneLike(operation.trace());
        return {std::static_pointer_cast<MoneyService>(shared_from_this()), visit, std::move(operation)};
    }

 private:
    template <MovesMoney Operation>
    friend class MoneyAttempt;

    void requireNothingUnderWay() const;
    void requirePlayer(const MoneyTerms& terms) const;
    void requireFunds(const MoneyTerms& terms) const;
    void requireProvenIdentity(const MoneyTerms& terms) const;

    void begin(int visit);
    void requireStillHere(int visit) const;
    void end(int visit);
    MoneyProblem problem(std::exception_ptr error, bool wasSent) const;
    Async<> agreement(std::function<Async<>()> authorize, MoneyListener listener);
    Async<> askForPlace();
    void requireListener(const MoneyListener& listener, int visit, const std::string& id, MoneyEnding ending);

    Injected<AttemptBook> book;
    Injected<AuthenticationService> auth;
    Injected<GraphQLAPI> api;
    Injected<ComplianceService> compliance;
    Injected<LocationService> location;
    Injected<LoggingService> log;
    Injected<UserService> user;

    int visit = 0;  // goes up when a player comes or leaves; who is back has confirmed nothing yet
};

// What a player has confirmed. Reads like the operation; can be sent once.
template <MovesMoney Operation>
class MoneyAttempt {
    using Given =
        typename decltype(std::declval<const Operation&>().send(std::declval<MoneySender>()))::Value;

 public:
    using Answer = std::conditional_t<std::is_void_v<Given>, Unit, Given>;
    using Outcome = MoneyOutcome<Answer>;

    const Operation* operator->() const { return &confirmed->operation; }
    const Operation& operator*() const { return confirmed->operation; }

    const std::string& id() const { return confirmed->id; }  // in the AttemptBook

    // Proves the player's place and sends what was confirmed; never again by itself. Throws only when it doesn't
    // even begin, because it was sent already or another attempt is under way, and Abandoned when nobody hears of the end:
    // its player has left, or the listener's screen has closed.
    Async<Outcome> send(const MoneyListener& listener = {}) const { return send(confirmed, listener); }

    // When the request went out, by the main queue's clock; nothing as long as it hasn't.
    std::optional<double> sentAt() const { return confirmed->sentAt; }

 private:
    friend class MoneyService;

    struct Confirmed {
        std::shared_ptr<MoneyService> money;
        int visit;
        Operation operation;
        bool isBegun = false;
        std::optional<double> sentAt = {};
        const std::string id = UUID::random().toString();
    };
    MoneyAttempt(std::shared_ptr<MoneyService> money, int visit, Operation operation)
        : confirmed(std::make_shared<Confirmed>(std::move(money), visit, std::move(operation))) {}

    static Async<Outcome> send(std::shared_ptr<Confirmed> attempt, MoneyListener listener) {
        if (attempt->isBegun) throw APIError("This was sent already.");
        attempt->money->begin(attempt->visit);
        attempt->isBegun = true;
        // A task of its own goes on when nobody waits any more.
        const Task<Outcome> sending([attempt, listener] { return carryOut(attempt, listener); });
        auto outcome = co_await sending.value();
        attempt->money->requireListener(listener, attempt->visit, attempt->id, outcome.ending());
        co_return outcome;
    }

    static Async<Outcome> carryOut(std::shared_ptr<Confirmed> attempt, MoneyListener listener) {
        const AnyCancellable end([attempt] { attempt->money->end(attempt->visit); });
        MoneyService& money = *attempt->money;
        try {
            if constexpr (requires { attempt->operation.authorize(); })
                co_await money.agreement([attempt] { return attempt->operation.authorize(); }, listener);
            co_await money.agreement([attempt] { return attempt->money->askForPlace(); }, listener);
            // Whoever had to agree may have taken their time.
            if constexpr (requires { attempt->operation.check(); }) attempt->operation.check();
            if constexpr (requires { attempt->operation.trace(); })
                money.book->enter(attempt->id, attempt->operation.trace());
            const Location here = co_await money.location->requestLocation();
            if constexpr (requires { attempt->operation.trace(); }) co_await money.book->prepare(attempt->id);
            auto request = [&](std::string geoPacket) -> Async<Given> {
                // Another packet is only asked for when the request with the first one was refused.
                attempt->sentAt = std::nullopt;
                const MoneySender sender{money.api, here.coordinate, std::move(geoPacket)};
                money.requireStillHere(attempt->visit);
                if constexpr (requires { attempt->operation.isStillNeeded(sender); }) {
                    if (!co_await attempt->operation.isStillNeeded(sender)) co_return;
                    money.requireStillHere(attempt->visit);
                }
                attempt->sentAt = mainQueue().now();
                co_return co_await attempt->operation.send(sender);
            };
            auto answer = money.compliance->withGeoPacket(attempt->operation.terms().context, request);
            if constexpr (std::is_void_v<Given>) {
                co_await answer;
                auto result = MoneyResult::done;
                if constexpr (requires { attempt->operation.takesTime(); }) {
                    if (attempt->operation.takesTime()) result = co_await money.book->progressOf(attempt->id);
                    if (result == MoneyResult::undone)
                        throw APIError(attempt->operation.trace().tell(result));
                }
                money.book->ended(attempt->id, result);
                const bool isDone = result == MoneyResult::done;
                co_return Outcome(Unit(), isDone ? MoneyEnding::done : MoneyEnding::onItsWay);
            } else {
                Outcome outcome(co_await answer);
                std::string created;
                if constexpr (std::same_as<Given, std::string>) created = outcome.answer();
                money.book->ended(attempt->id, MoneyResult::done, created);
                co_return outcome;
            }
        } catch (...) {
            const MoneyProblem problem = money.problem(std::current_exception(), attempt->sentAt.has_value());
            if (problem.ending == MoneyEnding::refused) money.book->ended(attempt->id, MoneyResult::undone);
            co_return Outcome(problem);
        }
    }

    std::shared_ptr<Confirmed> confirmed;
};

}  // namespace corvane
