#pragma once

#include <cstdint>
#include <deque>
#include <source_location>
#include <string>
#include <string_view>

#include "Platform/Async/Published.hpp"
#include "Platform/Values/Date.hpp"
#include "app/Shared.hpp"

namespace diamondel {

struct QelmLogEntry {
    std::uint64_t number;  // counted from the start of the program
    platform::Date timestamp;
    std::string message;
    std::string category;

    std::string formattedTime() const;
};

// The app's diary: the last steps for whoever looks into a problem, on this screen or in a crash report.
class QelmLogger : public platform::ObservableObject, public Shared<QelmLogger> {
 public:
    // The latest 500, oldest first.
    const std::deque<QelmLogEntry>& logs() const;

    void log(std::string_view message, std::string_view category = "General");
    // For the crash report only: log the message first where people should see it too.
    void recordError(std::string_view message, std::string_view category,
                     std::source_location place = std::source_location::current());
    void clearLogs();
    std::string exportText() const;

 private:
    std::deque<QelmLogEntry> entries;
    std::uint64_t written = 0;
};

}  // namespace diamondel
