/*
 * Steps through the lines of a script, with a stack of places to return to. A line moves on by
 * calling enter, call or leave, or by returning false.
 */
#include "Src/Interpreter.hpp"

#include <string>

#include "Src/Engine.hpp"

namespace {
constexpr std::size_t deepestCall = 16;
constexpr int longestFrame = 100'000;
}  // namespace

void Interpreter::load(Script game) {
    *this = {};
    script = std::move(game);
}

std::size_t Interpreter::startOf(std::int32_t number) const {
    auto found = script.starts.find(number);
    if (found == script.starts.end())
        throw std::out_of_range("there is no room or script " + std::to_string(number));
    return found->second;
}

void Interpreter::enter(std::int32_t number) {
    // Looked up first: an unknown number throws and changes nothing.
    next = startOf(number);
    callers.clear();
}

void Interpreter::call(std::int32_t number) {
    if (callers.size() == deepestCall) throw std::length_error("scripts call each other too deeply");
    std::size_t start = startOf(number);
    callers.push_back(next);
    next = start;
}

void Interpreter::leave() {
    if (callers.empty()) {
        // This also sets waiting, which ends runFrame.
        PS_Quit();
    } else {
        next = callers.back();
        callers.pop_back();
    }
}

void Interpreter::runFrame() {
    waiting = false;
    for (int steps = 0; !waiting; ++steps) {
        // Counted up before the line runs: call stores the line after it, and a jump made by the
        // line isn't overwritten.
        const Script::Line& line = script.lines[next++];
        try {
            if (steps == longestFrame) throw std::runtime_error("the script never waits for the next frame");
            if (!line.run()) next = line.otherwise;
        } catch (const std::exception& problem) {
            throw ScriptError(script.file, line.number, problem.what());
        }
    }
}
