#include "Platform/Values/PhoneNumber.hpp"

#include <gtest/gtest.h>

using namespace platform;

TEST(PhoneNumberTest, FormatsAsFarAsThereAreDigits) {
    struct {
        const char *typed, *formatted;
    } cases[] = {
        {"", ""},
        {"111", ""},
        {"5", "(5"},
        {"555", "(555"},
        {"5551", "(555) 1"},
        {"(555) 123-", "(555) 123"},
        {"5551234567", "(555) 123-4567"},
        {"+1 (555) 123-4567", "(555) 123-4567"},
        {"555123456789", "(555) 123-4567"},
    };
    for (const auto& c : cases) EXPECT_EQ(formatPhoneNumber(c.typed), c.formatted);
}

TEST(PhoneNumberTest, TellsNumbersFromOtherTexts) {
    for (const char* text : {"55", "+1 (555) 123-4567"}) EXPECT_TRUE(isPhoneNumber(text)) << text;
    for (const char* text : {"", "5", "555-HOME", "é55"}) EXPECT_FALSE(isPhoneNumber(text)) << text;
}
