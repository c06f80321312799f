#include "Platform/Values/NumberText.hpp"

#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>
#include <unicode/rbnf.h>
#include <unicode/uchar.h>

#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>

#include "Platform/Values/ICUText.hpp"
#include "Platform/Values/Region.hpp"

namespace platform {

namespace {

void check(UErrorCode status) {
    if (U_FAILURE(status))
        throw std::invalid_argument("not a number format: " + std::string(u_errorName(status)));
}

icu::Locale here() {
    return icu::Locale(region().locale.c_str());
}

icu::DecimalFormat::ERoundingMode icuRounding(Rounding mode) {
    switch (mode) {
        case Rounding::halfEven:
            return icu::DecimalFormat::kRoundHalfEven;
        case Rounding::halfAway:
            return icu::DecimalFormat::kRoundHalfUp;
        case Rounding::floor:
            return icu::DecimalFormat::kRoundFloor;
        case Rounding::ceiling:
            return icu::DecimalFormat::kRoundCeiling;
        case Rounding::down:
            return icu::DecimalFormat::kRoundDown;
    }
    return icu::DecimalFormat::kRoundHalfEven;
}

std::unique_ptr<icu::DecimalFormat> localFormat(UNumberFormatStyle style) {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createInstance(here(), style, status));
    check(status);
    format->setRoundingMode(icu::DecimalFormat::kRoundHalfEven);
    return std::unique_ptr<icu::DecimalFormat>(&dynamic_cast<icu::DecimalFormat&>(*format.release()));
}

bool readsAsZero(const icu::UnicodeString& text) {
    for (int32_t i = 0; i < text.length(); i = text.moveIndex32(i, 1))
        if (u_charDigitValue(text.char32At(i)) > 0) return false;
    return true;
}

// Making a format is slow, so each is kept. `make` is called for a new name only.
template <class Make>
std::string written(const Decimal& number, const std::string& name, Make make) {
    static std::mutex mutex;
    static std::map<std::string, std::unique_ptr<icu::DecimalFormat>> formats;
    UErrorCode status = U_ZERO_ERROR;
    icu::UnicodeString text;
    std::lock_guard lock(mutex);
    auto& format = formats[name];
    if (!format) format = make();
    format->format(number.toString(), text, nullptr, status);
    // A debt too small to be shown is none: "$0.00", not "-$0.00".
    if (number.isNegative() && readsAsZero(text))
        format->format(icu::StringPiece("0"), text.remove(), nullptr, status);
    check(status);
    return utf8(text);
}

}  // namespace

std::string numberText(const Decimal& number, std::string_view pattern, Rounding rounding) {
    std::string name = std::string(pattern) + "|" + std::to_string(static_cast<int>(rounding));
    return written(number, name, [&] {
        UErrorCode status = U_ZERO_ERROR;
        icu::DecimalFormatSymbols symbols(icu::Locale::getUS(), status);
        auto format = std::make_unique<icu::DecimalFormat>(icuText(pattern), symbols, status);
        check(status);
        format->setRoundingMode(icuRounding(rounding));
        return format;
    });
}

std::string moneyText(const Decimal& amount, std::string_view currency) {
    return written(amount, region().locale + "|" + std::string(currency), [&] {
        UErrorCode status = U_ZERO_ERROR;
        auto format = localFormat(UNUM_CURRENCY);
        format->setCurrency(icuText(currency).getTerminatedBuffer(), status);
        check(status);
        return format;
    });
}

std::string numberText(const Decimal& number, int leastFractionDigits, int mostFractionDigits, bool grouped) {
    std::string name = region().locale + "|" + std::to_string(leastFractionDigits) + "|" +
                       std::to_string(mostFractionDigits) + (grouped ? "|," : "|");
    return written(number, name, [&] {
        auto format = localFormat(UNUM_DECIMAL);
        format->setMinimumFractionDigits(leastFractionDigits);
        format->setMaximumFractionDigits(mostFractionDigits);
        format->setGroupingUsed(grouped);
        return format;
    });
}

std::string ordinalText(int64_t number) {
    thread_local std::map<std::string, std::unique_ptr<icu::RuleBasedNumberFormat>> formats;
    auto& format = formats[region().locale];
    if (!format) {
        UErrorCode status = U_ZERO_ERROR;
        format = std::make_unique<icu::RuleBasedNumberFormat>(icu::URBNF_ORDINAL, here(), status);
        check(status);
    }
    icu::UnicodeString text;
    return utf8(format->format(number, text));
}

std::string decimalSeparator() {
    UErrorCode status = U_ZERO_ERROR;
    icu::DecimalFormatSymbols symbols(here(), status);
    return utf8(symbols.getConstSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol));
}

}  // namespace platform
