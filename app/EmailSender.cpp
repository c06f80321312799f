/*
 * Turns an Email into a Mail for the MailComposer, checking each attachment first; every failure
 * caught here becomes a log line and the answer false.
 */
#include "app/EmailSender.hpp"

#include <unistd.h>

#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Src/SrcPSDL/FileUtils.hpp"

namespace diamondel {

using namespace platform;

// The email is taken by value, so the coroutine owns it for as long as the composer is awaited.
Async<bool> sendEmail(Email email) {
    auto failed = [](const std::string& reason) {
        logError(reason, "Mail");
        return false;
    };
    Mail mail{email.recipient, email.subject, email.body, {}};
    for (const std::string& path : email.attachments) {
        if (path.empty()) continue;
        std::filesystem::path file = GetDocumentsPath(path);
        if (!std::filesystem::is_regular_file(file)) co_return failed("File does not exist at path: " + path);
        // Being a regular file says nothing of permissions, so reading is checked separately.
        if (access(file.c_str(), R_OK) != 0) co_return failed("Failed to load file data.");
        mail.attachments.push_back(file);
    }
    try {
        co_await container().resolve<MailComposer>()->present(mail);
        co_return true;
    } catch (const std::exception& problem) {
        co_return failed(std::string("This device cannot send email. ") + problem.what());
    }
}

}  // namespace diamondel
