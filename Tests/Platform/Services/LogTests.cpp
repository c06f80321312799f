/*
 * Sends lines through the global log and checks who receives them: the listener set last, or
 * standard error when there is none.
 */
#include "Platform/Services/Log.hpp"

#include <gtest/gtest.h>

#include <vector>

#include "Platform/Async/Process.hpp"

using namespace platform;

TEST(Log, GoesToTheLatestListenerAndOtherwiseToStandardError) {
    restartProcess();
    std::vector<std::string> first, second;
    auto collect = [](std::vector<std::string>& lines) {
        return [&lines](const LogLine& line) { lines.push_back(line.category + ": " + line.message); };
    };

    setLogListener(collect(first));
    logError("disk full", "Settings");
    // Replaces itself while it is being called. Its own line then goes on to the second listener,
    // so the log must not hold a lock or rely on the stored listener during the call.
    setLogListener([&](const LogLine& line) {
        setLogListener(collect(second));  // a listener may hand over to the next
        logDebug(line.message + " again");
    });
    logInfo("ready");
    testing::internal::CaptureStderr();
    setLogListener(nullptr);
    logError("nobody listens", "Settings");

    EXPECT_EQ(first, std::vector<std::string>{"Settings: disk full"});
    EXPECT_EQ(second, std::vector<std::string>{"General: ready again"});
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "error [Settings] nobody listens\n");
}
