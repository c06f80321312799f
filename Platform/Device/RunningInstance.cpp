#include "Platform/Device/RunningInstance.hpp"

#include <fcntl.h>
#include <limits.h>
#include <sys/file.h>
#include <sys/ioctl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cctype>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <thread>

#include "Platform/Services/Log.hpp"

namespace platform {

namespace {

constexpr auto category = "Instance";
constexpr double betweenLooks = 0.2;  // into the box, in seconds

}  // namespace

// A pipe with a name, of which the first one keeps both ends: what lies in it goes with the last of them, and so does the
// lock, however they end.
RunningInstance::RunningInstance(const std::filesystem::path& file) {
    if (::mkfifo(file.c_str(), 0600) == 0 || errno == EEXIST)
        box = ::open(file.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    if (box < 0)
        logError("Nobody sees whether the program runs twice. " + file.string() + ": " + std::strerror(errno),
                 category);
    else
        tryToBeFirst();
}

RunningInstance::~RunningInstance() {
    if (box >= 0) ::close(box);
}

bool RunningInstance::tryToBeFirst() {
    first = ::flock(box, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
    if (first) reading = mainQueue().repeating(betweenLooks, [this] { read(); });
    return first;
}

bool RunningInstance::handOver(const std::string& link, double patience) {
    write(link);
    for (double waited = 0; waited < patience; waited += betweenLooks) {
        int unread = 0;
        if (::ioctl(box, FIONREAD, &unread) == 0 && unread == 0) return true;
        if (tryToBeFirst()) return false;
        std::this_thread::sleep_for(std::chrono::duration<double>(betweenLooks));
    }
    return false;
}

// One line for each start. What is too long to arrive in one piece is no link of ours.
void RunningInstance::write(const std::string& link) {
    std::string line = link;
    std::erase_if(line, [](unsigned char c) { return std::iscntrl(c); });
    if (line.size() >= PIPE_BUF) line.clear();
    line += '\n';
    if (::write(box, line.data(), line.size()) < 0)
        logError(std::string("A link was lost: ") + std::strerror(errno), category);
}

void RunningInstance::read() {
    char block[PIPE_BUF];
    for (ssize_t length; (length = ::read(box, block, sizeof block)) > 0;)
        received.append(block, std::size_t(length));
    for (std::size_t end; (end = received.find('\n')) != std::string::npos;) {
        const std::string link = received.substr(0, end);
        received.erase(0, end + 1);
        opened.send(link);
    }
}

}  // namespace platform
