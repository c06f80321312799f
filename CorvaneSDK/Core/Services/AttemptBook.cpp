#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

#include <algorithm>

#include "CorvaneSDK/Authentication/BackendsTime.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "Platform/Storage/Files.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"

namespace corvane {

using enum MoneyTrace::Place;

namespace {

constexpr auto category = "AttemptBook";
constexpr auto attemptsKey = "openAttempts";

// Longer than the backend may work on a request, in seconds. What hasn't left a trace by then won't any more.
constexpr double longestWork = 5 * 60;
// A page of the payment processor may be paid for as long as it stands open in somebody's browser.
constexpr double longestVisit = 24 * 60 * 60;

// Whether its row is told from earlier ones by when it was made.
bool isAmongOthers(const MoneyTrace& trace) {
    return trace.place == wallet || trace.place == ownMatchups;
}

// Whether the row of the one could be taken for that of the other, of which nobody knows yet.
bool resembles(const OpenAttempt& told, const OpenAttempt& doubtful) {
    const bool isPaidOnPage = told.trace.place == page && doubtful.trace.place == wallet;
    return told.userID == doubtful.userID && !doubtful.result && !doubtful.isTold &&
           (isPaidOnPage || (told.result && doubtful.trace.looksLike(told.trace)));
}

// Takes the row that answers this attempt, which then answers no other one.
std::optional<MoneyRow> take(std::vector<MoneyRow>& rows, const OpenAttempt& attempt) {
    const auto row = std::ranges::find_if(rows, [&](const MoneyRow& row) {
        const bool isNew = !row.createdAt || !attempt.newestThen || *row.createdAt > *attempt.newestThen;
        const bool fits = attempt.trace.place == page ? row.id == attempt.trace.looks
                                                      : isNew && row.looks == attempt.trace.looks;
        const bool isUndone = row.result == MoneyResult::undone;
        return fits && (!attempt.result || isUndone == (attempt.result == MoneyResult::undone));
    });
    if (row == rows.end()) return std::nullopt;
    MoneyRow taken = std::move(*row);
    rows.erase(row);
    return taken;
}

}  // namespace

bool StillOpen::insist() const {
    return container().resolve<AttemptBook>()->insistOnAnother(first);
}

void AttemptBook::init() {
    for (const JSON& stored : userDefaults().value(attemptsKey).elements()) {
        try {
            attempts.push_back(decoded<OpenAttempt>(stored));
        } catch (const DecodingError& error) {
            log->error(std::string("An earlier attempt can't be read: ") + error.what(), category);
        }
    }
    // Whoever waited for them has ended with the program.
    for (OpenAttempt& attempt : attempts) attempt.isWaitedFor = false;
    auth->userId.publisher().removeDuplicates().sink([this] { watch(); }).store(cancellables);
}

Async<std::optional<AttemptBook::News>> AttemptBook::newsAbout(std::string attemptID) const {
    const auto attempt = std::ranges::find(attempts, attemptID, &OpenAttempt::id);
    if (attempt != attempts.end() && attempt->userID != auth->userId.value()) co_return std::nullopt;
    using Ending = std::optional<News>;
    auto endings = valuesOf(merge<Ending>({
        news.publisher()
            .filter([attemptID](const News& other) { return other.attemptID == attemptID; })
            .map([](const News& ending) { return Ending(ending); }),
        auth->userId.publisher().removeDuplicates().dropFirst().map([](const auto&) { return Ending(); }),
    }));
    co_return (co_await endings.next()).value_or(Ending());
}

bool AttemptBook::isUnderWay(MoneyTrace::Place place) const {
    return std::ranges::any_of(attempts, [&](const OpenAttempt& attempt) {
        return attempt.trace.place == place && attempt.userID == auth->userId.value() &&
               attempt.isWaitedFor && !attempt.isTold;
    });
}

// --- Whether another one may begin ---

bool AttemptBook::isOpen(const OpenAttempt& attempt, const std::string& kind) const {
    return !kind.empty() && attempt.trace.kind == kind && attempt.userID == auth->userId.value() &&
           !attempt.result && !attempt.isInsistedOn;
}

void AttemptBook::requireNoneLike(const MoneyTrace& trace) const {
    for (const OpenAttempt& attempt : attempts)
        if (isOpen(attempt, trace.kind)) throw StillOpen(attempt);
}

// The doubt about the first may have ended without any news: nothing was paid on its page yet.
bool AttemptBook::insistOnAnother(const std::string& first) {
    const OpenAttempt* asked = find(first);
    if (!asked || asked->result || asked->userID != auth->userId.value()) return false;
    const std::string kind = asked->trace.kind;
    for (OpenAttempt& attempt : attempts)
        if (isOpen(attempt, kind)) attempt.isInsistedOn = true;
    save();
    return true;
}

// --- From the beginning to the end ---

void AttemptBook::enter(std::string id, MoneyTrace trace) {
    // Since it was confirmed, the answer to another one may have been lost.
    requireNoneLike(trace);
    const bool isOnPage = trace.place == page;  // one that only stands open hinders no other payment
    attempts.push_back({.id = std::move(id),
                        .userID = auth->userId.value().value_or(""),
                        .trace = std::move(trace),
                        .sentAt = backendsTime(*auth),
                        .isInsistedOn = isOnPage,
                        .result = MoneyResult::undone});
    save();
}

Async<> AttemptBook::prepare(std::string id) {
    const PlayersVisit visit;
    const OpenAttempt entered = *find(id);
    std::optional<Date> newest;
    if (isAmongOthers(entered.trace))
        for (const MoneyRow& row : co_await rowsAt(entered.trace, api, entered.userID))
            newest = std::max(newest, row.createdAt);
    visit.requireStillHere();
    OpenAttempt& attempt = *find(id);
    attempt.newestThen = newest;
    attempt.sentAt = backendsTime(*auth);
    attempt.result = std::nullopt;
    save();
    try {
        co_await userDefaults().saved();  // a power cut may come in the same moment
    } catch (const FileError& error) {
        log->error(std::string("An attempt can't be written down: ") + error.what(), category);
        throw APIError("Your device couldn't save a record of this, so nothing was sent. Is its disk full?");
    }
}

Async<MoneyResult> AttemptBook::progressOf(std::string id) {
    const OpenAttempt accepted = *find(id);
    const auto isHere = [&] { return accepted.userID == auth->userId.value(); };
    std::vector<MoneyRow> rows;
    try {
        if (isHere()) rows = co_await rowsAt(accepted.trace, api, accepted.userID);
    } catch (const std::exception& error) {
        log->info("It can't be found out yet how far a " + accepted.trace.wish + " is: " + error.what(),
                  category);
    }
    const auto row = isHere() ? take(rows, accepted) : std::nullopt;
    co_return row ? row->result : MoneyResult::onItsWay;
}

void AttemptBook::ended(const std::string& id, MoneyResult result, const std::string& rowID) {
    if (OpenAttempt* attempt = find(id)) {
        attempt->result = result;
        attempt->rowID = rowID;
    }
    save();
}

void AttemptBook::strikeOut(const std::string& id) {
    if (OpenAttempt* attempt = find(id)) attempt->isTold = true;
    save();
}

void AttemptBook::leave(const std::string& id) {
    OpenAttempt* attempt = find(id);
    if (!attempt || attempt->isTold) return;
    attempt->isWaitedFor = false;
    // It may have been held up on its way, and the backend may just have begun.
    if (!attempt->result) attempt->sentAt = backendsTime(*auth);
    const double untilTheDoubtIsRead = attempt->result ? 0 : 5;
    save();
    watch(untilTheDoubtIsRead);
}

void AttemptBook::doubt(const std::string& id) {
    if (OpenAttempt* attempt = find(id)) attempt->isInsistedOn = false;
    save();
}

OpenAttempt* AttemptBook::find(const std::string& id) {
    const auto found = std::ranges::find(attempts, id, &OpenAttempt::id);
    return found == attempts.end() ? nullptr : &*found;
}

// --- What has become of them ---

std::vector<OpenAttempt*> AttemptBook::untold() {
    std::vector<OpenAttempt*> found;
    for (OpenAttempt& attempt : attempts)
        if (attempt.userID == auth->userId.value() && !attempt.isWaitedFor && !attempt.isTold)
            found.push_back(&attempt);
    return found;
}

void AttemptBook::watch(double delay) {
    watching.cancel();
    if (untold().empty()) return;
    watching = Task(this, [this, delay]() -> Async<> {
        for (double pause = delay; co_await sleepFor(pause);) {
            co_await lookUp();
            const auto open = untold();
            if (open.empty()) co_return;
            // The latest is on somebody's mind.
            const double age = backendsTime(*auth) - open.back()->sentAt;
            pause = std::clamp(age / 10, 5.0, longestWork);
        }
    });
}

Async<> AttemptBook::lookUp() {
    std::vector<MoneyTrace> doubts;
    for (OpenAttempt* attempt : untold()) {
        if (attempt->result)
            tell(*attempt);
        else if (std::ranges::none_of(doubts, [&](auto& other) { return other.looksLike(attempt->trace); }))
            doubts.push_back(attempt->trace);
    }
    save();
    const std::string player = auth->userId.value().value_or("");
    for (const MoneyTrace& trace : doubts) {
        const double asked = mainQueue().now();
        std::optional<std::vector<MoneyRow>> rows;
        try {
            rows = co_await rowsAt(trace, api, player);
        } catch (const APIError& error) {
            log->info("It can't be found out yet what has become of a " + trace.wish + ": " + error.what(),
                      category);
        }
        if (co_await taskCancelled()) co_return;  // the player has gone
        // After a restart, only the answer tells what time it is there.
        if (rows) compare(trace, std::move(*rows), backendsTime(*auth) - (mainQueue().now() - asked));
    }
}

// Equal attempts need as many rows, except for a place. Those whose end is known have theirs, too.
void AttemptBook::compare(const MoneyTrace& trace, std::vector<MoneyRow> rows, Date askedAt) {
    std::vector<OpenAttempt*> known, doubtful;
    for (OpenAttempt& attempt : attempts)
        if (attempt.userID == auth->userId.value() && attempt.trace.looksLike(trace))
            (attempt.result ? known : doubtful).push_back(&attempt);
    if (std::ranges::any_of(doubtful, &OpenAttempt::isWaitedFor)) return;  // a row may be its own

    if (trace.place == wallet)
        std::erase_if(rows, [this](const MoneyRow& row) {
            return std::ranges::any_of(attempts, [&](const OpenAttempt& attempt) {
                return attempt.trace.place == page && attempt.trace.looks == row.id;
            });
        });
    std::ranges::stable_sort(rows, {}, [](auto& row) { return std::pair(row.result, row.createdAt); });
    const auto isDone = [](const OpenAttempt* attempt) { return attempt->result == MoneyResult::done; };
    bool hasPlace = trace.place == matchup && std::ranges::any_of(known, isDone);
    for (const OpenAttempt* attempt : known) take(rows, *attempt);
    for (OpenAttempt* attempt : doubtful) {
        if (hasPlace) {  // nobody needs a second one, and it is known how they got it
            attempt->result = MoneyResult::done;
            attempt->isTold = true;
            continue;
        }
        attempt->sentAt = std::min(attempt->sentAt, askedAt);  // the clock may have been set back
        const auto row = take(rows, *attempt);
        const bool isOnPage = attempt->trace.place == page;
        if (isOnPage) attempt->isInsistedOn = true;  // there is no doubt any more
        const bool isOver = askedAt - attempt->sentAt > (isOnPage ? longestVisit : longestWork);
        if (!row && !isOver) continue;
        attempt->result = row ? row->result : MoneyResult::undone;
        attempt->rowID = row ? row->id : "";
        if (row || !isOnPage)
            tell(*attempt);
        else
            attempt->isTold = true;  // who never paid there knows it
        hasPlace = trace.place == matchup && isDone(attempt);
    }
    save();
}

void AttemptBook::tell(OpenAttempt& attempt) {
    attempt.isTold = true;
    log->info(attempt.trace.tell(*attempt.result), category);
    news.send(
        {.trace = attempt.trace, .result = *attempt.result, .rowID = attempt.rowID, .attemptID = attempt.id});
}

// A row of one that is told could still be taken for that of another.
void AttemptBook::save() {
    const auto isNeeded = [this](const OpenAttempt& attempt) {
        return !attempt.isTold || std::ranges::any_of(attempts, [&](const OpenAttempt& other) {
            return resembles(attempt, other);
        });
    };
    std::vector<OpenAttempt> left;
    std::ranges::copy_if(attempts, std::back_inserter(left), isNeeded);
    attempts = std::move(left);
    JSON now = attempts.empty() ? JSON() : encoded(attempts);
    if (now != userDefaults().value(attemptsKey)) userDefaults().set(attemptsKey, std::move(now));
}

}  // namespace corvane
