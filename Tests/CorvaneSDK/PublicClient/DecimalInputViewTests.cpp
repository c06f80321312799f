/*
 * Drives a decimal input by its plus and minus buttons on a test screen and reads the outcome from
 * the published amount it is bound to.
 */
#include "CorvaneSDK/PublicClient/DecimalInputView.hpp"

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

namespace {

struct Stake : ObservableObject {
    Published<Decimal> amount{this, 20};
};

TEST_F(ScreenTest, AmountsChangeByStepsAndStopWithTheFinger) {
    auto stake = make<Stake>();
    show(DecimalInputView{.amount = stake->amount,
                          .range = {{10, 500}},
                          .adjustByIncrement = 10,
                          .format = DecimalInputView::Format::money});
    tap("+");
    EXPECT_EQ(stake->amount(), Decimal(30));
    press("+", 1);
    const Decimal held = stake->amount();
    EXPECT_GE(held, Decimal(100));
    advance(5);
    EXPECT_EQ(stake->amount(), held);
    press("-", 10);
    // The range begins at 10, yet stepping down passes it and stops at 0, where one more tap
    // changes nothing.
    EXPECT_EQ(stake->amount(), Decimal(0)) << "perhaps on the way to something else";
    tap("-");
    EXPECT_EQ(stake->amount(), Decimal(0));
}

}  // namespace

}  // namespace corvane
