#pragma once

#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <optional>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/Process.hpp"

namespace platform {

// A program that has just been started on a clean machine: its folders are new, no secret service runs, and
// time passes only when the test turns the clock.
struct FreshProgram : testing::Test {
    FreshProgram() {
        std::string pattern = (std::filesystem::temp_directory_path() / "test.XXXXXX").string();
        folder = mkdtemp(pattern.data());
        setenv("XDG_DATA_HOME", (folder / "data").c_str(), true);
        setenv("XDG_CACHE_HOME", (folder / "caches").c_str(), true);
        setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);
        startAgain();
    }
    ~FreshProgram() override {
        restartProcess();
        std::filesystem::remove_all(folder);
    }

    // What was stored is still there.
    void startAgain() {
        restartProcess();
        mainQueue().useTestClock();
    }

    std::filesystem::path folder;
};

// Turns the main queue until the work has ended. Gives its result or throws its error.
template <class T>
T finished(Async<T> work) {
    std::optional<std::conditional_t<std::is_void_v<T>, Unit, T>> value;
    std::exception_ptr error;
    Task([&]() -> Async<> {
        try {
            if constexpr (std::is_void_v<T>) {
                co_await work;
                value.emplace();
            } else {
                value.emplace(co_await work);
            }
        } catch (...) {
            error = std::current_exception();
        }
    });
    if (!mainQueue().runUntil([&] { return value || error; })) ADD_FAILURE() << "the work never ended";
    if (error) std::rethrow_exception(error);
    if constexpr (!std::is_void_v<T>) return std::move(value.value());
}

}  // namespace platform
