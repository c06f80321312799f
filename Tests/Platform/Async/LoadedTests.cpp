/*
 * Tests fields that load their value from a source, which may be a coroutine, a stream or a
 * publisher. For coroutines a Desk plays the source: asking parks a continuation under its
 * question, and the test later takes it and resumes or fails it. Questions and answers pass
 * through the main queue, so the tests let it settle before they take a question or look at the
 * state. Where a test does not settle, it shows that something happens at once.
 */
#include "Platform/Async/Loaded.hpp"

#include <gtest/gtest.h>

#include <map>

#include "Platform/Async/Continuation.hpp"
#include "Platform/Values/Result.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace platform {
namespace {

using Words = std::vector<std::string>;

// Questions that stay open until the test answers them.
template <class T>
struct Desk {
    Async<T> ask(std::string question) {
        // An entry that exists is left alone by emplace, so a question has to be taken before it
        // is asked again.
        co_return co_await withContinuation<T>(
            [&](Continuation<T> answer) { open.emplace(question, answer); });
    }
    // Throws if the question was not asked, which fails the test at the point where its assumption
    // breaks. Erasing the entry lets the same question come up again.
    Continuation<T> take(const std::string& question) {
        auto answer = open.at(question);
        open.erase(question);
        return answer;
    }
    std::map<std::string, Continuation<T>> open;
};

struct LoadedTest : FreshProgram {
    // Loading hides an error, so "rests" means that there is neither.
    static std::string standing(const Loading& loading) {
        return loading.isLoading()                  ? "waits"
               : loading.errorMessage().has_value() ? *loading.errorMessage()
                                                    : "rests";
    }
};

TEST_F(LoadedTest, OnlyTheNewestLoadWrites) {
    struct Model : ObservableObject {
        Published<std::string> period{this, "week"};
        Loaded<Words> games{this, [this] { return desk.ask(period()); }};
        Desk<Words> desk;
    };
    auto model = make<Model>();
    model->games.load();
    mainQueue().settle();
    model->period = "year";
    // The first request is still open under "week" and this one waits under "year", which lets the
    // test answer them in either order.
    model->games.load();
    mainQueue().settle();

    // The older request is answered first. Its words must be dropped, and the field must go on
    // waiting for the newer one.
    model->desk.take("week").resume({"a game of this week"});
    mainQueue().settle();
    EXPECT_EQ(standing(model->games), "waits");
    EXPECT_EQ(model->games(), Words());
    model->desk.take("year").resume({"a game of this year"});
    mainQueue().settle();
    EXPECT_EQ(standing(model->games), "rests");
    EXPECT_EQ(model->games(), Words{"a game of this year"});

    model->games.refresh();
    mainQueue().settle();
    // Stopping gives up the open request and hands back the value to be assigned. The failure that
    // comes in afterwards must not show up as an error.
    model->games.stop() = {};
    model->desk.take("year").fail(std::runtime_error("lost"));
    mainQueue().settle();
    EXPECT_EQ(standing(model->games), "rests");
    EXPECT_TRUE(model->games.isEmpty());
}

TEST_F(LoadedTest, AnErrorLeavesWhatIsThereAndGoesWithTheNextAnswer) {
    struct Model : ObservableObject {
        Loaded<Words> games{this, [this] { return desk.ask("games"); }};
        Desk<Words> desk;
    };
    auto model = make<Model>();
    model->games.onFailure([](const std::exception& error) { return std::string("Sorry: ") + error.what(); });
    // Puts a value in place without a load, so that there is something for the failure to leave
    // alone.
    model->games = {"known"};
    bool renewed = false;
    Task([&]() -> Async<> {
        // Returns once the load has ended, even by failure. The error is not thrown here but shows
        // in the state of the field.
        co_await model->games.refreshed();
        renewed = true;
    });
    mainQueue().settle();
    EXPECT_FALSE(renewed);
    model->desk.take("games").fail(std::runtime_error("lost"));
    mainQueue().settle();
    EXPECT_TRUE(renewed);
    EXPECT_EQ(standing(model->games), "Sorry: lost");
    EXPECT_EQ(model->games(), Words{"known"});

    model->games.refresh();
    mainQueue().settle();
    model->desk.take("games").resume({"new"});
    mainQueue().settle();
    // Asking again and getting an answer clears the earlier message.
    EXPECT_EQ(standing(model->games), "rests");
    EXPECT_EQ(model->games(), Words{"new"});
}

TEST_F(LoadedTest, AnswersKeepComingAsLongAsTheirOwnerIsThere) {
    using Answer = Result<Words, std::runtime_error>;
    using Stream = AsyncStream<Answer>;
    struct Model : ObservableObject {
        Loaded<Words> games{this, [this] {
                                return Stream([this](auto feed) {
                                    feeds.push_back(feed);
                                    // Counts streams that have ended. It refers to the number
                                    // itself and not to the model, as the last stream ends when
                                    // the model goes.
                                    feed.onTermination([&ended = *ended] { ended++; });
                                });
                            }};
        std::vector<Stream::Feed> feeds;
        std::shared_ptr<int> ended = std::make_shared<int>(0);
    };
    auto model = make<Model>();
    // A share of the counter, so that it can be read after the model is gone.
    auto ended = model->ended;
    model->games.load();
    for (const Answer& answer : {Answer(Words{"one"}), Answer(std::runtime_error("lost"))}) {
        // There is no settling between load and the first yield: loading opens the stream at once,
        // so the feed exists already.
        model->feeds[0].yield(answer);
        mainQueue().settle();
    }
    EXPECT_EQ(standing(model->games), "lost");
    EXPECT_EQ(model->games(), Words{"one"});
    // An error among the answers does not end the stream, so a later answer still arrives,
    // replaces the list and clears the message.
    model->feeds[0].yield(Words{"one", "two"});
    mainQueue().settle();
    EXPECT_EQ(standing(model->games), "rests");
    EXPECT_EQ(model->games(), (Words{"one", "two"}));

    model->games.refresh();
    mainQueue().settle();
    // Refreshing ends the old stream and opens a second one, whose feed has index 1.
    EXPECT_EQ(*ended, 1);
    // A stream that finishes without having answered counts as a failure and gets a general
    // message.
    model->feeds[1].finish();
    mainQueue().settle();
    EXPECT_EQ(standing(model->games), "Please try again later.");

    model->games.refresh();
    mainQueue().settle();
    model.reset();
    mainQueue().settle();
    // One stream was ended by the refresh, one finished by itself, and the third ended with its
    // owner.
    EXPECT_EQ(*ended, 3);
}

TEST_F(LoadedTest, APublisherAnswersAtOnce) {
    struct Model : ObservableObject {
        CurrentValueSubject<Words> kept{{"kept"}};
        Loaded<Words> words{this, [this] { return kept.publisher(); }};
    };
    auto model = make<Model>();
    model->words.load();
    // The queue is not run in between: the current value of the subject arrives within load.
    EXPECT_EQ(model->words(), Words{"kept"});
    EXPECT_FALSE(model->words.isLoading());
}

TEST_F(LoadedTest, PagesAreAppendedAndNothingIsListedTwice) {
    struct Entry {
        std::string id;
        int score;
        bool operator==(const Entry&) const = default;
    };
    using Entries = std::vector<Entry>;
    struct Model : ObservableObject {
        // The first page is asked for without a position, which the desk files under "start".
        LoadedPages<Entry> entries{this, [this](auto from) { return desk.ask(from.value_or("start")); }};
        Desk<Page<Entry>> desk;
    };
    auto model = make<Model>();
    auto& entries = model->entries;
    auto& desk = model->desk;
    entries.load();
    mainQueue().settle();
    // A page is its entries plus the position of the next one. Leaving the position out marks the
    // last page.
    desk.take("start").resume({{{"a", 1}, {"b", 1}}, "second"});
    mainQueue().settle();

    entries.loadMore();
    // The second call comes while the first is under way and is ignored.
    entries.loadMore();
    mainQueue().settle();
    // An empty page that names a successor gives nothing to show, so loading goes on to "third" by
    // itself.
    desk.take("second").resume({{}, "third"});
    mainQueue().settle();
    desk.take("third").fail(std::runtime_error("lost"));
    mainQueue().settle();
    EXPECT_TRUE(entries.isExtending());
    EXPECT_EQ(standing(entries), "lost");

    entries.loadMore();
    mainQueue().settle();
    // After the failure the extension starts over from "second", not from "third", because nothing
    // had been added since the first page.
    desk.take("second").resume({{{"b", 2}, {"c", 1}}});
    mainQueue().settle();
    // The new b takes the place of the old one, so its score changes from 1 to 2 while its
    // position stays. Only c is appended.
    EXPECT_EQ(entries(), (Entries{{"a", 1}, {"b", 2}, {"c", 1}}));
    EXPECT_FALSE(entries.hasMore());
    entries.loadMore();
    mainQueue().settle();
    // With no further page, asking for more puts no question.
    EXPECT_TRUE(desk.open.empty());
}

TEST_F(LoadedTest, WhatIsOnItsWayIsNotSentAgain) {
    struct Model : ObservableObject {
        Submission submission{this};
        Desk<bool> desk;
        int sent = 0;
        void send() {
            // A start while an earlier submission is open is ignored. That holds from the call on,
            // not from the first turn of the task: the two sends below come before the queue runs.
            submission.start([this]() -> Async<> {
                ++sent;
                co_await desk.ask("send");
            });
        }
    };
    auto model = make<Model>();
    model->send();
    model->send();
    mainQueue().settle();
    EXPECT_EQ(model->sent, 1);
    model->desk.take("send").fail(std::runtime_error("refused"));
    mainQueue().settle();
    EXPECT_EQ(model->submission.errorMessage(), "refused");
    model->send();
    // Starting again clears the old message at once, before the queue runs.
    EXPECT_EQ(model->submission.errorMessage(), std::nullopt);
    mainQueue().settle();
    EXPECT_EQ(model->sent, 2);
    model->desk.take("send").fail(std::runtime_error("refused"));  // who waits keeps the model
    mainQueue().settle();
}

}  // namespace
}  // namespace platform
