/*
 * Kills a writing child process at varying moments and checks that what it leaves behind is whole.
 * The child reports each finished write as one byte through a pipe, and the parent counts these,
 * then opens the same file and compares. Both tests repeat this twenty times on one file, each
 * attempt going on from the number found last.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "Platform/Storage/DocumentDatabase.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

// Big enough that writing it takes several steps.
JSON round(int number) {
    // The same number stands before and after the long filling, so a mixture of two writes would
    // show as a difference between them.
    return JSON::object({{"first", number}, {"filling", std::string(200'000, 'x')}, {"second", number}});
}

struct KilledWhileWriting : FreshProgram {
    // Starts a child that writes without end, and kills it some time after its first write. Returns how many it has
    // finished.
    int writeAndKill(int attempt, const std::function<void(const std::function<void()>& wrote)>& write) {
        restartProcess();  // a child has no use for threads that stayed behind
        int pipe[2];
        if (::pipe(pipe) != 0) throw std::runtime_error("no pipe");
        pid_t child = fork();
        // The child leaves by _exit, which skips the exit handlers and destructors that it
        // inherited from the test program.
        if (child == 0) {
            write([&] {
                if (::write(pipe[1], "w", 1) != 1) _exit(1);
            });
            _exit(0);
        }
        ::close(pipe[1]);
        char byte;
        // Waits for the first finished write, so the kill never comes before there is something to
        // find. A child that fails early gives end of file and counts 0.
        int writes = ::read(pipe[0], &byte, 1) == 1;
        // From 0.5 to 10 milliseconds, so that the kills fall on different stages of a write. The
        // bytes still in the pipe are counted after the child is dead.
        usleep(attempt * 500);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (::read(pipe[0], &byte, 1) == 1) writes++;
        ::close(pipe[0]);
        startAgain();
        return writes;
    }
};

TEST_F(KilledWhileWriting, SettingsAreOldOrNew) {
    auto file = folder / "settings.json";
    int last = 0;
    for (int attempt = 1; attempt <= 20; attempt++) {
        writeAndKill(attempt, [&](const auto& wrote) {
            UserDefaults settings(file);
            for (int number = last + 1;; number++) {
                settings.set("round", round(number));
                settings.set("again", number);
                // Runs what the two calls have queued, so that a write is reported only after it
                // had its turn.
                mainQueue().drain();
                wrote();
            }
        });
        UserDefaults settings(file);
        auto stored = settings.value("round");
        if (last > 0) ASSERT_FALSE(stored.isNull());
        EXPECT_EQ(stored["first"], stored["second"]);
        // The two settings of one turn must be found together: a file with a new round and an old
        // again would be half a save.
        EXPECT_EQ(stored["first"], settings.value("again"));
        int number = stored["first"].integer().value_or(0);
        // A round may be newer than the last one seen, but never older.
        EXPECT_GE(number, last);
        last = number;
    }
    EXPECT_GT(last, 0);
}

TEST_F(KilledWhileWriting, DocumentsAreOldOrNewAndNoFinishedWriteIsLost) {
    auto file = folder / "documents";
    int finishedWrites = 0;
    for (int attempt = 1; attempt <= 20; attempt++) {
        int writes = writeAndKill(attempt, [&](const auto& wrote) {
            DocumentDatabase database(file);
            for (int number = finishedWrites + 1;; number++) {
                finished(database.merge("games", "game", round(number)));
                wrote();
            }
        });
        DocumentDatabase database(file);
        auto stored = finished(database.read("games", "game"));
        ASSERT_TRUE(stored);
        EXPECT_EQ((*stored)["first"], (*stored)["second"]);
        int number = (*stored)["first"].integer().value_or(0);
        EXPECT_GT(writes, 0);
        // Reported writes must be there. With 10 before and 3 reported, 13 is the least; 14 is
        // possible too, when the kill falls between the write and its report.
        EXPECT_GE(number, finishedWrites + writes);
        finishedWrites = number;
    }
}

}  // namespace
