/*
 * Appends time-stamped lines to a local text file and keeps one earlier file beside it. The public
 * methods only phrase a line; write adds the time, changes files when the limit would be passed,
 * and appends. The size counter starts from what open finds on disk, so the limit also counts
 * lines from earlier runs.
 */
#include "Platform/Device/CrashReporter.hpp"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

#include "Platform/Services/Log.hpp"
#include "Platform/Values/Date.hpp"

namespace platform {

CrashReporter::CrashReporter(std::filesystem::path path, size_t limit) : file(std::move(path)), limit(limit) {
    open();
}

CrashReporter::~CrashReporter() {
    if (descriptor >= 0) ::close(descriptor);
}

void CrashReporter::open() {
    descriptor = ::open(file.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
    if (descriptor < 0) return logError(file.string() + ": " + std::strerror(errno), "CrashReporter");
    struct stat status{};
    fstat(descriptor, &status);
    size = status.st_size;
}

void CrashReporter::setUserID(const std::optional<std::string>& id) {
    if (id == userID) return;
    userID = id;
    write("user " + id.value_or("none"));
}

void CrashReporter::log(std::string_view message) {
    write(message);
}

void CrashReporter::record(std::string_view domain, int code, const JSON& information) {
    write("error " + std::string(domain) + " " + std::to_string(code) + " " + information.toString());
}

void CrashReporter::write(std::string_view text) {
    if (descriptor < 0) return;
    auto line = Date::now().toISO8601() + " " + std::string(text) + "\n";
    // With a limit of 262144, a size of 262100 and a line of 60 bytes make 262160, so the file is
    // set aside first. If renaming fails the file is deleted instead, or it would go on growing.
    if (size + line.size() > limit) {
        // The lines before stay readable until this file is full as well.
        ::close(descriptor);
        std::error_code failed;
        std::filesystem::rename(file, file.string() + ".old", failed);
        if (failed) std::filesystem::remove(file, failed);
        open();
    }
    auto written = ::write(descriptor, line.data(), line.size());
    if (written > 0) size += written;
}

}  // namespace platform
