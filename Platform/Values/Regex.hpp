#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// A regular expression, compiled once. Mind that \d takes the digits of all scripts and $ also stands before
// a last line break: [0-9] and \z are strict. Any thread may use it.
class Regex {
 public:
    Regex(const char* pattern);  // of the program's own; throws std::invalid_argument when it isn't one
    static std::optional<Regex> compile(std::string_view pattern);

    // Whether it matches anywhere in the text. A text that takes too long to search doesn't match.
    bool matches(std::string_view text) const;

 private:
    struct State;
    explicit Regex(std::shared_ptr<const State> state) : state(std::move(state)) {}

    std::shared_ptr<const State> state;
};

}  // namespace platform
