#include "Platform/Values/Regex.hpp"

#include <unicode/regex.h>

#include <stdexcept>

#include "Platform/Values/ICUText.hpp"

namespace platform {

namespace {

// In steps of the engine, about a millisecond each: typed text must never hold up the screen.
constexpr int32_t timeLimit = 50;

}  // namespace

struct Regex::State {
    std::unique_ptr<icu::RegexPattern> pattern;
};

std::optional<Regex> Regex::compile(std::string_view pattern) {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<icu::RegexPattern> compiled(icu::RegexPattern::compile(icuText(pattern), 0, status));
    if (U_FAILURE(status)) return std::nullopt;
    return Regex(std::make_shared<State>(State{std::move(compiled)}));
}

Regex::Regex(const char* pattern) {
    auto compiled = compile(pattern);
    if (!compiled) throw std::invalid_argument("not a regular expression: " + std::string(pattern));
    *this = std::move(*compiled);
}

bool Regex::matches(std::string_view text) const {
    UErrorCode status = U_ZERO_ERROR;
    icu::UnicodeString searched = icuText(text);
    std::unique_ptr<icu::RegexMatcher> matcher(state->pattern->matcher(searched, status));
    if (U_FAILURE(status)) return false;
    matcher->setTimeLimit(timeLimit, status);
    bool found = matcher->find(status);
    return U_SUCCESS(status) && found;
}

}  // namespace platform
