#include "CorvaneSDK/Core/Components/Matchups/OnceCreated.hpp"

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

namespace corvane {

void onceCreated(const MoneyTrace& trace, const Published<std::optional<std::string>>& known,
                 std::function<void(const std::string& matchupId)> goOn) {
    Task(known.object(), [trace, &known, goOn]() -> Async<> {
        const PlayersVisit visit;
        const auto isAboutIt = [trace](const AttemptBook::News& news) { return news.trace.looksLike(trace); };
        const auto book = container().resolve<AttemptBook>();
        auto endings = valuesOf(book->news.publisher().filter(isAboutIt));
        const auto ending = co_await endings.next();
        visit.requireStillHere();
        const bool isDone = ending && ending->result == MoneyResult::done;
        if (isDone && !known()) goOn(ending->rowID);
    });
}

}  // namespace corvane
