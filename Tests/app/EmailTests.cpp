/*
 * Sends one letter through sendEmail, first with the desktop's composer and then with one that
 * only records, to see which attachments go along and which stop the letter.
 */
#include <fstream>

#include "Platform/Device/DesktopMail.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Tests/Platform/FreshProgram.hpp"
#include "app/EmailSender.hpp"

using namespace platform;

namespace {

// Keeps each letter it is handed, so that the test can tell what got as far as being presented.
struct Letters : MailComposer {
    Async<> present(Mail mail) override {
        presented.push_back(mail);
        co_return;
    }
    std::vector<Mail> presented;
};

TEST_F(FreshProgram, ALetterTakesOnlyThePlayersDocumentsAlong) {
    setLogListener([](const LogLine&) {});
    std::ofstream(appFolders().documents.path() / "crash.txt") << "what happened";
    std::ofstream(folder / "secret") << "theirs";
    diamondel::Email email{.recipient = "help@example.com", .subject = "Help", .body = "It stopped."};
    // The empty name is left out instead of being refused: the letter that goes carries crash.txt
    // alone.
    email.attachments = {"", "crash.txt"};
    container().add<MailComposer, DesktopMail>(Scope::application);
    EXPECT_FALSE(finished(diamondel::sendEmail(email))) << "no mail on this device";

    startAgain();
    auto letters = std::make_shared<Letters>();
    container().add<MailComposer>(Scope::application, [&] { return letters; });
    EXPECT_TRUE(finished(diamondel::sendEmail(email)));
    for (const char* path : {"missing.txt", "../../../secret"}) {
        email.attachments = {"crash.txt", path};
        EXPECT_FALSE(finished(diamondel::sendEmail(email))) << path;
    }
    // The two refused letters didn't reach the composer, not even with the crash.txt that each of
    // them also named.
    ASSERT_EQ(letters->presented.size(), 1u);
    EXPECT_EQ(letters->presented[0].attachments,
              std::vector<std::filesystem::path>{appFolders().documents.path() / "crash.txt"});
}

}  // namespace
