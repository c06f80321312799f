#pragma once

#include <stdexcept>

#include "Platform/UI/Element.hpp"
#include "Platform/UI/Node.hpp"

namespace platform {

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
    State<std::string> state(const char* initial, Site site = {}) {
        return state(std::string(initial), site);
    }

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
        const Environment& around = node.environment();
        if constexpr (std::derived_from<T, Object>) {
            auto* object = around.find<std::shared_ptr<T>>();
            if (!object)
                throw std::logic_error(std::string("Nothing above gives the environment a ") +
                                       typeid(T).name());
            return *object;
        } else {
            auto* value = around.find<T>();
            return value ? *value : T{};
        }
    }
    const Font& font() const { return node.environment().text.font; }
    const Paint& foregroundColor() const { return node.environment().foreground; }
    ColorScheme colorScheme() const { return node.environment().scheme; }
    bool enabled() const { return node.environment().enabled; }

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

    Node& node;
};

class ComponentElement : public Element {
 public:
    using Element::Element;
    Grouping grouping() const override { return Grouping::component; }
    void build(Node& node) const override;
    void describe(const Node& node, Description& description) const override;

 private:
    virtual View body(Context& context) const = 0;
    virtual const std::type_info& type() const = 0;
};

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
    class Shown : public ComponentElement {
     public:
        explicit Shown(const Self& value) : ComponentElement(value.site), value(value) {}
        bool sameAs(const Element& other) const override {
            if constexpr (std::equality_comparable<Self>)
                return typeid(other) == typeid(Shown) && value == static_cast<const Shown&>(other).value;
            else
                return false;
        }

     private:
        View body(Context& context) const override { return value.body(context); }
        const std::type_info& type() const override { return typeid(Self); }
        Self value;
    };
    static View asView(const Modifiers& component) {
        return viewOf<Shown>(static_cast<const Self&>(component));
    }

    Site site;
};

}  // namespace platform
