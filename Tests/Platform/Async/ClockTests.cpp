#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <time.h>
#include <unistd.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"

namespace {

time_t slept = 0;  // seconds that this computer has spent asleep

}  // namespace

// In place of the system's: only one of its clocks goes on during sleep.
extern "C" int clock_gettime(clockid_t clock, timespec* time) noexcept {
    const auto result = int(syscall(SYS_clock_gettime, clock, time));
    if (clock == CLOCK_BOOTTIME) time->tv_sec += slept;
    return result;
}

namespace platform {

// Or a tournament would begin later for whoever closes the lid before it.
TEST(ClockTest, TimePassesWhileTheComputerSleeps) {
    restartProcess();
    const double before = mainQueue().now();
    bool isDue = false;
    mainQueue().after(1800, [&] { isDue = true; });
    mainQueue().drain();
    EXPECT_FALSE(isDue);
    slept += 1800;
    mainQueue().drain();
    EXPECT_TRUE(isDue);
    EXPECT_NEAR(mainQueue().now(), before + 1800, 60);
    restartProcess();
}

}  // namespace platform
