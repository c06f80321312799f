/*
 * Reads and writes internet date-times and tells the present moment. Reading sends a Scanner over
 * the text once; its `ok` gathers every mismatch, so that parse() tests it at two points instead
 * of after each character. Days since 1970 and the clock time then add up to seconds, less the
 * zone's offset. Writing goes the other way: it adds the offset first and splits the sum into date
 * and clock.
 */
#include "Platform/Values/Date.hpp"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ostream>

#include "Platform/Async/MainQueue.hpp"

namespace platform {

namespace {

// The years 0000 to 9999: more than four digits is no internet date-time.
constexpr double firstSecond = -62167219200, lastSecond = 253402300799;

// Reads a text from left to right; after the first thing that doesn't fit, `ok` stays false.
struct Scanner {
    std::string_view rest;
    bool ok = true;

    // Takes exactly this many characters, even after a mismatch; the result is then 0, and callers
    // must look at `ok`.
    int number(size_t digits) {
        int value = 0;
        for (; digits > 0; --digits) {
            char c = next();
            ok = ok && c >= '0' && c <= '9';
            value = value * 10 + (c - '0');
        }
        return ok ? value : 0;
    }

    // next() stands before `ok`, so that the character is consumed even when an earlier one didn't
    // fit.
    void expect(char wanted) { ok = next() == wanted && ok; }

    // For what may be absent: leaves `ok` alone.
    bool skip(char wanted) {
        bool found = rest.starts_with(wanted);
        if (found) rest.remove_prefix(1);
        return found;
    }

    char next() {
        // Zero is neither a digit nor an expected character, so a text that ends early fails by
        // itself.
        if (rest.empty()) return 0;
        char c = rest.front();
        rest.remove_prefix(1);
        return c;
    }
};

double readFraction(Scanner& scanner) {
    double value = 0, unit = 1;
    size_t digits = 0;
    for (; !scanner.rest.empty() && scanner.rest.front() >= '0' && scanner.rest.front() <= '9'; ++digits) {
        unit /= 10;
        value += (scanner.next() - '0') * unit;
    }
    // One to nine digits pass, not just three: "25" gives 2 * 0.1 + 5 * 0.01 = 0.25.
    scanner.ok = scanner.ok && digits >= 1 && digits <= 9;
    return value;
}

int readOffset(Scanner& scanner) {
    if (scanner.skip('Z')) return 0;
    int sign = scanner.skip('-') ? -1 : 1;
    if (sign > 0) scanner.expect('+');
    int hours = scanner.number(2);
    scanner.expect(':');
    int minutes = scanner.number(2);
    scanner.ok = scanner.ok && hours < 24 && minutes < 60;
    // "+01:30" gives 5400, "-05:00" gives -18000.
    return sign * (hours * 3600 + minutes * 60);
}

}  // namespace

Date Date::now() {
    return since1970(mainQueue().wallTime());
}

std::optional<Date> Date::parse(std::string_view text) {
    auto plain = parse(text, SecondFraction::none);
    return plain ? plain : parse(text, SecondFraction::milliseconds);
}

std::optional<Date> Date::parse(std::string_view text, SecondFraction fraction) {
    using namespace std::chrono;
    Scanner scanner{text};
    year year(scanner.number(4));
    scanner.expect('-');
    month month(static_cast<unsigned>(scanner.number(2)));
    scanner.expect('-');
    day day(static_cast<unsigned>(scanner.number(2)));
    scanner.expect('T');
    int hours = scanner.number(2);
    scanner.expect(':');
    int minutes = scanner.number(2);
    scanner.expect(':');
    double seconds = scanner.number(2);
    year_month_day date(year, month, day);
    // Has to come before sys_days, which needs a real date: 30 February ends here. So does a leap
    // second, "23:59:60". The fraction isn't added yet, so 59.999 passes.
    if (!scanner.ok || !date.ok() || hours > 23 || minutes > 59 || seconds > 59) return std::nullopt;
    if (fraction == SecondFraction::milliseconds) {
        scanner.expect('.');
        seconds += readFraction(scanner);
    }
    int offset = readOffset(scanner);
    if (!scanner.ok || !scanner.rest.empty()) return std::nullopt;
    double days = sys_days(date).time_since_epoch().count();
    // A clock ahead of UTC shows a later time, so its offset is subtracted: 12:00 at +01:00 on 1
    // March 2024 is 19783 * 86400 + 43200 - 3600 = 1709290800.
    return since1970(days * 86400 + hours * 3600 + minutes * 60 + seconds - offset);
}

std::string Date::toISO8601(SecondFraction fraction, int offset) const {
    using namespace std::chrono;
    // NaN would pass through the clamp, and converting it to an integer is undefined.
    if (std::isnan(seconds)) return "";
    bool withFraction = fraction == SecondFraction::milliseconds;
    // What isn't written is cut off, so that a moment never reads as a later one.
    double local = std::clamp(since1970() + offset, firstSecond, lastSecond);
    // With a fraction this rounds to the nearest millisecond, so 0.2506 reads .251. The upper
    // limit is a whole second, so rounding can't reach the year 10000. Without one, floor goes to
    // the earlier second before 1970 too: -0.5 becomes -1, which is 23:59:59.
    auto time = sys_time<milliseconds>(milliseconds(
        static_cast<int64_t>(withFraction ? std::round(local * 1000) : std::floor(local) * 1000)));
    // Rounds down for negative times as well, so the clock time left over lies between 0 and 24
    // hours.
    auto midnight = floor<days>(time);
    year_month_day date(midnight);
    hh_mm_ss clock(time - midnight);
    char text[64];
    int length =
        std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d", static_cast<int>(date.year()),
                      static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                      static_cast<int>(clock.hours().count()), static_cast<int>(clock.minutes().count()),
                      static_cast<int>(clock.seconds().count()));
    std::string result(text, static_cast<size_t>(length));
    if (withFraction) {
        std::snprintf(text, sizeof text, ".%03d", static_cast<int>(clock.subseconds().count()));
        result += text;
    }
    if (offset == 0) return result + "Z";
    // The sign is written separately, so the division works on the amount: -18000 gives 300
    // minutes and "-05:00".
    int minutes = std::abs(offset) / 60;
    std::snprintf(text, sizeof text, "%c%02d:%02d", offset < 0 ? '-' : '+', minutes / 60, minutes % 60);
    return result + text;
}

std::ostream& operator<<(std::ostream& stream, Date date) {
    return stream << date.toISO8601(SecondFraction::milliseconds);
}

}  // namespace platform
