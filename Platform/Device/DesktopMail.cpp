/*
 * Asks the desktop's email portal to open a letter with recipient, subject, body and attachments
 * filled in. The attachments travel as open file descriptors beside the message, and the message
 * names them by position.
 */
#include "Platform/Device/DesktopMail.hpp"

#include <fcntl.h>
#include <gio/gunixfdlist.h>
#include <unistd.h>

#include "Platform/Device/DesktopBus.hpp"
#include "Platform/Storage/Files.hpp"

namespace platform {

namespace {

// Throws at the first file that can't be opened. This runs before askPerson is called, so no
// letter appears with attachments missing.
std::shared_ptr<GUnixFDList> opened(const std::vector<std::filesystem::path>& files) {
    std::shared_ptr<GUnixFDList> all(g_unix_fd_list_new(), g_object_unref);
    for (const auto& file : files) {
        const int descriptor = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
        if (descriptor < 0) throw FileError(FileError::Reason::unreadable, file, "can't be attached");
        // The list duplicates the descriptor, so ours has to be closed here or each attachment
        // would leak one.
        g_unix_fd_list_append(all.get(), descriptor, nullptr);  // a copy
        ::close(descriptor);
    }
    return all;
}

GVariant* letter(const Mail& mail, const char* token) {
    GVariantBuilder options, attachments;
    g_variant_builder_init(&options, G_VARIANT_TYPE_VARDICT);
    for (const auto& [name, value] : {std::pair{"handle_token", token},
                                      {"address", mail.recipient.c_str()},
                                      {"subject", mail.subject.c_str()},
                                      {"body", mail.body.c_str()}})
        g_variant_builder_add(&options, "{sv}", name, g_variant_new_string(value));
    g_variant_builder_init(&attachments, G_VARIANT_TYPE("ah"));
    // A handle is an index into the descriptor list: three attachments give 0, 1 and 2, in the
    // order in which opened added them.
    for (int i = 0; i < std::ssize(mail.attachments); ++i) g_variant_builder_add(&attachments, "h", i);
    g_variant_builder_add(&options, "{sv}", "attachment_fds", g_variant_builder_end(&attachments));
    return g_variant_new("(sa{sv})", "", &options);
}

}  // namespace

Async<> DesktopMail::present(Mail mail) {
    const auto write = [mail](const char* token) { return letter(mail, token); };
    co_await askPerson(desktopPortal("Email"), "ComposeEmail", write, opened(mail.attachments));
}

}  // namespace platform
