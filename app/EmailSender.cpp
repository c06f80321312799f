#include "app/EmailSender.hpp"

#include <unistd.h>

#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Src/SrcPSDL/FileUtils.hpp"

namespace diamondel {

using namespace platform;

bool sendEmail(const Email& email) {
    auto failed = [](const std::string& reason) {
        logError(reason, "Mail");
        return false;
    };
    auto composer = container().resolveIfRegistered<MailComposer>();
    if (!composer || !composer->canSendMail()) return failed("This device cannot send email.");

    Mail mail{email.recipient, email.subject, email.body, {}, email.mimeType};
    for (const std::string& path : email.attachments) {
        if (path.empty()) continue;
        std::filesystem::path file = GetDocumentsPath(path);
        if (!std::filesystem::is_regular_file(file)) return failed("File does not exist at path: " + path);
        if (access(file.c_str(), R_OK) != 0) return failed("Failed to load file data.");
        mail.attachments.push_back(file);
    }
    composer->present(mail);
    return true;
}

}  // namespace diamondel
