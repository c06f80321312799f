#pragma once

#include <atomic>
#include <cstddef>
#include <map>
#include <string>
#include <string_view>

namespace simulation {

// True time in seconds since the evening began, whatever the phone's clock says.
double now();

// What happens in an evening, in the order in which it happens. Other processes can read it, also when the one that tells
// it has died.
class Story {
 public:
    Story();
    ~Story();
    Story(const Story&) = delete;

    void begin(bool withDetails);

    void tell(std::string_view line) { write("  ", line); }  // what people do, and what happens to them
    void detail(std::string_view line) {                     // what the program makes of it
        if (hasDetails()) write("      ", line);
    }
    bool hasDetails() const { return shared->withDetails; }
    void fault(std::string_view what);

    int faults() const { return shared->faults; }
    std::string_view whole() const { return {shared->text, shared->length}; }
    std::string summary() const;  // the faults, and what led to the first of them

    // How often somebody managed to do something, by its number; for all evenings together.
    std::atomic<unsigned>& managed(std::size_t deed) const { return shared->managed[deed]; }

    // What somebody has seen or found out, and how often; for all evenings together. Beyond a few times nobody counts.
    using Facts = std::map<std::string, int>;
    void remember(const std::string& fact);
    Facts remembered() const;

 private:
    void write(std::string_view mark, std::string_view line);

    static constexpr std::size_t room = 64 << 20, roomForFacts = 1 << 20;
    struct Shared {
        bool withDetails;
        int faults;
        std::atomic<std::size_t> length;
        std::atomic<unsigned> managed[500];
        std::atomic<std::size_t> lengthOfFacts;
        char facts[roomForFacts];  // a line for each
        char text[room];
    };
    Shared* const shared;
    Facts known;  // the same, to ask quickly
};

}  // namespace simulation
