/*
 * Turns dates into text and back with ICU formats that are kept between calls. Both public
 * functions pass a lambda to withFormat, which finds or makes the format for the form, language
 * and time zone, and runs the lambda while holding a lock. Seconds become milliseconds on the way
 * into ICU and seconds again on the way out.
 */
#include "Platform/Values/DateText.hpp"

#include <unicode/smpdtfmt.h>

#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>

#include "Platform/Values/ICUText.hpp"
#include "Platform/Values/Region.hpp"

namespace platform {

namespace {

// The named forms are tried first; other text is taken as a pattern, and one that ICU refuses
// throws.
std::unique_ptr<icu::DateFormat> makeFormat(std::string_view form, const std::string& language) {
    using icu::DateFormat;
    icu::Locale locale(language.c_str());
    auto styled = [&](DateFormat::EStyle date, DateFormat::EStyle time = DateFormat::kNone) {
        return std::unique_ptr<DateFormat>(DateFormat::createDateTimeInstance(date, time, locale));
    };
    if (form == "short") return styled(DateFormat::kShort);
    if (form == "medium") return styled(DateFormat::kMedium);
    if (form == "long") return styled(DateFormat::kLong);
    if (form == "medium time") return styled(DateFormat::kNone, DateFormat::kMedium);
    if (form == "long medium") return styled(DateFormat::kLong, DateFormat::kMedium);
    UErrorCode status = U_ZERO_ERROR;
    auto format = std::make_unique<icu::SimpleDateFormat>(icuText(form), locale, status);
    if (U_FAILURE(status)) throw std::invalid_argument("not a date pattern: " + std::string(form));
    return format;
}

// Making a format is slow, and one can serve only one thread at a time: they are kept, and lent under a lock.
template <class Use>
auto withFormat(std::string_view form, std::string_view language, Use use) {
    // These statics exist once for each type of Use. Each lambda has its own type, so dateText and
    // dateFromText keep separate formats and locks.
    static std::mutex mutex;
    static std::map<std::string, std::unique_ptr<icu::DateFormat>> formats;
    const Region& here = region();
    std::string locale(language.empty() ? here.locale : language);
    std::lock_guard lock(mutex);
    // A new key starts with a null format. If makeFormat throws, the null stays and the next call
    // tries again.
    auto& format = formats[std::string(form) + "|" + locale + "|" + here.timeZone];
    if (!format) {
        format = makeFormat(form, locale);
        format->adoptTimeZone(icu::TimeZone::createTimeZone(icuText(here.timeZone)));
        format->setLenient(false);
    }
    // The lock is still held here, so the use must not ask for a format through the same
    // instantiation.
    return use(*format);
}

// ICU divides by zero for a fraction of 35 digits, and is wrong from the tenth on.
bool hasEndlessNumber(const icu::UnicodeString& text) {
    // Counts digits in a row; any other character starts again from zero. Nine in a row pass, the
    // tenth ends the loop.
    int digits = 0;
    for (int32_t i = 0; i < text.length() && digits < 10; i = text.moveIndex32(i, 1))
        digits = u_isdigit(text.char32At(i)) ? digits + 1 : 0;
    return digits == 10;
}

}  // namespace

std::string dateText(Date date, std::string_view form, std::string_view language) {
    return withFormat(form, language, [&](icu::DateFormat& format) {
        icu::UnicodeString text;
        return utf8(format.format(date.since1970() * 1000, text));
    });
}

std::optional<Date> dateFromText(std::string_view text, std::string_view form, std::string_view language) {
    return withFormat(form, language, [&](icu::DateFormat& format) -> std::optional<Date> {
        icu::UnicodeString source = icuText(text);
        if (hasEndlessNumber(source)) return std::nullopt;
        icu::ParsePosition position(0);
        UDate time = format.parse(source, position);
        // A failed parse leaves the index at 0. Testing for 0 also refuses empty text, whose
        // length equals that index.
        if (position.getIndex() == 0 || position.getIndex() != source.length()) return std::nullopt;
        return Date::since1970(time / 1000);
    });
}

}  // namespace platform
