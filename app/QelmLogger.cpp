/*
 * Keeps a bounded diary in memory and passes on what is written to it. log() shortens a message,
 * puts it into the deque and hands the same text to the crash reporter, if one is registered, and
 * to logInfo(). recordError() goes to the crash reporter alone and leaves the diary as it is.
 * Writing and clearing call willChange() before they touch the deque, and logs() calls wasRead(),
 * so that a view can follow.
 */
#include "app/QelmLogger.hpp"

#include "Platform/Device/CrashReporter.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Values/DateText.hpp"
#include "Platform/Values/Text.hpp"
#include "app/Corvane.hpp"

namespace diamondel {

using namespace platform;

namespace {
constexpr std::size_t longestMessage = 250;  // in characters
constexpr std::size_t mostEntries = 500;
}  // namespace

std::string QelmLogEntry::formattedTime() const {
    return dateText(timestamp, "medium time");
}

void QelmLogger::log(std::string_view message, std::string_view category) {
    std::string text(firstCharacters(message, longestMessage));
    willChange();
    if (entries.size() == mostEntries) entries.pop_front();
    // The number goes on after clearLogs() and after old entries have gone, so no two entries of a
    // logger share one.
    entries.push_back({written++, Date::now(), text, std::string(category)});
    if (auto reporter = container().resolveIfRegistered<CrashReporter>()) {
        reporter->setUserID(corvane().userID());
        reporter->log(text);
    }
    logInfo("Qelm: " + text, category);
}

void QelmLogger::recordError(std::string_view message, std::string_view category,
                             std::source_location place) {
    auto reporter = container().resolveIfRegistered<CrashReporter>();
    if (!reporter) return;
    // Unlike log(), this passes the message on at its full length.
    reporter->log(message);
    reporter->record(category, int(place.line()),
                     JSON::object({{"exception_message", message},
                                   {"file", place.file_name()},
                                   {"function", place.function_name()},
                                   {"line", place.line()}}));
}

const std::deque<QelmLogEntry>& QelmLogger::logs() const {
    wasRead();
    return entries;
}

void QelmLogger::clearLogs() {
    willChange();
    entries.clear();
}

std::string QelmLogger::exportText() const {
    std::string text;
    for (const QelmLogEntry& entry : logs()) {
        if (!text.empty()) text += "\n";
        text += "[" + entry.formattedTime() + "] " + entry.category + ": " + entry.message;
    }
    return text;
}

}  // namespace diamondel
