/*
 * Filters log lines by level and hands them to one listener per process, or to the program's own
 * log while there is none. The listener is shared by all threads under a mutex, which is held only
 * to copy or exchange the pointer.
 */
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"

#include <memory>
#include <mutex>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"

namespace corvane {

namespace {

using Listener = std::function<void(const Log&)>;

struct HostListener {
    std::mutex mutex;  // services log from any thread
    std::shared_ptr<const Listener> listener;
};

void write(const std::string& message, const std::string& category, LoggingServiceLevel level) {
    auto& host = process().part<HostListener>();
    std::unique_lock lock(host.mutex);
    // The copy keeps the listener alive if another thread replaces it meanwhile. Calling it after
    // the unlock lets it log or call sendLogTo itself without a deadlock.
    auto listener = host.listener;
    lock.unlock();

    if (listener)
        (*listener)({message, category, level});
    else if (level == LoggingServiceLevel::error)
        logError(message, category);
    else
        logInfo(message, category);
}

}  // namespace

void sendLogTo(Listener listener) {
    auto next = listener ? std::make_shared<const Listener>(std::move(listener)) : nullptr;
    auto& host = process().part<HostListener>();
    std::lock_guard lock(host.mutex);
    // After the swap, next holds the old listener. Being declared before the lock, it is released
    // after the unlock, so the listener's destructor can't run under the mutex.
    host.listener.swap(next);
}

void BaseLogging::info(const std::string& message, const std::string& category) {
    // Info lines count as debug ones: they pass only at the debug level and reach the listener
    // marked as such.
    debug(message, category);
}

void BaseLogging::debug(const std::string& message, const std::string& category) {
    if (level == LoggingServiceLevel::debug) write(message, category, LoggingServiceLevel::debug);
}

void BaseLogging::errorBreadcrumb(const std::string& message, const std::string& category) {
    debug(message, category);
}

void BaseLogging::error(const std::string& message, const std::string& category, std::source_location) {
    if (level != LoggingServiceLevel::none) write(message, category, LoggingServiceLevel::error);
}

}  // namespace corvane
