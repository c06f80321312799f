#pragma once

#include "Platform/UI/Environment.hpp"
#include "Platform/UI/View.hpp"

namespace platform {

class Node;

// What a component may ask for while it says what is seen. Actions keep the handles it gives, never the
// context.
class Context {
 public:
    Context(const Context&) = delete;
    Context& operator=(const Context&) = delete;

    // A value that belongs to this place in the tree. The initial value counts only when the place is new.
    template <class T>
    State<T> state(T initial, Site site = {}) {
        return State<T>(
            slot<StateCell<T>>(site, [&] { return std::make_shared<StateCell<T>>(std::move(initial)); }));
    }
    State<std::string> state(const char* initial, Site site = {});

    // A view model that belongs to this place: context.owned<FundsModel>(user). Later builds keep the first
    // one, whatever they pass. A function that makes the object will do, too.
    template <class Model, class... Arguments>
    std::shared_ptr<Model> owned(Arguments&&... arguments) {
        return slot<Model>(Site::anywhere(), [&]() -> std::shared_ptr<Model> {
            if constexpr ((... && std::is_invocable_r_v<std::shared_ptr<Model>, Arguments>) &&
                          sizeof...(Arguments) == 1)
                return (arguments(), ...);
            else
                return make<Model>(std::forward<Arguments>(arguments)...);
        });
    }

    // What the surroundings give under this type: the shared object, which must be there, or the value, which
    // has a default.
    template <class T>
    auto environment() const {
        if constexpr (std::derived_from<T, Object>) {
            auto* object = around.find<std::shared_ptr<T>>();
            if (!object) missing(typeid(T));
            return *object;
        } else {
            auto* value = around.find<T>();
            return value ? *value : T{};
        }
    }
    const Font& font() const { return around.text.font; }
    const Paint& foregroundColor() const { return around.foreground; }
    ColorScheme colorScheme() const { return around.scheme; }
    bool enabled() const { return around.enabled; }

 private:
    friend class ComponentElement;
    explicit Context(Node& node);
    ~Context();

    template <class T, class Make>
    std::shared_ptr<T> slot(Site site, Make make) {
        return std::static_pointer_cast<T>(
            slot(site, typeid(T), [&] { return std::shared_ptr<void>(make()); }));
    }
    std::shared_ptr<void> slot(Site site, const std::type_info& type,
                               const std::function<std::shared_ptr<void>()>& make);
    [[noreturn]] static void missing(const std::type_info& object);

    Node& node;
    const Environment& around;
};

// Any component's values, and the function that says what is seen of them.
View componentView(AnyValue component, View (*body)(const void* component, Context& context), Site site);

// A part of a screen: a struct with its inputs as fields and one function that says what is seen now.
//
//     struct Greeting : Component<Greeting> {
//         std::string name;
//         View body(Context& context) const;
//     };
//
// Greeting{.name = "Ann"}.padding() is a view. With `bool operator==(const Greeting&) const = default;` an
// unchanged one isn't built again with its parent; worth it for the rows of long lists.
template <class Self>
class Component : public Modifiers {
 public:
    constexpr Component(Site site = {}) : Modifiers(asView), site(site) {}

    // Says nothing about the fields, so a component without an operator of its own is never equal to another.
    template <std::same_as<Component> Same>
    bool operator==(const Same& other) const {
        return site == other.site;
    }

 private:
    static View asView(const Modifiers& component) {
        auto& self = static_cast<const Self&>(component);
        return componentView(AnyValue::of(self), bodyOf, self.site);
    }
    static View bodyOf(const void* component, Context& context) {
        return static_cast<const Self*>(component)->body(context);
    }

    Site site;
};

}  // namespace platform
