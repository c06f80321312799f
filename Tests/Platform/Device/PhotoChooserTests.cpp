#include "Platform/Device/PhotoChooser.hpp"

#include <unistd.h>

#include "Platform/Storage/Files.hpp"
#include "Tests/Support/DesktopStandIn.hpp"
#include "Tests/Support/Keyring.hpp"

namespace platform {

namespace {

constexpr auto description =
    "<node><interface name='org.freedesktop.portal.FileChooser'><method name='OpenFile'>"
    "<arg type='s' direction='in'/><arg type='s' direction='in'/><arg type='a{sv}' direction='in'/>"
    "<arg type='o' direction='out'/></method></interface></node>";

// As phones record it, as far as its length is concerned.
std::string video(double seconds) {
    // Writes 32 bits with the highest byte first, as MP4 files do. 15000 becomes the bytes 0, 0,
    // 0x3A and 0x98.
    const auto number = [](std::size_t number) {
        std::string bytes;
        for (const int shift : {24, 16, 8, 0}) bytes.push_back(char(number >> shift));
        return bytes;
    };
    // The length at the start of a box counts itself and the name, four bytes each, so the 8 bytes
    // of "mp42isom" make a box of 16.
    const auto box = [&](const std::string& name, const std::string& content) {
        return number(8 + content.size()) + name + content;
    };
    // The length of the film is a number of units, preceded by how many units make a second: 15
    // seconds are 15000 units at 1000 per second. The zeros before and after keep both numbers at
    // the place where a reader of this header looks.
    const std::string about =
        std::string(12, '\0') + number(1000) + number(std::size_t(seconds * 1000)) + std::string(80, '\0');
    return box("ftyp", "mp42isom") + box("moov", box("mvhd", about));
}

void choosesThroughThePortal() {
    std::optional<std::string> chosen;
    std::string problem;
    bool hasEnded = false;
    // The error text is cleared for each choice, but chosen keeps its last value when an error is
    // thrown. A failed choice is therefore recognized by problem alone.
    const auto choose = [&](bool isVideoWelcome = false) {
        hasEnded = false;
        problem.clear();
        Task<> task([&]() -> Async<> {
            try {
                DesktopPhotoChooser photos;
                chosen = co_await (isVideoWelcome ? photos.choosePhotoOrVideo() : photos.choosePhoto());
            } catch (const std::exception& error) {
                problem = error.what();
            }
            hasEnded = true;
        });
        EXPECT_TRUE(DesktopStandIn::until([&] { return hasEnded; }));
    };
    choose();
    EXPECT_EQ(problem, "Your pictures can't be opened on this desktop.") << "it has no portal";

    const std::string file = std::filesystem::temp_directory_path() / ("photo" + std::to_string(getpid()));
    replaceFile(file, "a picture");
    bool agrees = false, ends = false;
    DesktopStandIn* portal = nullptr;
    DesktopStandIn desktop("org.freedesktop.portal.Desktop", "/org/freedesktop/portal/desktop", description,
                           [&](const std::string&, GVariant* question, const std::string& caller) {
                               GVariantBuilder results;
                               g_variant_builder_init(&results, G_VARIANT_TYPE_VARDICT);
                               const std::string address = "file://" + file;
                               const char* addresses[] = {address.c_str()};
                               // Addresses are given only after an agreement; a refusal has an
                               // empty result.
                               if (agrees)
                                   g_variant_builder_add(&results, "{sv}", "uris",
                                                         g_variant_new_strv(addresses, 1));
                               if (ends)
                                   mainQueue().post([&] { portal->end(); });
                               else
                                   portal->decide(caller, question, agrees, &results);
                               return g_variant_new("(o)", "/request");
                           });
    portal = &desktop;
    choose();
    // Closing the window is no error: there is no text, and the result is empty.
    EXPECT_EQ(problem, "");
    EXPECT_EQ(chosen, std::nullopt) << "the person has closed the window";
    agrees = true;
    choose();
    EXPECT_EQ(chosen, "a picture") << problem;
    // Allowing videos must not shut out other files: this content is no video and has no length to
    // check.
    choose(true);
    EXPECT_EQ(chosen, "a picture") << problem;
    // Exactly 15 seconds are still accepted. The 15.1 below are stored as 15100 units and are over
    // the limit.
    replaceFile(file, video(15));
    choose(true);
    EXPECT_EQ(chosen, video(15)) << problem;
    replaceFile(file, video(15.1));
    choose(true);
    EXPECT_EQ(problem, "This video is longer than 15 seconds.");
    ends = true;
    choose();
    EXPECT_EQ(problem, "Your pictures can't be opened on this desktop.") << "it ended while the person chose";
    std::filesystem::remove(file);
}

}  // namespace

TEST(PhotoChooserInASession, AsksTheDesktop) {
    withKeyring(choosesThroughThePortal);
}

}  // namespace platform
