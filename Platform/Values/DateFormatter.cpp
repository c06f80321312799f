/*
 * Writes and reads dates through ICU formats. Both constructors build an ICU format and hand it to
 * a State, which checks it and sets its time zone and strictness. Copies of a formatter point to
 * the same State, so its mutex must be held whenever the format works, in string() as in date().
 * The shared() and english() functions take their formatters from one keyed store, and give out
 * copies.
 */
#include "Platform/Values/DateFormatter.hpp"

#include <unicode/smpdtfmt.h>

#include <map>
#include <mutex>
#include <stdexcept>

#include "Platform/Async/Process.hpp"

namespace platform {

struct DateFormatter::State {
    std::unique_ptr<icu::DateFormat> format;
    std::mutex mutex;  // the format changes while it works

    State(std::unique_ptr<icu::DateFormat> made, UErrorCode status, const Region& region)
        : format(std::move(made)) {
        // The style constructor can only signal failure by a null format, the pattern constructor
        // by the status, so both are tested before the format is touched.
        if (U_FAILURE(status) || !format) throw std::invalid_argument("not a date format");
        // The format takes ownership of the zone. ICU answers an unknown zone name with one that
        // behaves like GMT, not with null.
        format->adoptTimeZone(icu::TimeZone::createTimeZone(icu::UnicodeString::fromUTF8(region.timeZone)));
        // A lenient format would roll 2/30 over into March; a strict one refuses it.
        format->setLenient(false);
    }
};

namespace {

icu::DateFormat::EStyle icuStyle(DateFormatter::Style style) {
    switch (style) {
        case DateFormatter::Style::none:
            return icu::DateFormat::kNone;
        case DateFormatter::Style::shorter:
            return icu::DateFormat::kShort;
        case DateFormatter::Style::medium:
            return icu::DateFormat::kMedium;
        case DateFormatter::Style::longer:
            return icu::DateFormat::kLong;
    }
    return icu::DateFormat::kNone;
}

struct SharedFormatters {
    std::mutex mutex;
    std::map<std::string, DateFormatter, std::less<>> byKey;

    template <class... Format>
    DateFormatter get(const std::string& name, const Region& region, Format... format) {
        // Locale and time zone belong to the key, so a changed region finds or makes another
        // formatter while the earlier one stays stored.
        std::string key = name + "|" + region.locale + "|" + region.timeZone;
        std::lock_guard lock(mutex);
        auto found = byKey.find(key);
        // Made under the lock, so two threads can't both make one for the same key. If the
        // constructor throws, nothing is stored.
        if (found == byKey.end()) found = byKey.emplace(key, DateFormatter(format..., region)).first;
        return found->second;
    }
};

}  // namespace

DateFormatter::DateFormatter(std::string_view pattern, const Region& region) {
    UErrorCode status = U_ZERO_ERROR;
    icu::Locale locale(region.locale.c_str());
    auto text =
        icu::UnicodeString::fromUTF8(icu::StringPiece(pattern.data(), static_cast<int32_t>(pattern.size())));
    auto format = std::make_unique<icu::SimpleDateFormat>(text, locale, status);
    state = std::make_shared<State>(std::move(format), status, region);
}

DateFormatter::DateFormatter(Style date, Style time, const Region& region) {
    icu::Locale locale(region.locale.c_str());
    std::unique_ptr<icu::DateFormat> format(
        icu::DateFormat::createDateTimeInstance(icuStyle(date), icuStyle(time), locale));
    state = std::make_shared<State>(std::move(format), U_ZERO_ERROR, region);
}

std::string DateFormatter::string(Date date) const {
    icu::UnicodeString text;
    std::lock_guard lock(state->mutex);
    // Date counts seconds, ICU milliseconds.
    state->format->format(date.since1970() * 1000, text);
    std::string result;
    return text.toUTF8String(result);
}

std::optional<Date> DateFormatter::date(std::string_view text) const {
    auto source =
        icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
    icu::ParsePosition position(0);
    std::lock_guard lock(state->mutex);
    UDate time = state->format->parse(source, position);
    // Parsing stops at the first character that doesn't fit: "1/2/2024x" under "M/d/yyyy" ends at
    // index 8 of 9 and is refused.
    if (position.getErrorIndex() >= 0 || position.getIndex() != source.length()) return std::nullopt;
    return Date::since1970(time / 1000);
}

DateFormatter DateFormatter::shared(std::string_view pattern) {
    return process().part<SharedFormatters>().get(std::string(pattern), region(), pattern);
}

DateFormatter DateFormatter::shared(Style date, Style time) {
    // The styles' numbers make the name: longer with medium gives "style 32".
    std::string name =
        "style " + std::to_string(static_cast<int>(date)) + std::to_string(static_cast<int>(time));
    return process().part<SharedFormatters>().get(name, region(), date, time);
}

DateFormatter DateFormatter::english(std::string_view pattern) {
    Region inEnglish = region();
    // This locale's texts don't vary with the person's settings. The time zone remains the
    // region's.
    inEnglish.locale = "en_US_POSIX";
    return process().part<SharedFormatters>().get(std::string(pattern), inEnglish, pattern);
}

}  // namespace platform
