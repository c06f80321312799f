/*
 * Writes a property list into a fresh folder and reads it back through a bundle, then tries the
 * bundle's file look-up and what it does with broken or absent lists.
 */
#include "Platform/Storage/Bundle.hpp"

#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

TEST_F(FreshProgram, ABundleReadsItsInformationDictionaryAndItsOwnFilesOnly) {
    replaceFile(folder / "secret", "sesame");
    replaceFile(folder / "Info.plist", R"(<?xml version="1.0" encoding="UTF-8"?>
<plist version="1.0"><dict>
  <key>CFBundleIdentifier</key><string>com.example.&#228;pp</string>
  <key>CFBundleVersion</key><integer>7</integer>
  <key>Offset</key><integer>-3</integer>
  <key>Ready</key><true/>
  <key>Share</key><real>0.5</real>
  <key>Nonsense</key><real>nan</real>
  <key>CFBundleURLTypes</key><array><dict>
    <key>CFBundleURLSchemes</key><array><string>game</string></array></dict></array>
</dict></plist>)");

    Bundle bundle(folder);
    const auto& information = bundle.information();
    EXPECT_EQ(bundle.identifier(), "com.example.äpp");
    // Values keep the type of their element: an integer is not handed out as text.
    EXPECT_FALSE(information["CFBundleVersion"].string());
    EXPECT_EQ(information["CFBundleVersion"].integer(), 7);
    EXPECT_EQ(information["Offset"].integer(), -3);
    EXPECT_EQ(information["Ready"].boolean(), true);
    EXPECT_EQ(information["Share"].number(), 0.5);
    // Not a number has no place among the values, so it becomes null instead of reaching a
    // calculation.
    EXPECT_TRUE(information["Nonsense"].isNull());
    EXPECT_EQ(information["CFBundleURLTypes"][0]["CFBundleURLSchemes"][0].string(), "game");

    EXPECT_EQ(bundle.file("secret"), folder / "secret");
    EXPECT_FALSE(bundle.file("nothing"));
    // The name leads up to the file written at the start, yet a bundle gives out nothing from
    // above its own folder.
    EXPECT_FALSE(Bundle(folder / "inner").file("../secret"));

    // A list that breaks off yields null values and no exception, and one that is absent yields an
    // empty identifier.
    replaceFile(folder / "Info.plist", "<plist><dict><key>half");
    EXPECT_TRUE(Bundle(folder).information()["half"].isNull());
    EXPECT_EQ(Bundle(folder / "inner").identifier(), "");

    EXPECT_TRUE(std::filesystem::exists(resourceFolder() / "Fonts"));
    setMainBundle(bundle);
    EXPECT_EQ(mainBundle().identifier(), bundle.identifier());
}
