#include "Platform/Values/NumberFormatter.hpp"

#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>
#include <unicode/numberformatter.h>
#include <unicode/rbnf.h>

#include <functional>
#include <stdexcept>

#include "Platform/Values/Region.hpp"

namespace platform {

struct NumberFormatter::State {
    std::function<icu::UnicodeString(const std::string& digits, UErrorCode&)> write;
    std::string decimalSeparator;
};

namespace {

icu::Locale localeOf(const std::string& name) {
    return icu::Locale((name.empty() ? region().locale : name).c_str());
}

UNumberFormatRoundingMode icuRounding(Rounding mode) {
    switch (mode) {
        case Rounding::halfEven:
            return UNUM_ROUND_HALFEVEN;
        case Rounding::halfAway:
            return UNUM_ROUND_HALFUP;
        case Rounding::floor:
            return UNUM_ROUND_FLOOR;
        case Rounding::ceiling:
            return UNUM_ROUND_CEILING;
        case Rounding::down:
            return UNUM_ROUND_DOWN;
    }
    return UNUM_ROUND_HALFEVEN;
}

std::string separatorOf(const icu::Locale& locale) {
    UErrorCode status = U_ZERO_ERROR;
    std::string separator;
    icu::DecimalFormatSymbols(locale, status)
        .getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol)
        .toUTF8String(separator);
    return separator;
}

void check(UErrorCode status) {
    if (U_FAILURE(status))
        throw std::invalid_argument("not a number format: " + std::string(u_errorName(status)));
}

auto writer(icu::number::LocalizedNumberFormatter format) {
    return [format = std::move(format)](const std::string& digits, UErrorCode& status) {
        return format.formatDecimal(digits, status).toString(status);
    };
}

}  // namespace

NumberFormatter::NumberFormatter(std::string_view pattern, Rounding rounding, std::string localeName) {
    UErrorCode status = U_ZERO_ERROR;
    icu::Locale locale = localeOf(localeName);
    auto text =
        icu::UnicodeString::fromUTF8(icu::StringPiece(pattern.data(), static_cast<int32_t>(pattern.size())));
    auto format =
        std::make_shared<icu::DecimalFormat>(text, icu::DecimalFormatSymbols(locale, status), status);
    check(status);
    format->setRoundingMode(static_cast<icu::NumberFormat::ERoundingMode>(icuRounding(rounding)));
    // The format itself serves one thread at a time; its immutable part, which it owns, serves all.
    auto write = [format](const std::string& digits, UErrorCode& status) {
        return format->toNumberFormatter(status)->formatDecimal(digits, status).toString(status);
    };
    state = std::make_shared<State>(State{write, separatorOf(locale)});
}

std::string NumberFormatter::string(const Decimal& number) const {
    UErrorCode status = U_ZERO_ERROR;
    icu::UnicodeString text = state->write(number.toString(), status);
    check(status);
    std::string result;
    return text.toUTF8String(result);
}

std::string NumberFormatter::decimalSeparator() const {
    return state->decimalSeparator;
}

const NumberFormatter& NumberFormatter::withDollarSymbolAndCents() {
    static const NumberFormatter formatter("$#,##0.00;-$#,##0.00", Rounding::halfEven, "en_US");
    return formatter;
}

const NumberFormatter& NumberFormatter::withDollarSymbol() {
    static const NumberFormatter formatter("$#,##0;-$#,##0", Rounding::floor, "en_US");
    return formatter;
}

const NumberFormatter& NumberFormatter::withDollarSymbolAndCentsIfNeeded() {
    static const NumberFormatter formatter("$#,##0.##;-$#,##0.##", Rounding::halfEven, "en_US");
    return formatter;
}

const NumberFormatter& NumberFormatter::withCents() {
    static const NumberFormatter formatter("#,##0.00;-#,##0.00", Rounding::halfEven, "en_US");
    return formatter;
}

const NumberFormatter& NumberFormatter::withThousandsSeparator() {
    static const NumberFormatter formatter("#,##0;-#,##0", Rounding::halfEven, "en_US");
    return formatter;
}

const NumberFormatter& NumberFormatter::jsonMoney() {
    static const NumberFormatter formatter("0.00;-0.00", Rounding::halfEven, "en_US");
    return formatter;
}

NumberFormatter NumberFormatter::currency(std::string_view code) {
    UErrorCode status = U_ZERO_ERROR;
    icu::Locale locale = localeOf("");
    icu::CurrencyUnit unit(icu::StringPiece(code.data(), static_cast<int32_t>(code.size())), status);
    check(status);
    auto format =
        icu::number::NumberFormatter::withLocale(locale).unit(unit).roundingMode(UNUM_ROUND_HALFEVEN);
    return NumberFormatter(std::make_shared<State>(State{writer(std::move(format)), separatorOf(locale)}));
}

NumberFormatter NumberFormatter::decimal(int minimumFractionDigits, int maximumFractionDigits) {
    icu::Locale locale = localeOf("");
    auto precision = icu::number::Precision::minMaxFraction(minimumFractionDigits, maximumFractionDigits);
    auto format = icu::number::NumberFormatter::withLocale(locale).precision(precision).roundingMode(
        UNUM_ROUND_HALFEVEN);
    return NumberFormatter(std::make_shared<State>(State{writer(std::move(format)), separatorOf(locale)}));
}

NumberFormatter NumberFormatter::ordinal() {
    icu::Locale locale = localeOf("");
    auto write = [locale](const std::string& digits, UErrorCode& status) {
        icu::RuleBasedNumberFormat format(icu::URBNF_ORDINAL, locale, status);
        icu::UnicodeString text;
        if (U_SUCCESS(status)) format.format(Decimal::parse(digits)->toInteger(), text);
        return text;
    };
    return NumberFormatter(std::make_shared<State>(State{write, separatorOf(locale)}));
}

std::optional<Decimal> NumberFormatter::convertToDecimal(std::string_view typed) {
    std::string digits;
    for (char c : typed) {
        if ((c >= '0' && c <= '9') || c == '.' || c == '-') digits += c;
    }
    return Decimal::parse(digits);
}

std::string Decimal::formattedMoney() const {
    static const NumberFormatter withoutCents("$#,##0;-$#,##0", Rounding::halfEven, "en_US");
    bool isWhole = rounded(0, Rounding::down) == *this;
    return (isWhole ? withoutCents : NumberFormatter::withDollarSymbolAndCents()).string(*this);
}

std::string Decimal::formattedWithoutTrailingZeros(int maximumFractionDigits) const {
    return NumberFormatter::decimal(0, maximumFractionDigits).string(*this);
}

std::optional<std::string> Decimal::nonZeroText() const {
    if (isZero()) return std::nullopt;
    std::string text = formattedWithoutTrailingZeros(2);
    return text.find('-') == std::string::npos ? "+" + text : text;
}

}  // namespace platform
