#pragma once

#include <signal.h>
#include <sys/resource.h>

namespace standin {

// While it lives, no file can hold more than so many bytes: what a program then sees is a full disk.
class FullDisk {
 public:
    explicit FullDisk(rlim_t room = 0) {
        getrlimit(RLIMIT_FSIZE, &usual);
        const rlimit full{room, usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &usual);
        signal(SIGXFSZ, handler);
    }
    FullDisk(const FullDisk&) = delete;

 private:
    rlimit usual;
    void (*const handler)(int) = signal(SIGXFSZ, SIG_IGN);
};

}  // namespace standin
