// Plays whole evenings against everything that can go wrong, and says which of them ended badly.
#include <fcntl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <string>
#include <string_view>
#include <system_error>
#include <thread>

#include "Programs/Simulation/Atlas.hpp"
#include "Programs/Simulation/Evening.hpp"

using namespace simulation;

namespace {

// Plays evenings side by side in child processes and sums up how they ended. main reads the seeds,
// warmUp plays one evening in the parent so that the children inherit what it loaded, and play
// gives each Table a seed and refills whichever table's child has ended. A table begins its story
// before the fork and judges it after the child's exit. The exit status is 0 only if no evening
// was bad and nothing was complained of.
constexpr auto usage =
    "Simulation --seeds [FIRST-]LAST [--unreached]\n"
    "    plays as many evenings, each from its seed, and tells what nobody has seen\n"
    "Simulation --seed SEED [--trace]\n"
    "    plays one of them again, and tells all that happens in it\n";
// Soft and hard limit are the same, so an evening that uses up its time is killed by a signal,
// which finish reports.
constexpr rlimit longestEvening{30, 30};  // seconds of work
constexpr unsigned longestWait = 600;     // seconds, for one that stands still
// With fewer evenings than this, a deed that nobody managed isn't complained of, as it may just
// not have had its turn.
constexpr std::uint64_t enoughForEverything = 300;

template <class Number>
Number check(Number result) {
    // For system calls that return a negative number and set errno. Other results pass through, so
    // calls can be wrapped in place.
    if (result < 0) throw std::system_error(errno, std::generic_category());
    return result;
}

// Where evenings are played, one after another. Each has a process of its own: all begin alike, and one that crashes is a
// fault like any other.
class Table {
 public:
    void start(std::uint64_t next, bool withDetails) {
        seed = next;
        story.begin(withDetails);
        int ends[2];
        // Neither end blocks. The parent reads only after the child has ended, so a full pipe must
        // not hold up the child's writing.
        check(pipe2(ends, O_NONBLOCK | O_CLOEXEC));
        output = ends[0];
        process = check(fork());
        // The child never comes back from play, so it can't go on with the parent's loop.
        if (process == 0) play(ends[1]);
        close(ends[1]);
    }
    bool has(pid_t id) const { return process == id; }

    // Whether the evening went well. If not, or if asked to, it tells what happened.
    bool finish(int status, std::FILE* out) {
        // An exit by a signal or with another status makes the evening a bad one, even if the
        // story holds no fault.
        const bool isGood = status == 0 && story.faults() == 0;
        const std::string said = story.hasDetails() ? std::string(story.whole())
                                 : isGood           ? ""
                                                    : story.summary();
        std::fputs(said.c_str(), out);
        if (!isGood) {
            char lastWords[4096];
            // Ends at the end of the pipe, or with -1 when nothing is left to read, since the pipe
            // doesn't block.
            for (ssize_t length; (length = read(output, lastWords, sizeof lastWords)) > 0;)
                std::fwrite(lastWords, 1, std::size_t(length), out);
            if (WIFSIGNALED(status)) std::fprintf(out, "The program died: %s\n", strsignal(WTERMSIG(status)));
            std::fprintf(out, "That was seed %lu.\n\n", seed);
        }
        close(output);
        // The system may give the same process id to a later child, and has() must not find it at
        // this table then.
        process = -1;
        return isGood;
    }

    Story story;

 private:
    [[noreturn]] void play(int input) {
        for (int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(input, stream);
        setrlimit(RLIMIT_CPU, &longestEvening);
        // Counts real time, so it also ends an evening that waits without using the processor,
        // which the limit above wouldn't.
        alarm(longestWait);
        Evening(seed, story, output).play();
        // Leaves without flushing the stdio buffers copied from the parent or running its static
        // destructors.
        std::_Exit(0);
    }

    std::uint64_t seed = 0;
    pid_t process = -1;
    int output = -1;
};

// Fonts, languages and libraries are loaded once for all.
std::vector<std::string> warmUp() {
    Story story;
    story.begin(false);
    Evening evening(0, story, -1);
    evening.play();
    std::vector<std::string> names;
    // The order matters: play uses a name's index as the number of the deed in the stories.
    for (const Deed& deed : evening.deeds) names.push_back(deed.name);
    return names;
}

int play(std::uint64_t first, std::uint64_t count, bool withDetails, bool askedForUnreached) {
    // What the game itself prints is of no interest here.
    std::FILE* out = fdopen(check(dup(STDOUT_FILENO)), "w");
    const int nowhere = check(open("/dev/null", O_WRONLY));
    for (int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(nowhere, stream);
    const auto deeds = warmUp();

    // One table for each processor, but no more than there are evenings: 3 evenings on 8
    // processors get 3 tables. The number of processors may be given as 0 when it isn't known,
    // hence the 1.
    std::deque<Table> tables(
        std::min<std::uint64_t>(count, std::max(1u, std::thread::hardware_concurrency())));
    std::uint64_t next = first, ended = 0, bad = 0;
    for (Table& table : tables) table.start(next++, withDetails);
    while (ended < count) {
        int status = 0;
        const pid_t id = check(wait(&status));
        const auto table = std::ranges::find_if(tables, [=](const Table& one) { return one.has(id); });
        ended++;
        bad += !table->finish(status, out);
        std::fflush(out);
        // For the seeds 5 to 7, first is 5 and count is 3, so the last one started is 7. After
        // that the loop only waits for those still playing.
        if (next < first + count) table->start(next++, withDetails);
    }
    std::fprintf(out, "%lu of %lu evenings ended well.\n", count - bad, count);

    bool isComplete = true;
    const auto complain = [&](const char* what, const std::string& about) {
        std::fprintf(out, "%s: %s\n", what, about.c_str());
        isComplete = false;
    };
    Story::Facts remembered;
    // A deed or place reached at one table counts for the whole run, so the facts of the tables
    // are added up.
    for (const Table& table : tables)
        for (const auto& [fact, times] : table.story.remembered()) remembered[fact] += times;
    for (std::size_t deed = 0; deed < deeds.size() && count >= enoughForEverything; ++deed)
        if (std::ranges::none_of(tables, [=](const Table& table) { return table.story.managed(deed) > 0; }))
            complain("Nobody ever managed to", deeds[deed]);
    if (askedForUnreached) {
        for (const std::string& touched : Umpire::silent(remembered))
            complain("Nobody ever got an answer from", touched);
        for (const std::string& place : Atlas::unreached(remembered)) complain("Nobody has ever seen", place);
    }
    std::fclose(out);
    return bad || !isComplete;
}

}  // namespace

int main(int count, char** arguments) {
    const std::string_view what = count > 2 ? arguments[1] : "", more = count > 3 ? arguments[3] : "";
    const auto numberIn = [](const char* text) { return std::strtoull(text, nullptr, 10); };
    if (what == "--seeds" && (count == 3 || more == "--unreached")) {
        // "5-9" gives 5 to 9, as the number ends at the dash, and so 5 evenings. "9" alone gives 1
        // to 9. A range that runs backwards falls through to the usage text.
        const char* last = std::strchr(arguments[2], '-');
        const std::uint64_t from = last ? numberIn(arguments[2]) : 1,
                            to = numberIn(last ? last + 1 : arguments[2]);
        if (from <= to) return play(from, to - from + 1, false, count == 4);
    }
    if (what == "--seed" && (count == 3 || more == "--trace"))
        return play(numberIn(arguments[2]), 1, count == 4, false);
    std::fputs(usage, stderr);
    return 2;
}
