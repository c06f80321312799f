#pragma once

#include <ctime>

// In milliseconds, of this thread alone: what else runs on the machine doesn't count.
inline double ownTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}
