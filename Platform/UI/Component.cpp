#include "Platform/UI/Component.hpp"

#include <cxxabi.h>

#include <cstdlib>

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
};

}  // namespace

Context::Context(Node& node) : node(node) {
    for (Slot& slot : node.kept<Slots>().all) slot.used = false;
}

Context::~Context() = default;

std::shared_ptr<void> Context::slot(Site site, const std::type_info& type,
                                    const std::function<std::shared_ptr<void>()>& make) {
    auto& slots = node.kept<Slots>().all;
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

void ComponentElement::build(Node& node) const {
    View seen = node.listen([&] {
        Context context(node);
        return body(context);
    });
    node.fit(0, seen);
}

void ComponentElement::describe(const Node&, Description& description) const {
    int status = 0;
    std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type().name(), nullptr, nullptr, &status), std::free);
    std::string whole = status == 0 ? name.get() : type().name();
    whole.resize(std::min(whole.size(), whole.find('<')));
    auto scope = whole.rfind("::");
    description.kind = scope == std::string::npos ? whole : whole.substr(scope + 2);
}

}  // namespace platform
