/*
 * Runs a component's body and remembers between builds what the body asked for. build() makes a
 * Context, which marks the node's slots unused; state() and owned() then claim a slot by site and
 * type or add a new one, and the view that comes back is fitted into the node. The context lasts
 * for one build, while the slots stay with the node.
 */
#include "Platform/UI/Component.hpp"

#include <stdexcept>

#include "Platform/UI/Node.hpp"
#include "Platform/Values/TypeName.hpp"

namespace platform {

namespace {

struct Slot {
    Site site;
    const std::type_info* type;
    std::shared_ptr<void> value;
    bool used;
};

// What the place of a component remembers, found again by where in the source it was asked for.
struct Slots : Kept {
    std::vector<Slot> all;
    Lasts lasts() const override { return all.empty() ? Lasts::no : Lasts::asState; }
};

}  // namespace

Context::Context(Node& node) : node(node), around(node.environment()) {
    for (Slot& slot : node.kept<Slots>().all) slot.used = false;
}

Context::~Context() = default;

std::shared_ptr<void> Context::slot(Site site, const std::type_info& type,
                                    const std::function<std::shared_ptr<void>()>& make) {
    auto& slots = node.kept<Slots>().all;
    // A line that runs three times in a loop gets three slots, and the next build hands them out
    // in the same order. So values follow the order of asking, not the items: take the first item
    // away and the second gets its value. Objects from owned() share one site and are told apart
    // by type and order.
    for (Slot& slot : slots) {
        // In a loop the same line asks several times.
        if (slot.used || !(slot.site == site) || *slot.type != type) continue;
        slot.used = true;
        return slot.value;
    }
    std::shared_ptr<void> value;
    {
        // What an object reads while it is made doesn't concern the screen.
        Reader::Scope unheard(nullptr);
        value = make();
    }
    slots.push_back({site, &type, value, true});
    return value;
}

State<std::string> Context::state(const char* initial, Site site) {
    return state(std::string(initial), site);
}

void Context::missing(const std::type_info& object) {
    throw std::logic_error("Nothing above gives the environment a " + typeName(object));
}

class ComponentElement : public Element {
 public:
    using Body = View (*)(const void*, Context&);
    ComponentElement(AnyValue component, Body body, Site site)
        : Element(site), component(std::move(component)), body(body) {}

    // All components share this one class, so the component's own type is what tells two kinds
    // apart.
    Identity identity() const override { return {typeid(*this), site, component.type()}; }
    bool sameAs(const Element& other) const override {
        return typeid(other) == typeid(*this) &&
               component == static_cast<const ComponentElement&>(other).component;
    }
    Grouping grouping() const override { return Grouping::component; }
    void build(Node& node) const override {
        View seen = node.listen([&] {
            Context context(node);
            return body(component.get(), context);
        });
        node.fit(0, seen);
    }
    void describe(const Node&, Description& description) const override {
        std::string name = typeName(component.type());
        // Cut at the first angle bracket before looking for the last ::, since template arguments
        // may hold a :: of their own. A plain app::Row becomes Row.
        name.resize(std::min(name.size(), name.find('<')));
        auto scope = name.rfind("::");
        description.kind = scope == std::string::npos ? name : name.substr(scope + 2);
    }

 private:
    AnyValue component;
    Body body;
};

View componentView(AnyValue component, ComponentElement::Body body, Site site) {
    return viewOf<ComponentElement>(std::move(component), body, site);
}

}  // namespace platform
