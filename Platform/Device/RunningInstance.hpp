#pragma once

#include <filesystem>
#include <string>

#include "Platform/Async/Publisher.hpp"

namespace platform {

// A person has a program open once. Each start brings along the link that it was asked to open, or an empty text, and the
// one that runs gets them all:
//
//     RunningInstance instance(appFolders().support.path() / "running");
//     if (!instance.isFirst() && instance.handOver(link)) return 0;
//     auto following = instance.opened.publisher().sink([](const std::string& link) {...});
class RunningInstance {
 public:
    // The file stands for the program, and is its letter box.
    explicit RunningInstance(const std::filesystem::path& file);
    ~RunningInstance();
    RunningInstance(const RunningInstance&) = delete;

    bool isFirst() const { return first; }
    const PassthroughSubject<std::string> opened;

    // Gives the link to whoever is first, also when that is this one itself. It arrives a moment later.
    void write(const std::string& link);
    // Waits until the first one has got the link. False when it doesn't answer, or has ended: then this one may be first.
    bool handOver(const std::string& link, double patience = 10);

 private:
    bool tryToBeFirst();
    void read();

    int box = -1;
    bool first = true;
    std::string received;
    AnyCancellable reading;
};

}  // namespace platform
