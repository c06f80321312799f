// Plays whole evenings against everything that can go wrong, and says which of them ended badly.
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <map>
#include <string>
#include <string_view>
#include <thread>

#include "Programs/Simulation/Evening.hpp"

namespace {

constexpr auto usage =
    "Simulation --seeds COUNT          plays as many evenings, each from its seed\n"
    "Simulation --seed SEED [--trace]  plays one of them again, and tells all that happens in it\n";
constexpr rlimit longestEvening{30, 30};  // seconds of work

struct Child {
    std::uint64_t seed;
    std::FILE* output;
};

// A process of its own for each evening: all begin alike, and one that crashes is a fault like any other.
pid_t start(const Child& child, bool withTrace) {
    const pid_t id = fork();
    if (id != 0) return id;
    setrlimit(RLIMIT_CPU, &longestEvening);
    dup2(fileno(child.output), STDERR_FILENO);
    const auto faults = simulation::playEvening(child.seed, withTrace);
    // What the programs have said on the way matters only when one of them dies.
    if (!withTrace && ftruncate(STDERR_FILENO, 0) == 0) lseek(STDERR_FILENO, 0, SEEK_SET);
    for (const auto& fault : faults) std::fprintf(stderr, "Seed %lu: %s\n", child.seed, fault.c_str());
    std::_Exit(faults.empty() ? 0 : 1);
}

// Whether the evening went well. If not, or if asked to, it tells what happened.
bool finish(const Child& child, int status, bool withTrace, std::FILE* out) {
    std::rewind(child.output);
    if (status != 0 || withTrace)
        for (int c; (c = std::fgetc(child.output)) != EOF;) std::fputc(c, out);
    std::fclose(child.output);
    if (WIFSIGNALED(status))
        std::fprintf(out, "Seed %lu: the program died: %s\n", child.seed, strsignal(WTERMSIG(status)));
    return status == 0;
}

int play(std::uint64_t first, std::uint64_t count, bool withTrace) {
    // What the game itself prints is of no interest here.
    std::FILE* out = fdopen(dup(STDOUT_FILENO), "w");
    std::FILE* nowhere = std::fopen("/dev/null", "w");
    if (!out || !nowhere) return 2;
    for (int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(fileno(nowhere), stream);
    simulation::playEvening(0);  // fonts, languages and libraries are loaded once for all

    const std::size_t atOnce = std::max(1u, std::thread::hardware_concurrency());
    std::map<pid_t, Child> children;
    std::uint64_t bad = 0;
    for (std::uint64_t seed = first; seed < first + count || !children.empty();) {
        if (seed < first + count && children.size() < atOnce) {
            Child child{seed++, std::tmpfile()};
            const pid_t id = child.output ? start(child, withTrace) : -1;
            if (id < 0) {
                std::fprintf(out, "Seed %lu can't be played: %s\n", child.seed, std::strerror(errno));
                return 2;
            }
            children[id] = child;
            continue;
        }
        int status = 0;
        const auto ended = children.extract(wait(&status));
        if (ended && !finish(ended.mapped(), status, withTrace, out)) bad++;
        std::fflush(out);
    }
    std::fprintf(out, "%lu of %lu evenings ended well.\n", count - bad, count);
    std::fclose(out);
    return bad ? 1 : 0;
}

}  // namespace

int main(int count, char** arguments) {
    const std::string_view what = count > 2 ? arguments[1] : "";
    const std::uint64_t number = count > 2 ? std::strtoull(arguments[2], nullptr, 10) : 0;
    const bool withTrace = count == 4 && arguments[3] == std::string_view("--trace");
    if (what == "--seeds" && count == 3) return play(1, number, false);
    if (what == "--seed" && (count == 3 || withTrace)) return play(number, 1, withTrace);
    std::fputs(usage, stderr);
    return 2;
}
