#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <utility>

#include "Platform/Async/Published.hpp"
#include "Platform/UI/AnyValue.hpp"
#include "Platform/UI/Closure.hpp"

namespace platform {

// A handle on a value that lives elsewhere: in a place of the tree, in a view model's published field, or
// behind two functions. `open()` reads, `open = true` writes; assigning one handle to another writes the
// value, too.
template <class T>
class Binding {
 public:
    using Value = T;

    class Source {
     public:
        virtual ~Source() = default;
        virtual T read() const = 0;
        virtual void write(T value) = 0;
        virtual bool constant() const { return false; }
    };

    explicit Binding(std::shared_ptr<Source> source) : source(std::move(source)) {}
    Binding(const Binding&) = default;

    Binding(Published<T>& field) : Binding(std::make_shared<Field>(field)) {}

    template <std::invocable Read, std::invocable<T> Write>
    Binding(Read read, Write write)
        : Binding(std::make_shared<Functions>(std::move(read), std::move(write))) {}

    // Reads always the same and ignores what is written.
    static Binding constant(T value) { return Binding(std::make_shared<Constant>(std::move(value))); }

    T operator()() const { return source->read(); }
    const Binding& operator=(T value) const {
        source->write(std::move(value));
        return *this;
    }
    const Binding& operator=(const Binding& other) const { return *this = other(); }

    // One field of a struct: profile.at(&Profile::name)
    template <class Member, class Whole = T>
    Binding<Member> at(Member Whole::* member) const {
        return {[whole = *this, member] { return whole().*member; },
                [whole = *this, member](Member value) {
                    T changed = whole();
                    changed.*member = std::move(value);
                    whole = std::move(changed);
                }};
    }

    // False when nobody can ever see a written value.
    bool live() const { return !source->constant(); }

    // The same handle, not the same value.
    friend bool operator==(const Binding& a, const Binding& b) { return a.source == b.source; }

 private:
    struct Constant : Source {
        explicit Constant(T value) : value(std::move(value)) {}
        T read() const override { return value; }
        void write(T) override {}
        bool constant() const override { return true; }
        T value;
    };
    struct Field : Source {
        explicit Field(Published<T>& field) : owner(field.object()->shared_from_this()), field(field) {}
        T read() const override { return field(); }
        void write(T value) override { field = std::move(value); }
        std::shared_ptr<const void> owner;
        Published<T>& field;
    };
    struct Functions : Source {
        Functions(Closure<T()> read, Closure<void(T)> write) : get(std::move(read)), set(std::move(write)) {}
        T read() const override { return get(); }
        void write(T value) override { set(std::move(value)); }
        Closure<T()> get;
        Closure<void(T)> set;
    };

    std::shared_ptr<Source> source;
};

template <class T>
Binding(Published<T>&) -> Binding<T>;
template <std::invocable Read, class Write>
Binding(Read, Write) -> Binding<std::decay_t<std::invoke_result_t<Read&>>>;

// A handle on something that may be absent, or a published field that becomes one. Templates take it as it comes and
// make a Binding of it.
template <class Source>
concept OptionalSource =
    requires(std::remove_reference_t<Source>& source) { Binding(source) = std::nullopt; };
template <OptionalSource Source>
using ValueOf = typename decltype(Binding(std::declval<Source&>()))::Value::value_type;

// Whether there is a value; writing false takes it away.
template <OptionalSource Source>
Binding<bool> isPresent(Source&& source) {
    return {[value = Binding(source)] { return value().has_value(); },
            [value = Binding(source)](bool present) {
                if (!present) value = std::nullopt;
            }};
}

// What context.state() hands out.
template <class T>
using State = Binding<T>;

// The value behind it. Whoever read it is built again when it changes.
template <class T>
class StateCell : public Observable, public Binding<T>::Source {
 public:
    explicit StateCell(T value) : value(std::move(value)) {}

    T read() const override {
        wasRead();
        return value;
    }
    void write(T next) override {
        if constexpr (detail::comparable<T>())
            if (saysTheSame(next, value)) return;
        willChange();
        value = std::move(next);
    }

 private:
    T value;
};

}  // namespace platform
