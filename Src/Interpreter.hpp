#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "Src/Script.hpp"

// Runs a script frame by frame.
class Interpreter {
 public:
    void load(Script game);

    // Goes on in another room or script for good, or comes back when that one ends.
    void enter(std::int32_t number);
    void call(std::int32_t number);
    void leave();

    void wait() { waiting = true; }
    // Runs until the script waits for the next frame.
    void runFrame();

 private:
    std::size_t startOf(std::int32_t number) const;

    Script script;
    std::size_t next = 0;
    std::vector<std::size_t> callers;
    bool waiting = false;
};
