#include "CorvaneSDK/Authentication/BackendsTime.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Values/DateText.hpp"
#include "Platform/Values/JWT.hpp"

namespace corvane {

namespace {

struct BackendsClock {
    std::optional<Date> begunAt;  // what it said when the main queue's began, which nobody can set

    std::optional<Date> now() const {
        return begunAt ? std::optional(*begunAt + mainQueue().now()) : std::nullopt;
    }
};

}  // namespace

void learnBackendsTime(const HTTPResponse& answer, double seconds) {
    const auto header = answer.headers.find("Date");
    if (header == answer.headers.end()) return;
    const auto told = dateFromText(header->second, "EEE, dd MMM yyyy HH:mm:ss zzz", "en_US");
    if (!told) return;
    // It was written after the question and before the answer arrived, and leaves out the fraction of a second.
    auto& clock = process().part<BackendsClock>();
    const Date now = std::clamp(clock.now().value_or(Date::now()), *told, *told + seconds + 1);
    clock.begunAt = now - mainQueue().now();
}

std::optional<Date> toldBackendsTime() {
    return process().part<BackendsClock>().now();
}

Date backendsTime(const AuthenticationService& auth) {
    if (const auto told = toldBackendsTime()) return *told;
    const auto& tokens = auth.currentTokens.value();
    const auto token = tokens ? JWT::decode(tokens->idToken) : std::nullopt;
    const auto end = token ? token->expiresAt() : std::nullopt;
    const auto lifetime = token ? token->lifetime() : std::nullopt;
    if (!end || !lifetime || *lifetime < 0) return Date::now();
    return std::clamp(Date::now(), *end - *lifetime, *end);
}

}  // namespace corvane
