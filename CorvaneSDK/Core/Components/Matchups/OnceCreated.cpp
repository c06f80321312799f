#include "CorvaneSDK/Core/Components/Matchups/OnceCreated.hpp"

#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

namespace corvane {

void onceCreated(const std::string& attemptID, const Published<std::optional<std::string>>& known,
                 std::function<void(const std::string& matchupId)> goOn) {
    // The screen may have closed, and its submission ends in this turn.
    Task([attemptID, &known, goOn, held = known.object()->shared_from_this()]() -> Async<> {
        const auto book = container().resolve<AttemptBook>();
        const auto ending = co_await book->newsAbout(attemptID);
        const bool isDone = ending && ending->result == MoneyResult::done;
        if (isDone && !known()) goOn(ending->rowID);
    });
}

}  // namespace corvane
