// What happens while a view is on the screen.

#include "Platform/UI/Node.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/View.hpp"

namespace platform {

namespace {

// Both actions are called without asking whether they were given. onAppear and onDisappear fill
// the other one with an Action() that has to bear this.
class Appearance : public Modifier {
 public:
    Appearance(View view, Action appear, Action disappear, Site site)
        : Modifier(std::move(view), site), appear(std::move(appear)), disappear(std::move(disappear)) {}

    bool hearsAppearance() const override { return true; }
    void appeared(Node&) const override { appear(); }
    void disappeared(Node&) const override { disappear(); }

 private:
    Action appear, disappear;
};

class Change : public Modifier {
 public:
    Change(View view, AnyValue value, Closure<void(const void*)> action, Site site)
        : Modifier(std::move(view), site), value(std::move(value)), action(std::move(action)) {}

    void build(Node& node) const override {
        auto& last = node.kept<Last>().value;
        // The first build finds no last value and only remembers, so the action runs for changes
        // but not for the value at the start. It runs after the layout and with copies, as this
        // element may have been replaced by then.
        if (last && !(*last == value))
            node.scene.afterLayout(node, [action = action, value = value] { action(value.get()); });
        last = value;
    }

 private:
    struct Last : Kept {
        std::optional<AnyValue> value;
    };

    AnyValue value;
    Closure<void(const void*)> action;
};

class Reception : public Modifier {
 public:
    using Subscribe = std::function<AnyCancellable(std::function<void(const void*)>)>;

    Reception(View view, AnyValue origin, Subscribe subscribe, Closure<void(const void*)> action, Site site)
        : Modifier(std::move(view), site),
          origin(std::move(origin)),
          subscribe(std::move(subscribe)),
          action(std::move(action)) {}

    // A subscription outlives every rebuilding; only what it does is renewed.
    void build(Node& node) const override {
        auto& subscription = node.kept<Subscription>();
        // Renewed at each build, even when the origin is the same, so that a value arriving later
        // meets the newest action.
        subscription.action = action;
        if (subscription.origin == origin) return;
        // Noted before the subscription exists, so that another build before the end of the layout
        // doesn't subscribe a second time.
        subscription.origin = origin;
        // The callback uses subscribe through this, so it holds the element until it has run. The
        // subscription itself belongs to the node.
        node.scene.afterLayout(node, [this, &subscription, alive = shared_from_this()] {
            subscription.handle = subscribe([&subscription](const void* value) {
                // A copy, because the action may cause a build that replaces subscription.action
                // while it is still running.
                auto newest = subscription.action;
                newest(value);
            });
        });
    }

 private:
    struct Subscription : Kept {
        std::optional<AnyValue> origin;
        Closure<void(const void*)> action;
        AnyCancellable handle;
    };

    AnyValue origin;
    Subscribe subscribe;
    Closure<void(const void*)> action;
};

// Runs work from the appearance of the view until it disappears. The task is kept in the node, so
// a new element finds the one that its predecessor started.
class Work : public Modifier {
 public:
    Work(View view, std::optional<Identifier> id, Closure<Async<>()> work, Site site)
        : Modifier(std::move(view), site), id(std::move(id)), work(std::move(work)) {}

    void build(Node& node) const override {
        auto& running = node.kept<Running>();
        // Before the view appears there is no task, and appeared will start one with the id of
        // that time. Without an id both sides are empty and equal, so a rebuilding leaves the work
        // alone.
        if (running.task && !(running.id == id)) start(running);
    }
    bool hearsAppearance() const override { return true; }
    void appeared(Node& node) const override { start(node.kept<Running>()); }
    void disappeared(Node& node) const override { node.kept<Running>().stop(); }

 private:
    struct Running : Kept {
        std::optional<Identifier> id;
        Task<> task;

        // The field is emptied before the task is cancelled, so whatever the cancelling sets off
        // finds no task here.
        void stop() { std::exchange(task, {}).cancel(); }
        ~Running() override { stop(); }
    };
    void start(Running& running) const {
        // The old task is cancelled before the new one starts, so the node keeps hold of one at a
        // time.
        running.stop();
        running.id = id;
        // The task has its own copy of the work and doesn't depend on this element, which may be
        // replaced while it runs.
        running.task = Task([work = work]() -> Async<> { return work(); });
    }

    std::optional<Identifier> id;
    Closure<Async<>()> work;
};

}  // namespace

View Modifiers::onAppear(const Action& action, Site site) const {
    return viewOf<Appearance>(*this, action, Action(), site);
}
View Modifiers::onDisappear(const Action& action, Site site) const {
    return viewOf<Appearance>(*this, Action(), action, site);
}
View Modifiers::changing(AnyValue value, Closure<void(const void*)> action, Site site) const {
    return viewOf<Change>(*this, std::move(value), std::move(action), site);
}
View Modifiers::receiving(AnyValue origin, std::function<AnyCancellable(Handler)> subscribe,
                          Closure<void(const void*)> action, Site site) const {
    return viewOf<Reception>(*this, std::move(origin), std::move(subscribe), std::move(action), site);
}
View Modifiers::task(const Closure<Async<>()>& work, Site site) const {
    return viewOf<Work>(*this, std::nullopt, work, site);
}
View Modifiers::task(const Identifier& id, const Closure<Async<>()>& work, Site site) const {
    return viewOf<Work>(*this, id, work, site);
}

}  // namespace platform
