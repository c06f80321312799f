/*
 * Lets several instances share one file within a single process, to see that the first receives
 * the links written by the others and that another takes its place when it ends. Links are
 * delivered while the main queue turns, so a test listens first and then advances the clock.
 */
#include "Platform/Device/RunningInstance.hpp"

#include <optional>

#include "Platform/Device/LinkHandler.hpp"
#include "Platform/Storage/Files.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct RunningInstanceTest : FreshProgram {
    void listen(const RunningInstance& instance) {
        // The subscription is kept in the fixture, so it lasts until the test ends.
        instance.opened.publisher()
            .sink([this](const std::string& link) { opened.push_back(link); })
            .store(ears);
    }

    std::filesystem::path file = folder / "running";
    std::vector<std::string> opened;
    Cancellables ears;
};

TEST_F(RunningInstanceTest, TheFirstOneGetsTheLinksOfAllOthers) {
    std::optional<RunningInstance> first(file);
    EXPECT_TRUE(first->isFirst());
    listen(*first);
    first->write("game://own");

    RunningInstance second(file), third(file);
    EXPECT_FALSE(second.isFirst());
    second.write("game://a\nb");
    third.write("");
    third.write(std::string(100'000, 'x'));
    mainQueue().advance(1);
    EXPECT_EQ(opened, (std::vector<std::string>{"game://own", "game://ab", "", ""}));

    // Nobody turns the main queue during the 0.3, so the link is not taken in time. It stays
    // waiting all the same.
    EXPECT_FALSE(third.handOver("game://unheard", 0.3)) << "the first one hangs";
    EXPECT_FALSE(third.isFirst());
    first.reset();
    // False again, but now because the first one is gone: the third becomes the first and finds
    // both waiting links, the older one in front.
    EXPECT_FALSE(third.handOver("game://late")) << "it has ended";
    EXPECT_TRUE(third.isFirst());
    listen(third);
    opened.clear();
    mainQueue().advance(1);
    EXPECT_EQ(opened, (std::vector<std::string>{"game://unheard", "game://late"}));
}

TEST_F(RunningInstanceTest, WhereNothingCanBeLockedTheProgramRunsAllTheSame) {
    // The folder doesn't exist, so the file can't be created, and the instance counts as the
    // first.
    RunningInstance instance(folder / "missing/running");
    EXPECT_TRUE(instance.isFirst());
}

}  // namespace
