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
    // Until what it sets off has come to rest.
    void tapAndWait(const std::string& name) {
        tap(name);
        advance(3);
    }
    void restart() {
        close();
        Playing::restart();
    }
};

}  // namespace corvane
