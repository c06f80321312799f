#include "Platform/Async/Process.hpp"

#include <mutex>
#include <unordered_map>
#include <vector>

#include "Platform/Async/MainQueue.hpp"

namespace platform {

struct Process::Parts {
    std::recursive_mutex mutex;  // making one part may ask for another
    std::unordered_map<const void*, std::shared_ptr<void>> byType;
    std::vector<const void*> inOrderOfMaking;

    std::shared_ptr<void> takeLast() {
        std::lock_guard lock(mutex);
        if (inOrderOfMaking.empty()) return nullptr;
        auto last = byType.extract(inOrderOfMaking.back());
        inOrderOfMaking.pop_back();
        return std::move(last.mapped());
    }
};

Process::Process() : parts(std::make_unique<Parts>()) {
    // The queue outlives all other parts: their threads may hand in work until they end.
    part<MainQueue>();
}

Process::~Process() {
    // A part that goes may still ask for the others, as may its threads until they have ended, and may even make one:
    // it is ended here too.
    while (auto last = parts->takeLast()) last.reset();
}

void* Process::find(const void* key, const std::function<std::shared_ptr<void>()>& make) {
    std::lock_guard lock(parts->mutex);
    if (auto found = parts->byType.find(key); found != parts->byType.end()) return found->second.get();
    auto made = make();
    parts->inOrderOfMaking.push_back(key);
    return parts->byType.emplace(key, std::move(made)).first->second.get();
}

Process& process() {
    static Process process;
    return process;
}

void restartProcess() {
    process().~Process();
    new (&process()) Process;
}

}  // namespace platform
