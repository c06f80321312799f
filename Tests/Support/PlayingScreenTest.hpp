#pragma once

#include "Tests/Support/PlayingTest.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

// A person in front of the SDK's screens:
//
//     TEST_F(WalletTest, ShowsTheBalance) {
//         show(FundsView());
//         EXPECT_TRUE(shows("$20.00"));
//     }
struct PlayingScreenTest : Playing<ScreenTest> {
    void restart() {
        close();
        Playing::restart();
    }
};

}  // namespace corvane
