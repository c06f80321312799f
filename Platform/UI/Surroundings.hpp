#pragma once

#include "Platform/UI/View.hpp"

namespace platform {

// The actions in force at a place: context.environment<OpenURL>()(url).

struct OpenURL {
    Closure<void(const std::string& url)> open;
    void operator()(const std::string& url) const { open(url); }
    bool operator==(const OpenURL&) const = default;
};

struct Submit {
    Action action;
    void operator()() const { action(); }
    bool operator==(const Submit&) const = default;
};

struct Refresh {
    Closure<Async<>()> refresh;
    bool operator==(const Refresh&) const = default;
};

// Closes the cover or sheet around it, and only that one.
struct DismissAction {
    Action dismiss;
    void operator()() const { dismiss(); }
    bool operator==(const DismissAction&) const = default;
};

// What stands in a sheet says so as a preference while nobody may pull the sheet down or tap beside it.
struct StaysOpen {
    bool stays;
    void combine(const StaysOpen& next) { stays |= next.stays; }
    bool operator==(const StaysOpen&) const = default;
};

}  // namespace platform
