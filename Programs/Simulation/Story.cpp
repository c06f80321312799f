/*
 * Keeps the lines of the evening and the facts of all evenings in one anonymous shared mapping,
 * which processes forked from this one write to and read as well. Lines are appended with the time
 * in front, and summary() finds the faults again by their mark. A new evening empties the lines
 * but leaves facts and deeds.
 */
#include "Programs/Simulation/Story.hpp"

#include <sys/mman.h>

#include <algorithm>
#include <cstdio>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace simulation {

namespace {
constexpr std::string_view faultMark = "! ";
constexpr std::size_t linesBefore = 15, mostFaults = 10;
constexpr int fewTimes = 10;
}  // namespace

// Memory that is never touched takes no room.
Story::Story()
    : shared(static_cast<Shared*>(mmap(nullptr, sizeof(Shared), PROT_READ | PROT_WRITE,
                                       MAP_SHARED | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0))) {
    // mmap reports failure with this value, not with null.
    if (shared == MAP_FAILED) throw std::runtime_error("there is no memory for the story");
}

Story::~Story() {
    munmap(shared, sizeof(Shared));
}

void Story::begin(bool withDetails) {
    shared->withDetails = withDetails;
    shared->faults = 0;
    shared->length = 0;
}

void Story::fault(std::string_view what) {
    shared->faults++;
    write(faultMark, what);
}

void Story::remember(const std::string& fact) {
    if (known.empty()) known = remembered();
    // A fact must hold no line break, since remembered() takes every line for one fact.
    if (fact.empty() || known[fact] >= fewTimes) return;
    known[fact]++;
    const std::string line = fact + "\n";
    const std::size_t start = shared->lengthOfFacts;
    shared->lengthOfFacts = start + line.copy(shared->facts + start, roomForFacts - start);
}

Story::Facts Story::remembered() const {
    Facts all;
    std::istringstream lines(std::string(shared->facts, shared->lengthOfFacts));
    for (std::string line; std::getline(lines, line);) all[line]++;
    return all;
}

void Story::write(std::string_view mark, std::string_view line) {
    char time[32];
    // Nine characters and a space: the ten that summary() skips to find the mark.
    std::snprintf(time, sizeof time, "%9.3f ", now());
    const std::size_t start = shared->length;
    std::size_t end = start;
    for (std::string_view part : {std::string_view(time), mark, line, std::string_view("\n")})
        end += part.copy(shared->text + end, room - end);
    // Set last, so that a reader in another process finds the bytes already there. When the room
    // is used up, nothing more is copied.
    shared->length = end;
}

std::string Story::summary() const {
    std::vector<std::string_view> lines;
    for (std::string_view rest = whole(); !rest.empty();) {
        const std::size_t end = std::min(rest.find('\n') + 1, rest.size());
        lines.push_back(rest.substr(0, end));
        rest.remove_prefix(end);
    }
    auto isFault = [](std::string_view line) {
        return line.substr(std::min<std::size_t>(10, line.size())).starts_with(faultMark);
    };
    const auto first = std::ranges::find_if(lines, isFault);
    std::string summary;
    std::size_t faults = 0;
    for (auto line = first - std::min<std::ptrdiff_t>(linesBefore, first - lines.begin());
         line != lines.end(); ++line)
        if (line < first || (isFault(*line) && faults++ < mostFaults)) summary += *line;
    return summary;
}

}  // namespace simulation
