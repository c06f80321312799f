/*
 * Writes a user, an error and 200 steps through a crash reporter and reads the report back, to see
 * its format, its size limit and its permissions.
 */
#include "Platform/Device/CrashReporter.hpp"

#include "Platform/Storage/Files.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

TEST_F(FreshProgram, TheCrashReportKeepsTheLastStepsWithinItsLimit) {
    auto file = folder / "report";
    {
        CrashReporter reporter(file, 1000);
        reporter.setUserID("ann");
        reporter.record("Score", 42, JSON::object({{"exception_message", "no packet"}}));
    }
    auto text = readFile(file);
    EXPECT_NE(text.find("user ann\n"), std::string::npos);
    EXPECT_NE(text.find("error Score 42 {\"exception_message\":\"no packet\"}\n"), std::string::npos);

    CrashReporter reporter(file, 1000);
    for (int step = 0; step < 200; step++) reporter.log("step " + std::to_string(step));
    // The limit holds for either file, hence 2 × 1000 bytes. The steps alone take 1690 bytes, so
    // the older part has to move to report.old.
    auto both = readFile(folder / "report.old") + readFile(file);
    EXPECT_LE(both.size(), 2000u);
    EXPECT_NE(both.find("step 199\n"), std::string::npos);
    EXPECT_NE(both.find("step 180\n"), std::string::npos);
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
}
