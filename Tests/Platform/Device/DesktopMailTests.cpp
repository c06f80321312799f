#include "Platform/Device/DesktopMail.hpp"

#include <gio/gunixfdlist.h>
#include <unistd.h>

#include "Platform/Storage/Files.hpp"
#include "Tests/Support/DesktopStandIn.hpp"
#include "Tests/Support/Keyring.hpp"

namespace platform {

namespace {

constexpr auto description =
    "<node><interface name='org.freedesktop.portal.Email'><method name='ComposeEmail'>"
    "<arg type='s' direction='in'/><arg type='a{sv}' direction='in'/><arg type='o' direction='out'/>"
    "</method></interface></node>";

void writesThroughThePortal() {
    const std::string file = std::filesystem::temp_directory_path() / ("letter" + std::to_string(getpid()));
    replaceFile(file, "what happened");
    // The buffer is as long as "what happened", 13 bytes, because read() fills existing characters
    // and does not make the string grow.
    std::string subject, attached(13, ' ');
    DesktopStandIn* portal = nullptr;
    DesktopStandIn desktop("org.freedesktop.portal.Desktop", "/org/freedesktop/portal/desktop", description,
                           [&](const std::string&, GVariant* letter, const std::string& caller) {
                               const char* text = nullptr;
                               GVariant* options = g_variant_get_child_value(letter, 1);
                               g_variant_lookup(options, "subject", "&s", &text);
                               subject = text;
                               GVariant* handles = g_variant_lookup_value(options, "attachment_fds", nullptr);
                               gint32 place = -1;
                               // A handle within a D-Bus message is a position in the list of
                               // descriptors sent along with it, not a descriptor. For one
                               // attachment the position has to be looked up in that list before
                               // anything can be read.
                               g_variant_get_child(handles, 0, "h", &place);
                               const int descriptor = g_unix_fd_list_get(portal->files, place, nullptr);
                               // Reading starts wherever the descriptor stands, so getting all 13
                               // bytes also shows that it was handed over at the beginning of the
                               // file.
                               EXPECT_EQ(read(descriptor, attached.data(), attached.size()), 13);
                               GVariantBuilder results;
                               g_variant_builder_init(&results, G_VARIANT_TYPE_VARDICT);
                               portal->decide(caller, letter, true, &results);
                               return g_variant_new("(o)", "/request");
                           });
    portal = &desktop;
    bool hasEnded = false;
    const Task<> task([&]() -> Async<> {
        co_await DesktopMail().present({"help@example.com", "Help", "It stopped.", {file}});
        // Reached only if present() returns without an error; otherwise the wait below would fail.
        hasEnded = true;
    });
    EXPECT_TRUE(DesktopStandIn::until([&] { return hasEnded; }));
    EXPECT_EQ(subject, "Help");
    EXPECT_EQ(attached, "what happened");
    std::filesystem::remove(file);
}

}  // namespace

TEST(DesktopMailInASession, OpensTheLetterWithItsAttachments) {
    withKeyring(writesThroughThePortal);
}

}  // namespace platform
