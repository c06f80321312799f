/*
 * Types and pastes into an amount field and checks the Decimal that it writes to a bound Stake.
 * Tests enter the field by a tap and mostly leave it by tapping a second one, because some rules
 * hold while typing and others only on leaving. The tests cover formats, pasted text, visits
 * without typing, ranges and a region with a decimal comma.
 */
#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"

#include <gtest/gtest.h>

#include "Platform/Values/Region.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Stake : ObservableObject {
    Published<Decimal> amount{this, 20};
};

class DecimalTextFieldTest : public ScreenTest {
 protected:
    // The second field is there to take the focus away from the first. Its binding is constant, so
    // it has no state to look after.
    void showField(const DecimalTextFieldFormat& format, std::optional<DecimalRange> range = {}) {
        show(vstack({
            DecimalTextField{.amount = stake->amount,
                             .range = range,
                             .format = format,
                             .style = DecimalTextFieldStyle::bigly}
                .accessibilityIdentifier("amount"),
            textField("Other", Binding<std::string>::constant("")),
        }));
    }
    // As fingers do it, one key after the other.
    void typeKeys(const std::string& keys) {
        tap("amount");
        // A '<' in the keys stands for a press of backspace, so "12.50<<<5" goes back to "12" and
        // ends as "125".
        for (char key : keys) key == '<' ? press(Key::backspace) : type({key});
    }
    void leave() { tap("Other"); }

    std::shared_ptr<Stake> stake = make<Stake>();
};

TEST_F(DecimalTextFieldTest, ReadsWhatIsTypedKeyByKey) {
    using Format = DecimalTextFieldFormat;
    // Each row holds the keys, the amount expected both before and after leaving, and the text
    // seen before leaving. A third decimal is dropped, so "12.505" gives 12.5, and a tenth digit
    // is refused. A spread takes 2.5 but turns 2.3 into 2.
    const struct {
        const Format& format;
        const char* keys;
        Decimal amount;
        const char* seen;
    } cases[] = {
        {Format::money, "12.50", 12.5_decimal, "$12.50"},
        {Format::money, "12.505", 12.5_decimal, "$12.50"},
        {Format::money, "12.50<<<5", 125, "$125.00"},
        {Format::money, "1a2", 12, "$12.00"},
        {Format::money, "1234567890", 123456789, "$123,456,789.00"},
        {Format::money, "-", 0, "$0.00"},
        {Format::moneyNoCents, "12.5", 12, "$12"},
        {Format::decimal, "-3.25", -(3.25_decimal), "-3.25"},
        {Format::moneyWithCentsIfNeeded, "7.5", 7.5_decimal, "$7.5"},
        {Format::spread, "2.5", 2.5_decimal, "+2.5"},
        {Format::spread, "2.3", 2, "+2"},
        {Format::spread, "0", 0, "EVEN"},
    };
    for (const auto& [format, keys, amount, seen] : cases) {
        SCOPED_TRACE(keys);
        // The rows share one stake. No row expects 20, so a field that wrote nothing would fail in
        // each of them.
        stake->amount = 20;
        showField(format);
        typeKeys(keys);
        EXPECT_EQ(stake->amount(), amount);
        EXPECT_TRUE(shows(seen)) << outline();
        leave();
        EXPECT_EQ(stake->amount(), amount);
        close();
    }
}

TEST_F(DecimalTextFieldTest, UnderstandsWhatIsPasted) {
    showField(DecimalTextFieldFormat::money);
    // A map goes through its keys in sorted order, not as written here. "1,00" has only two digits
    // after the comma, so it counts as no number and gives 0, neither 1 nor 100.
    for (const auto& [pasted, amount] : std::map<std::string, Decimal>{
             {"$30", 30}, {" 25 ", 25}, {"1,000", 1000}, {"$1,234,567.50", 1234567.5_decimal}, {"1,00", 0}}) {
        tap("amount");
        type(pasted);
        EXPECT_EQ(stake->amount(), amount) << pasted;
        leave();
    }
}

TEST_F(DecimalTextFieldTest, AVisitChangesNothing) {
    showField(DecimalTextFieldFormat::money, DecimalRange{30, 100});
    tap("amount");
    // Entering clears what is seen but not the stake, which is still 20 after leaving, although 20
    // lies below the range.
    EXPECT_TRUE(shows("$0.00"));
    leave();
    EXPECT_EQ(stake->amount(), Decimal(20));
    // Typing a digit and deleting it is an edit, unlike the visit above, so leaving now lifts the
    // amount to the lower end, 30.
    typeKeys("5<");
    leave();
    EXPECT_EQ(stake->amount(), Decimal(30)) << "but who took away what he typed meant it";
    tap("amount");
    stake->amount = 50;  // as a suggested amount does
    leave();
    EXPECT_EQ(stake->amount(), Decimal(50));
}

TEST_F(DecimalTextFieldTest, AmountsStayInTheirRange) {
    showField(DecimalTextFieldFormat::money, DecimalRange{10, 100});
    typeKeys("5");
    EXPECT_EQ(stake->amount(), Decimal(5));  // perhaps on its way to 50
    leave();
    EXPECT_EQ(stake->amount(), Decimal(10));
    typeKeys("500");
    // The upper end holds at once, as more digits could only lead further away from it. The lower
    // end waits until the field is left.
    EXPECT_EQ(stake->amount(), Decimal(100));
    leave();
    typeKeys("-50");
    EXPECT_EQ(stake->amount(), Decimal(50)) << "a slip costs no digit";
    leave();

    // Amounts written from elsewhere are limited too, without a visit to the field, but only once
    // the main queue has run.
    stake->amount = 250;
    mainQueue().settle();
    EXPECT_EQ(stake->amount(), Decimal(100));
}

TEST_F(DecimalTextFieldTest, TakesTheCommaWhereThatIsThePoint) {
    region() = Region("de_DE", "Europe/Berlin");
    showField(DecimalTextFieldFormat::money);
    typeKeys("12,505");
    EXPECT_EQ(stake->amount(), 12.5_decimal);
}

}  // namespace corvane
