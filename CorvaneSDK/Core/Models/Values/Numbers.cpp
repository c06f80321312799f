#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>

#include <map>
#include <memory>

namespace corvane {

constexpr NumberFormatter NumberFormatter::withDollarSymbol{"$#,##0", Rounding::floor};
constexpr NumberFormatter NumberFormatter::withDollarSymbolAndCents{"$#,##0.00"};
constexpr NumberFormatter NumberFormatter::withDollarSymbolAndCentsIfNeeded{"$#,##0.##"};
constexpr NumberFormatter NumberFormatter::withCents{"#,##0.00"};
constexpr NumberFormatter NumberFormatter::withThousandsSeparator{"#,##0"};
constexpr NumberFormatter NumberFormatter::jsonMoney{"0.00"};

static std::string written(const icu::DecimalFormat& format, const Decimal& number) {
    UErrorCode status = U_ZERO_ERROR;
    icu::UnicodeString text;
    std::string result;
    format.format(number.toString(), text, nullptr, status);
    return U_SUCCESS(status) ? text.toUTF8String(result) : number.toString();
}

static std::unique_ptr<icu::DecimalFormat> format(const char* pattern, const icu::Locale& locale) {
    UErrorCode status = U_ZERO_ERROR;
    auto format = std::make_unique<icu::DecimalFormat>(icu::UnicodeString(pattern),
                                                       icu::DecimalFormatSymbols(locale, status), status);
    format->setRoundingMode(icu::DecimalFormat::kRoundHalfEven);
    return format;
}

std::string NumberFormatter::operator()(const Decimal& number) const {
    static std::map<std::string_view, std::unique_ptr<icu::DecimalFormat>> formats;
    auto& made = formats[pattern];
    if (!made) {
        made = format(pattern, icu::Locale::getUS());
        if (rounding == Rounding::floor) made->setRoundingMode(icu::DecimalFormat::kRoundFloor);
    }
    return written(*made, number);
}

std::string formattedMoney(const Decimal& amount) {
    bool whole = amount == amount.rounded(0);
    return (whole ? NumberFormatter::withDollarSymbol : NumberFormatter::withDollarSymbolAndCents)(amount);
}

std::string formattedWithoutTrailingZeros(const Decimal& number, int maximumFractionDigits,
                                          Grouping grouping) {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<icu::NumberFormat> local(
        icu::NumberFormat::createInstance(icu::Locale::getDefault(), UNUM_DECIMAL, status));
    auto* format = dynamic_cast<icu::DecimalFormat*>(local.get());
    if (!format) return number.toString();
    format->setMinimumFractionDigits(0);
    format->setMaximumFractionDigits(maximumFractionDigits);
    format->setRoundingMode(icu::DecimalFormat::kRoundHalfEven);
    format->setGroupingUsed(grouping == Grouping::thousands);
    return written(*format, number);
}

std::optional<std::string> nonZeroText(const Decimal& number) {
    if (number.isZero()) return {};
    std::string text = formattedWithoutTrailingZeros(number, 2);
    return text.find('-') == std::string::npos ? "+" + text : text;
}

std::optional<Decimal> convertToDecimal(std::string_view text) {
    std::string digits;
    for (char letter : text)
        if ((letter >= '0' && letter <= '9') || letter == '.' || letter == '-') digits += letter;
    return Decimal::parse(digits);
}

std::string decimalSeparator() {
    UErrorCode status = U_ZERO_ERROR;
    icu::DecimalFormatSymbols symbols(icu::Locale::getDefault(), status);
    std::string separator;
    return symbols.getConstSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol).toUTF8String(separator);
}

}  // namespace corvane
