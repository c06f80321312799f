#pragma once

#include <compare>
#include <functional>
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

enum class SecondFraction { none, milliseconds };

// A point in time, without a time zone: seconds since 1 January 2001, 00:00 UTC.
class Date {
 public:
    constexpr Date() = default;
    constexpr explicit Date(double secondsSinceReference) : seconds(secondsSinceReference) {}

    static Date now();  // by the main queue's clock, which tests turn
    static constexpr Date since1970(double seconds) { return Date(seconds - referenceSince1970); }

    // Reads an internet date-time with its zone: "2024-03-01T12:00:00Z", "2024-03-01T12:00:00.250+01:00".
    static std::optional<Date> parse(std::string_view text);
    static std::optional<Date> parse(std::string_view text, SecondFraction);  // only with or without fraction

    // "2024-03-01T12:00:00Z" in UTC; otherwise the clock time of the given offset, in seconds, and "+01:00".
    // Empty when it isn't any time.
    std::string toISO8601(SecondFraction = SecondFraction::none, int offset = 0) const;

    constexpr double sinceReference() const { return seconds; }
    constexpr double since1970() const { return seconds + referenceSince1970; }

    friend constexpr Date operator+(Date date, double seconds) { return Date(date.seconds + seconds); }
    friend constexpr Date operator-(Date date, double seconds) { return Date(date.seconds - seconds); }
    friend constexpr double operator-(Date later, Date earlier) { return later.seconds - earlier.seconds; }
    friend constexpr auto operator<=>(Date, Date) = default;
    friend std::ostream& operator<<(std::ostream&, Date);

 private:
    static constexpr double referenceSince1970 = 978307200;

    double seconds = 0;
};

}  // namespace platform

template <>
struct std::hash<platform::Date> {
    size_t operator()(platform::Date date) const noexcept {
        return std::hash<double>()(date.sinceReference());
    }
};
