/*
 * Turns a message into a LogLine and hands it to the one listener, or prints it to standard error
 * when there is none. The three log functions differ only in the level that they pass to write().
 * The listener lies in a ListenerSlot that process() holds; write() and setLogListener() share it
 * under its mutex.
 */
#include "Platform/Services/Log.hpp"

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>

#include "Platform/Async/Process.hpp"

namespace platform {

namespace {

using Listener = std::function<void(const LogLine&)>;

struct ListenerSlot {
    std::mutex mutex;
    std::shared_ptr<const Listener> listener;
};

const char* name(LogLevel level) {
    switch (level) {
        case LogLevel::debug:
            return "debug";
        case LogLevel::info:
            return "info";
        case LogLevel::error:
            return "error";
    }
    return "";
}

void write(LogLevel level, std::string_view message, std::string_view category) {
    // Strings of its own, because a string view needn't end in a null character and fprintf()
    // below needs one.
    LogLine line{level, std::string(category), std::string(message)};
    auto& slot = process().part<ListenerSlot>();
    std::shared_ptr<const Listener> listener;
    {
        std::lock_guard lock(slot.mutex);
        // Shares ownership, so a listener that is replaced during its own call lives until that
        // call returns.
        listener = slot.listener;
    }
    // Called without the lock, because a listener may log or put another in its place.
    if (listener) {
        (*listener)(line);
    } else {
        std::fprintf(stderr, "%s [%s] %s\n", name(level), line.category.c_str(), line.message.c_str());
    }
}

}  // namespace

void logDebug(std::string_view message, std::string_view category) {
    write(LogLevel::debug, message, category);
}
void logInfo(std::string_view message, std::string_view category) {
    write(LogLevel::info, message, category);
}
void logError(std::string_view message, std::string_view category) {
    write(LogLevel::error, message, category);
}

void setLogListener(Listener listener) {
    // An empty function becomes a null pointer, which is what write() tests for.
    auto next = listener ? std::make_shared<const Listener>(std::move(listener)) : nullptr;
    auto& slot = process().part<ListenerSlot>();
    std::lock_guard lock(slot.mutex);
    slot.listener.swap(next);  // the old one ends after the lock was given back
}

void stopProcess(std::string_view reason) {
    std::fprintf(stderr, "The process stops: %.*s\n", static_cast<int>(reason.size()), reason.data());
    std::abort();
}

}  // namespace platform
