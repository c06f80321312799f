#include "CorvaneSDK/Core/Components/Messages/StartOnce.hpp"

#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

namespace corvane {

void startOnce(Submission& submission, Published<std::optional<AlertOverlay>>& question,
               std::function<Async<>()> work) {
    submission.start([&submission, &question, work]() -> Async<> {
        try {
            co_await work();
        } catch (const StillOpen& open) {
            const Action insist = [=, &submission, &question, owner = weakly(question.object())] {
                if (owner.lock() && open.insist()) startOnce(submission, question, work);
            };
            question = AlertOverlay{.message = "Not Confirmed Yet",
                                    .subtitle = open.what(),
                                    .actionTitle = "OK",
                                    .action = [] {},
                                    .secondaryActionTitle = "DO IT AGAIN ANYWAY",
                                    .secondaryAction = insist};
        }
    });
}

}  // namespace corvane
