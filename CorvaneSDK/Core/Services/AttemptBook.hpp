#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/MoneyTrace.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Something that moves money, from the moment before it is sent until its player knows what has become of it.
struct OpenAttempt {
    std::string id;
    std::string userID;
    MoneyTrace trace;
    Date sentAt;                          // by the backend's clock
    std::optional<Date> newestThen = {};  // of the rows that stood where this one's will
    bool isWaitedFor = true;              // by somebody who will tell of it
    bool isInsistedOn = false;            // another one may begin all the same
    std::optional<MoneyResult> result = {};
    std::string rowID = {};  // in which that stands, where it is known
    bool isTold = false;     // it stays for as long as its row could be taken for that of another
};

// Thrown when a player may be about to do again what is on its way already. They may insist.
class StillOpen : public APIError {
 public:
    explicit StillOpen(const OpenAttempt& first) : APIError(first.trace.doubt()), first(first.id) {}

    // From now on another one may begin. False when there is news of the first: then nobody has to insist any more.
    bool insist() const;

 private:
    std::string first;
};

// Remembers each attempt to move money through closed screens, sign-outs and the end of the program. Those that nobody
// waits for any more are looked up where their results would stand, and their players hear of it once.
class AttemptBook : public ObservableObject {
 public:
    struct News {
        MoneyTrace trace;
        MoneyResult result;
        std::string rowID;  // in which it stands; empty where that isn't known
        std::string attemptID = {};
    };

    void init();

    const PassthroughSubject<News> news;
    // Of one alone. Nothing when its player has left or leaves before: they hear of it when they are back.
    Async<std::optional<News>> newsAbout(std::string attemptID) const;

    // Whether the player waits for the end of one whose result will stand there.
    bool isUnderWay(MoneyTrace::Place place) const;

    // Throws StillOpen.
    void requireNoneLike(const MoneyTrace& trace) const;
    bool insistOnAnother(const std::string& first);

    // Once it is confirmed. Until it may be sent, it counts as undone. Throws StillOpen.
    void enter(std::string id, MoneyTrace trace);
    // Before it is sent. When this throws, nobody could find out what has become of it.
    Async<> prepare(std::string id);
    // Once the backend has accepted it: whether the money is there. As long as nobody can tell, it is on its way.
    Async<MoneyResult> progressOf(std::string id);
    void ended(const std::string& id, MoneyResult result, const std::string& rowID = "");
    // Its player has read of its end.
    void strikeOut(const std::string& id);
    // Whoever waited for it does so no longer.
    void leave(const std::string& id);
    // A payment page was closed, and what its player did there can't be read yet.
    void doubt(const std::string& id);

 private:
    OpenAttempt* find(const std::string& id);
    std::vector<OpenAttempt*> untold();  // of the player who is signed in
    bool isOpen(const OpenAttempt& attempt, const std::string& kind) const;
    void watch(double delay = 0);
    Async<> lookUp();
    void compare(const MoneyTrace& trace, std::vector<MoneyRow> rows, Date askedAt);
    void tell(OpenAttempt& attempt);
    void save();

    Injected<AuthenticationService> auth;
    Injected<LoggingService> log;
    CurrentInjected<GraphQLAPI> api;

    std::vector<OpenAttempt> attempts;
    Task<> watching;
};

}  // namespace corvane
