#include <fstream>

#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Tests/Platform/FreshProgram.hpp"
#include "app/EmailSender.hpp"

using namespace platform;

namespace {

struct Letters : MailComposer {
    bool canSendMail() const override { return true; }
    void present(const Mail& mail) override { presented.push_back(mail); }
    std::vector<Mail> presented;
};

TEST_F(FreshProgram, ALetterTakesOnlyThePlayersDocumentsAlong) {
    setLogListener([](const LogLine&) {});
    std::ofstream(appFolders().documents.path() / "crash.txt") << "what happened";
    std::ofstream(folder / "secret") << "theirs";
    diamondel::Email email{.recipient = "help@example.com", .subject = "Help", .body = "It stopped."};
    email.attachments = {"", "crash.txt"};
    EXPECT_FALSE(diamondel::sendEmail(email)) << "no mail on this device";

    auto letters = std::make_shared<Letters>();
    container().add<MailComposer>(Scope::application, [&] { return letters; });
    EXPECT_TRUE(diamondel::sendEmail(email));
    for (const char* path : {"missing.txt", "../../../secret"}) {
        email.attachments = {"crash.txt", path};
        EXPECT_FALSE(diamondel::sendEmail(email)) << path;
    }
    ASSERT_EQ(letters->presented.size(), 1u);
    EXPECT_EQ(letters->presented[0].attachments,
              std::vector<std::filesystem::path>{appFolders().documents.path() / "crash.txt"});
}

}  // namespace
