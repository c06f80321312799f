#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "Platform/Async/Object.hpp"
#include "Platform/Async/Observable.hpp"
#include "Platform/Async/Publisher.hpp"

namespace platform {

// An object whose published fields screens and others follow. One that computes what it tells from plain fields calls
// wasRead() where it tells it, and willChange() before it changes them.
class ObservableObject : public Object, public Observable {
 protected:
    Cancellables cancellables;
};

// A field that tells of its changes:
//
//     Published<std::string> name{this, ""};      name() reads, name = "Ann" writes
//
// Every assignment publishes, equal values too. It publishes first and stores then: a handler gets the new
// value while the field still reads as the old one. Handlers must not write the field that they listen to. A screen
// that reads it is built again when this field changes, whatever else its object does.
template <class T>
class Published : Observable {
 public:
    explicit Published(ObservableObject* owner, T initial = {}) : owner(owner), value(std::move(initial)) {}
    ~Published() {
        if (link) link->field = nullptr;
    }
    Published(const Published&) = delete;

    const T& operator()() const {
        wasRead();
        return value;
    }

    Published& operator=(T next) {
        auto alive = owner->weak_from_this().lock();  // a handler may be the one that lets go of the owner
        willChange();
        if (link) link->subscribers.send(next);
        std::swap(value, next);
        if (didSet && !runningDidSet) {
            runningDidSet = true;
            didSet(next);
            runningDidSet = false;
        }
        return *this;
    }
    Published& operator=(const Published& other) { return *this = T(other.value); }

    template <class Change>
    void modify(Change change) {
        T next = value;
        change(next);
        *this = std::move(next);
    }

    // The current value at once, then each new one.
    Publisher<T> publisher() const {
        return Publisher<T>([link = linked()](typename Publisher<T>::Handler handler) {
            auto handle = link->subscribers.add(handler);
            if (link->field) handler(T(link->field->value));
            return handle;
        });
    }

    // Runs after storing, with the old value; not for the first value, nor for assignments that it makes
    // itself.
    void onSet(std::function<void(const T& old)> function) { didSet = std::move(function); }

    // Writes the field for as long as it exists.
    std::function<void(T)> writer() {
        return [link = linked()](T next) {
            if (link->field) *const_cast<Published*>(link->field) = std::move(next);
        };
    }

    ObservableObject* object() const { return owner; }

 private:
    struct Link {
        const Published* field;
        Subscribers<T> subscribers;
    };
    const std::shared_ptr<Link>& linked() const {
        if (!link) link = std::make_shared<Link>(Link{this, {}});
        return link;
    }

    ObservableObject* owner;
    T value;
    mutable std::shared_ptr<Link> link;
    std::function<void(const T&)> didSet;
    bool runningDidSet = false;
};

// Writes each value into the field for as long as both exist; keep the handle beside the field.
template <class T>
[[nodiscard]] AnyCancellable assign(const Publisher<T>& values, Published<T>& field) {
    return values.sink(field.writer());
}

}  // namespace platform
