/*
 * Checks how texts written in English are replaced by the host's wording and how arguments are put
 * into them. One test places the wording straight into the shared LocalizedTexts part and watches
 * a screen use it. The other writes a strings file, sets it up as the main bundle and resets that
 * part before asking again.
 */
#include "Platform/Storage/Localized.hpp"

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Tests/Platform/FreshProgram.hpp"
#include "Tests/Support/ScreenTest.hpp"

using namespace platform;

TEST_F(ScreenTest, TheHostsWordingWins) {
    EXPECT_EQ(localized("%@ ago", {"5m"}), "5m ago");
    process().part<LocalizedTexts>().byEnglish =
        JSON::object({{"%@ ago", "vor %@"}, {"Close", "Zu"}, {"ann", "an"}});
    EXPECT_EQ(localized("%@ ago", {"5m"}), "vor 5m");
    // An argument is not searched for placeholders: the inserted "%@" stays, and "b" goes to the
    // second place of the pattern.
    EXPECT_EQ(localized("%@ and %@", {"%@", "b"}), "%@ and b");
    EXPECT_EQ(localized("%lld of %@", {"2", "three"}), "2 of three");
    EXPECT_EQ(localized("%2$@ of %1$lld, 100%", {"2", "three"}), "three of 2, 100%");

    const std::string player = "ann";
    show(vstack({text("Close"), button("Close", [] {}), text(player)}));
    EXPECT_TRUE(shows("Zu")) << outline();
    EXPECT_FALSE(shows("Close")) << outline();
    EXPECT_TRUE(shows(player)) << "names stay as they are" << outline();
}

TEST_F(FreshProgram, AHostsWordingStandsInAStringsFile) {
    std::string log;
    setLogListener([&](const LogLine& line) { log += line.message; });
    const auto read = [this](std::string_view content) {
        replaceFile(folder / "Localizable.strings", content);
        setMainBundle(Bundle(folder));
        // Starting from an empty part makes the next lookup read the file just written.
        process().part<LocalizedTexts>() = LocalizedTexts();
    };
    read(R"(/* The bar; "Close" = "?"; */
"Close" = "Zu";
// Places
"RANK %lld"="Platz %lld" ;  "Say \"hi\"" = "Sag\n„hallo“";)");
    EXPECT_EQ(localized("Close"), "Zu");
    EXPECT_EQ(localized("RANK %lld", {"3"}), "Platz 3");
    EXPECT_EQ(localized("Say \"hi\""), "Sag\n„hallo“");
    EXPECT_EQ(log, "");

    // UTF-16 with its byte order mark; the length is given because the text contains zero bytes.
    read(std::string_view("\xFF\xFE\"\0O\0K\0\"\0=\0\"\0J\0a\0\"\0;\0", 22));
    EXPECT_EQ(localized("OK"), "Ja");
    read("<plist version=\"1.0\"><dict><key>OK</key><string>Gut</string></dict></plist>");
    EXPECT_EQ(localized("OK"), "Gut");

    read("\"OK\" = \"Gut\";\n\"Close\" = \"Zu\"\n\"Back\" = \"Weg\";");
    EXPECT_EQ(localized("OK"), "Gut");
    EXPECT_EQ(localized("Close"), "Close");
    EXPECT_NE(log.find("Localizable.strings:3:"), std::string::npos) << log;
    setLogListener({});
}
