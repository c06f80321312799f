#include "Platform/Async/Results.hpp"

#include <gtest/gtest.h>

#include <memory>
#include <stdexcept>
#include <string>

using namespace platform;

TEST(ResultTest, HoldsAValueOrThrowsTheError) {
    using Attempt = Result<std::unique_ptr<int>, std::runtime_error>;
    Attempt good = std::make_unique<int>(7);
    ASSERT_TRUE(good);
    EXPECT_EQ(*std::move(good).value(), 7);
    Attempt bad = std::runtime_error("no");
    EXPECT_FALSE(bad);
    EXPECT_STREQ(bad.error().what(), "no");
    EXPECT_THROW(bad.value(), std::runtime_error);
}

TEST(ResultTest, StreamsChangeWhatSucceedsAndLetErrorsPass) {
    using Name = Result<std::string, int>;
    PassthroughSubject<Name> names;
    std::vector<Result<std::size_t, int>> lengths;
    const auto following =
        mapResultSuccess(names.publisher(), &std::string::size).sink([&](const auto& length) {
            lengths.push_back(length);
        });
    names.send(Name("ann"));
    names.send(Name(404));
    EXPECT_EQ(lengths, (std::vector<Result<std::size_t, int>>{std::size_t(3), 404}));
}
