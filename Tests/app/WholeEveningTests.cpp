/*
 * Runs WholeEvening::play() with log lines and reported strings discarded, and fails if an
 * exception escapes from it.
 */
#include <gtest/gtest.h>

#include "Platform/Services/Log.hpp"
#include "Programs/Neighbourhood/WholeEvening.hpp"

TEST(WholeEveningTest, TwoFriendsPlayForMoneyFromTheFirstSignInToTheLastCent) {
    platform::setLogListener([](const platform::LogLine&) {});
    WholeEvening evening([](const std::string&) {});
    EXPECT_NO_THROW(evening.play());
}
