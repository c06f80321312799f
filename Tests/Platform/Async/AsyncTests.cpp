/*
 * Exercises the main queue, tasks, publishers and streams, mostly under a clock that is moved by
 * hand. Callbacks append words to one log, and comparing it whole checks order, repetition and
 * absence together. Queued work runs when a test drives the queue: drain takes one round, settle
 * goes on until nothing more is ready, and advance also moves the clock. Subjects call their sinks
 * within send unless an operator defers it.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <string>
#include <thread>

#include "Platform/Async/Background.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Async/SharedTaskActor.hpp"
#include "Platform/Async/Stream.hpp"

using namespace platform;

namespace {

struct AsyncTest : testing::Test {
    AsyncTest() {
        // The restart has to come first, since it also puts the queue back on real time, as a
        // later test makes use of.
        restartProcess();
        mainQueue().useTestClock();
    }
    // Tasks left over are released here, while the log that they may still write to exists.
    ~AsyncTest() override { restartProcess(); }

    void note(const std::string& what) { log += what + " "; }
    std::string log;
};

struct Model : ObservableObject {
    Published<int> count{this, 0};
    // The callback runs before the members are destroyed and marks in the log when the last owner
    // let go.
    ~Model() override {
        if (onEnd) onEnd();
    }
    std::function<void()> onEnd;
};

TEST_F(AsyncTest, QueuedWorkRunsInOrderAndNeverInsideTheCallThatQueuesIt) {
    mainQueue().post([&] {
        note("a");
        mainQueue().post([&] { note("c"); });
        // Draining from within a running callback does nothing. Otherwise c would come before b.
        EXPECT_EQ(mainQueue().drain(), 0u);
        Task([&]() -> Async<> {
            note("d");
            co_return;
        });
        note("b");
    });
    // One round covers what was queued when it began. The callback for c and the task for d were
    // added during it and wait for the next.
    EXPECT_EQ(mainQueue().drain(), 1u);
    EXPECT_EQ(log, "a b ");
    mainQueue().settle();
    EXPECT_EQ(log, "a b c d ");
}

TEST_F(AsyncTest, TimersFallDueInOrderAndEndWithTheirHandle) {
    auto released = mainQueue().timer(1, [&] { note("never"); });
    auto ticks = mainQueue().repeating(1, [&] { note("tick"); });
    mainQueue().after(1.5, [&] { note("between"); });
    // A delay that is not a number counts as due at once, so this comes first although it was
    // queued last.
    mainQueue().after(std::nan(""), [&] { note("now"); });
    released.cancel();
    // Ticks fall due at 1 and 2 with the single timer at 1.5 between them; the next tick, at 3, is
    // out of reach.
    mainQueue().advance(2.5);
    ticks.cancel();
    mainQueue().advance(10);
    EXPECT_EQ(log, "now tick between tick ");
}

TEST_F(AsyncTest, SubjectsStoreBeforeSendingAndPublishedFieldsAfter) {
    CurrentValueSubject<int> subject(1);
    auto model = make<Model>();
    auto a = subject.publisher().sink(
        [&](int value) { note(std::to_string(value) + std::to_string(subject.value())); });
    auto b = model->count.publisher().sink(
        [&](int value) { note(std::to_string(value) + "/" + std::to_string(model->count())); });
    // This hook gets the old value and runs after the new one is stored, hence after the sinks of
    // the field.
    model->count.onSet([&](int old) { note("was" + std::to_string(old)); });
    subject.send(2);
    model->count = 5;
    model->count = 5;
    // On sending 2 the subject already holds 2, giving 22, while the field still shows 0 when 5 is
    // announced, giving 5/0. Setting 5 again is announced too: equal values are not filtered out.
    EXPECT_EQ(log, "11 0/0 22 5/0 was0 5/5 was5 ");
}

TEST_F(AsyncTest, AnOwnerMayBeLetGoOfWhileItsFieldChanges) {
    auto model = make<Model>();
    model->onEnd = [&] { note("gone"); };
    // Releases the last reference in the middle of the assignment. Without dropFirst the current
    // value would do so right here, on subscribing.
    auto following = model->count.publisher().dropFirst().sink([&] { model.reset(); });
    model->count.onSet([&](int old) { note("was" + std::to_string(old)); });
    model->count = 5;
    // The assignment keeps the owner alive until it is finished, so the hook still runs before the
    // model goes.
    EXPECT_EQ(log, "was0 gone ");
}

TEST_F(AsyncTest, NothingArrivesAfterAHandleIsReleased) {
    PassthroughSubject<int> subject;
    AnyCancellable second;
    // The earlier subscriber is served first and cancels the later one during the same send, which
    // must then be passed over.
    auto first = subject.publisher().sink([&](int) { second.cancel(); });
    second = subject.publisher().sink([&] { note("second"); });
    auto onMain = subject.publisher().receiveOnMain().sink([&] { note("main"); });
    auto late = subject.publisher().debounce(1).sink([&] { note("late"); });
    subject.send(1);
    // Both values are already on their way, one queued and one waiting for its second of quiet.
    // Cancelling must stop them all the same.
    onMain.cancel();
    late.cancel();
    mainQueue().advance(5);
    EXPECT_EQ(log, "");
}

TEST_F(AsyncTest, OperatorsPassWhatTheirNamesSay) {
    CurrentValueSubject<int> numbers(1);
    CurrentValueSubject<std::string> names(std::string("x"));
    Cancellables kept;
    numbers.publisher()
        .removeDuplicates()
        .map([](int n) { return n * 10; })
        .dropFirst()
        .sink([&](int n) { note(std::to_string(n)); })
        .store(kept);
    combineLatest(numbers.publisher(), names.publisher())
        .sink([&](const auto& both) { note(std::get<1>(both) + std::to_string(std::get<0>(both))); })
        .store(kept);
    numbers.publisher().debounce(0.5).sink([&](int n) { note("quiet" + std::to_string(n)); }).store(kept);
    numbers.publisher().throttle(30).sink([&](int n) { note("calm" + std::to_string(n)); }).store(kept);
    // On subscribing, the first chain drops its value and debounce still waits, while throttle
    // lets the first value through at once.
    EXPECT_EQ(log, "x1 calm1 ");
    log.clear();
    numbers.send(1);
    numbers.send(2);
    names.send("y");
    // The repeated 1 is filtered from the first chain but not from the combined one, which reports
    // whenever either side sends.
    EXPECT_EQ(log, "x1 20 x2 y2 ");
    log.clear();
    // Long enough for both: debounce speaks after half a second of quiet, and throttle holds the
    // newest value back until its 30 seconds are over.
    mainQueue().advance(31);
    EXPECT_EQ(log, "quiet2 calm2 ");
}

TEST_F(AsyncTest, OperatorsRememberTheValueThatWasThereBefore) {
    CurrentValueSubject<int> number(1);
    Cancellables kept;
    auto follow = [&](const std::string& name, const Publisher<int>& values) {
        // The name is captured by copy because the sink outlives this call.
        values.sink([=, this](int n) { note(name + std::to_string(n)); }).store(kept);
    };
    follow("changed", number.publisher().removeDuplicates());
    follow("next", number.publisher().dropFirst());
    follow("once", number.publisher().first());
    // Here the values are queued as 1, 1, 2 and the repetition is removed on arrival, so the chain
    // yields 1 and 2, after the immediate ones.
    follow("later", number.publisher().receiveOnMain().removeDuplicates());
    number.send(1);
    number.send(2);
    mainQueue().settle();
    EXPECT_EQ(log, "changed1 once1 next1 changed2 next2 later1 later2 ");
}

TEST_F(AsyncTest, ATaskHoldsItsOwnerOnlyWhileItRuns) {
    auto model = make<Model>();
    model->onEnd = [&] { note("gone"); };
    // The bare pointer is good for as long as the task runs, because the task holds the model
    // given as its owner.
    Task(model.get(), [&, self = model.get()]() -> Async<> {
        co_await sleepFor(1);
        self->count = 1;
        note("ran");
    });
    // Lets the task begin. Until then it does not hold its owner, as the second half shows.
    mainQueue().settle();
    model.reset();
    EXPECT_EQ(log, "");
    mainQueue().advance(1);
    EXPECT_EQ(log, "ran gone ");

    auto other = make<Model>();
    Task neverBegins(other.get(), [&]() -> Async<> {
        note("never");
        co_return;
    });
    // The owner goes before the first turn of the task, so its body is not entered and the task
    // counts as ended.
    other.reset();
    mainQueue().settle();
    EXPECT_EQ(log, "ran gone ");
    EXPECT_TRUE(neverBegins.ended());
}

TEST_F(AsyncTest, ErrorsReachEveryoneWhoWaits) {
    Task<int> work([]() -> Async<int> {
        co_await sleepFor(1);
        throw std::runtime_error("no luck");
    });
    for (int i = 0; i < 2; i++) {
        // The handle is copied into both waiters. The copies share one run, and its error is
        // thrown to each of them.
        Task([&, work]() -> Async<> {
            try {
                co_await work.value();
            } catch (const std::runtime_error& error) {
                note(error.what());
            }
        });
    }
    mainQueue().advance(1);
    EXPECT_EQ(log, "no luck no luck ");
}

TEST_F(AsyncTest, CancellingEndsSleepEarlyAndLetsRequestsFinish) {
    Task sleeper([&]() -> Async<> {
        // False means that the sleep was cut short. Cancelling does not unwind the task: it goes
        // on, later sleeps return false at once, and it can ask whether it was cancelled.
        bool whole = co_await sleepFor(100);
        note(whole ? "slept" : "woken");
        if (!co_await sleepFor(100)) note("at once");
        note(co_await taskCancelled() ? "cancelled" : "not");
    });
    mainQueue().settle();
    sleeper.cancel();
    mainQueue().settle();
    EXPECT_EQ(log, "woken at once cancelled ");
}

TEST_F(AsyncTest, AContinuationIsAnsweredExactlyOnceOrAbandoned) {
    std::optional<Continuation<int>> open;
    Task([&]() -> Async<> {
        note(std::to_string(co_await withContinuation<int>([&](auto answer) { open = answer; })));
        try {
            // The continuation is dropped without an answer. The waiting side must then get an
            // exception instead of hanging for good.
            co_await withContinuation<int>([](auto) {});
        } catch (const Abandoned&) {
            note("abandoned");
        }
    });
    mainQueue().settle();
    open->resume(1);
    // A second answer has no effect.
    open->resume(2);
    mainQueue().settle();
    EXPECT_EQ(log, "1 abandoned ");
}

TEST_F(AsyncTest, TasksThatWaitForOneAnotherGoWithTheProgram) {
    const std::size_t before = detail::Run::count;
    Task<> first([]() -> Async<> { (void)co_await sleepFor(100); });
    // Captured by copy, so the second task holds a handle to the first while it waits for it.
    Task<> second([=]() -> Async<> { co_await first.value(); });
    mainQueue().settle();
    // Measured against the count at the start, so runs from elsewhere do not disturb it.
    EXPECT_EQ(detail::Run::count, before + 2);
    restartProcess();
    EXPECT_EQ(detail::Run::count, before);
    EXPECT_TRUE(second.ended());
}

TEST_F(AsyncTest, OneRunServesAllCallers) {
    SharedTaskActor<int> shared;
    int runs = 0;
    auto operation = [&]() -> Async<int> {
        int run = ++runs;
        co_await sleepFor(1);
        if (run == 1) throw std::runtime_error("first fails");
        co_return run;
    };
    auto call = [&] {
        Task([&]() -> Async<> {
            try {
                note(std::to_string(co_await shared.run(operation)));
            } catch (const std::exception&) {
                note("failed");
            }
        });
    };
    for (int i = 0; i < 3; i++) call();
    mainQueue().advance(1);
    call();
    mainQueue().advance(1);
    // Three calls share the first run and its failure. The failure is not kept: the fourth call
    // starts run 2 and gets its result.
    EXPECT_EQ(log, "failed failed failed 2 ");
}

TEST_F(AsyncTest, StreamsKeepUnreadElementsAndTellTheirEndOnce) {
    std::optional<AsyncStream<int>::Feed> feed;
    AsyncStream<int> stream([&](auto f) {
        feed = f;
        f.onTermination([&] { note("end"); });
    });
    // The builder was called by the constructor, so the feed is there already. Nobody reads yet,
    // and both elements have to wait for the reader.
    feed->yield(1);
    feed->yield(2);
    Task reader([&]() -> Async<> {
        while (auto element = co_await stream.next()) note(std::to_string(*element));
        note("left");
    });
    mainQueue().settle();
    EXPECT_EQ(log, "1 2 ");
    // Cancelling the reader ends the stream, so the 3 yielded afterwards is lost and the end is
    // told once, before the loop is left.
    reader.cancel();
    feed->yield(3);
    mainQueue().settle();
    EXPECT_EQ(log, "1 2 end left ");
}

TEST_F(AsyncTest, APublishersLoopSeesTheCurrentValueAndThenTheNewest) {
    CurrentValueSubject<int> subject(1);
    Task reader([&]() -> Async<> {
        auto values = valuesOf(subject.publisher());
        while (auto value = co_await values.next()) note(std::to_string(*value));
    });
    mainQueue().settle();
    subject.send(2);
    subject.send(3);
    mainQueue().settle();
    // The 2 is missing because 3 replaced it before the reader had its turn; a plain stream would
    // have kept both.
    EXPECT_EQ(log, "1 3 ");
    // Ends the loop while the subject that it refers to still exists.
    reader.cancel();
    mainQueue().settle();
}

TEST_F(AsyncTest, BackgroundWorkComesBackToTheMainQueue) {
    Task([&]() -> Async<> {
        note(co_await inBackground([] { return std::string("done"); }));
        try {
            co_await inBackground([] { throw std::runtime_error("bad"); });
        } catch (const std::exception& error) {
            note(error.what());
        }
    });
    mainQueue().settle();
    EXPECT_EQ(log, "done bad ");

    restartProcess();  // now with real threads
    std::thread::id worker;
    bool back = false;
    Task([&]() -> Async<> {
        worker = co_await inBackground([] { return std::this_thread::get_id(); });
        back = true;
    });
    // The real queue has to be kept turning here until the worker has reported back.
    EXPECT_TRUE(mainQueue().runUntil([&] { return back; }));
    EXPECT_NE(worker, std::this_thread::get_id());
}

TEST_F(AsyncTest, AReaderHearsOfAChangeOnceUntilItReadsAgain) {
    struct Counter : Reader {
        int changes = 0;
        void sourceChanged() override { changes++; }
    } reader;
    auto model = make<Model>();
    auto read = [&] {
        Reader::Scope scope(&reader);
        return model->count();
    };
    read();
    model->count = 1;
    model->count = 2;
    // The second change is not told, because the value was not read in between. One notice is
    // enough to make a reader look again.
    EXPECT_EQ(reader.changes, 1);
    read();
    model->count = 3;
    EXPECT_EQ(reader.changes, 2);
    read();
    // The reader is still registered from its last read when its source goes.
    model.reset();
}

TEST_F(AsyncTest, WhatNobodyCanWakeIsReleasedWithTheProcess) {
    auto held = std::make_shared<int>(0);
    Task([held]() -> Async<> { co_await sleepFor(1000); });
    mainQueue().settle();
    // The sleeping task holds a second reference through its capture, and the restart has to give
    // it back.
    EXPECT_GT(held.use_count(), 1);
    restartProcess();
    EXPECT_EQ(held.use_count(), 1);
}

}  // namespace
