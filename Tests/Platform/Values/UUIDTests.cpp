#include "Platform/Values/UUID.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Random.hpp"

using namespace platform;

TEST(UUIDTest, WritesCapitalsAndReadsBoth) {
    auto uuid = UUID::parse("123e4567-e89b-42d3-a456-426614174000");
    ASSERT_TRUE(uuid);
    EXPECT_EQ(uuid->toString(), "123E4567-E89B-42D3-A456-426614174000");
    EXPECT_EQ(UUID::parse(uuid->toString()), uuid);
    for (const char* text :
         {"", "123e4567e89b42d3a456426614174000", "123e4567-e89b-42d3-a456-42661417400g",
          "{123e4567-e89b-42d3-a456-426614174000}", "123e4567-e89b-42d3-a456-4266141740000",
          "123e4567-e89b-42d3-a456426614174000-"}) {
        EXPECT_FALSE(UUID::parse(text)) << text;
    }
}

TEST(UUIDTest, RandomOnesDifferAndRepeatOnlyWithTheSeed) {
    EXPECT_NE(UUID::random(), UUID::random());
    restartProcess();
    mainQueue().useTestClock();
    randomSource().seed(1);
    std::string first = UUID::random().toString();
    EXPECT_NE(UUID::random().toString(), first);
    randomSource().seed(1);
    EXPECT_EQ(UUID::random().toString(), first);
    EXPECT_EQ(first[14], '4');
    restartProcess();
}
