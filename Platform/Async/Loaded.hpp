#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Platform/Async/Progress.hpp"
#include "Platform/Async/Stream.hpp"
#include "Platform/Values/Identity.hpp"

// Published fields whose value has to be fetched. Such a field is told once how. It then knows by itself
// whether it waits and what went wrong, and only its newest load may write:
//
//     class YourGamesViewModel : public ObservableObject {
//      public:
//         void init() {
//             period.onSet([this](auto) { games.load(); });
//             games.load();
//         }
//
//         Published<Period> period{this, Period::allTime};
//         Loaded<std::vector<Game>> games{this, [this] { return gamesOf(period()); }};
//         Published<bool>& isLoading = games.isLoading;  // where it must bear that name
//
//      private:
//         Async<std::vector<Game>> gamesOf(Period period);
//     };
//
// The function gives an Async for one answer. For answers that keep coming it gives a stream or a publisher,
// of values or of results: [this] { return api->subscriptionFiringQuery(...); }. What arrives page by page is
// a LoadedPages. LoadedView and LoadedList show them all.
namespace platform {

// Whatever it is that a field loads.
class Loading : public Progress {
 public:
    // Asks again. What is there stays until the answer comes.
    void refresh() { ask(); }
    // The same, and waits for the answer.
    Async<> refreshed();

    virtual bool isEmpty() const = 0;

    virtual bool hasMore() const { return false; }
    virtual void loadMore() {}
    // Whether the newest load asks for more of a list; then its error belongs to the end of that.
    bool isExtending() const { return extends; }

 protected:
    explicit Loading(ObservableObject* owner) : Progress(owner, true) {}
    ~Loading() = default;

    virtual void ask() = 0;
    void stopFollowing();

    // Stores what the source gives, until another load begins.
    template <class Source, class Store>
    void follow(Source source, Store store, bool extends = false);

 private:
    int beginNext(bool extends);
    bool isNewest(int load) const { return load == newest; }
    template <class Answer, class Store>
    void receive(int load, const Answer& answer, const Store& store);

    void ended(int load);
    static AnyCancellable untilReleased(Task<> task);

    int newest = 0;
    bool extends = false;
    AnyCancellable following;
};

// T is a list, a text or an optional: something that can say that there is nothing.
template <class T>
class Loaded : public Published<T>, public Loading {
 public:
    template <std::invocable Source>
    Loaded(ObservableObject* owner, Source source) : Loaded(owner) {
        request = [this, source] { follow(source, [this](const T& value) { *this = value; }); };
    }

    using Published<T>::operator=;

    // Asks for something else: what is there goes at once.
    void load() {
        *this = T{};
        refresh();
    }
    // Drops what is on its way. Previews go on from here:
    //     games.stop() = {game}        games.stop().isLoading = true        games.stop().errorMessage = "Lost"
    Loaded& stop() {
        stopFollowing();
        return *this;
    }

    bool isEmpty() const override {
        if constexpr (requires(const T& value) { value.has_value(); })
            return !(*this)().has_value();
        else
            return (*this)().empty();
    }
    // For views, which keep it together with its owner.
    operator std::shared_ptr<Loading>() { return {this->object()->shared_from_this(), this}; }

 protected:
    explicit Loaded(ObservableObject* owner) : Published<T>(owner), Loading(owner) {}

    void ask() override { request(); }

    std::function<void()> request;
};

template <class Element>
struct Page {
    std::vector<Element> elements;
    std::optional<std::string> next = {};  // where the next one begins; the last has none
};

// A list that comes page by page, as far as somebody looks:
//
//     LoadedPages<Matchup> matchups{this, [this](auto from) { return matchupsFrom(from); }};
//
//     Async<Page<Matchup>> matchupsFrom(std::optional<std::string> from);
//
// What comes again on a later page takes the place of the earlier one with its id.
template <class Element>
class LoadedPages : public Loaded<std::vector<Element>> {
 public:
    using Position = std::optional<std::string>;
    using Source = std::function<Async<Page<Element>>(Position from)>;

    LoadedPages(ObservableObject* owner, Source source)
        : Loaded<std::vector<Element>>(owner), source(std::move(source)) {
        this->request = [this] {
            this->follow([this] { return pageFrom({}); },
                         [this](const Page<Element>& first) {
                             next = first.next;
                             *this = first.elements;
                         });
        };
    }
    using Loaded<std::vector<Element>>::operator=;

    bool hasMore() const override { return !this->isEmpty() && next; }
    void loadMore() override {
        if (this->isLoading() || !hasMore()) return;
        this->follow([this] { return pageFrom(next); },
                     [this](const Page<Element>& page) {
                         next = page.next;
                         this->modify([&](auto& all) { append(page.elements, all); });
                     },
                     true);
    }

 private:
    // A page may hold nothing that can be shown; then it's the one behind it.
    Async<Page<Element>> pageFrom(Position from) {
        for (;;) {
            Page<Element> page = co_await source(from);
            if (!page.elements.empty() || !page.next || page.next == from) co_return page;
            from = page.next;
        }
    }
    static void append(const std::vector<Element>& more, std::vector<Element>& all) {
        for (const Element& one : more) {
            auto same = std::ranges::find_if(all, [&](const Element& old) { return idOf(old) == idOf(one); });
            if (same == all.end())
                all.push_back(one);
            else
                *same = one;
        }
    }

    Source source;
    Position next;
};

template <class Source, class Store>
void Loading::follow(Source source, Store store, bool extends) {
    const int load = beginNext(extends);
    using Answers = std::invoke_result_t<Source&>;
    if constexpr (requires { typename Answers::promise_type; }) {
        following = untilReleased(Task(owner(), [=, this]() -> Async<> {
            try {
                receive(load, co_await source(), store);
            } catch (const std::exception& error) {
                if (isNewest(load)) fail(error);
            }
        }));
    } else if constexpr (requires(Answers answers) { answers.next(); }) {
        // The owner isn't held, or both would go on for ever.
        following = untilReleased(Task([=, this, owner = owner()->weak_from_this(),
                                        answers = std::make_shared<Answers>(source())]() -> Async<> {
            while (auto answer = co_await answers->next()) {
                auto alive = owner.lock();
                if (!alive) co_return;
                receive(load, *answer, store);
            }
            if (auto alive = owner.lock()) ended(load);
        }));
    } else {
        // The first answer may come at once, and make its hearer ask for something else.
        auto subscription =
            source().sink([=, this](const auto& answer) { this->receive(load, answer, store); });
        if (isNewest(load)) following = std::move(subscription);
    }
}

template <class Answer, class Store>
void Loading::receive(int load, const Answer& answer, const Store& store) {
    if (!isNewest(load)) return;
    auto alive = owner()->shared_from_this();  // a handler may be the one that lets go of the owner
    if constexpr (requires { answer.error(); }) {
        if (!answer) return fail(answer.error());
        store(answer.value());
    } else {
        store(answer);
    }
    if (isNewest(load)) succeed();
}

}  // namespace platform
