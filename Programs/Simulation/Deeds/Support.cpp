// Questions to the support desk, and what it says.
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"
#include "StandIn/SupportDesk.hpp"

namespace simulation {

namespace {

// Players send numbered questions to the support desk and later look for their own among the
// inquiries. askForHelp tells the umpire that a question is private and notes it once it is
// submitted; readAnswer looks up that note and has the umpire judge the list on the screen.
struct Support : Deeds {
    explicit Support(Evening& evening) : Deeds(evening) {
        may("ask the support desk", 2, &Support::askForHelp).when([this] { return player(); }).atTheScreen();
        may("read what the support desk says", 3, &Support::readAnswer)
            .when([this] { return player(); })
            .atTheScreen();
    }

    void furnishPhone() override {
        // The app gets the same desk each time it asks for one.
        container().add<corvane::SupportProvider>(Scope::application, [this] { return desk; });
    }

    Async<> openDesk() {
        co_await hands.open({corvane::CorvaneFlow::profile});
        co_await hands.tap("Menu");
        co_await hands.tap("Corvane Support");
    }

    Async<> askForHelp() {
        const standin::Player& who = *player();
        // The number makes each question unlike the others: the first is "Question 1001".
        const std::string question = "Question " + std::to_string(1'000 + ++count);
        // Has to come before the text is typed, so that the umpire knows it before any screen can
        // show it.
        evening.umpire.keepPrivate(who.id, question);
        co_await openDesk();
        co_await hands.tap("Choose a Category*");
        co_await hands.tap("Accounts");
        co_await hands.tap("DONE");
        co_await hands.enter("Title*", question);
        co_await hands.enter("description", "Where is my money?");
        // Sends only if the same player is there and their title still stands in the form.
        co_await hands.tap("SUBMIT", [=, this, &who] { return player() == &who && hands.sees(question); });
        co_await hands.see({"Request Submitted"});
        // Noted only after the desk has confirmed it, and in place of the player's earlier one.
        questions[who.id] = question;
    }

    Async<> readAnswer() {
        const auto asked = questions.find(player()->id);
        // Copied, because a new question may replace the noted one during the awaits.
        const std::string question =
            asked == questions.end() ? "You haven't asked anything yet." : asked->second;
        co_await openDesk();
        co_await hands.tap("MY INQUIRIES");
        // The bare word ends the wait even if the list shows only somebody else's question, and
        // the umpire then gets to see that screen.
        co_await hands.see({question, "Question"});
        evening.umpire.judgeScreen(hands.readAll());
        if (asked == questions.end()) co_return;
        co_await hands.tap(question);
        co_await hands.see({"Thank you, we are looking into it."});
        co_await hands.enter("reply", "Please hurry");
        co_await hands.tap("Send");
        co_await hands.see({"You"});
    }

    const std::shared_ptr<standin::SupportDesk> desk = std::make_shared<standin::SupportDesk>();
    std::map<std::string, std::string> questions;  // the last one, by player
    int count = 0;
};

const Registered<Support> support;

}  // namespace

}  // namespace simulation
