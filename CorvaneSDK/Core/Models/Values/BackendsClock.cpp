#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Network/HTTP.hpp"
#include "Platform/Values/DateText.hpp"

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
    const Date now = std::clamp(backendsTime(), *told, *told + seconds + 1);
    process().part<BackendsClock>().begunAt = now - mainQueue().now();
}

std::optional<Date> toldBackendsTime() {
    return process().part<BackendsClock>().now();
}

Date backendsTime() {
    return toldBackendsTime().value_or(Date::now());
}

}  // namespace corvane
