#pragma once

#include <functional>
#include <memory>

namespace platform {

// Everything that exists once in a running program hangs here: the main queue, the container, settings,
// caches. Parts are made at first use and go in reverse order. A test that calls restartProcess() has a
// program that has just been started, in the same process.
class Process {
 public:
    Process();
    ~Process();
    Process(const Process&) = delete;
    Process& operator=(const Process&) = delete;

    template <class Part>
    Part& part() {
        void* found =
            find(&key<Part>, [] { return std::static_pointer_cast<void>(std::make_shared<Part>()); });
        return *static_cast<Part*>(found);
    }

 private:
    // An address rather than a typeid, which two files' private types of one name would share.
    template <class Part>
    static inline const char key = 0;

    void* find(const void* key, const std::function<std::shared_ptr<void>()>& make);

    struct Parts;
    std::unique_ptr<Parts> parts;
};

Process& process();

// Ends every part and starts afresh. Only tests do this, from the main thread and from outside the main
// queue.
void restartProcess();

}  // namespace platform
