#pragma once

#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <optional>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "StandIn/EmptyHome.hpp"

namespace platform {

// A program that has just been started on a clean machine: its folders are new, no secret service runs, and
// time passes only when the test turns the clock.
struct FreshProgram : testing::Test {
    FreshProgram() {
        setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);
        startAgain();
    }
    ~FreshProgram() override { restartProcess(); }

    // What was stored is still there.
    void startAgain() {
        restartProcess();
        mainQueue().useTestClock();
        container().add<SystemBrowser>(Scope::application,
                                       [this] { return std::make_shared<Browser>(*this); });
        container().add<Pasteboard>(Scope::application,
                                    [this] { return std::make_shared<Clipboard>(*this); });
    }

    const standin::EmptyHome emptyHome;
    const std::filesystem::path& folder = emptyHome.folder;
    std::vector<std::string> openedInBrowser;
    std::string pasteboard;

 private:
    struct Browser : SystemBrowser {
        explicit Browser(FreshProgram& test) : test(test) {}
        bool open(const URL& url) override {
            if (url.isSafeToOpen()) test.openedInBrowser.push_back(url.toString());
            return url.isSafeToOpen();
        }
        FreshProgram& test;
    };
    struct Clipboard : Pasteboard {
        explicit Clipboard(FreshProgram& test) : test(test) {}
        void setString(const std::string& text) override { test.pasteboard = text; }
        std::string string() override { return test.pasteboard; }
        FreshProgram& test;
    };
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
