#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/JSON.hpp"

namespace platform {

// The last steps before something went wrong, in a file of bounded size that only its owner may read. Nothing
// leaves the machine.
class CrashReporter {
 public:
    explicit CrashReporter(std::filesystem::path file, size_t limit = 256 * 1024);
    ~CrashReporter();
    CrashReporter(const CrashReporter&) = delete;

    void setUserID(const std::optional<std::string>& id);
    void log(std::string_view message);
    void record(std::string_view domain, int code, const JSON& information);

 private:
    void write(std::string_view line);
    void open();

    std::filesystem::path file;
    size_t limit;
    size_t size = 0;
    int descriptor = -1;
    std::optional<std::string> userID;
};

}  // namespace platform
