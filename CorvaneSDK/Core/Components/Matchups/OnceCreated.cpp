#include "CorvaneSDK/Core/Components/Matchups/OnceCreated.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

namespace corvane {

void onceCreated(const MoneyTrace& trace, const Published<std::optional<std::string>>& known,
                 std::function<void(const std::string& matchupId)> goOn) {
    Task(known.object(), [trace, &known, goOn]() -> Async<> {
        using News = std::optional<AttemptBook::News>;
        const auto isAboutIt = [trace](const AttemptBook::News& news) { return news.trace.looksLike(trace); };
        const auto book = container().resolve<AttemptBook>();
        const auto auth = container().resolve<AuthenticationService>();
        // Whoever leaves meanwhile hears of it when they are back, and nobody waits for that.
        auto endings = valuesOf(merge<News>({
            book->news.publisher().filter(isAboutIt).map(
                [](const AttemptBook::News& news) { return News(news); }),
            auth->userId.publisher().removeDuplicates().dropFirst().map([](const auto&) { return News(); }),
        }));
        const News ending = (co_await endings.next()).value_or(News());
        const bool isDone = ending && ending->result == MoneyResult::done;
        if (isDone && !known()) goOn(ending->rowID);
    });
}

}  // namespace corvane
